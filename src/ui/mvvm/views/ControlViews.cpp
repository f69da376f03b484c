/*
 * Turns values of the view model into the style, colour, state and movement of controls. A binding
 * delivers each value to OnValueChanged, where PartView drops absent objects and empty optionals
 * before it calls Show. Views that need the state from before the first value read it in OnCreate
 * ahead of the base call, since that call already delivers a value. Animated views build a tween
 * sequence and run it through their _sequence member.
 */
#include "ui/mvvm/views/ControlViews.h"

#include "core/log/zoLog.h"
#include "engine/draw/Renderer.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Slider.h"
#include "engine/ui/text/TextMarkup.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/controls/StyleHelper.h"
#include "ui/motion/ILocalAnimationSpeedChangable.h"

namespace orvanta {

static const Registered<BoolToZoBtnStyleView> boolToZoBtnStyleView;
static const Registered<BoolToZoFontStyleView> boolToZoFontStyleView;
static const Registered<SelectedButtonView> selectedButtonView;
static const Registered<TextStyleView> textStyleView;
static const Registered<ButtonStyleView> buttonStyleView;
static const Registered<HtmlColorView> htmlColorView;
static const Registered<TextColorByBoolView> textColorByBoolView;
static const Registered<TextColorByKeyView> textColorByKeyView;
static const Registered<TextAlphaView> textAlphaView;
static const Registered<SpriteAlphaView> spriteAlphaView;
static const Registered<RectMask2DSoftnessView> rectMask2DSoftnessView;
static const Registered<WidthControlView> widthControlView;
static const Registered<RectTransformExpandedOffsetsView> rectTransformExpandedOffsetsView;
static const Registered<ToggleView> toggleView;
static const Registered<TapticLevelView> tapticLevelView;
static const Registered<UIButtonsMenuView> uiButtonsMenuView;
static const Registered<InteractableSelectableView> interactableSelectableView;
static const Registered<SliderBarView> sliderBarView;
static const Registered<TabControlView> tabControlView;
static const Registered<SetModuleSelectView> setModuleSelectView;
static const Registered<LogicalGroupsView> logicalGroupsView;
static const Registered<EvolutionStarsView> evolutionStarsView;
static const Registered<GetSpeedChangeableItemsView> getSpeedChangeableItemsView;
static const Registered<ProgressWidgetView> progressWidgetView;
static const Registered<ViewModelHolderActivity> viewModelHolderActivity;
static const Registered<DeckView> deckView;
static const Registered<DeckViewWithParams> deckViewWithParams;
static const Registered<DeckScrollToItemView> deckScrollToItemView;
static const Registered<DeckAutoScrollView> deckAutoScrollView;

// ---- Styles and colours

void SelectedButtonView::OnCreate() {
    // Read before the base call: afterwards the first value may have been shown, and the button's
    // original style would be lost.
    _notSelectedBtnStyle = GetComponent<ZO_Btn>()->Style();
    PartView::OnCreate();
}

void TextStyleView::Show(Transform&, const std::string& value) {
    // Empty strings do reach Show, because PartView can test only values that convert to bool. An
    // empty or unknown name leaves the present style as it is.
    if (value.empty() || !text) return;
    if (const auto style = StyleHelper::GeFontStyleResource(value)) text->SetZoFontStyle(style);
}

void ButtonStyleView::Show(Transform&, const std::string& value) {
    if (value.empty() || !button) return;
    if (const auto style = StyleHelper::GetButtonStyleResource(value)) button->SetStyle(style);
}

void HtmlColorView::Show(Transform&, const std::string& value) {
    const std::optional<Color32> parsed = ParseColor(value);
    // Text that does not parse leaves the colours unchanged.
    if (!parsed) return;
    // Brings bytes into the range 0 to 1: 255, 128, 0, 255 becomes about 1, 0.5, 0, 1.
    const Color color{parsed->r / 255.0f, parsed->g / 255.0f, parsed->b / 255.0f, parsed->a / 255.0f};
    for (const Handle<Graphic>& graphic : graphics)
        if (graphic) graphic->SetColor(color);
}

static void SetTextColor(const Component& view, const Color& color) {
    if (ZoText* text = view.GetComponent<ZoText>()) text->SetColor(color);
}

void TextColorByBoolView::Show(Transform&, const bool& value) {
    SetTextColor(*this, value ? TrueColor : FalseColor);
}

void TextColorByKeyView::Show(Transform&, const std::string& value) {
    if (value.empty()) return;
    // The first entry with the key wins; without a match the text keeps its colour.
    for (const TextColorByKeyViewParams& entry : TextColorParams)
        if (entry.Key == value) return SetTextColor(*this, entry.TextColor);
}

void TextAlphaView::Show(Transform&, const bool& value) {
    // True fades to the configured alpha, false back to fully opaque.
    _sequence.Run(Tweens::Fade(static_cast<Graphic&>(*text), value ? alpha : 1, duration), *this)
        ->SetEase(Ease::Linear);
}

void SpriteAlphaView::Show(Transform&, const bool& value) {
    Ref<TweenSequence> sequence = TweenSequence::Create();
    // Inserting each fade at 0 makes the sprites fade together; appended, they would follow one
    // another.
    for (const Handle<SpriteRenderer>& sprite : sprites)
        if (sprite) sequence->Insert(0, Tweens::Fade(*sprite, value ? alpha : 1, duration)->SetEase(Ease::Linear));
    _sequence.Run(sequence, *this);
}

void RectTransformExpandedOffsetsView::Show(RectTransform& rectangle, const std::optional<Padding>& value) {
    if (!dontExpand) RectTransformExtensions::Expand(rectangle);
    // The value can be read without a test, as PartView has turned away an empty optional.
    RectTransformExtensions::SetOffsets(rectangle, float(value->Left), float(value->Top), float(value->Right),
                                        float(value->Bottom));
}

// ---- Controls

void UIButtonsMenuView::Show(Transform&, const Ref<Parameters>& value) {
    // Hiding needs only the animation flag, so the target and content are not touched on this
    // path.
    if (!value->Show) return uiButtonsMenu->Hide(value->HideWithAnimation);
    uiButtonsMenu->SetupButtonsWidgetCustomCenter(value->Target.Get(), value->ScrollList.Get(), value->Offset, true,
                                                  UIButtonsMenu::VerticalAlingmentMode::Bottom, value->Content);
    uiButtonsMenu->Show();
}

std::string SliderBarView::SliderTextValue(const Callback<std::string(float, float)>& callback, float from, float to) {
    // Without a callback the text shows the second value alone, with two decimals, and the first
    // is not used.
    return callback ? callback(from, to) : Format("{0:N2}", to);
}

std::string SliderBarView::TotalTextValue(const Callback<std::string(float)>& callback, float to) {
    return callback ? callback(to) : Format("{0:N2}", to);
}

void SliderBarView::Show(Transform&, const Ref<Data>& value) {
    // A slider without data is hidden, and SetSlider then leaves it alone.
    _frontSlider->GetSceneObject().SetActive(bool(value->frontSlider));
    _backSlider->GetSceneObject().SetActive(bool(value->backSlider));
    if (_totalHeaderText) _totalHeaderText->SetText(value->totalHeaderText);
    Ref<TweenSequence> sequence = TweenSequence::Create();
    _sequence.Run(sequence, *this);
    // The front slider gets no total text; the back one alone drives it. Both append to the same
    // sequence, so the back bar fills after the front: with durations of 1 and 0.5 seconds it
    // starts at 1 and ends at 1.5.
    SetSlider(*sequence, value->frontSlider, _frontSlider, _frontSliderText, _frontSliderTextObject, {},
              _sliderFillEase);
    SetSlider(*sequence, value->backSlider, _backSlider, _backSliderText, _backSliderTextObject, _totalText,
              _sliderFillEase);
    sequence->OnComplete(value->onComplete);
}

void SliderBarView::SetSlider(TweenSequence& sequence, const Ref<SliderData>& data, const Handle<Slider>& slider,
                              const Handle<ZoText>& text, const Handle<SceneObject>& textObject,
                              const Handle<ZoText>& totalText, Ease ease) {
    if (!data) return;
    if (textObject) textObject->SetActive(data->showValue);
    // Captures by value, because the tween calls it long after this method has returned; the
    // copied Ref keeps the data alive until then.
    const auto show = [=](float value) {
        if (slider) slider->SetValue(value);
        if (text) text->SetText(SliderTextValue(data->sliderTextValueCallback, data->from, value));
        if (totalText) totalText->SetText(TotalTextValue(data->totalTextValueCallback, value));
    };
    // Writes the end value at once and adds no step to the sequence.
    if (data->instant) return show(data->to);
    // Set now, because the tween may have to wait for the one before it, and the bar would show
    // its old value meanwhile.
    if (slider) slider->SetValue(data->from);
    sequence.Append(Tweens::Run(data->from, data->to, data->duration, show)->SetEase(ease));
}

void TabControlView::Show(Transform&, const Ref<TabControlViewData>& value) {
    for (const IdentTabButton& tab : TabsButtons) {
        const bool isSelected = tab.TabContentIdent == value->TabContentIdent;
        // The position is counted from the initial one, not from the present one, so repeated
        // values do not add up. With an initial position of (10, 0) and an offset of (0, 8), the
        // selected button stands at (10, 8) and the others at (10, 0).
        if (ShouldControlTabButtonsOffset && tab.TabButton)
            tab.TabButton->Rectangle().SetAnchoredPosition(TabButtonsInitLocalPosition +
                                                           (isSelected ? TabButtonsContentView : Vector2{}));
        if (value->ShouldControlTabButtonsInteractability && tab.TabButton) tab.TabButton->SetInteractable(!isSelected);
    }
    // Two tabs may share an object: those of the selected one come last.
    for (const bool selected : {false, true})
        for (const IdentTabButton& tab : TabsButtons)
            if ((tab.TabContentIdent == value->TabContentIdent) == selected)
                for (const Handle<SceneObject>& object : tab.Content)
                    if (object) object->SetActive(selected);
}

void SetModuleSelectView::OnCreate() {
    // The layout found at creation serves as the unselected state. It must be taken before the
    // base call, whose first value may already move and scale the group.
    _unselectedSetup.AnchoredPosition = animationGroup->AnchoredPosition();
    _unselectedSetup.Scale = animationGroup->LocalScale();
    PartView::OnCreate();
}

void SetModuleSelectView::SwitchGroup(bool on, std::optional<float> alpha) {
    // A given alpha goes before the default of 1 for on and 0 for off; whether the group is usable
    // and active depends on the flag alone.
    backTriggerAlphaGroup->SetAlpha(alpha.value_or(on ? 1 : 0));
    backTriggerAlphaGroup->SetUsable(on);
    backTriggerAlphaGroup->GetSceneObject().SetActive(on);
}

void SetModuleSelectView::SelectInstantly(bool select) {
    const AnimationSetup& setup = select ? selectedSetup : _unselectedSetup;
    animationGroup->SetAnchoredPosition(setup.AnchoredPosition);
    animationGroup->SetLocalScale(setup.Scale);
    buttonsGroup->SetActive(select);
    SwitchGroup(select, select ? selectedSetup.Alpha : 0);
}

void SetModuleSelectView::Show(Transform&, const Ref<Data>& value) {
    // Comes before both paths, since a sequence still running would write over what is set below.
    StopAnimation();
    if (value->Instantly) {
        SelectInstantly(value->Select);
        // No sequence runs on this path, so the completion is reported directly.
        return value->CompletedCallback();
    }
    const bool select = value->Select;
    const AnimationSetup& setup = select ? selectedSetup : _unselectedSetup;
    // When selecting, the back trigger must be active before it can be seen fading in, so it
    // starts almost transparent, and the buttons wait for the end. When deselecting, the buttons
    // go at once and the back trigger stays until it has faded out.
    if (select)
        SwitchGroup(true, 0.01f);
    else
        buttonsGroup->SetActive(false);
    Ref<TweenSequence> sequence = TweenSequence::Create();
    // Fade, scale and move all start at 0 and share one duration, so they run side by side.
    sequence->Insert(0, Tweens::Fade(*backTriggerAlphaGroup, select ? setup.Alpha : 0, setup.Duration));
    sequence->Insert(0, Tweens::Scale(*animationGroup, setup.Scale, setup.Duration));
    sequence->Insert(0, Tweens::AnchoredMove(*animationGroup, setup.AnchoredPosition, setup.Duration));
    _sequence.Run(sequence, *this)
        ->SetEase(setup.Easing)
        ->OnComplete(Owned(this,
                           [this, select] {
                               if (select)
                                   buttonsGroup->SetActive(true);
                               else
                                   SwitchGroup(false);
                           }))
        ->OnEnd(value->CompletedCallback);
}

void LogicalGroupsView::Show(UIBase& element, const std::string& value) {
    // Switching all groups off first keeps the group of the former value from staying on. An empty
    // name leaves them all off.
    element.DisableAllLogicalGroups();
    if (!value.empty()) element.EnableLogicalGroup(value);
}

void EvolutionStarsView::Show(Transform&, const int32_t& value) {
    // With a value of 3 and five stars, those at 0, 1 and 2 are on and the last two off. Zero or
    // less turns all off, and a value above the number of stars turns all on.
    for (int32_t i = 0; i < int32_t(stars.size()); ++i)
        if (stars[i]) stars[i]->SetActive(i < value);
}

void GetSpeedChangeableItemsView::Show(Transform&, const Callback<void(const SpeedChangeableItems&)>& value) {
    // The callback gets what is active below this object at this moment; objects activated later
    // are not in that collection.
    value(GetSceneObject().GetComponentsBelow<ILocalAnimationSpeedChangable>(Search::ActiveOnly));
}

void ProgressWidgetView::Show(UIProgressWidgetBase& widget, const std::optional<ProgressWidgetViewArgs>& value) {
    // The three settings are independent and applied in this order, so of several given ones the
    // later are called last.
    if (value->SetValue) widget.SetValue(*value->SetValue);
    if (value->SetValueSmooth) widget.SetValueSmooth(*value->SetValueSmooth);
    if (value->SetValueInstantly) widget.SetValueInstantly(*value->SetValueInstantly);
}

// Overrides OnValueChanged itself, so an absent model arrives here too and can hide the holder.
void ViewModelHolderActivity::OnValueChanged(const Ref<IViewModel>& value) {
    if (!holder) return;
    holder->GetSceneObject().SetActive(bool(value));
    // The object is already active when its model is set. An absent model is not passed on: the
    // hidden holder keeps its former one.
    if (value) holder->SetViewModel(value);
}

// ---- Decks

void DeckView::Show(UIDeck& deck, const Ref<IScrollItemData>& value) {
    deck.Refresh(value, true, true);
    // Raised after the refresh, so listeners meet the deck with its new data.
    OnRefreshed(Ref(&deck));
}

void DeckViewWithParams::Show(UIDeck& deck, const Ref<DeckViewParams>& value) {
    // Differs from DeckView in that the value decides about the last argument, which is fixed to
    // true there.
    deck.Refresh(value->DeckRefreshData, true, value->ControlZeroAnchoredPosition);
    OnRefreshed(Ref(&deck));
}

void DeckAutoScrollView::OnCreate() {
    // The scroll rectangle and both ways to stop must be in place before the base call, because
    // its first value can already start a scroll that uses them.
    _scrollRect = GetComponent<UIManagedScrollRect>();
    _scrollRect->PositionChanged.Add(this, &DeckAutoScrollView::Moved);
    GetComponent<UIDeck>()->scrollButtonClicked = {this, &DeckAutoScrollView::Stop};
    PartView::OnCreate();
}

void DeckAutoScrollView::OnRemoved() {
    Stop();
    // The handles are tested because the components may be gone before this view. What OnCreate
    // attached is taken off here, so that neither calls a removed view.
    if (GetPart()) GetPart()->scrollButtonClicked = {};
    if (_scrollRect) _scrollRect->PositionChanged.Remove(this, &DeckAutoScrollView::Moved);
    PartView::OnRemoved();
}

void DeckAutoScrollView::Moved(Vector2) {
    // Only a drag by the user stops the scroll; without this test its own movement would count as
    // well.
    if (_scrollRect->dragging()) Stop();
}

void DeckAutoScrollView::Show(UIDeck& deck, const Ref<DeckAutoScrollParam>& value) {
    // Content smaller than the deck leaves nothing to scroll, so completion is told at once,
    // without the delay.
    if (deck.ContentSizeLessThenDeckSize()) return value->Completed();
    Ref<TweenSequence> sequence = TweenSequence::Create();
    sequence->Wait(value->AutoScrollDelay);
    // Vertical goes first if both axes scroll. If neither does, the sequence consists of the delay
    // alone.
    if (_scrollRect->Scrolls(Axis::Vertical))
        sequence->Append(Tweens::ScrollVertical(*_scrollRect, 0, value->AutoScrollDuration));
    else if (_scrollRect->Scrolls(Axis::Horizontal))
        sequence->Append(Tweens::ScrollHorizontal(*_scrollRect, 0, value->AutoScrollDuration));
    _sequence.Run(sequence, *this)->SetEase(tweenEase)->OnComplete(value->Completed);
}

} // namespace orvanta
