/*
 * Keeps the player's id across starts and answers who the player is. restorePreferedIdentifier
 * reads the stored id, or has SetODIN2Id make one from the device when there is none or it cannot
 * be read. Every new id goes through setPreferedUserId, which changes memory first, then the
 * preferences, and calls back after saving. Resource counts are not kept here but read from the
 * world model at each call.
 */
#include "platform/account/UserInfo.h"

#include "config/Names.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "features/rewards/NickNameHelper.h"
#include "localisation/TextHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UIDHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "sync/records/Badge.h"
#include "sync/records/UserParams.h"

namespace orvanta {

UserInfo::UserInfo(PlayerPrefsManager& playerPrefsManager, UIDHelper& uidHelper, Lazy<LibModel>& libModel)
    : _playerPrefsManager(playerPrefsManager)
    , _uidHelper(uidHelper)
    , _libModel(libModel) {}

UserInfo::~UserInfo() = default;

void UserInfo::Set_admin_id(std::string_view id) {
    zoLog::Warn("UserInfo::admin_id", "Setting admin id to " + LogSecrets::Hinted(id));
    _adminId = id;
}

bool UserInfo::CheckOurNameOrUid(std::string_view name_or_uid) const {
    // Compares with the id in force, so a player's own id does not match while an admin id is set.
    return name_or_uid == uniqueIdentifier() || name_or_uid == userName();
}

void UserInfo::restorePreferedIdentifier(Callback<void()> cb) {
    if (!_playerPrefsManager.HasKey(PREFS_KEY_PREFERRED_USER_ID)) {
        zoLog::Warn(this, "Not found key PREFS_KEY_PREFERRED_USER_ID. It will create new  _preferedIdentifier ...");
        return SetODIN2Id(std::move(cb));
    }
    std::string restored;
    // The lambda writes to a local by reference and the result is used right below, so the
    // callback has to run before GetStringEncrypted returns.
    _playerPrefsManager.GetStringEncrypted(
        PREFS_KEY_PREFERRED_USER_ID, [&restored](std::optional<std::string> value) { restored = value.value_or(""); });
    _preferedIdentifier = restored;
    zoLog::Debug(this, "Restored user uid as: " + LogSecrets::Hinted(restored));
    if (!restored.empty()) return cb();

    zoLog::Warn(this, "Restored user id is null");
    // The new id takes the entry's place: keep what could not be read, it names an account.
    const std::string unreadable = _playerPrefsManager.GetString(PREFS_KEY_PREFERRED_USER_ID);
    // Has to come before SetODIN2Id, which overwrites the entry under the original key.
    if (!unreadable.empty()) _playerPrefsManager.SetString("prefered_user_id_unreadable", unreadable);
    SetODIN2Id(std::move(cb));
}

void UserInfo::SetODIN2Id(Callback<void()> cb) {
    // Asked once and held in a local, since ODIN2 may give a different id on the next call.
    const std::string id = mangledUserId(_uidHelper.ODIN2());
    setPreferedUserId(id, [this, id, cb] {
        zoLog::Debug(this, "Created new uid as: " + LogSecrets::Hinted(id));
        cb();
    });
}

void UserInfo::setPreferedUserId(const std::string& user_id, Callback<void()> cb) {
    // Valid in memory at once, even before the preferences have taken it. The lambda holds this
    // object, which therefore must live until the callback has run.
    _preferedIdentifier = user_id;
    _playerPrefsManager.SetStringEncrypted(PREFS_KEY_PREFERRED_USER_ID, user_id, [this, cb] {
        zoLog::Debug(this, "Updated prefered user_id in preferences");
        // A lost id would be a second account.
        _playerPrefsManager.Save();
        cb();
    });
}

Task<> UserInfo::setPreferedUserIdAsync(std::string userID) {
    CompletionSource<> stored;
    // The source is captured by copy, because the callback may come after this function has
    // returned. The task ends only after the id was saved.
    setPreferedUserId(userID, [stored] { stored.TrySetResult(); });
    return stored.Awaited();
}

bool UserInfo::had_successful_gc_login() {
    // A missing entry is an empty optional, which is not equal to 1 and so means no.
    const bool had = _playerPrefsManager.GetIntValue(PREFS_KEY_HAD_SUCCESSFL_GC_LOGIN) == 1;
    zoLog::Debug(this, std::string("Getting had_successful_gc_login: ") + (had ? "True" : "False"));
    return had;
}

void UserInfo::Set_had_successful_gc_login(bool value) {
    zoLog::Debug(this, std::string("Setting had_successful_gc_login to: ") + (value ? "True" : "False"));
    _playerPrefsManager.SetInt(PREFS_KEY_HAD_SUCCESSFL_GC_LOGIN, value ? 1 : 0);
}

std::string UserInfo::GetDisplayUserName() const {
    const auto& nickName = StaticDependenciesHolder::NickNameHelper;
    // Without a helper the name is shown as not golden.
    return TextHelper::GetValueWithGoldenPassTagCheck(userName(), nickName && nickName->GoldNickName());
}

std::string UserInfo::GetDisplayVisitUserName(bool checkUserParams) const {
    // The plain name is returned when there is nothing to decorate, the caller does not want it,
    // or the visited player's parameters are not loaded.
    if (visitUserName.empty() || !checkUserParams || !visitUserParams) return visitUserName;
    return visitUserParams->GetNameWidthGoldenPassTag(visitUserName);
}

int32_t UserInfo::Resource(std::string_view name) const {
    // The model is fetched at the call and not in the constructor, so this class can be built
    // before it.
    return _libModel.Get().Get(WorldSections::User, "resources", name);
}

int32_t UserInfo::dark_matter() const {
    return Resource("dark_matter");
}

int32_t UserInfo::ornament() const {
    return Resource("ornament");
}

int32_t UserInfo::zerg_unit_exp() const {
    return Resource("zerg_unit_exp");
}

int32_t UserInfo::zo_coins() const {
    return Resource("zo_coins");
}

static const RegisteredService<UserInfo> service;

} // namespace orvanta
