#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Badge;
class LibModel;
class PlayerPrefsManager;
class UIDHelper;
class UserParams;

// Who plays on this device: the ids, the name, and a copy of the numbers that the last answer of the server carried.
class UserInfo {
public:
    static constexpr std::string_view PREFS_KEY_PREFERRED_USER_ID = "prefered_user_id";
    static constexpr std::string_view PREFS_KEY_HAD_SUCCESSFL_GC_LOGIN = "had_successful_gc_login";
    static constexpr std::string_view PREFS_KEY_ALREADY_CHOSEN_ACCOUNT = "already_chosen_account";
    static constexpr std::string_view LOCALE_SET_KEY = "Current Locale";

    UserInfo(PlayerPrefsManager& playerPrefsManager, UIDHelper& uidHelper, Lazy<LibModel>& libModel);
    ~UserInfo();

    // Ids. An id forced by an administrator or tester goes before the player's own.
    const std::string& uniqueIdentifier() const { return _adminId.empty() ? _preferedIdentifier : _adminId; }
    const std::string& admin_id() const { return _adminId; }
    void Set_admin_id(std::string_view id);
    bool CheckOurNameOrUid(std::string_view name_or_uid) const;
    void restorePreferedIdentifier(Callback<void()> cb); // makes a new one on the first start
    void setPreferedUserId(const std::string& user_id, Callback<void()> cb);
    Task<> setPreferedUserIdAsync(std::string userID);
    static std::string mangledUserId(std::string uid) { return uid; }
    bool had_successful_gc_login();
    void Set_had_successful_gc_login(bool value);

    // Names
    const std::string& userName() const { return _userName; }
    void SetUserName(std::string_view name) { _userName = name; }
    std::string GetDisplayUserName() const; // golden when the player has earned that
    std::string GetDisplayVisitUserName(bool checkUserParams) const;
    Ref<UserParams> userParams, visitUserParams;
    std::string visitUserName, visitSquadName;
    Ref<Badge> visitSquadBadge;
    int32_t visitSquadLevel = 0, visitUserLevel = 0;
    bool global_chat_banned = false;
    std::string fb_id, gc_id;

    // Of the last answer
    int32_t mineralsLimit = 0, uraniumLimit = 0, goldOreLimit = 0, larvaLimit = 0, buildersLimit = 0;
    int32_t minerals = 0, uranium = 0, gold_ore = 0, larva = 0, energy = 0, spice = 0, builders = 0;
    int32_t experience = 0, level = 0, fame = 0, win_attacks = 0;
    int32_t entity_fr = 0, entity_sh = 0, entity_cr = 0, impulse_fr = 0, impulse_sh = 0, impulse_cr = 0;
    int32_t spirit_fr = 0, spirit_sh = 0, spirit_cr = 0, shadow_fr = 0, shadow_sh = 0, shadow_cr = 0;
    int32_t statue_booster = 0;

    // As the world stands now
    int32_t dark_matter() const;
    int32_t ornament() const;
    int32_t zerg_unit_exp() const;
    int32_t zo_coins() const;

private:
    void SetODIN2Id(Callback<void()> cb);
    int32_t Resource(std::string_view name) const;

    PlayerPrefsManager& _playerPrefsManager;
    UIDHelper& _uidHelper;
    Lazy<LibModel>& _libModel;
    std::string _preferedIdentifier, _adminId, _userName;
};

} // namespace orvanta
