/*
 * Collects the device's ids into static fields and picks one of them, or a store's player id, as
 * the base of an account. The constructor runs initialize, which filters the ids, so ODIN2 can
 * choose without checking them again. Being static, the fields are shared by all instances.
 */
#include "platform/account/UIDHelper.h"

#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/Guid.h"
#include "engine/scene/Application.h"
#include "engine/scene/SystemInfo.h"
#include "platform/account/MailRuHelper.h"
#include "platform/device/DODAdevizuZezoror.h"
#include "platform/social/Steam.h"

namespace orvanta {

UIDHelper::UIDHelper(Steam& steam, MailRuHelper& mailRuHelper, DODAdevizuZezoror& plugin)
    : _steam(steam)
    , _mailRuHelper(mailRuHelper)
    , _plugin(plugin) {
    initialize();
}

void UIDHelper::initialize() {
    // These are copies, so clearing ODIN below does not lose the value just read.
    const std::string odin = getOdin(), vendor = getVendorID(), idfa = getIDFA();
    const std::string advertising = _plugin.AndroidAdvertisingId();
    // The device's id may be one that is never accepted.
    ODIN.clear();
    if (!odin.empty() && odin != IOS7_ODIN) {
        ODIN = odin;
        zoLog::Debug(this, "Got ODIN: " + ODIN);
    }
    if (!vendor.empty()) {
        VENDOR_ID = vendor;
        zoLog::Debug(this, "Got VendorID: " + VENDOR_ID);
    }
    // The all-zero id is the same on many devices and would tell nobody apart.
    if (idfa == IOS_FAKE_IDFA) {
        IDFA.clear();
        zoLog::Debug(this, "Got FAKE IDFA. Ignoring");
    } else if (!idfa.empty()) {
        zoLog::Debug(this, "Got IDFA: " + IDFA);
    }
    if (!advertising.empty()) {
        ANDROID_ADV_ID = advertising;
        zoLog::Debug(this, "Got android_adv_id: " + ANDROID_ADV_ID);
    }
}

std::string UIDHelper::ODIN2() {
    // A new id on each call: the caller has to store it to be recognised next time.
    if (Application::Player() == PlayerKind::Web) {
        return Guid::Create().ToText();
    }
    if (PlatformHelper::IPhonePlayer()) {
        if (!VENDOR_ID.empty()) {
            return VENDOR_ID;
        }
    } else if (PlatformHelper::IsMailRu()) {
        return GetMailRuID();
    } else if (PlatformHelper::IsSteam()) {
        return GetSteamID();
    }
    // Also reached on an iPhone without a vendor id, and when the ODIN was rejected.
    return ODIN.empty() ? SystemInfo::DeviceUniqueIdentifier() : ODIN;
}

std::string UIDHelper::GetMailRuID() {
    return PlatformHelper::IsMailRu() ? _mailRuHelper.GetEncryptedHexStringMailRuUid() : std::string();
}

std::string UIDHelper::GetSteamID() {
    return "steam_" + _steam.SteamUserId();
}

std::string UIDHelper::getOdin() {
    // The plugin is asked on Android only, and not again once it has given an id.
    if (!ODIN.empty() || !PlatformHelper::IsAnyAndroid()) return ODIN;
    try {
        ODIN = _plugin.GetOdin();
    } catch (const std::exception& error) { // The device has another id, too: nobody is kept out of the game for this.
        zoLog::Warn(this, Format("No ODIN: {0}", error.what()));
    }
    return ODIN;
}

// Not used by name; it is here for what its construction does at program start.
static const RegisteredService<UIDHelper> service;

} // namespace orvanta
