/*
 * Collects an address and a description from the player, adds them to a prepared support message
 * and gives it to the manager. The form reports apply and cancel through callbacks, and both end
 * in Destroy, which then tells the opener. A separate click handler explains why an apply button
 * that is not enabled does nothing.
 */
#include "tools/settings/CustomSupportTool.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "config/ConfigLoader.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormCustomSupportStrings.h"
#include "config/texts/FormSquadControlConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/scene/SystemInfo.h"
#include "localisation/L10N.h"
#include "platform/account/UserInfo.h"
#include "tools/chain/ToolForms.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/settings/UIFormCustomSupport.h"

namespace orvanta {

// Before the tables follow the player's language, the texts are looked up themselves.
static std::string TextOf(const LocalizedText& text) {
    return Holder::ConfigLoader->LocalizationLoaded() ? std::string(text.Text())
                                                      : L10N::GetLocalizedL10NInfo(text.Key());
}

// The manager is held by reference and must outlive the tool. An empty canvas name becomes
// MainCanvas, and the name matters only when modal is false, since ShowModal takes none.
CustomSupportTool::CustomSupportTool(CustomSupportManager& manager, SupportMessage supportMessage,
                                     std::string canvasName, bool modal, Callback<void()> destroyedCallback)
    : _manager(manager)
    , _supportMessage(std::move(supportMessage))
    , _canvasName(canvasName.empty() ? "MainCanvas" : std::move(canvasName))
    , _modal(modal)
    , _destroyedCallback(std::move(destroyedCallback)) {}

void CustomSupportTool::AddAllForms() {
    const Ref<UIFormProxy> proxy =
        RegisterProxy<UIFormCustomSupport>([this](UIFormCustomSupport& form) { SetupFormMessageInputYesNo(form); });
    if (_modal)
        proxy->ShowModal();
    else
        proxy->Show(_canvasName);
}

void CustomSupportTool::SetupFormMessageInputYesNo(UIFormCustomSupport& form) {
    using Texts = GlobalConstants::FormCustomSupportStrings;
    IgnoreAndroidBackButton = true;
    Subscribe(form.OnApplyCallback, &CustomSupportTool::OnYesSendDataHandler);
    Subscribe(form.OnCancelCallback, &CustomSupportTool::OnCancelSendDataHandler);
    // Listens to the button itself besides OnApplyCallback, so that SendClicked can answer a press
    // while sending is not enabled.
    form.ApplyButton->Clicked.Add(this, &CustomSupportTool::SendClicked);
    UIFormCustomSupport::Setup setup;
    setup.TitleText = TextOf(Texts::CustomSupportTitle);
    setup.ApplyButtonText = TextOf(GlobalConstants::FormSquadControlConstants::Send);
    setup.CancelButtonText = TextOf(GlobalConstants::DialogStrings::Cancel);
    setup.First = {TextOf(Texts::CustomSupportEmailLabelText), ConfigConstants::support_message_max_chars,
                   R"(^[^@\s]+@[^@.\s]+.[^\s]+$)"};
    setup.Second = {TextOf(Texts::CustomSupportProblemDescriptionLabelText), ConfigConstants::support_message_max_chars,
                    R"(\S)"};
    form.SetupForm(std::move(setup));
}

void CustomSupportTool::OnYesSendDataHandler(const UIEventArgs& args) {
    const auto* texts = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    // Stays null unless there are exactly two parameters and the first is text. Then, as with an
    // empty address, nothing is sent, but the window still closes.
    const std::string* address = texts && texts->parameters.size() == 2 ? texts->parameters[0].AsText() : nullptr;
    if (address && !address->empty()) {
        _supportMessage.Email = *address;
        _supportMessage.Uid = Holder::UserInfo->uniqueIdentifier();
        _supportMessage.Name = Holder::UserInfo->userName();
        _supportMessage.DeviceUid = SystemInfo::DeviceUniqueIdentifier();
        // The player's words go below whatever the opener put in: "Log" and "Help" become "Log", a
        // line break and "Help". With no body the text starts with the line break. Reading the
        // second parameter relies on the size test above.
        _supportMessage.Body = _supportMessage.Body.value_or("") + "\n" + texts->parameters[1].ToText();
        _manager.SendSupportRequest(_supportMessage).Forget();
    }
    Destroy(false);
}

void CustomSupportTool::SendClicked() {
    const auto* form = GetForm<UIFormCustomSupport>();
    // Speaks up only while the form is open and its button not enabled; an accepted press is left
    // to OnYesSendDataHandler.
    if (!IsDestroying() && form && !form->ApplyButtonEnabled())
        ShowMessage(L10N::GetLocalizedL10NInfo("support_needs_both"), MessageDetailsType::Critical);
}

void CustomSupportTool::Destroy(bool stopAllJobs) {
    ToolBase::Destroy(stopAllJobs);
    // Runs after the base has done its part. The callback is taken out of the member first, so it
    // cannot run twice even if it leads back to Destroy.
    std::exchange(_destroyedCallback, {})();
}

} // namespace orvanta
