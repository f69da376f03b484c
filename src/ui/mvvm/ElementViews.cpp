/*
 * Turns bound values into calls on engine components, for the views whose work does not fit on one
 * line. An empty list of targets means something different from view to view: the own element, the
 * other components beside it, the picture beside it, or nothing at all. Views that prepare
 * something in OnCreate do so before they call the base, so that the base finds them ready.
 */
#include "ui/mvvm/ElementViews.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ActivityView> activityView;
static const Registered<VisibilityView> visibilityView;
static const Registered<AlphaView> alphaView;
static const Registered<GroupAlphaView> groupAlphaView;
static const Registered<GroupInteractableView> groupInteractableView;
static const Registered<InteractableView> interactableView;
static const Registered<ComponentActivityView> componentActivityView;
static const Registered<EnableComponentsView> enableComponentsView;
static const Registered<AnchoredPositionViewByBool> anchoredPositionViewByBool;
static const Registered<AnchoredPositionView> anchoredPositionView;
static const Registered<ScaleView> scaleView;
static const Registered<ColorView> colorView;
static const Registered<SliderView> sliderView;
static const Registered<LayoutSizeView> layoutSizeView;
static const Registered<LayoutMarginView> layoutMarginView;
static const Registered<GetSceneNodeView> getSceneNodeView;

void VisibilityView::Show(Transform& element, const bool& value) {
    if (Targets.empty()) return element.GetSceneObject().SetActive(value != Invert);
    // Runs over a copy, so that code set off by switching an element may change Targets without
    // upsetting the loop.
    for (const Handle<SceneObject>& target : std::vector(Targets)) target->SetActive(value != Invert);
}

void GroupAlphaView::Show(CanvasGroup& group, const bool& value) {
    // With Invert off, true is the faded state. The other state has full opacity and is usable
    // whatever Interactable says.
    group.SetAlpha(value == Invert ? 1 : Alpha);
    group.SetUsable(value == Invert || Interactable);
}

void GroupInteractableView::Show(CanvasGroup& group, const bool& value) {
    // The opposite sense to GroupAlphaView: with invert off, true makes the group usable.
    group.SetUsable(value != invert);
}

void ComponentActivityView::Show(Transform&, const bool& value) {
    // An empty list switches nothing here; there is no fallback to other components. The copy
    // keeps the loop valid if the list changes meanwhile.
    for (const Handle<Component>& component : std::vector(components)) component->SetEnabled(value != invert);
}

void EnableComponentsView::OnCreate() {
    // The list is taken once, so components added later stay out of it. The view skips itself, or
    // it would switch itself off along with the rest.
    if (items.empty()) {
        for (Component* other : GetSceneObject().GetComponents<Component>())
            if (other != this && !dynamic_cast<Transform*>(other)) items.emplace_back(other);
    }
    PartView::OnCreate();
}

void EnableComponentsView::Show(Transform&, const bool& value) {
    for (const Handle<Component>& item : std::vector(items)) item->SetEnabled(value != Invert);
}

void ScaleView::OnCreate() {
    const RectTransform& rectangle = Beside<RectTransform>();
    const Vector2 delta = rectangle.SizeDelta();
    const Rect laidOut = rectangle.LocalRect();
    // The larger of the two sizes counts for each axis: a delta of (100, 0) and a laid out size of
    // (80, 50) give (100, 50).
    _baseSize = {std::max(delta.x, laidOut.width), std::max(delta.y, laidOut.height)};
    PartView::OnCreate();
}

void ScaleView::Show(RectTransform& rectangle, const Vector2& value) {
    // Reckoned from the size at creation and not from the present one, so repeated values do not
    // add up: 0.5 of 101 is 50 each time.
    rectangle.SetSizeDelta({std::floor(value.x * _baseSize.x), std::floor(value.y * _baseSize.y)});
}

void ColorView::Show(Transform&, const Color& value) {
    if (graphics.empty()) Beside<Image>().SetColor(value);
    // Has no turn when the list is empty. Handles that hold nothing are passed over.
    for (const Handle<Graphic>& graphic : graphics)
        if (graphic) graphic->SetColor(value);
}

void LayoutSizeView::Show(LayoutElement& element, const Ref<Params>& value) {
    // What the record leaves unset stays as it is on the element, including what an earlier record
    // has set.
    if (value->IgnoreLayout) element.SetIgnoreLayout(*value->IgnoreLayout);
    if (value->FlexibleWidth) element.SetFlexibleWidth(*value->FlexibleWidth);
    if (value->FlexibleHeight) element.SetFlexibleHeight(*value->FlexibleHeight);
    if (value->MinWidth) element.SetMinWidth(*value->MinWidth);
    if (value->MinHeight) element.SetMinHeight(*value->MinHeight);
    if (value->PreferredWidth) element.SetPreferredWidth(*value->PreferredWidth);
    if (value->PreferredHeight) element.SetPreferredHeight(*value->PreferredHeight);
}

} // namespace orvanta
