/*
 * Collects an address and a description, and enables the Apply button only while both fit the
 * masks of the setup. Each edit goes through ControlMail or ControlDescription, which return the
 * tidied text and check both fields again. The inputs hold callbacks into the form from
 * AfterFormOpened until OnDisable. The button or the Enter key sends both texts through
 * OnApplyCallback.
 */
#include "ui/settings/UIFormCustomSupport.h"

#include "config/texts/FormLoginInputConstants.h"
#include "engine/base/text/Regex.h"
#include "engine/base/text/Strings.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/UIExtentions.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/InputProxy.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormCustomSupport> registered;

UIFormCustomSupport::~UIFormCustomSupport() = default;

void UIFormCustomSupport::OnEnable() {
    UIForm::OnEnable();
    SetEnabledToApplyButton(true);
    // The flag is set on the first pass, so enabling the form again doesn't place the window a
    // second time.
    if (!std::exchange(_formPositionByInputTypeWasSet, true))
        InputProxy::PlaceWindow(*Window, MobileUpAlignmentFormDefaultPositionY);
}

void UIFormCustomSupport::AfterFormOpened() {
    UIForm::AfterFormOpened();
    MailAddressInput->InputOwnerTextControlEvent = {this, &UIFormCustomSupport::ControlMail};
    DescriptionInput->InputOwnerTextControlEvent = {this, &UIFormCustomSupport::ControlDescription};
    MailAddressInput->OnInputComplete.Add(this, &UIFormCustomSupport::OnInputComplete);
    DescriptionInput->OnInputComplete.Add(this, &UIFormCustomSupport::OnInputComplete);
    // The inputs may already hold text, so the button can't wait for the first edit.
    ControlApplyButtonEnabledByMasks(MailAddressInput->Message(), DescriptionInput->Message());
}

void UIFormCustomSupport::OnDisable() {
    UIForm::OnDisable();
    for (const Handle<InputProxy>& input : {MailAddressInput, DescriptionInput}) {
        // An input may be gone by now, and the other one must still be released.
        if (!input) continue;
        input->InputOwnerTextControlEvent = {};
        input->OnInputComplete.Remove(this, &UIFormCustomSupport::OnInputComplete);
    }
}

void UIFormCustomSupport::SetupForm(Setup setup) {
    // The whole setup is kept, as later edits read its limits and masks.
    _setup = std::move(setup);
    TitleTextSprite->SetText(_setup.TitleText);
    CancelButton->SetText(_setup.CancelButtonText);
    FirstLayoutLabel->SetText(_setup.First.Label);
    SecondLayoutLabel->SetText(_setup.Second.Label);
    MailAddressInput->SetPrompt(GlobalConstants::FormLoginInputConstants::PromptText);
    DescriptionInput->SetPrompt(GlobalConstants::FormLoginInputConstants::PromptText);
    ButtonIconValueCostCounter->SetupText(_setup.ApplyButtonText, {});
    ControlApplyButtonEnabledByMasks(MailAddressInput->Message(), DescriptionInput->Message());
}

void UIFormCustomSupport::SetEnabledToApplyButton(bool enabled) {
    UIExtentions::SetGrayScale(ApplyButton.Get(), !enabled);
    // The new state is stored before the style is validated, so whoever asks ApplyButtonEnabled
    // during that call gets the new answer. An unchanged state skips the validation.
    if (std::exchange(_applyButtonEnabled, enabled) != enabled) ApplyButton->ValidateByStyle();
    ApplyButton->SetInteractable(enabled);
}

static std::string Tidy(const std::string& text, int32_t maxSymbolsCount) { // He may write in paragraphs.
    // Matches two or more blanks other than line breaks: "a   b" becomes "a b", while an empty
    // line between paragraphs stays.
    static const Regex blanks(R"([^\S\n]{2,})");
    const std::string tidy = blanks.Replace(text, " ");
    // The cut comes last, so that dropped blanks don't use up the limit: with a limit of 5, "ab
    // cd" becomes "ab cd" and stays whole.
    return maxSymbolsCount > 0 ? Strings::Cut(tidy, maxSymbolsCount) : tidy;
}

void UIFormCustomSupport::ApplyClicked() {
    // The listener gets the texts by position, the address first. The masks aren't checked here;
    // OnInputComplete does so through _applyButtonEnabled before it calls.
    const std::vector<Value> texts{MailAddressInput->Message(),
                                   Tidy(DescriptionInput->Message(), _setup.Second.MaxSymbolsCount)};
    InvokeUIAction(OnApplyCallback, New<UIEventArgsWithObjects>(this, texts));
}

void UIFormCustomSupport::OnInputComplete(std::string, bool cancelled) {
    const bool hasKeys = InputProxy::GetInputType() == InputType::StandaloneOrEditorOrWeb;
    // Without a real keyboard, the end of input only means that the player is done with the field,
    // so nothing is sent.
    if (!hasKeys || cancelled) return;
    if (_applyButtonEnabled) return ApplyClicked();
    // With a description in place and an address that doesn't fit, Enter does nothing.
    if (DescriptionInput->Message().empty()) DescriptionInput->StartInput("");
}

// An address has no blanks, and a phone's keyboard adds one after it.
std::string UIFormCustomSupport::ControlMail(const std::string& text) {
    static const Regex blanks(R"(\s+)");
    const std::string tidy = Tidy(blanks.Replace(text, ""), _setup.First.MaxSymbolsCount);
    // The input gets this text only through the return value, so the check uses the tidied text
    // and not the input's own Message.
    ControlApplyButtonEnabledByMasks(tidy, DescriptionInput->Message());
    return tidy;
}

std::string UIFormCustomSupport::ControlDescription(const std::string& text) {
    const std::string tidy = Tidy(text, _setup.Second.MaxSymbolsCount);
    ControlApplyButtonEnabledByMasks(MailAddressInput->Message(), tidy);
    return tidy;
}

void UIFormCustomSupport::ControlApplyButtonEnabledByMasks(const std::string& first, const std::string& second) {
    const auto fits = [](const Field& field, const std::string& text) {
        const std::string& mask = field.ApplyButtonEnabledMask;
        // An empty mask accepts even an empty text. With a mask an empty text fails, even if the
        // pattern would match it.
        return mask.empty() || (!text.empty() && Regex(mask).Test(text));
    };
    SetEnabledToApplyButton(fits(_setup.First, first) && fits(_setup.Second, second));
}

} // namespace orvanta
