/*
 * Drives a message box that is reused for one message after another. SetMessage first resets
 * everything, then sets mode, buttons, texts and the values to be handed back; costs, icons,
 * counters and widgets are added by later calls. A click raises its event together with the value
 * stored for that button. The buttons mode decides both which buttons are visible and what Dismiss
 * does, and the elements are mostly optional, so they are checked before use.
 */
#include "ui/dialogs/UIFormMessageBox.h"

#include "config/texts/DialogStrings.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"
#include "model/world/CostValueType.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/MessageBoxData.h"
#include "ui/dialogs/UIMessageBoxSupplyWidget.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/shop/UIStoreSubscriptionInvContentWidget.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIButtonModel.h"

namespace orvanta {

static const Registered<UIFormMessageBox> registered;

using GlobalConstants::DialogStrings;

UIFormMessageBox::UIFormMessageBox() = default;
UIFormMessageBox::~UIFormMessageBox() = default;

void UIFormMessageBox::OnCreate() {
    UIForm::OnCreate();
    // Remembered before SetupYesButtonIcon can change it, so that later resets can bring the
    // original width back.
    if (IconLayoutElement) _defaultYesBtnIconWidth = IconLayoutElement->PreferredWidth();
    // The flag keeps the handler from being added twice if the form is created again without
    // having been removed.
    if (!std::exchange(_subscribedToEvents, true))
        ZoText::TimeBecameInThePast.Add(this, &UIFormMessageBox::OnTimeBecameInThePast);
}

void UIFormMessageBox::OnRemoved() {
    // The event is static and not tied to this form, so the handler has to be taken off when the
    // form goes.
    if (std::exchange(_subscribedToEvents, false))
        ZoText::TimeBecameInThePast.Remove(this, &UIFormMessageBox::OnTimeBecameInThePast);
    UIForm::OnRemoved();
}

static void Write(const Handle<ZoText>& element, std::string_view text) {
    if (element) element->SetText(text);
}

// ---- The message

void UIFormMessageBox::SetMessage(ButtonsSetup buttons, std::string_view title, std::string_view message,
                                  Value yesCallbackParam, Value noCallbackParam, WindowMode mode,
                                  ResourceType messageIconType, Value closeCallbackParam, bool redNoButtonStyle,
                                  TextAnchor messageTextAlignment) {
    // This must come first: it clears the mode, the buttons, the texts and the stored values, and
    // would undo anything set before it.
    ResetForm();
    SetMode(mode);
    SetButtonsMode(buttons);
    if (buttons == ButtonsSetup::Yes) SetupYesButtonText(DialogStrings::Ok); // Nothing is asked.
    Write(TitleText, title);
    Write(MessageText, message);
    if (MessageText) MessageText->SetAlignment(messageTextAlignment);
    _yesCallbackParam = std::move(yesCallbackParam);
    _noCallbackParam = std::move(noCallbackParam);
    _closeCallbackParam = std::move(closeCallbackParam);
    if (ButtonNo && redNoButtonStyle) ButtonNo->SetStyle(RedButtonStyle);
    // This comes after the alignment, because a message icon turns the text to MiddleLeft,
    // whatever the caller asked for.
    SetupMessageIcon(messageIconType);
}

void UIFormMessageBox::SetMessage(ButtonsSetup buttons, const MessageBoxData& data) {
    ResetForm();
    SetButtonsMode(buttons);
    Write(TitleText, data.Title.Text());
    Write(MessageText, data.Description.Text());
    // Without a button in the data this writes an empty text over the Yes that the reset has just
    // put there. The mode stays Normal and the stored values stay empty.
    if (YesButtonCounter) Write(YesButtonCounter->ValueCounter, data.YesButton ? data.YesButton->Text.Text() : "");
}

void UIFormMessageBox::ResetForm() {
    SetMode(WindowMode::Normal);
    SetButtonsMode(ButtonsSetup::NoButtons);
    Write(TitleText, "");
    Write(MessageText, "");
    if (MessageText) MessageText->SetAlignment(TextAnchor::MiddleCenter);
    // The button's own label is emptied because its caption is written through YesButtonCounter
    // further down.
    if (ButtonYes) ButtonYes->SetText("");
    if (ButtonYes) ButtonYes->SetStyle(GreenYesButtonStyle);
    if (ButtonNo) ButtonNo->SetText(DialogStrings::No);
    if (ButtonNo) ButtonNo->SetStyle(QuietNoButtonStyle);
    _yesCallbackParam = _noCallbackParam = _closeCallbackParam = {};
    SetShown(MessageIcon, false);
    SetupYesButtonText(DialogStrings::Yes);
    SetShown(YesButtonIcon, false);
    ResetSmoothCounters();
}

void UIFormMessageBox::ResetSmoothCounters() {
    SetShown(SmoothCountersLayout, false);
    SetShown(SmoothCountersLabel, false);
    Write(SmoothCountersLabel, "");
    // Undoes a width given to SetupYesButtonIcon. Nothing happens if OnCreate found no layout
    // element to read it from.
    if (IconLayoutElement && _defaultYesBtnIconWidth) IconLayoutElement->SetPreferredWidth(*_defaultYesBtnIconWidth);
    for (const Handle<UISmoothTextCounter>& counter : SmoothCounters) {
        if (!counter) continue;
        counter->ResetCounter();
        counter->SetFontStyle(NormalSmoothCountersStyle);
        SetShown(counter, false);
    }
}

void UIFormMessageBox::SetButtonsMode(ButtonsSetup buttons) {
    _buttonsMode = buttons;
    SetupButtonsActivity();
}

void UIFormMessageBox::SetupButtonsActivity() {
    using enum ButtonsSetup;
    // YesClose, for example, is in the first and third lists but not in the second, so the yes and
    // close buttons show and the no button is hidden. A new mode stays without buttons until it is
    // added to these lists.
    const auto isOneOf = [this](std::initializer_list<ButtonsSetup> modes) {
        return std::ranges::find(modes, _buttonsMode) != modes.end();
    };
    SetShown(ButtonYes, isOneOf({YesNoClose, YesNo, YesClose, Yes}));
    SetShown(ButtonNo, isOneOf({YesNoClose, YesNo}));
    SetShown(ButtonClose, isOneOf({YesNoClose, YesClose, Close}));
}

void UIFormMessageBox::SetMode(WindowMode mode) {
    _mode = mode;
    // Title and body are decided apart: OnlyInvariantContentError has the error title but hides
    // the main layout, while Error shows both.
    const bool isError = mode == WindowMode::Error || mode == WindowMode::OnlyInvariantContentError;
    SetShown(ErrorModeTitleBack, isError);
    SetShown(NormalModeTitleBack, !isError);
    SetShown(MainLayout, mode == WindowMode::Normal || mode == WindowMode::Error);
}

void UIFormMessageBox::SetupMessageIcon(ResourceType type) {
    const auto& icons = GlobalConstants::UIResourcesIconsBig;
    // With no type, or when no image can be set, the icon stays hidden as the reset left it, and
    // the text keeps its alignment.
    if (type == ResourceType::none || !FormUtility::SetupImageToResourceIcon(type, MessageIcon.Get(), icons)) return;
    SetShown(MessageIcon, true);
    if (MessageIconLayout) {
        const auto* icon = GlobalConstants::FindIcon(icons, NameOf(type));
        // An icon that is not in the table gets a height of 0 and so asks for no room in the
        // layout.
        MessageIconLayout->SetMinHeight(icon ? icon->Height : 0);
        MessageIconLayout->SetPreferredHeight(icon ? icon->Height : 0);
    }
    if (MessageText) MessageText->SetAlignment(TextAnchor::MiddleLeft);
}

void UIFormMessageBox::ShowSubject(std::string_view iconId) {
    // An icon id that gives no image hides the icon. Unlike SetupMessageIcon, this leaves the
    // height and the text alignment alone.
    SetShown(MessageIcon, FormUtility::SetImageFromAtlas(MessageIcon.Get(), iconId));
}

void UIFormMessageBox::SetMessageTimeFormat(TimeFormatType type) {
    if (MessageText) MessageText->TimeFormat = type;
}

void UIFormMessageBox::SetMessageEmptyTimeFormatStrings() {
    if (MessageText) MessageText->SetEmptyTimeFormatStrings();
}

void UIFormMessageBox::SetFormMinWidth(float value) {
    if (RootLayout) RootLayout->SetMinWidth(value);
}

// ---- The buttons

void UIFormMessageBox::SetupButtonsTexts(std::string_view yesButtonText, std::string_view noButtonText) {
    SetupYesButtonText(yesButtonText);
    if (ButtonNo) ButtonNo->SetText(noButtonText);
}

void UIFormMessageBox::SetupYesButtonText(std::string_view yesButtonText, const Handle<ZoFontStyle>& fontStyle) {
    if (YesButtonCounter) YesButtonCounter->SetupText(yesButtonText, fontStyle);
}

void UIFormMessageBox::SetupYesButtonCost(std::string_view yesButtonText, ResourceType type, bool iconFromRight,
                                          TextAnchor counterAlignment, bool checkEnoughResourcesFontStyle) {
    // A text that is a number becomes a real cost, so "250" can be checked against what the player
    // has. Any other text is written as it stands, in the style for enough resources.
    if (const std::optional<int32_t> amount = Strings::ParseInt(yesButtonText))
        return SetupYesButtonCost(New<CostValueType>(*amount, type), iconFromRight, counterAlignment,
                                  checkEnoughResourcesFontStyle);
    if (YesButtonCounter)
        YesButtonCounter->SetupTextAndIcon(yesButtonText, type, EnoughResourcesButtonStyle, iconFromRight,
                                           counterAlignment);
}

void UIFormMessageBox::SetupYesButtonCost(const Ref<Cost>& cost, bool iconFromRight, TextAnchor counterAlignment,
                                          bool checkEnoughResourcesFontStyle) {
    // A null cost leaves the button as it was.
    if (cost && YesButtonCounter)
        YesButtonCounter->SetupCost(cost, GetStyle(*cost, checkEnoughResourcesFontStyle), iconFromRight,
                                    counterAlignment);
}

const Handle<ZoFontStyle>& UIFormMessageBox::GetStyle(const Cost& cost, bool checkEnoughResourcesFontStyle) const {
    // The style for too few resources needs both the caller's wish for the check and a cost that
    // cannot be met.
    return checkEnoughResourcesFontStyle && !cost.Enough() ? NotEnoughResourcesButtonStyle : EnoughResourcesButtonStyle;
}

void UIFormMessageBox::SetupYesButtonIcon(std::string_view iconId, std::optional<int32_t> iconWidth) {
    // A given width of 40 is used as it is; without one the remembered width returns, or -1 if
    // none was recorded.
    if (IconLayoutElement)
        IconLayoutElement->SetPreferredWidth(iconWidth ? static_cast<float>(*iconWidth)
                                                       : _defaultYesBtnIconWidth.value_or(-1));
    SetShown(YesButtonIcon, FormUtility::SetImageFromAtlas(YesButtonIcon.Get(), iconId));
}

void UIFormMessageBox::MarkYesAsDestructive() {
    if (ButtonYes) ButtonYes->SetStyle(RedButtonStyle);
}

void UIFormMessageBox::YesClickHandler() {
    // The value stored by SetMessage travels with the event, so one listener can tell which
    // question was answered.
    InvokeUIAction(YesClickEvent, New<UIEventArgsWithObj>(this, _yesCallbackParam));
}

void UIFormMessageBox::NoClickHandler() {
    InvokeUIAction(NoClickEvent, New<UIEventArgsWithObj>(this, _noCallbackParam));
}

void UIFormMessageBox::CloseClickHandler() {
    InvokeUIAction(CloseClickEvent, New<UIEventArgsWithObj>(this, _closeCallbackParam));
}

bool UIFormMessageBox::Dismiss() {
    // Answers in place of a click, through the same handlers, so listeners see no difference.
    // False means that there is no button to answer with and the box stays.
    switch (_buttonsMode) {
    case ButtonsSetup::NoButtons:
        return false;
    case ButtonsSetup::Yes: // It can only be agreed to.
        YesClickHandler();
        return true;
    case ButtonsSetup::YesNo:
        NoClickHandler();
        return true;
    default:
        // The remaining modes, YesNoClose, YesClose and Close, all have a close button.
        CloseClickHandler();
        return true;
    }
}

void UIFormMessageBox::OnTimeBecameInThePast(ZoText& text) {
    // The event reports other texts too, so only the one from this box's message is passed on.
    if (&text == MessageText.Get()) InvokeUIAction(MessageTextTimeBecameInThePastEvent);
}

// ---- What else it shows

void UIFormMessageBox::SetupSmoothCounters(std::string_view smoothCountersLabel, bool grayScale,
                                           const std::vector<Ref<Cost>>& counterValues) {
    // An empty list changes nothing, so counters that are already shown stay.
    if (counterValues.empty()) return;
    SetShown(SmoothCountersLayout, true);
    SetShown(SmoothCountersLabel, !smoothCountersLabel.empty());
    Write(SmoothCountersLabel, smoothCountersLabel);
    // With three counters and two values the third counter is hidden. Values beyond the last
    // counter are not shown.
    for (size_t i = 0; i < SmoothCounters.size(); ++i) {
        if (i < counterValues.size() && SmoothCounters[i])
            ShowSmoothCounter(*SmoothCounters[i], counterValues[i], grayScale);
        else
            SetShown(SmoothCounters[i], false);
    }
}

void UIFormMessageBox::ShowSmoothCounter(UISmoothTextCounter& counter, const Ref<Cost>& value, bool grayScale) {
    counter.SetCostValue(value);
    counter.SetFontStyle(NormalSmoothCountersStyle);
    counter.GetSceneObject().SetActive(true);
    if (UISmoothTextCounter* plus = counter.PlusCounter.Get()) {
        // The extra counter appears only when there is loot to add, so a loot value of 0 hides it.
        plus->GetSceneObject().SetActive(value->LootValue > 0);
        plus->SetFontStyle(GreenSmoothCountersStyle);
        plus->SetCounterValue(value->LootValue);
    }
    if (grayScale) counter.SetGrayScale(true);
}

void UIFormMessageBox::PutInto(const Handle<RectTransform>& holder, Transform& widget) {
    // The widget keeps its local placement and so lands relative to the holder. The holder must be
    // set, which is why GetMessageSupplyWidget checks it beforehand.
    widget.SetParent(holder.Get(), false);
    holder->GetSceneObject().SetActive(true);
}

UIMessageBoxSupplyWidget* UIFormMessageBox::GetMessageSupplyWidget() {
    if (!InvariantContentHolder) return nullptr;
    // A widget that is already active below the holder is used again, so repeated calls do not
    // pile up copies. Only without one is the prefab instantiated, and without a prefab the result
    // is null.
    auto* widget =
        InvariantContentHolder->GetSceneObject().GetComponentBelow<UIMessageBoxSupplyWidget>(Search::ActiveOnly);
    if (!widget && SupplyPrefab) widget = FormUtility::InstantiateItem<UIMessageBoxSupplyWidget>(*SupplyPrefab);
    if (widget) PutInto(InvariantContentHolder, widget->GetTransform());
    return widget;
}

Task<Handle<UIStoreSubscriptionInvContentWidget>>
UIFormMessageBox::GetStoreSubscriptionsContentWidget(CancellationToken token) {
    // This widget comes through a task and has to be awaited, while the supply widget is returned
    // at once.
    return GetInvariantContentWidget<UIStoreSubscriptionInvContentWidget>(/*aboveButtons=*/true, token);
}

} // namespace orvanta
