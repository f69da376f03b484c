/*
 * Joins a text with a link and passes both to the share sheet or the clipboard. The public sharing
 * methods choose the text, wait for Share and then report to the statistics. GenerateReplayQuery
 * stands apart: it prepares the encrypted value that a replay link carries.
 */
#include "platform/links/SharingHelpers.h"

#include "app/managers/MessagesManager.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ShareStrings.h"
#include "core/io/ProtocolCryptAsyncHelper.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/Error.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Json.h"
#include "engine/outside/DeviceServices.h"
#include "engine/outside/HostPage.h"
#include "engine/scene/Application.h"
#include "platform/friends/ShareReplayParams.h"
#include "platform/links/LinkSecrets.h"
#include "platform/links/ShareUtils.h"
#include "platform/statistics/StatSender.h"

namespace orvanta {

using namespace GlobalConstants;

// The views are not copied, so the caller's strings must live until the task ends. The methods
// below ensure this by awaiting it in the same expression.
Task<> SharingHelpers::Share(std::string_view text, std::string_view url) {
    const std::string whole = Format("{0} {1}", text, url);
    // Only the logged copy is masked; the player's app receives the link whole.
    zoLog::Debug("SharingHelpers", "Sharing text: " + LinkSecrets::Masked(whole));
    if (PlatformHelper::IsAnyAndroid() || PlatformHelper::IPhonePlayer()) {
        const ShareResult result = co_await _sheet.Share(whole);
        co_return zoLog::Debug("SharingHelpers",
                               Format("Share result: {0}, selected app: {1}", result.Result, result.SelectedApp));
    }
    Application::SetClipboardText(whole);
    // The value is declared in the condition so that it is still alive when Tell reads it through
    // the pointer.
    if (const Value copied = whole; PlatformHelper::hostPage) // Its browser has a clipboard of its own.
        PlatformHelper::hostPage->Tell("CopyToClipboard", {&copied, 1});
    _messages.ShowMessage(DialogStrings::LinkCopiedToClipboard, MessageDetailsType::Normal);
}

Task<> SharingHelpers::ShareReplay(const ShareReplayParams& replay, std::string url, std::string customMessage) {
    const std::string battle = ShareUtils::GenerateReplayShareString(replay.attacker_name, replay.defender_name);
    if (customMessage.empty()) customMessage = ShareStrings::FBShareActionName;
    co_await Share(Format("{0} {1}", battle, customMessage), url);
    // Share returns no result, so the replay is counted once it finishes, whatever the sheet
    // reported. An exception from it skips the count.
    _statSender.SharingReplay();
}

Task<> SharingHelpers::ShareIngame(std::string url) {
    co_await Share(ShareStrings::FBShareDescription.Text(), url);
    _statSender.SharingInviteInGame();
}

Task<> SharingHelpers::InviteToSquad(std::string url, std::string message) {
    co_await Share(message, url);
    _statSender.SharingInviteToSquad();
}

Task<std::string> SharingHelpers::GenerateReplayQuery(std::string replayIdent) {
    const auto query = New<Dictionary>();
    query->Set("battle_replay_ident", replayIdent);
    const std::string json = Json::Write(query);
    const std::optional<Bytes> bytes = co_await _crypt.Encrypt(Bytes(json.begin(), json.end()));
    // A failed encryption ends in an exception for the awaiting caller, so no link is made with a
    // plain or empty ident.
    if (!bytes) throw InvalidOperationError("The replay's ident can't be encrypted");
    // Ordinary base64 has characters with a meaning of their own in an address, hence the
    // conversion.
    co_return CryptoUtils::ConvertBase64ToUrlFriendly(ToBase64(*bytes));
}

} // namespace orvanta
