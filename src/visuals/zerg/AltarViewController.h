#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

enum class AltarState : int32_t { none = 0, starting, working, stopping };

class AltarViewController : public Component { // It marks the altar, which never moves.
public:
    AltarState State() const { return AltarState::none; }

    BOOST_DESCRIBE_CLASS(AltarViewController, (Component), (), (), ())
};

} // namespace orvanta
