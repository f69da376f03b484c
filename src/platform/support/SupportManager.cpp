/*
 * Composes a support message and picks the way it leaves: the mail plugin on phones, otherwise the
 * custom support manager, with a dialog or straight away. The encrypted logs are made first, and
 * without them nothing is sent. Empty subjects and bodies are filled with defaults from the
 * configured texts.
 */
#include "platform/support/SupportManager.h"

#include "app/managers/CustomSupportManager.h"
#include "config/Feature.h"
#include "config/texts/ShareStrings.h"
#include "core/log/zoLog.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Application.h"
#include "localisation/LocaleManager.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/support/SupportDataProvider.h"

namespace orvanta {

using Texts = GlobalConstants::ShareStrings;

std::string SupportManager::DefaultSubject() const {
    const std::string_view format = Texts::SendIssueEmailDialogSubject;
    if (format.empty()) return "Game version " + _buildSettings.version;
    return FormatOrAsIs(format, Feature::IsItBeta() ? "[BETA] " : "", _buildSettings.version);
}

std::string SupportManager::DefaultBody() const {
    // A configured body wins over the localised one.
    if (const std::string_view body = Texts::SendIssueEmailDialogBody; !body.empty()) return std::string(body);
    return _localeManager.GetPreloaderMessage(
        "support_body", "Please do not delete the game name in the subject line! This way we will be able to process "
                        "your request faster. Please describe your problem in the body of the e-mail.\\n---------\\n");
}

// The strings are taken by value because the coroutine uses them after its first wait, when the
// caller's own may be gone.
Task<> SupportManager::ComposeSupportMessage(bool withoutDialog, std::string subject, std::string body,
                                             std::string canvasName, bool isModal,
                                             CancellationToken cancellationToken) {
    try {
        const std::string attachment = co_await _supportDataProvider.CreateEncryptedB64Logs(/*withScreenshot=*/true);
        if (attachment.empty()) {
            co_return zoLog::Warn(this, "Failed to compose support email - logs are null");
        }
        // Cancellation is looked at once, after the slow part; from here on the message goes out.
        if (cancellationToken.IsCancelled()) co_return;
        if (subject.empty()) subject = DefaultSubject();
        if (body.empty()) body = DefaultBody();
        const std::string recipient = StartSettings::Text("support_email");
        zoLog::Debug(this, Format("Composing email. To: {0}, Subject: {1}, Body: {2}, Attachment size: {3}", recipient,
                                  subject, body, attachment.size()));
        // On phones the plugin takes over, and withoutDialog, canvasName and isModal have no
        // effect.
        if (Application::IsMobile()) {
            co_return _plugin.ComposeEmail(recipient, subject, body, attachment, "Support email");
        }
        CustomSupportManager::SupportMessage message;
        message.Subject = subject;
        message.Body = body;
        message.Attachment = attachment;
        if (withoutDialog) {
            // Not awaited: this task can end before the message has been delivered.
            _customSupportManager.SendDataToSupportImmediately(std::move(message)).Forget();
        } else {
            message.Email = recipient;
            _customSupportManager.ShowCustomSupportDialog(std::move(message), std::move(canvasName), isModal);
        }
    } catch (...) {
        // Logged and not passed on, so a caller that awaits this cannot tell a failure from a
        // message sent.
        zoLog::Error("SupportManager", "Error in ComposeSupportEmailInternal", std::current_exception());
    }
}

} // namespace orvanta
