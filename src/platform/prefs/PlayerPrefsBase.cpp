/*
 * Puts an owner before the key of a preference, so that on Steam and MailRu each account has its
 * own values.
 */
#include "platform/prefs/PlayerPrefsBase.h"

#include "core/settings/PlatformHelper.h"
#include "engine/scene/Application.h"
#include "engine/scene/SystemInfo.h"
#include "platform/account/MailRuHelper.h"
#include "platform/social/Steam.h"

namespace orvanta {

std::string PlayerPrefsBase::UserIdWithKey(std::string_view key, bool withUniqueOnMobile) {
    const PlayerKind player = Application::Player();
    std::string owner;
    if (player == PlayerKind::Android || player == PlayerKind::IPhone) {
        // Empty on purpose: the check below then puts in the device's identifier.
        owner = withUniqueOnMobile ? "" : "fix";
    } else if (PlatformHelper::IsSteam()) {
        owner = _steam.SteamUserId();
    } else if (PlatformHelper::IsMailRu()) {
        owner = _mailRuHelper.GetEncryptedHexStringMailRuUid();
    }
    // Also serves an account without an id and desktops that belong to neither shop.
    if (owner.empty()) {
        owner = SystemInfo::DeviceUniqueIdentifier();
    }
    return owner + "_" + std::string(key);
}

} // namespace orvanta
