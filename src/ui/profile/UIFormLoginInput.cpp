/*
 * Runs the entry of a name through its states. Each state is one call of Show, which sets the
 * visibility of the parts from a Look, so a state names only what differs from hidden. The text
 * goes through Filtered wherever it counts: as it is typed, when its length is measured and when
 * OnOkEvent carries it out. ShowWait, ShowSuccess and ShowError then display the outcome, and OnGo
 * leads on from the last two. Whatever puts a new text in the box must also bring the OK button up
 * to date, as SetLogin does.
 */
#include "ui/profile/UIFormLoginInput.h"

#include "app/root/App.h"
#include "config/Feature.h"
#include "config/texts/FormLoginInputConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "model/world/CostValueType.h"
#include "platform/account/UserInfo.h"
#include "platform/social/SocialHelpers.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Form = UIFormLoginInput;
using Texts = GlobalConstants::FormLoginInputConstants;

static const Registered<UIFormLoginInput> registered;

UIFormLoginInput::~UIFormLoginInput() = default;

void UIFormLoginInput::OnCreate() {
    UIForm::OnCreate();
    input->OnInputStart.Add(this, &Form::OnInputStart);
    input->OnInputComplete.Add(this, &Form::OnInputComplete);
    input->OnTextChanged.Add(this, &Form::OnTextChanged);
    input->InputOwnerTextControlEvent = {this, &Form::FilterTyped};
}

void UIFormLoginInput::OnEnable() {
    UIForm::OnEnable();
    InputProxy::PlaceWindow(*Window, -WindowTopOffset);
}

void UIFormLoginInput::OnStart() {
    UIForm::OnStart();
    input->SetPrompt(Texts::PromptText);
    GoToInitialState();
}

void UIFormLoginInput::OnLateFrame() {
    UIForm::OnLateFrame();
    // The exchange clears the request as it reads it, so the input starts once for each request
    // and not on every frame.
    if (std::exchange(StartInputOnEnabled, false)) input->StartInput(input->Message());
}

// ---- States

void UIFormLoginInput::Show(const Look& look) {
    TitleText->SetText(look.Title);
    ErrorMessageText->SetText(look.Error);
    SetShown(ErrorMessageText, !look.Error.empty());
    SetShown(TitleErrorSprite, look.IsError);
    for (const Handle<ZoText>& text : {InfoAboveInputBoxText, InputBoxLabel, UnderInputBoxText})
        SetShown(text, look.HasInput);
    SetShown(InputBox, look.HasInput);
    SetShown(OkButton, look.HasInput);
    SetShown(RandomNameButton, look.HasInput && GenerateRandomNameAvailable());
    SetShown(GoButton, look.HasGo);
    SetShown(CloseButton, look.CanClose);
}

// An empty user name means a first naming, any other a rename, which shows the present name and no
// help text. The length check comes last because the box may hold a text from before, such as one
// that ShowError put there.
void UIFormLoginInput::GoToInitialState() {
    const std::string& name = _userInfo->userName();
    Show({.Title = name.empty() ? Texts::Title : Texts::ReNameTitle, .HasInput = true, .CanClose = true});
    InfoAboveInputBoxText->SetText(name.empty() ? std::string(Texts::EnterNamePromoText)
                                                : FormatOrAsIs(Texts::ReNameInfo.Text(), name));
    InputBoxLabel->SetText(Texts::InputTextBoxLabel);
    UnderInputBoxText->SetText(name.empty() ? Texts::EnterNameHelp.Text() : "");
    RandomNameButton->SetText(Texts::RandomNameButtonText);
    GoButton->SetText(Texts::ButtonText);
    RefreshOkButton();
    ControlMinTextLenght(input->Message());
}

// With no input, no go button and no close button, the player can neither send again nor leave by
// these buttons. The message uses the error's text, but IsError stays false, so LeaveError does
// not take waiting for an error.
void UIFormLoginInput::ShowWait() {
    Show({.Title = TitleText->GetText(), .Error = Texts::WaitMessage});
}

void UIFormLoginInput::ShowSuccess(std::string_view login) {
    // From here on OnGo closes the form instead of going back to the input.
    _successState = true;
    const std::string accepted = FormatOrAsIs(Texts::LoginWasSuccessfulyAccepted.Text(), login);
    Show({.Title = Texts::SuccessTitle, .Error = accepted, .HasGo = true});
    GoButton->SetText(Texts::Enter);
}

void UIFormLoginInput::ShowError(std::string_view checkedLogin, std::string_view error) {
    // The box is hidden in this state, but the name waits in it for the return to the input.
    SetLogin(checkedLogin);
    Show({.Title = Texts::ChooseAnotherLoginTitle, .Error = error, .HasGo = true, .IsError = true});
}

bool UIFormLoginInput::LeaveError() {
    // The sprite serves as the mark of the error state: ShowError is the one caller of Show that
    // sets IsError.
    if (!TitleErrorSprite->ActiveSelf()) return false;
    OnGo();
    return true;
}

void UIFormLoginInput::OnGo() {
    if (_successState) return InvokeUIAction(OnCloseEvent);
    GoToInitialState();
    // The input is only requested here and starts in OnLateFrame. On mobile platforms that offer
    // random names it stays closed, so the player can reach that button first.
    StartInputOnEnabled = !(PlatformHelper::IsMobilePlatform() && GenerateRandomNameAvailable());
}

// ---- Buttons

void UIFormLoginInput::SetLogin(std::string_view login) {
    input->SetMessage(login);
    ControlMinTextLenght(std::string(login));
}

void UIFormLoginInput::RefreshOkButton() {
    // The price may be empty even when there is a cost object. Both cases end alike, with the
    // plain button text and no OkVerb.
    const std::string price = RenameCost ? RenameCost->GetCostWithTag(/*checkEnoughResources=*/true,
                                                                      /*iconFromRight=*/true, /*showPlus=*/false)
                                         : "";
    OkButton->SetText(price.empty() ? Texts::ButtonText.Text() : price);
    SetShown(OkVerb, !price.empty());
}

bool UIFormLoginInput::IsLongEnough(const std::string& name) const {
    // Measures what would really be sent. If the filters let both letters pass, "ab" with two
    // spaces after it is filtered to "ab" with one, trimmed to "ab", and counts as 2.
    return Strings::Length(Strings::Trim(Filtered(name))) >= Texts::MinLoginSymbolsCount;
}

void UIFormLoginInput::ControlMinTextLenght(const std::string& text) {
    const bool isLongEnough = IsLongEnough(text);
    OkButton->SetInteractable(isLongEnough);
    UIExtentions::SetGrayScale(OkButton.Get(), !isLongEnough);
}

bool UIFormLoginInput::GenerateRandomNameAvailable() {
    return Feature::RandomLoginName();
}

void UIFormLoginInput::SetEnabledRandomButton(bool enabled) {
    RandomNameButton->SetInteractable(enabled);
    UIExtentions::SetGrayScale(RandomNameButton.Get(), !enabled);
}

void UIFormLoginInput::OnOk() {
    Choose(input->Message());
}

void UIFormLoginInput::Choose(const std::string& name) { // One more space would make it another's name.
    InvokeUIAction(OnOkEvent, New<UIEventArgsWithObj>(this, Value(std::string(Strings::Trim(Filtered(name))))));
}

// Android's keyboard leaves no room for them.
void UIFormLoginInput::ShowButtonsBesideKeyboard(bool areShown) {
    if (!PlatformHelper::IsAnyAndroid()) return;
    SetShown(CloseButton, areShown);
    SetShown(buttonsLayout, areShown);
}

void UIFormLoginInput::OnInputStart(std::string) {
    ShowButtonsBesideKeyboard(false);
    input->SelectAll(); // What he types replaces the proposed name.
    InvokeUIAction(OnInputStartedEvent);
}

void UIFormLoginInput::OnInputComplete(std::string text, bool canceled) {
    // The input is stopped and the buttons come back before the test for cancelling, so neither
    // way out leaves them hidden. Confirming on the keyboard sends the name without a press of OK.
    // Here a short text leads to the error state, while the OK button is merely disabled for it.
    input->StopInput();
    ShowButtonsBesideKeyboard(true);
    if (canceled) return;
    if (IsLongEnough(text)) return Choose(text);
    ShowError(text, FormatOrAsIs(Texts::ErrorLessThenMinSymbolsCount.Text(), Texts::MinLoginSymbolsCount));
}

// ---- What a name may be

bool UIFormLoginInput::ControlLoginInitTextBySocialNameAndSuggestionName() {
    std::string proposed = Holder::SocialHelpers->GameDependantPrioritizedName();
    // The suggestion is asked for only when there is no social name. A social name of "!!!" is not
    // empty, so no suggestion replaces it; it then fails NameIsValid, and the box keeps its text.
    if (proposed.empty() && GenerateRandomNameAvailable()) proposed = Holder::App->GetSuggestionName();
    std::string name;
    const bool isValid = NameIsValid(proposed, name);
    if (isValid) SetLogin(name);
    return isValid;
}

bool UIFormLoginInput::NameIsValid(const std::string& name, std::string& checkedName) const {
    // One letter, digit or underscore is enough, and the length is not tested. The checked name is
    // written even when the result is false.
    static const Regex wordCharacter("\\w");
    checkedName = Strings::Trim(Filtered(name));
    return wordCharacter.Test(checkedName);
}

static bool Matches(std::string_view pattern, char16_t ch) {
    // An empty pattern forbids nothing. Without the first test it would match every character, and
    // no name could be typed.
    return !pattern.empty() && Regex(pattern).Test(Strings::FromUnits(std::u16string(1, ch)));
}

bool UIFormLoginInput::MayFollow(const std::u16string& before, char16_t ch) const {
    // The limit counts UTF-16 units that were kept, so characters dropped earlier take up no room.
    if (int32_t(before.size()) >= Texts::MaxLoginSymbolsCount) return false;
    // The feature chooses between two tests: whether InputProxy has the character, or whether the
    // pattern forbids it. A match means rejection, here and for the second pattern below.
    if (Feature::FilterNamesChars() ? !InputProxy::HasCharacter(ch) : Matches(Texts::RegexLoginFilter.Text(), ch))
        return false;
    return !Matches(Texts::AlwaysLoginSymbolsFilter.Text(), ch) &&
           !(ch == u' ' && (before.empty() || before.back() == u' '));
}

std::string UIFormLoginInput::Filtered(const std::string& text) const {
    std::u16string kept;
    // Each character is judged by what was kept before it. If the filters allow the letters, two
    // spaces, "a", two spaces and "b" become "a b": the leading spaces follow nothing, and the
    // fourth space follows a kept one. A single space at the end survives, so that a second word
    // can be typed; Choose trims it.
    for (const char16_t ch : Strings::Units(text))
        if (MayFollow(kept, ch)) kept += ch;
    return Strings::FromUnits(kept);
}

std::string UIFormLoginInput::FilterTyped(const std::string& text) {
    // Finds a word character outside the Latin letters, digits and underscore.
    static const Regex otherLetter("(?![A-Za-z0-9_])\\w");
    const std::string kept = Filtered(text);
    if (ShowValidationErrorText && !Feature::FilterNamesChars()) {
        const RegexMatch other = otherLetter.First(text);
        // Only the first such character is examined, and the hint to type in English appears only
        // if the pattern forbids it. That hint wins over the general help, which shows when
        // something was dropped or the name is still too short.
        const bool mustBeLatin = other && Matches(Texts::RegexLoginFilter.Text(), Strings::Units(other.Text()).front());
        const bool isFine = kept == text && IsLongEnough(kept);
        UnderInputBoxText->SetText(mustBeLatin ? Texts::TypeInEnglish.Text()
                                   : isFine    ? ""
                                               : Texts::EnterNameHelp.Text());
    }
    return kept;
}

} // namespace orvanta
