#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class ItemsAnimator : public Component { // It fires the animators of its children, one after the other.
public:
    ~ItemsAnimator() override;
    void OnEnable() override;
    void OnDisable() override { Stop(); }

    bool AnimateOnStart = true;
    float delay = 0.01f;             // seconds between two children
    float HideAnimationDuration = 0; // seconds after the last one was told to hide
    std::string enableStateName = "Show", disableStateName = "Hide";
    bool mirrorHide = true; // Hiding begins with the last child.

    // A callback that still waits runs first.
    void ShowOrHide(bool show, Callback<void()> comletedCallback = {});
    void Stop(); // and drops the callback
    bool Running() const { return _run.IsRunning(); }

private:
    Task<> Animate(bool show, CancellationToken token);

    RunSlot _run;
    Callback<void()> _comletedCallback;
    BOOST_DESCRIBE_CLASS(ItemsAnimator, (Component),
                         (AnimateOnStart, delay, HideAnimationDuration, enableStateName, disableStateName, mirrorHide),
                         (), ())
};

} // namespace orvanta
