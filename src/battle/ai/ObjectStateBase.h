#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class GameObjectState : public RefCounted { // what a map object is doing
public:
    inline static Event<const std::string&> PlaySoundEvent;
};

using ObjectStateBase = GameObjectState;

} // namespace orvanta
