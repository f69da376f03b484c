/*
 * Plays the loot effect at most once between two calls of Reset, and hides it again when it ends.
 */
#include "ui/battle/LootAnimation.h"

#include "ui/forms/Shown.h"
#include "ui/motion/CounterSpriteAnimation.h"

namespace orvanta {

void LootAnimation::Reset(const Handle<CounterSpriteAnimation>& animation) {
    if (animation) animation->StopAnimation();
    SetShown(animation, false);
    _played = false;
}

void LootAnimation::PlayOnce(const Handle<CounterSpriteAnimation>& animation) {
    // The handle is tested first, so a call without an animation does not use up the one play.
    if (!animation || std::exchange(_played, true)) return;
    SetShown(animation, true);
    animation->StartAnimation([animation](CounterSpriteAnimation&, bool) { SetShown(animation, false); });
}

} // namespace orvanta
