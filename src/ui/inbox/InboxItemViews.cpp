/*
 * Runs two inbox animations that are driven by bound values. A row that must go plays its
 * animator, whose event starts the collapse of its place; then it is restored and its callbacks
 * run. Being disabled or told to show cuts this path short, but still ends in the same restore and
 * callbacks. The banner builds a tween sequence for each value, or jumps to the end state.
 */
#include "ui/inbox/InboxItemViews.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/Shown.h"
#include "ui/scroll/RowCollapse.h"
#include "ui/scroll/UIScrollItem.h"

namespace orvanta {

static const Registered<InboxWidgetHideItemView> hideItemView;
static const Registered<ShowHideNewInboxItemView> showHideNewItemView;

// ---- A message that leaves its list

void InboxWidgetHideItemView::OnDisable() {
    // A cancelled collapse returns before its own clean-up, so restoring and completing are done
    // here.
    KillCollapseJob();
    Restore();
    Complete();
    ValueViewBase::OnDisable();
}

bool InboxWidgetHideItemView::HideControllerIsActiveAndEnabled() const {
    return hideController && hideController->IsActiveAndEnabled();
}

void InboxWidgetHideItemView::OnValueChanged(const Ref<Mvvm2Param<bool, Callback<void(bool)>>>& value) {
    if (!value || !HasViewModel()) return UnlockScrollTouches();
    _shouldLockCallback = value->Value2;
    _completedCallback = value->Callback;
    if (value->Value1) {
        KillCollapseJob();
        Restore();
        return Complete();
    }
    // Without a working animator no event would ever come, so the hide completes here and the
    // touches are never locked.
    if (!HideControllerIsActiveAndEnabled()) return Complete();
    LockScrollTouches();
    hideController->SetSpeed(hideAnimatorSpeed);
    hideController->SetTrigger("Hide");
}

void InboxWidgetHideItemView::HideAnimationComplete() {
    if (!_collapseJob.IsRunning()) AnimateScrollCollapsing(_collapseJob.Restart({DestroyToken()})).Forget();
}

Task<> InboxWidgetHideItemView::AnimateScrollCollapsing(CancellationToken token) {
    layoutElement->SetEnabled(false);
    SetShown(root, false);
    co_await CollapseRow(Handle(GetComponent<UIScrollItem>()), token);
    if (token.IsCancelled()) co_return;
    // Ended before Complete, whose callbacks may ask for the next hide.
    _collapseJob.End(token);
    Restore();
    Complete();
}

void InboxWidgetHideItemView::Restore() {
    SetShown(root, true);
    if (canvasGroup) canvasGroup->SetAlpha(1);
    GetTransform().SetLocalScale({1, 1, 1});
    if (!layoutElement) return;
    layoutElement->SetEnabled(true);
    RectTransform& row = layoutElement->Rectangle();
    // The width stays, only the height returns: with a minimum of 96, a row closed to 0 is 96 high
    // again.
    row.SetSizeDelta({row.SizeDelta().x, layoutElement->MinHeight()});
}

void InboxWidgetHideItemView::Complete() {
    // Both callbacks are taken out before either runs, so a new value set by the first is not
    // wiped, and a later OnDisable cannot repeat them.
    const auto unlock = std::exchange(_shouldLockCallback, {});
    std::exchange(_completedCallback, {})();
    unlock(false);
}

// ---- The banner of a new message

void ShowHideNewInboxItemView::OnCreate() {
    rootCanvasGroup->SetAlpha(0);
    rootCanvasGroup->SetBlocksRaycasts(false); // What is not to be seen is not to be touched.
    textsLayoutCanvasGroup->SetAlpha(0);
    ValueViewBase::OnCreate();
}

void ShowHideNewInboxItemView::OnRemoved() {
    ValueViewBase::OnRemoved();
    _sequence.Kill();
}

void ShowHideNewInboxItemView::OnValueChanged(const ShowInstantly& value) {
    if (!value) return;
    // Ends the earlier run and tells its callback before the new one starts.
    _sequence.Kill();
    rootCanvasGroup->SetBlocksRaycasts(value->Value1);
    if (!value->Value2) {
        _sequence.Run(value->Value1 ? Appear() : Disappear(), *this)->OnEnd(value->Callback);
        return;
    }
    // The full size is set for hiding too, since Appear sets the start size itself.
    GetComponent<RectTransform>()->SetSizeDelta(finalSize);
    rootCanvasGroup->SetAlpha(value->Value1 ? 1 : 0);
    textsLayoutCanvasGroup->SetAlpha(value->Value1 ? 1 : 0);
    value->Callback();
}

Ref<Tween> ShowHideNewInboxItemView::Appear() {
    RectTransform& frame = *GetComponent<RectTransform>();
    frame.SetSizeDelta(startSize);
    rootCanvasGroup->SetAlpha(0);
    textsLayoutCanvasGroup->SetAlpha(0);
    // One after the other: 0.3 + 1 + 0.2 = 1.5 seconds by default.
    const Ref<TweenSequence> steps = TweenSequence::Create();
    steps->Append(Tweens::Fade(*rootCanvasGroup, 1, rootFadeInDuration));
    steps->Append(Tweens::Resize(frame, finalSize, sizeDeltaDuration));
    steps->Append(Tweens::Fade(*textsLayoutCanvasGroup, 1, textsFadeDuration));
    return steps;
}

Ref<Tween> ShowHideNewInboxItemView::Disappear() {
    // No start values are set, so a banner that is still growing shrinks from the size it has.
    const Ref<TweenSequence> steps = TweenSequence::Create();
    steps->Append(Tweens::Fade(*textsLayoutCanvasGroup, 0, textsFadeDuration));
    steps->Append(Tweens::Resize(*GetComponent<RectTransform>(), startSize, sizeDeltaDuration));
    steps->Append(Tweens::Fade(*rootCanvasGroup, 0, rootFadeOutDuration));
    return steps;
}

} // namespace orvanta
