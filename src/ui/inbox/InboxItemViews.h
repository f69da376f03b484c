#pragma once

#include "engine/ui/layout/LayoutElement.h"
#include "ui/mvvm/views/MotionViews.h"

namespace orvanta {

class Animator;

// How a message that is dealt with leaves its list: its animation ends, then its place closes, and the row is whole
// again for another message. Value1: whether it is shown; Value2: locks the touches of the list; Callback: it is done.
class InboxWidgetHideItemView : public ValueViewBase<Ref<Mvvm2Param<bool, Callback<void(bool)>>>> {
public:
    void OnDisable() override;

    void HideAnimationComplete(); // an event of the animation
    void LockScrollTouches() { _shouldLockCallback(true); }
    void UnlockScrollTouches() { _shouldLockCallback(false); }
    bool HideControllerIsActiveAndEnabled() const;
    void KillCollapseJob() { _collapseJob.Cancel(); }

private:
    void OnValueChanged(const Ref<Mvvm2Param<bool, Callback<void(bool)>>>& value) override;
    Task<> AnimateScrollCollapsing(CancellationToken token);
    void Restore();
    void Complete();

    Handle<SceneObject> root; // the content, unseen while its place closes
    Handle<Animator> hideController;
    Handle<LayoutElement> layoutElement;
    Handle<CanvasGroup> canvasGroup;
    float hideAnimatorSpeed = 2;

    Callback<void()> _completedCallback;
    Callback<void(bool)> _shouldLockCallback;
    RunSlot _collapseJob;
    BOOST_DESCRIBE_CLASS(InboxWidgetHideItemView, (ValueView), (HideAnimationComplete), (),
                         (root, hideController, layoutElement, canvasGroup, hideAnimatorSpeed))
};

// The banner of a new message grows from its picture, then shows its texts; it leaves in the opposite order. Its
// callback is called at the end, or when another value comes before.
class ShowHideNewInboxItemView : public ValueViewBase<ShowInstantly> {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void OnValueChanged(const ShowInstantly& value) override;
    Ref<Tween> Appear();
    Ref<Tween> Disappear();

    Handle<CanvasGroup> rootCanvasGroup, textsLayoutCanvasGroup;
    Vector2 startSize{100, 100}, finalSize{500, 100};
    float rootFadeInDuration = 0.3f, rootFadeOutDuration = 0.2f, textsFadeDuration = 0.2f, sizeDeltaDuration = 1;

    RunningTween _sequence;
    BOOST_DESCRIBE_CLASS(ShowHideNewInboxItemView, (ValueView), (), (),
                         (rootCanvasGroup, textsLayoutCanvasGroup, startSize, finalSize, rootFadeInDuration,
                          rootFadeOutDuration, textsFadeDuration, sizeDeltaDuration))
};

} // namespace orvanta
