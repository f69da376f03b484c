#pragma once
#include "engine/scene/Component.h"

namespace orvanta {

// Beside an animator: when their object returns, it goes on where it was instead of starting anew.
class KeepAnimatorState : public Component {
    BOOST_DESCRIBE_CLASS(KeepAnimatorState, (Component), (), (), ())
};

} // namespace orvanta
