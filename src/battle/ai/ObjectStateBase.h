#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class ObjectStateBase : public RefCounted { // what a map object is doing
public:
    inline static Event<const std::string&> PlaySoundEvent;
};

} // namespace orvanta
