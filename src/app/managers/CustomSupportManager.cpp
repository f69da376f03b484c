/*
 * Opens the support dialog, at most one at a time, and posts support messages as JSON to the
 * configured address. A message comes either from a caller with its fields ready, or through
 * SendDataToSupportImmediately, which adds the player and device and passes it on to
 * SendSupportRequest. Both sending tasks catch exceptions and log them, so a caller may drop the
 * task without losing an error.
 */
#include "app/managers/CustomSupportManager.h"

#include "app/managers/MessagesManager.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/outside/WebRequest.h"
#include "engine/scene/SystemInfo.h"
#include "localisation/L10N.h"
#include "platform/account/UserInfo.h"
#include "tools/settings/CustomSupportTool.h"

namespace orvanta {

CustomSupportManager::CustomSupportManager(Container& container, UserInfo& userInfo)
    : _container(container)
    , _userInfo(userInfo) {}

CustomSupportManager::~CustomSupportManager() = default;

void CustomSupportManager::ShowCustomSupportDialog(SupportMessage message, std::string canvasName, bool modal) {
    DestroyCustomSupportTool();
    using Tools =
        Factory<CustomSupportTool, CustomSupportManager&, SupportMessage, std::string, bool, Callback<void()>>;
    // The callback empties the reference, after which CustomSupportToolIsActive says false. It
    // captures this, so the manager has to outlive the dialog.
    _customSupportTool = _container.Get<Tools>().Create(*this, std::move(message), std::move(canvasName), modal,
                                                        Callback<void()>([this] { _customSupportTool = nullptr; }));
    // The setup is not awaited: the dialog already counts as active while it is still being set
    // up.
    _customSupportTool->SetupTool({}).Forget();
}

void CustomSupportManager::DestroyCustomSupportTool() {
    // The reference is emptied before Destroy runs, so anything called from there already sees no
    // active dialog. With none open, nothing happens.
    if (const Ref<CustomSupportTool> tool = std::exchange(_customSupportTool, nullptr)) tool->Destroy(false);
}

Task<> CustomSupportManager::SendSupportRequest(SupportMessage message) {
    try {
        // Fields go out under their DataNames, and those without a value as null, for example
        // "email":null.
        const std::string text = Json::WriteRecord(message);
        WebRequest request("POST", ConfigConstants::custom_support_url);
        request.SetHeader("Content-Type", "application/json");
        request.SetBody(Bytes(text.begin(), text.end()));
        co_await request.Send();
        // A request that fails without throwing ends in the else branch and the player is told. An
        // exception goes to the catch below, which only logs.
        if (request.Result() == WebResult::Success) {
            zoLog::Info("CustomSupportManager", "Support service answer: " + request.Text());
            Holder::MessagesManager->ShowMessage(L10N::GetLocalizedL10NInfo("support_message_sent"),
                                                 MessageDetailsType::Normal);
        } else {
            zoLog::Error("Error while sending support " + request.Error());
            Holder::MessagesManager->ShowMessage(GlobalConstants::DialogStrings::NetworkError,
                                                 MessageDetailsType::Critical);
        }
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

Task<> CustomSupportManager::SendDataToSupportImmediately(SupportMessage message) {
    try {
        // Uid, DeviceUid and Name are overwritten whatever the caller put there; Subject,
        // Attachment and Email stay as given.
        message.Uid = _userInfo.uniqueIdentifier();
        message.DeviceUid = SystemInfo::DeviceUniqueIdentifier();
        message.Name = _userInfo.userName();
        // A missing body counts as empty, so the support service then gets the first line alone.
        message.Body = "Sent without email dialog (by hot keys or etc.) \n" + message.Body.value_or("");
        co_await SendSupportRequest(std::move(message));
    } catch (...) {
        // SendSupportRequest catches what goes wrong while sending, so this is chiefly for the
        // steps that fill in the message.
        zoLog::Error(this, Format("SendDataToSupportImmediately -> unknon error: {0}", std::current_exception()));
    }
}

static const RegisteredService<CustomSupportManager> service;

} // namespace orvanta
