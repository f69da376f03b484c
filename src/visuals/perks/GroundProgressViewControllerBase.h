#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Animator;
class Renderer;

// An area on the ground shows how long its perk still works. Times are seconds.
class GroundProgressViewControllerBase : public EffectsControllerBase {
public:
    ~GroundProgressViewControllerBase() override;
    void OnEnable() override;
    void OnFrame() override;

    Handle<Animator> MainAnimator; // It has the state "Release".
    Handle<Renderer> ProgressRenderer;
    float ReleaseAnimationTimelenght = 0;

    void SetupPerkProgressTimeProp(float activationTime, float workTime, float timeToLiveAfterDestroy);
    void SetProgressValue(float progress);

protected:
    virtual void OnAnimationStart() {}
    virtual void OnAnimationLoop() {}
    virtual void OnAnimationRelease() {}

private:
    float m_activationTime = 0, m_perkWorkTime = 1, m_startAnimationReleaseTime = 1, m_currentAnimationTime = 0;
    bool m_waitForStartAnimationRelease = false;

    BOOST_DESCRIBE_CLASS(GroundProgressViewControllerBase, (EffectsControllerBase),
                         (MainAnimator, ProgressRenderer, ReleaseAnimationTimelenght), (), ())
};

} // namespace orvanta
