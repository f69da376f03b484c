/*
 * Shows an enlarged preview of the picked box over its row and hides it again, either at once or
 * with a tween. A new value passes through OnValueChanged: the preview is prepared, placed over
 * the row, scrolled into view if needed and then shown. With a tween, a flag is set by its first
 * callback and cleared by its last, and values that arrive in between are ignored. ShowHideEvent
 * tells listeners true as the preview appears and false once it is hidden.
 */
#include "ui/boxes/UISelectedInventoryContainerAnimationView.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "ui/controls/RectTransformExtensions.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UISelectedInventoryContainerAnimationView> registered;

using Data = InventoryContainerAnimationViewData;

UISelectedInventoryContainerAnimationView::~UISelectedInventoryContainerAnimationView() = default;

void UISelectedInventoryContainerAnimationView::OnCreate() {
    // Without a camera the handle stays empty, and Place then leaves the widget where it is.
    if (StaticDependenciesHolder::UICamera) _uiCamera = StaticDependenciesHolder::UICamera->CameraComponent;
    ValueViewBase::OnCreate();
}

void UISelectedInventoryContainerAnimationView::OnDisable() {
    _widgetViewModel = nullptr;
}

void UISelectedInventoryContainerAnimationView::OnValueChanged(const Ref<Data>& value) {
    // Prepare, Show, Hide and the tween callbacks use ContainersWidget without a check of their
    // own and depend on this one. A value turned away here is not kept for later.
    if (!value || !HasViewModel() || _animationPlayed || !ContainersWidget) return;
    if (!value->IsShow) return Hide(value->WithAnimation);
    if (value->SelectedContainerModel) Prepare(*value->SelectedContainerModel);
    Place(value->SelectedContainerTransform.Get());
    ShowWhole(value).Forget();
}

void UISelectedInventoryContainerAnimationView::Prepare(const UIContainerWidgetModel& selected) {
    // The widget is hidden while its content and place change; Show or Grow activates it again.
    ContainersWidget->GetSceneObject().SetActive(false);
    // The model is copied so that IsPreview is not set on the one the caller passed in.
    auto preview = New<UIContainerWidgetModel>(selected);
    preview->IsPreview = true;
    _widgetViewModel = New<UIContainerWidgetViewModel>(preview);
    ContainersWidget->RefreshBase(_widgetViewModel);
}

void UISelectedInventoryContainerAnimationView::Place(const Transform* selected) {
    if (!selected || !SelectedContainerHolder || !_uiCamera) return;
    // The row and the holder may have different parents, so the position goes from world to screen
    // and from there into the holder's own space.
    const Vector3 pixel = _uiCamera->WorldToScreen(selected->Position());
    Vector2 place;
    if (SelectedContainerHolder->ScreenToLocal({pixel.x, pixel.y}, _uiCamera.Get(), place))
        ContainersWidget->Rectangle().SetLocalPosition({place.x, place.y, 0});
}

// The coroutine holds its own reference, which keeps the data alive over the wait for a frame.
Task<> UISelectedInventoryContainerAnimationView::ShowWhole(Ref<Data> data) {
    if (!MaxSizeWidgetBorderRectTransform || !SelectedContainerHolder) co_return;
    float distance = 0;
    Vector2 direction;
    if (!RectTransformExtensions::RectTransformEntirelyWithinRectTransform(
            *SelectedContainerHolder, *MaxSizeWidgetBorderRectTransform, _uiCamera.Get(), distance, direction)) {
        // The check has filled in distance and direction, which tell the deck how to scroll.
        if (ContainersDeck) ContainersDeck->CustomStep(distance, direction, false);
        co_await Frame::Next(DestroyToken());
        // The step may have moved the row, so the preview is placed again from the row's present
        // position.
        Place(data->SelectedContainerTransform.Get());
    }
    Show(data->WithAnimation);
}

void UISelectedInventoryContainerAnimationView::Show(bool withAnimation) {
    if (withAnimation) {
        // An unfinished growth is killed first, so that two sequences don't scale the same widget.
        if (_selectSequence) _selectSequence->Kill();
        _selectSequence = TweenSequence::Create();
        // Grow runs first, then the scaling, then Grown. OutBack overshoots the target size a
        // little before settling on it, and unscaled time keeps the length independent of the
        // game's time scale.
        _selectSequence->Call({this, &UISelectedInventoryContainerAnimationView::Grow})
            .Append(Tweens::Scale(ContainersWidget->GetTransform(), AnimationScaleWidget, AnimationTime)
                        ->SetEase(Ease::OutBack))
            .SetUnscaled()
            ->OnComplete({this, &UISelectedInventoryContainerAnimationView::Grown});
        return;
    }
    // This does the work of Grow and Grown in one go, so the flag is not needed.
    ShowHideEvent(true);
    ContainersWidget->GetSceneObject().SetActive(true);
    ContainersWidget->GetTransform().SetLocalScale(AnimationScaleWidget);
    if (ButtonsTransform) ButtonsTransform->GetSceneObject().SetActive(true);
}

void UISelectedInventoryContainerAnimationView::Grow() {
    ShowHideEvent(true);
    _animationPlayed = true;
    ContainersWidget->GetSceneObject().SetActive(true);
}

void UISelectedInventoryContainerAnimationView::Grown() {
    if (ButtonsTransform) ButtonsTransform->GetSceneObject().SetActive(true);
    _animationPlayed = false;
}

void UISelectedInventoryContainerAnimationView::Hide(bool withAnimation) {
    if (withAnimation) {
        if (_deselectSequence) _deselectSequence->Kill();
        _deselectSequence = TweenSequence::Create();
        // Scaling back to 1 also gives the next growth its starting size.
        _deselectSequence->Call({this, &UISelectedInventoryContainerAnimationView::Shrink})
            .Append(Tweens::Scale(ContainersWidget->GetTransform(), 1, AnimationTime)->SetEase(Ease::InBack))
            .SetUnscaled()
            ->OnComplete({this, &UISelectedInventoryContainerAnimationView::Shrunk});
        return;
    }
    if (ButtonsTransform) ButtonsTransform->GetSceneObject().SetActive(false);
    ContainersWidget->GetSceneObject().SetActive(false);
    ShowHideEvent(false);
}

void UISelectedInventoryContainerAnimationView::Shrink() {
    _animationPlayed = true;
    // The buttons go before the box shrinks and come back only when it has fully grown.
    if (ButtonsTransform) ButtonsTransform->GetSceneObject().SetActive(false);
}

void UISelectedInventoryContainerAnimationView::Shrunk() {
    // The flag is cleared before the event, so a value that a listener sends in answer is not
    // dropped.
    _animationPlayed = false;
    ContainersWidget->GetSceneObject().SetActive(false);
    ShowHideEvent(false);
}

} // namespace orvanta
