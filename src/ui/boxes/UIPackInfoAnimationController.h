/*
 * Gives each page change its own awaitable method, all of them passing a clip name and a delay to
 * the same private coroutine. Because they share one run slot, starting a page change cancels the
 * one before it, and so does disabling the component.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

class Animation;

class UIPackInfoAnimationController : public Component, public ILocalAnimationSpeedChangable { // It turns the pages.
public:
    ~UIPackInfoAnimationController() override;
    void OnDisable() override { _play.Cancel(); }

    Handle<Animation> Controller;
    // Names of clips.
    std::string GoToPackInfoStateId, GoToPackContentStateId, GoToPackContentStateFromNoneStateId,
        GoToHideAnimationStateId;

    Task<> GoToPackInfoState(float delay) { return GoToState(GoToPackInfoStateId, delay); }
    Task<> GoToPackContentState(float delay) { return GoToState(GoToPackContentStateId, delay); }
    Task<> GoToPackContentStateFromNoneState(float delay) {
        return GoToState(GoToPackContentStateFromNoneStateId, delay);
    }
    Task<> GoToHideState(float delay) { return GoToState(GoToHideAnimationStateId, delay); }
    void ChangeSpeed(float speed) override;

private:
    // The name is taken by value, so the coroutine keeps its own copy while it waits.
    Task<> GoToState(std::string clipName, float delay);

    RunSlot _play;
    // It is read when the wait begins, so a delay already running keeps its length after
    // ChangeSpeed.
    float _localAnimationsSpeed = 1;

    BOOST_DESCRIBE_CLASS(UIPackInfoAnimationController, (Component),
                         (Controller, GoToPackInfoStateId, GoToPackContentStateId, GoToPackContentStateFromNoneStateId,
                          GoToHideAnimationStateId),
                         (), ())
};

} // namespace orvanta
