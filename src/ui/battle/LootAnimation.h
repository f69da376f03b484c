#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CounterSpriteAnimation;

class LootAnimation { // It shines once over the loot of a battle, with the first star.
public:
    void Reset(const Handle<CounterSpriteAnimation>& animation);
    void PlayOnce(const Handle<CounterSpriteAnimation>& animation);

private:
    bool _played = false;
};

} // namespace orvanta
