/*
 * Each view derives from PartView with two types: the value that it is bound to and the component
 * that it works on. Its Show is handed both and applies the value; it is private because it is
 * reached through the base. The fields named in a class description can be found by name, private
 * ones included, and they adjust what Show does. EnableComponentsView and ScaleView also gather
 * state in OnCreate, which their Show relies on.
 */
#pragma once
// Views that drive the engine's own components: activity, opacity, interactivity, place, size, colour, layout.

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

// Passes the value straight on to its own element; VisibilityView can also invert it or switch
// other elements.
class ActivityView : public PartView<bool, Transform> {
    void Show(Transform& element, const bool& value) override { element.GetSceneObject().SetActive(value); }
    BOOST_DESCRIBE_CLASS(ActivityView, (ValueView), (), (), ())
};

class VisibilityView : public PartView<bool, Transform> {
public:
    // With this set, true hides and false shows.
    bool Invert = false;
    std::vector<Handle<SceneObject>> Targets; // none: its own element

private:
    void Show(Transform& element, const bool& value) override;
    BOOST_DESCRIBE_CLASS(VisibilityView, (ValueView), (Invert, Targets), (), ())
};

class AlphaView : public PartView<float, CanvasGroup> {
    void Show(CanvasGroup& group, const float& value) override { group.SetAlpha(value); }
    BOOST_DESCRIBE_CLASS(AlphaView, (ValueView), (), (), ())
};

class GroupAlphaView : public PartView<bool, CanvasGroup> { // fades a group that cannot be used at the moment
public:
    // Opacity in the faded state alone; otherwise the group gets 1.
    float Alpha = 0.4f;
    // Whether the group stays usable while it is faded.
    bool Interactable = false;
    // By default true fades the group; with this set, false does.
    bool Invert = false;

private:
    void Show(CanvasGroup& group, const bool& value) override;
    BOOST_DESCRIBE_CLASS(GroupAlphaView, (ValueView), (Alpha, Interactable, Invert), (), ())
};

class GroupInteractableView : public PartView<bool, CanvasGroup> {
    void Show(CanvasGroup& group, const bool& value) override;
    bool invert = false;
    BOOST_DESCRIBE_CLASS(GroupInteractableView, (ValueView), (), (), (invert))
};

class InteractableView : public PartView<bool, Transform> {
public:
    bool Invert = false;

private:
    void Show(Transform&, const bool& value) override { _selectable->SetInteractable(value != Invert); }
    // The control that is switched. Show uses this field and not the element that it is handed, so
    // the control may sit on another element.
    Handle<Selectable> _selectable;
    BOOST_DESCRIBE_CLASS(InteractableView, (ValueView), (Invert), (), (_selectable))
};

// Switches single components, while the activity of the element itself stays untouched.
class ComponentActivityView : public PartView<bool, Transform> {
    void Show(Transform& element, const bool& value) override;
    std::vector<Handle<Component>> components;
    bool invert = false;
    BOOST_DESCRIBE_CLASS(ComponentActivityView, (ValueView), (), (), (components, invert))
};

// Does the same as ComponentActivityView, except that an empty list is filled at creation with
// what sits beside the view.
class EnableComponentsView : public PartView<bool, Transform> {
public:
    void OnCreate() override;
    bool Invert = false;

private:
    void Show(Transform& element, const bool& value) override;
    std::vector<Handle<Component>> items; // none: all others on its element
    BOOST_DESCRIBE_CLASS(EnableComponentsView, (ValueView), (Invert), (), (items))
};

class AnchoredPositionViewByBool : public PartView<bool, RectTransform> {
    void Show(RectTransform& rectangle, const bool& value) override {
        rectangle.SetAnchoredPosition(value ? truePosition : falsePosition);
    }
    // The value only chooses between these two places, so both belong to the view and the view
    // model needs no coordinates.
    Vector2 falsePosition, truePosition;
    BOOST_DESCRIBE_CLASS(AnchoredPositionViewByBool, (ValueView), (), (), (falsePosition, truePosition))
};

class AnchoredPositionView : public PartView<Vector2, RectTransform> {
    void Show(RectTransform& rectangle, const Vector2& value) override { rectangle.SetAnchoredPosition(value); }
    BOOST_DESCRIBE_CLASS(AnchoredPositionView, (ValueView), (), (), ())
};

// A value of (1, 0.5) keeps the width and halves the height, each rounded down to a whole number.
// It changes the size delta and not the scale of the transform.
class ScaleView : public PartView<Vector2, RectTransform> { // in shares of the size that it had at creation
public:
    void OnCreate() override;

private:
    void Show(RectTransform& rectangle, const Vector2& value) override;
    // Written by OnCreate and read by Show, so creation has to come first. It is computed, and the
    // class description does not list it.
    Vector2 _baseSize;
    BOOST_DESCRIBE_CLASS(ScaleView, (ValueView), (), (), ())
};

class ColorView : public PartView<Color, Transform> {
public:
    std::vector<Handle<Graphic>> graphics; // none: the picture beside it

private:
    void Show(Transform& element, const Color& value) override;
    BOOST_DESCRIBE_CLASS(ColorView, (ValueView), (graphics), (), ())
};

class SliderView : public PartView<float, Slider> {
    void Show(Slider& slider, const float& value) override { slider.SetValue(value); }
    BOOST_DESCRIBE_CLASS(SliderView, (ValueView), (), (), ())
};

// Property compares such records by identity. Changing a field in place and setting the same
// record again tells nobody, so a change needs a new record or Force.
struct LayoutSizeParams : RefCounted { // only what is set changes
    std::optional<bool> IgnoreLayout;
    std::optional<float> FlexibleWidth, FlexibleHeight, MinWidth, MinHeight, PreferredWidth, PreferredHeight;
};

class LayoutSizeView : public PartView<Ref<LayoutSizeParams>, LayoutElement> {
public:
    using Params = LayoutSizeParams;

private:
    void Show(LayoutElement& element, const Ref<Params>& value) override;
    BOOST_DESCRIBE_CLASS(LayoutSizeView, (ValueView), (), (), ())
};

class LayoutMarginView : public PartView<std::optional<Padding>, LayoutGroup> {
    void Show(LayoutGroup& group, const std::optional<Padding>& value) override { group.SetPadding(*value); }
    BOOST_DESCRIBE_CLASS(LayoutMarginView, (ValueView), (), (), ())
};

// The value is a callback, and showing it means calling it, so the view model may get the node
// more than once. The plain pointer passes on no ownership.
class GetSceneNodeView : public PartView<Callback<void(Transform*)>, Transform> { // hands its node to the view model
    void Show(Transform& node, const Callback<void(Transform*)>& value) override { value(&node); }
    BOOST_DESCRIBE_CLASS(GetSceneNodeView, (ValueView), (), (), ())
};

} // namespace orvanta
