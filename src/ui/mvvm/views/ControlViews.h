/*
 * Turns values of a view model into the look and state of buttons, toggles, texts, sliders, tabs
 * and decks. Nearly all views name a value type and a component type in their base and receive
 * both in Show, which maps or compares the value and writes the outcome to the component or to
 * parts held in handles. Larger inputs travel as ref-counted structs declared near their view.
 * Views that move something derive from AnimatedView and can end a movement by killing its
 * sequence. The describe macro in each view repeats its reflected fields by name, so a field that
 * is renamed or added has to be changed there too.
 */
#pragma once
// Views that set the state and the look of controls and texts.

#include "engine/ui/RectMask.h"
#include "engine/ui/Toggle.h"
#include "ui/controls/UIProgressWidgetBase.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/mvvm/views/ScrollViews.h"
#include "ui/scroll/UIDeck.h"
#include "ui/scroll/UIManagedScrollRect.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonsMenu.h"
#include "ui/widgets/UISelectableItem.h"
#include "visuals/camera/TapticLevel.h"

namespace orvanta {

// A forward declaration is enough, because this header handles the type only through pointers;
// code that calls its methods has to include the full definition.
struct ILocalAnimationSpeedChangable;

// ---- Styles and colours

class BoolToZoBtnStyleView : public PartView<std::optional<bool>, ZO_Btn> { // an absent value changes nothing
public:
    Handle<ZOBtnStyle> FalseStyle, TrueStyle;

private:
    // The optional is read without a test, so Show may run only when a value is present: an empty
    // optional has to be stopped before it gets here. True picks TrueStyle and false picks
    // FalseStyle.
    void Show(ZO_Btn& button, const std::optional<bool>& value) override {
        button.SetStyle(*value ? TrueStyle : FalseStyle);
    }
    BOOST_DESCRIBE_CLASS(BoolToZoBtnStyleView, (ValueView), (FalseStyle, TrueStyle), (), ())
};

class BoolToZoFontStyleView : public PartView<std::optional<bool>, ZoText> {
public:
    Handle<ZoFontStyle> FalseStyle, TrueStyle;

private:
    // The same choice as for buttons, with the same precondition: reading an empty optional here
    // would be undefined behaviour.
    void Show(ZoText& text, const std::optional<bool>& value) override {
        text.SetZoFontStyle(*value ? TrueStyle : FalseStyle);
    }
    BOOST_DESCRIBE_CLASS(BoolToZoFontStyleView, (ValueView), (FalseStyle, TrueStyle), (), ())
};

class SelectedButtonView : public PartView<std::string, ZO_Btn> { // of a row of tabs, the one that the value names
public:
    void OnCreate() override;
    Handle<ZOBtnStyle> SelectedBtnStyle;
    std::string ButtonType;

private:
    // The comparison is exact, case included: with ButtonType "Shop" the value "Shop" gives
    // SelectedBtnStyle, while "shop" or "Clan" gives the other style. Each button compares the
    // value with its own ButtonType, so buttons that share a ButtonType are selected together.
    void Show(ZO_Btn& button, const std::string& value) override {
        button.SetStyle(value == ButtonType ? SelectedBtnStyle : _notSelectedBtnStyle);
    }
    // Left out of the described fields, unlike SelectedBtnStyle, so reflection cannot fill it; the
    // class has to do that itself before Show first needs it.
    Handle<ZOBtnStyle> _notSelectedBtnStyle;
    BOOST_DESCRIBE_CLASS(SelectedButtonView, (ValueView), (SelectedBtnStyle, ButtonType), (), ())
};

class TextStyleView : public PartView<std::string, Transform, Heeds::Always> { // a style by its name
    void Show(Transform& element, const std::string& value) override;
    // The base hands over a Transform and not the text, so the styled text is kept here apart from
    // the element.
    Handle<ZoText> text;
    BOOST_DESCRIBE_CLASS(TextStyleView, (ValueView), (), (), (text))
};

class ButtonStyleView : public PartView<std::string, Transform, Heeds::Always> {
    void Show(Transform& element, const std::string& value) override;
    Handle<ZO_Btn> button;
    BOOST_DESCRIBE_CLASS(ButtonStyleView, (ValueView), (), (), (button))
};

class HtmlColorView : public PartView<std::string, Transform> { // what is no colour changes nothing
    void Show(Transform& element, const std::string& value) override;
    // Several graphics can take their colour from one value, hence a list and not a single handle.
    std::vector<Handle<Graphic>> graphics;
    BOOST_DESCRIBE_CLASS(HtmlColorView, (ValueView), (), (), (graphics))
};

class TextColorByBoolView : public PartView<bool, Transform> { // of the text beside it, if there is one
public:
    Color TrueColor, FalseColor;

private:
    void Show(Transform& element, const bool& value) override;
    BOOST_DESCRIBE_CLASS(TextColorByBoolView, (ValueView), (TrueColor, FalseColor), (), ())
};

class TextColorByKeyView : public PartView<std::string, Transform> {
public:
    struct TextColorByKeyViewParams {
        std::string Key;
        Color TextColor;
        BOOST_DESCRIBE_CLASS(TextColorByKeyViewParams, (), (Key, TextColor), (), ())
    };
    // A vector and not a map: the pairs keep their order, and nothing here stops the same key from
    // standing in it twice.
    std::vector<TextColorByKeyViewParams> TextColorParams;

private:
    void Show(Transform& element, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(TextColorByKeyView, (ValueView), (TextColorParams), (), ())
};

class TextAlphaView : public AnimatedView<bool, Transform> {
    void Show(Transform& element, const bool& value) override;
    Handle<Text> text;
    float alpha = 0, duration = 0;
    BOOST_DESCRIBE_CLASS(TextAlphaView, (ValueView), (), (), (text, alpha, duration))
};

class SpriteAlphaView : public AnimatedView<bool, Transform> {
    void Show(Transform& element, const bool& value) override;
    // All these renderers share the one alpha and the one duration below; sprites that need other
    // numbers need a view of their own.
    std::vector<Handle<SpriteRenderer>> sprites;
    float alpha = 0, duration = 0;
    BOOST_DESCRIBE_CLASS(SpriteAlphaView, (ValueView), (), (), (sprites, alpha, duration))
};

class RectMask2DSoftnessView : public PartView<bool, Transform> {
    // The element passed in is ignored, so the mask may sit on another object. rectMask is used
    // without a test and has to be assigned before the first value arrives.
    void Show(Transform&, const bool& value) override { rectMask->SetSoftness(value ? trueSoftness : falseSoftness); }
    Handle<RectMask> rectMask;
    MaskSoftness trueSoftness, falseSoftness;
    BOOST_DESCRIBE_CLASS(RectMask2DSoftnessView, (ValueView), (), (), (rectMask, trueSoftness, falseSoftness))
};

class WidthControlView : public PartView<float, Transform> {
    // Only the width comes from the value. The height is read back from the same rectangle and
    // written again, so a height set elsewhere survives: a size of {200, 40} and the value 120
    // give {120, 40}.
    void Show(Transform&, const float& value) override { target->SetSizeDelta({value, target->SizeDelta().y}); }
    Handle<RectTransform> target;
    BOOST_DESCRIBE_CLASS(WidthControlView, (ValueView), (), (), (target))
};

class RectTransformExpandedOffsetsView : public PartView<std::optional<Padding>, RectTransform> {
    void Show(RectTransform& rectangle, const std::optional<Padding>& value) override;
    bool dontExpand = false;
    BOOST_DESCRIBE_CLASS(RectTransformExpandedOffsetsView, (ValueView), (), (), (dontExpand))
};

// ---- Controls

class ToggleView : public PartView<bool, Toggle> {
public:
    bool Invert = false;

private:
    // The inequality works as an exclusive or: with Invert off the toggle shows the value, with
    // Invert on its opposite, so true becomes off. The setter without notification keeps a change
    // that came from the model from being reported as if the player had made it.
    void Show(Toggle& toggle, const bool& value) override { toggle.SetIsOnWithoutNotify(value != Invert); }
    BOOST_DESCRIBE_CLASS(ToggleView, (ValueView), (Invert), (), ())
};

class TapticLevelView : public PartView<TapticLevel, Toggle, Heeds::Always> { // of one toggle for each level, its own
public:
    TapticLevel Level = TapticLevel::None;

private:
    // Every toggle compares the same value with its own Level, so as long as the levels differ at
    // most one of them is on. None of them notifies, so switching one level off and another on
    // raises no events in between.
    void Show(Toggle& toggle, const TapticLevel& value) override { toggle.SetIsOnWithoutNotify(value == Level); }
    BOOST_DESCRIBE_CLASS(TapticLevelView, (ValueView), (Level), (), ())
};

struct ButtonsMenuParameters : RefCounted {
    bool Show = false, HideWithAnimation = false;
    Handle<UIScrollList> ScrollList; // that holds
    Handle<RectTransform> Target;    // the row beside which it opens
    Vector2 Offset;
    std::vector<std::string> Content; // its buttons
};

class UIButtonsMenuView : public PartView<Ref<ButtonsMenuParameters>, Transform> {
public:
    using Parameters = ButtonsMenuParameters;

private:
    void Show(Transform& element, const Ref<Parameters>& value) override;
    Handle<UIButtonsMenu> uiButtonsMenu;
    BOOST_DESCRIBE_CLASS(UIButtonsMenuView, (ValueView), (), (), (uiButtonsMenu))
};

class InteractableSelectableView : public PartView<bool, Transform> {
public:
    Handle<UISelectableItem> Selectable;
    bool Invert = false;

private:
    // Invert turns the value round, as in ToggleView: true with Invert set gives an item that
    // cannot be used. Selectable comes from outside and has to be assigned, since it is not
    // tested.
    void Show(Transform&, const bool& value) override { Selectable->Setinteractable(value != Invert); }
    BOOST_DESCRIBE_CLASS(InteractableSelectableView, (ValueView), (Selectable, Invert), (), ())
};

struct SliderData : RefCounted {
    float from = 0, to = 0;
    bool instant = false, showValue = false;
    Callback<std::string(float, float)> sliderTextValueCallback; // of the start and the current value
    Callback<std::string(float)> totalTextValueCallback;
    // Unlike the other numbers this one does not start at 0, so data that gives only the two ends
    // still asks for a movement that takes time.
    float duration = 2;
};
struct SliderBarData : RefCounted {
    std::string totalHeaderText;
    Ref<SliderData> backSlider, frontSlider; // none: hidden
    // One callback for the pair of bars. It stands here and not in SliderData, so a single bar has
    // no end of its own to report.
    Callback<void()> onComplete;
};

// Two bars; the back one follows the front one.
class SliderBarView : public AnimatedView<Ref<SliderBarData>, Transform> {
public:
    using Data = SliderBarData;

    // Both text helpers are static and get the callback and the numbers as arguments, so a text
    // can be made without a view. They differ in what the callback takes: two numbers here, one
    // number for the total.
    static std::string SliderTextValue(const Callback<std::string(float, float)>& callback, float from, float to);
    static std::string TotalTextValue(const Callback<std::string(float)>& callback, float to);

private:
    void Show(Transform& element, const Ref<Data>& value) override;
    // Serves either bar, which is why it is static and gets the data and every part as arguments.
    // The slider, its text and its text object have to belong to the same bar, or one bar would
    // move while the label of the other changes. The sequence comes by reference, so calls that
    // pass the same one add to a single animation.
    static void SetSlider(TweenSequence& sequence, const Ref<SliderData>& data, const Handle<Slider>& slider,
                          const Handle<ZoText>& text, const Handle<SceneObject>& textObject,
                          const Handle<ZoText>& totalText, Ease ease);
    Handle<Slider> _frontSlider, _backSlider;
    Handle<ZoText> _frontSliderText, _backSliderText, _totalHeaderText, _totalText;
    Handle<SceneObject> _frontSliderTextObject, _backSliderTextObject;
    Ease _sliderFillEase = Ease::Unset;
    BOOST_DESCRIBE_CLASS(SliderBarView, (ValueView), (), (),
                         (_frontSlider, _backSlider, _frontSliderText, _backSliderText, _totalHeaderText, _totalText,
                          _frontSliderTextObject, _backSliderTextObject, _sliderFillEase))
};

struct TabControlViewData : RefCounted {
    std::string TabContentIdent; // of the selected tab
    bool ShouldControlTabButtonsInteractability = true;
};

class TabControlView : public PartView<Ref<TabControlViewData>, Transform> {
public:
    // Joins an ident to the button and the objects that belong to it, so a new tab needs one new
    // entry and no second list to keep in step.
    struct IdentTabButton {
        std::string TabContentIdent;
        Handle<ZO_Btn> TabButton;
        std::vector<Handle<SceneObject>> Content; // shown with this tab
        BOOST_DESCRIBE_CLASS(IdentTabButton, (), (TabContentIdent, TabButton, Content), (), ())
    };
    std::vector<IdentTabButton> TabsButtons;
    bool ShouldControlTabButtonsOffset = true;
    Vector2 TabButtonsContentView{0, 8}; // how far the selected tab stands out
    // One position for the whole view and not one in each entry, so the buttons of TabsButtons
    // have no rest positions of their own here.
    Vector2 TabButtonsInitLocalPosition;

private:
    void Show(Transform& element, const Ref<TabControlViewData>& value) override;
    BOOST_DESCRIBE_CLASS(TabControlView, (ValueView),
                         (TabsButtons, ShouldControlTabButtonsOffset, TabButtonsContentView,
                          TabButtonsInitLocalPosition),
                         (), ())
};

struct ModuleSelectData : RefCounted {
    bool Select = false, Instantly = false;
    Callback<void()> CompletedCallback; // also when it was stopped on the way
};

class SetModuleSelectView : public AnimatedView<Ref<ModuleSelectData>, Transform> { // a part of the base comes forward
public:
    using Data = ModuleSelectData;
    struct AnimationSetup {
        // Starts at 1 on each axis, so a setup that leaves it alone means natural size; a zero
        // scale would shrink the part to nothing.
        Vector3 Scale{1, 1, 1};
        Vector2 AnchoredPosition;
        float Alpha = 0, Duration = 0.35f;
        Ease Easing = Ease::Linear;
        BOOST_DESCRIBE_CLASS(AnimationSetup, (), (Scale, AnchoredPosition, Alpha, Duration, Easing), (), ())
    };
    void OnCreate() override;
    // Ends the movement where it stands. ModuleSelectData promises its callback in this case too,
    // so code that calls this should be ready for it.
    void StopAnimation() { _sequence.Kill(); }
    void SelectInstantly(bool select);
    // Leaving alpha out is not the same as passing 0: the default is an empty optional, which
    // names no alpha, while 0 asks for exactly that value.
    void SwitchGroup(bool on, std::optional<float> alpha = {});

private:
    void Show(Transform& element, const Ref<Data>& value) override;
    Handle<CanvasGroup> backTriggerAlphaGroup;
    Handle<RectTransform> animationGroup;
    Handle<SceneObject> buttonsGroup;
    // Only selectedSetup is described and can be filled through reflection. The class has to fill
    // _unselectedSetup itself, so that there is a state to go back to.
    AnimationSetup selectedSetup, _unselectedSetup;
    BOOST_DESCRIBE_CLASS(SetModuleSelectView, (ValueView), (), (),
                         (backTriggerAlphaGroup, animationGroup, buttonsGroup, selectedSetup))
};

class LogicalGroupsView : public PartView<std::string, UIBase> { // switches all others off
    void Show(UIBase& element, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(LogicalGroupsView, (ValueView), (), (), ())
};

class EvolutionStarsView : public PartView<int32_t, Transform, Heeds::Always> { // the first ones, as many as the value
    void Show(Transform& element, const int32_t& value) override;
    // The order counts: the first ones are those at the front of this vector, so moving the
    // handles about changes which stars stand for a given value.
    std::vector<Handle<SceneObject>> stars;
    BOOST_DESCRIBE_CLASS(EvolutionStarsView, (ValueView), (), (), (stars))
};

using SpeedChangeableItems = std::vector<ILocalAnimationSpeedChangable*>;
// Works against the usual direction: the bound value is a callback that receives a list, not data
// to be shown. The list holds raw pointers and owns nothing, so whoever keeps it must not use it
// longer than the items live.
class GetSpeedChangeableItemsView : public PartView<Callback<void(const SpeedChangeableItems&)>, Transform> {
    void Show(Transform& element, const Callback<void(const SpeedChangeableItems&)>& value) override;
    BOOST_DESCRIBE_CLASS(GetSpeedChangeableItemsView, (ValueView), (), (), ())
};

struct ProgressWidgetViewArgs { // what is set is applied in this order
    // An empty field asks for nothing, which differs from 0, a value like any other. Several can
    // be set at once: 0 in the first and 0.5 in the second means start from zero and then go
    // smoothly to a half.
    std::optional<float> SetValue, SetValueSmooth, SetValueInstantly;
    // Compares field by field, so a repeated request with the same numbers is equal to the one
    // before and cannot be told apart from it by comparison.
    bool operator==(const ProgressWidgetViewArgs&) const = default;
};

class ProgressWidgetView : public PartView<std::optional<ProgressWidgetViewArgs>, UIProgressWidgetBase> {
    void Show(UIProgressWidgetBase& widget, const std::optional<ProgressWidgetViewArgs>& value) override;
    BOOST_DESCRIBE_CLASS(ProgressWidgetView, (ValueView), (), (), ())
};

// Overrides OnValueChanged and not a Show, because a null model is a case to be handled here: it
// is when the part has to go.
class ViewModelHolderActivity : public ValueViewBase<Ref<IViewModel>> { // a part that is there while its model is
    void OnValueChanged(const Ref<IViewModel>& value) override;
    Handle<ViewModelHolderBase> holder;
    BOOST_DESCRIBE_CLASS(ViewModelHolderActivity, (ValueView), (), (), (holder))
};

// ---- Decks

struct DeckViewParams : RefCounted {
    Ref<IScrollItemData> DeckRefreshData;
    bool ControlZeroAnchoredPosition = true;
};

class DeckView : public PartView<Ref<IScrollItemData>, UIDeck, Heeds::Always> {
public:
    UIDeckEvent OnRefreshed;

private:
    void Show(UIDeck& deck, const Ref<IScrollItemData>& value) override;
    BOOST_DESCRIBE_CLASS(DeckView, (ValueView), (OnRefreshed), (), ())
};

class DeckViewWithParams : public PartView<Ref<DeckViewParams>, UIDeck> {
public:
    UIDeckEvent OnRefreshed;

private:
    void Show(UIDeck& deck, const Ref<DeckViewParams>& value) override;
    BOOST_DESCRIBE_CLASS(DeckViewWithParams, (ValueView), (OnRefreshed), (), ())
};

class DeckScrollToItemView : public PartView<std::string, UIDeck, Heeds::Always> {
    // The default-made Completed carries no callback, so nobody hears when the deck has arrived.
    // Code that has to wait for the end needs its own call to ScrollTo.
    void Show(UIDeck& deck, const std::string& value) override { deck.ScrollTo(value, UIDeck::Completed(), false); }
    BOOST_DESCRIBE_CLASS(DeckScrollToItemView, (ValueView), (), (), ())
};

struct DeckAutoScrollParam : RefCounted {
    // Both times start at 0, so params left as they are ask for no wait and for no movement spread
    // over time.
    float AutoScrollDuration = 0, AutoScrollDelay = 0;
    Callback<void()> Completed; // never, when the player takes over
};

class DeckAutoScrollView : public AnimatedView<Ref<DeckAutoScrollParam>, UIDeck, Heeds::Always> {
public:
    void OnCreate() override;
    void OnRemoved() override;

private:
    void Show(UIDeck& deck, const Ref<DeckAutoScrollParam>& value) override;
    void Moved(Vector2 position);
    void Stop() { _sequence.Kill(); }
    Ease tweenEase = Ease::Unset;
    // Not described, unlike tweenEase, so it has to be found by the class at run time and cannot
    // be set through reflection.
    Handle<UIManagedScrollRect> _scrollRect;
    BOOST_DESCRIBE_CLASS(DeckAutoScrollView, (ValueView), (), (), (tweenEase))
};

} // namespace orvanta
