#pragma once

#include "visuals/controllers/EffectsControllerWithAnimator.h"

namespace orvanta {

// The pool that a dead bug leaves.
class ZergBugPerkViewController : public EffectsControllerWithAnimator {
public:
    ~ZergBugPerkViewController() override;

    Handle<Animator> PerkAnimator; // It has the state "Release".

    void SetupPerkTime(int32_t lifeTime); // milliseconds

private:
    Task<> ReleaseAfter(float seconds, CancellationToken token);

    RunSlot _releaseAnimation;

    BOOST_DESCRIBE_CLASS(ZergBugPerkViewController, (EffectsControllerWithAnimator), (PerkAnimator), (), ())
};

} // namespace orvanta
