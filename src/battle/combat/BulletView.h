/*
 * Gives the whole program one shared event that carries a string.
 */
#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class BulletView {
public:
    inline static Event<const std::string&> PlaySoundEvent;
};

} // namespace orvanta
