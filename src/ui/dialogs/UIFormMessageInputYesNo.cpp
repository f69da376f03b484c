/*
 * Runs a dialog with one text field: a set-up fills it in, typing updates the Apply button, and
 * the two answers raise their callbacks. The length check and the answer use the same cleaned
 * text, so what enabled Apply is also what is sent. On one web platform the answer first waits for
 * a verdict on the text. A remembered text goes to the preferences under the set-up's key and
 * returns as the prompt of the next set-up. Construct has to come before a set-up that remembers,
 * because that one reads the preferences.
 */
#include "ui/dialogs/UIFormMessageInputYesNo.h"

#include "app/managers/MessagesManager.h"
#include "config/GlobalConstants.h"
#include "config/texts/FormLoginInputConstants.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutElement.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormMessageInputYesNo> registered;

// While this holds, OnInputStart hides the buttons, and OnMessageComplete brings them back.
static bool KeyboardCoversButtons() {
    return InputProxy::GetInputType() == InputType::Mobile &&
           (PlatformHelper::IsAnyAndroid() || PlatformHelper::IsAppBazar() || PlatformHelper::IsRuStore());
}

UIFormMessageInputYesNo::UIFormMessageInputYesNo() = default;
UIFormMessageInputYesNo::~UIFormMessageInputYesNo() = default;

void UIFormMessageInputYesNo::Construct(ZoIdWebGLLibHelper& zoIdWebGLLibHelper, MessagesManager& messagesManager,
                                        PlayerPrefsManager& prefs) {
    // The dialog keeps plain pointers and owns none of the three, so they must outlive it.
    _zoIdWebGLLibHelper = &zoIdWebGLLibHelper;
    _messagesManager = &messagesManager;
    _prefs = &prefs;
}

// ---- Its life

void UIFormMessageInputYesNo::OnCreate() {
    UIForm::OnCreate();
    input->OnInputStart.Add(this, &UIFormMessageInputYesNo::OnInputStart);
    input->OnInputComplete.Add(this, &UIFormMessageInputYesNo::OnMessageComplete);
    input->OnTextChanged.Add(this, &UIFormMessageInputYesNo::TextChangedEventHandler);
}

void UIFormMessageInputYesNo::OnEnable() {
    UIForm::OnEnable();
    // Set at each enable, because OnDisable empties it.
    input->InputOwnerTextControlEvent = {this, &UIFormMessageInputYesNo::ControlMessageMaxSymbolsCount};
    // The exchange gives the old value, so the window is placed at the first enable only.
    if (!std::exchange(_formPositionByInputTypeWasSet, true))
        InputProxy::PlaceWindow(*Window, MobileUpAlignmentFormDefaultPositionY);
}

void UIFormMessageInputYesNo::AfterFormOpened() {
    UIForm::AfterFormOpened();
    // Before the input starts, since OnInputBoxClicked begins with the message that is there by
    // then.
    TakePromptAsText();
    if (_setup.StartInputOnEnabled) OnInputBoxClicked();
}

void UIFormMessageInputYesNo::OnDisable() {
    UIForm::OnDisable();
    // The input can be gone before the dialog is disabled.
    if (!input) return;
    input->StopInput();
    input->InputOwnerTextControlEvent = {};
}

void UIFormMessageInputYesNo::OnApplicationPause(bool paused) {
    // A pause ends the typing. Coming back starts it again only where the dialog had started it by
    // itself.
    if (paused) {
        input->StopInput();
        ControlApplyButton();
    } else if (_setup.StartInputOnEnabled) {
        OnInputBoxClicked();
    }
}

// ---- Set-up

void UIFormMessageInputYesNo::SetupForm(Setup setup) {
    _setup = std::move(setup);
    // A reference into the stored set-up: the default key written here is also the one SaveMessage
    // uses later.
    std::string& key = _setup.PlayersPrefKeyToSaveLastInputedMessage;
    if (key.empty()) key = GlobalConstants::MESSAGE_INPUT_BOX_LAST_ENTERED_MESSAGE;

    SetShown(ErrorTitleBackground, _setup.ErrorMode);
    TitleTextSprite->SetZoFontStyle(_setup.ErrorMode ? ErrorTitleFontStyle : NormalTitleFontStyle);
    TitleTextSprite->SetText(_setup.TitleText);
    SetMessageAboveInput("");

    // Read once, before any override. If the layout has 400 by 60 and one set-up asks for 600 by
    // 60, the next one without a size gets 400 by 60 again.
    if (!_inputFieldDefaultSize)
        _inputFieldDefaultSize = {InputLayoutElement->MinWidth(), InputLayoutElement->MinHeight()};
    const Vector2 size = _setup.InputFieldSize.value_or(*_inputFieldDefaultSize);
    InputLayoutElement->SetMinWidth(size.x);
    InputLayoutElement->SetMinHeight(size.y);

    CancelButton->SetText(_setup.CancelButtonText);
    SetShown(CancelButton, !_setup.CancelButtonText.empty());
    SetShown(OptionalButton, false);
    SetupApplyButton();

    const bool remembers = _setup.RememberOutMessageAndShowOnStartNextTime;
    const std::string remembered = remembers ? _prefs->GetString(key) : "";
    // The remembered text becomes the prompt, not the message. A message already typed is emptied
    // only when the dialog does not remember.
    input->SetPrompt(remembered.empty() ? _setup.PromptText : remembered);
    if (!remembers) input->SetMessage("");
    // After the message and the prompt are settled, since it judges the message.
    ControlApplyButton();
}

void UIFormMessageInputYesNo::SetupApplyButton() {
    Handle<ZoFontStyle> font;
    // Without a colour, or with another one, the button keeps the style it has and the label gets
    // an empty font handle.
    if (const bool isRed = _setup.ApplyButtonColor == ColorsValues::Red;
        isRed || _setup.ApplyButtonColor == ColorsValues::Green) {
        ApplyButton->SetStyle(isRed ? RedApplyButtonStyle : GreenApplyButtonStyle);
        font = isRed ? RedApplyBtnFontStyle : GreenApplyBtnFontStyle;
    }
    SetShown(ApplyButton, _setup.ShowApplyButton);
    if (!_setup.ShowApplyButton) return;
    if (_setup.ApplyCostValue)
        ButtonIconValueCostCounter->SetupCost(_setup.ApplyCostValue, font, /*iconFromRight=*/true,
                                              TextAnchor::MiddleCenter);
    else
        ButtonIconValueCostCounter->SetupText(_setup.ApplyButtonText, font);
}

void UIFormMessageInputYesNo::SetupFormWithTextAboveInputBox(Setup setup, std::string_view messageAboveInputBox) {
    // SetupForm empties the text above the input, so the text has to follow it.
    SetupForm(std::move(setup));
    SetMessageAboveInput(messageAboveInputBox);
}

void UIFormMessageInputYesNo::SetupFormWithTextAboveAndUpperInputBox(Setup setup, std::string_view messageAboveInputBox,
                                                                     std::string_view messageUpperInputBox) {
    SetupFormWithTextAboveInputBox(std::move(setup), messageAboveInputBox);
    SetMessageUpperInput(messageUpperInputBox);
}

void UIFormMessageInputYesNo::SetMessageAboveInput(std::string_view text) {
    MessageAboveInputBox->SetText(text);
    SetShown(MessageAboveInputLayout, !text.empty());
}

void UIFormMessageInputYesNo::SetMessageUpperInput(std::string_view text) {
    MessageUpperInputBox->SetText(text);
    SetShown(MessageUpperInputLayout, !text.empty());
}

// SetupForm hides this button, so call this after it.
void UIFormMessageInputYesNo::ShowOptionalButton(std::string_view text, bool grayscale) {
    SetShown(OptionalButton, true);
    OptionalButton->SetText(text);
    UIExtentions::SetGrayScale(OptionalButton.Get(), grayscale);
}

// ---- Typing

void UIFormMessageInputYesNo::OnInputBoxClicked() {
    // Only the length counts here, without the exception for the prompt: with a minimum of 3, a
    // tap on an empty field disables Apply until the next check.
    SetEnabledToApplyButton(IsLongEnough());
    input->StartInput(input->Message());
    MasterAudioHelper::Play2DSound("gui", "text_output");
}

void UIFormMessageInputYesNo::OnInputStart(std::string) {
    if (KeyboardCoversButtons()) SetShown(ButtonsLayout, false);
}

void UIFormMessageInputYesNo::OnMessageComplete(std::string, bool cancelled) {
    SetShown(ButtonsLayout, true);
    // A submit from the keyboard obeys the same condition as the button, so it cannot send a text
    // for which Apply is disabled.
    if (!cancelled && _applyButtonEnabled && _setup.GenerateApplyClickedEventOnMessageComplete) ApplyClicked();
}

void UIFormMessageInputYesNo::TextChangedEventHandler(std::string text) {
    // The button is updated before the event, so a listener sees its new state and can still
    // change it.
    ControlApplyButton();
    InvokeUIAction(OnInputTextChangedEvent, New<UIEventArgsWithObj>(this, text));
}

void UIFormMessageInputYesNo::HideSelectionAndControlPromptTextVisibility(bool stopKeyboard) {
    if (stopKeyboard) input->StopInput();
}

std::string UIFormMessageInputYesNo::ControlMessageMaxSymbolsCount(const std::string& text) const {
    // Runs of blanks shrink before the cut and do not use up the limit: with a limit of 5, "ab",
    // three spaces and "cd" become "ab cd" and fit whole. A single line break is no run and stays.
    static const Regex blanks(R"(\s{2,})");
    const std::string tidy = blanks.Replace(text, " ");
    return _setup.MaxMessageSymbolsCount > 0 ? Strings::Cut(tidy, _setup.MaxMessageSymbolsCount) : tidy;
}

bool UIFormMessageInputYesNo::IsLongEnough() const {
    // No minimum accepts everything, and a minimum of 0 counts as 1. With a minimum of 3, "a" and
    // three spaces are cleaned to two symbols and are too short.
    return !_setup.MinMessageSymbolsCount || Strings::Length(ControlMessageMaxSymbolsCount(input->Message())) >=
                                                 std::max(*_setup.MinMessageSymbolsCount, 1);
}

void UIFormMessageInputYesNo::ControlApplyButton() {
    // Where the prompt may serve as the answer, an empty field must not block Apply, because
    // TakePromptAsText fills it.
    SetEnabledToApplyButton(IsLongEnough() || _setup.SetupPromptTextAsMessageIfMessageIsEmpty);
}

void UIFormMessageInputYesNo::SetEnabledToApplyButton(bool enabled) {
    // The flag also blocks calls from outside, and _applyButtonEnabled keeps its last value.
    if (ApplyButtonCustomControlAvailability) return;
    UIExtentions::SetGrayScale(ApplyButton.Get(), !enabled);
    // The exchange stores the new state and restyles the button only when it differs from the old
    // one.
    if (std::exchange(_applyButtonEnabled, enabled) != enabled) ApplyButton->ValidateByStyle();
    ApplyButton->SetInteractable(enabled);
}

// ---- The answers

void UIFormMessageInputYesNo::TakePromptAsText() {
    if (input->Message().empty() && _setup.SetupPromptTextAsMessageIfMessageIsEmpty) input->SetMessage(input->Prompt());
}

Task<> UIFormMessageInputYesNo::Apply() {
    if (std::exchange(_isValidating, true)) co_return; // A second tap while the text is checked is not a second answer.
    input->StopInput();
    TakePromptAsText();
    const std::string text = ControlMessageMaxSymbolsCount(input->Message());
    // An empty text, or another platform, gets a finished task, so the code below has one path for
    // both cases.
    const Task<bool> verdict = text.empty() || !PlatformHelper::IsZoIdWebGlPlatform()
                                   ? Task<bool>::Done(true)
                                   : _zoIdWebGLLibHelper->ValidateText(text, DestroyToken());
    co_await WhenAny({verdict}).With(DestroyToken());
    // Released before the verdict is looked at, so that a refused text can be changed and sent
    // again.
    _isValidating = false;
    if (!verdict.Result())
        co_return _messagesManager->ShowMessage(GlobalConstants::FormLoginInputConstants::ErrorForbiddenWords,
                                                MessageDetailsType::Critical);

    // Compared before the callback, since the tool may change the input from there.
    const bool isPrompt = text == input->Prompt();
    if (!text.empty() || _setup.GenerateApplyCallbackEvenIfMessageIsEmpty)
        InvokeUIAction(OnApplyCallback, New<UIEventArgsWithObj>(this, text));
    // The dialog stays open when the text is refused, and then it must not be typed anew.
    if (!_setup.RememberOutMessageAndShowOnStartNextTime) co_return;
    // A prompt applied unchanged is passed on as empty, which makes SaveMessage delete the key.
    SaveMessage(isPrompt ? "" : text);
    ClearText();
}

void UIFormMessageInputYesNo::CancelClicked() {
    // Holds the dialog during the callback, since the tool may close it there and ClearText still
    // reads its fields.
    const Ref self(this);
    input->StopInput();
    TakePromptAsText();
    InvokeUIAction(OnCancelCallback);
    ClearText();
}

void UIFormMessageInputYesNo::ClearText() {
    if (!input) return;
    // With remembering on and the prompt "Hi", a message "Hi" is emptied, while "Hi all" stays for
    // the next time.
    const bool isOwnText = input->Prompt().empty() || input->Message() != input->Prompt();
    if (!_setup.RememberOutMessageAndShowOnStartNextTime || !isOwnText) input->SetMessage("");
}

void UIFormMessageInputYesNo::SaveMessage(std::string_view text) {
    const std::string& key = _setup.PlayersPrefKeyToSaveLastInputedMessage;
    const std::string trimmed(Strings::Trim(text));
    // A text of blanks only counts as none and removes what was stored, so the next set-up falls
    // back to its own prompt.
    if (trimmed.empty()) return _prefs->DeleteKey(key);
    _prefs->SetString(key, trimmed);
    _prefs->Save();
}

} // namespace orvanta
