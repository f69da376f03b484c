#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Stands beside a camera, and lets the colliders that it sees take pointer events.
class PointerCaster : public Component {
    BOOST_DESCRIBE_CLASS(PointerCaster, (Component), (), (), ())
};

} // namespace orvanta
