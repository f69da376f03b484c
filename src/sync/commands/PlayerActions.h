/*
 * Carries facts about the player to the game's model as named commands: linked accounts, invites,
 * push tokens, name, status, links and achievements. Most constructors simply copy their arguments
 * into parameters, so the key strings are the contract and the argument names are free to differ.
 * The status and link commands override Execute and may stop before the base is reached.
 * Achievement commands share one base that builds their parameters, and differ in the name they
 * report.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"
#include "sync/commands/Command.h"

// The player's accounts elsewhere, name and profile, and the links that opened the game. Tokens and signatures are
// passed on as they came and never reach a log.

namespace orvanta {

enum class ZoIdSocial : int32_t;

// Accounts: 1 is connected, 0 is not
class SetFBLogin : public GlobalCommand<"set_fb_login"> {
public:
    explicit SetFBLogin(int32_t fb_id) : GlobalCommand({{"fb_id", fb_id}}) {}
};
class SetGCLogin : public GlobalCommand<"set_gc_login"> {
public:
    explicit SetGCLogin(int32_t gc_id) : GlobalCommand({{"gc_id", gc_id}}) {}
};
class SetGPSLogin : public GlobalCommand<"set_gps_login"> {
public:
    explicit SetGPSLogin(int32_t gps_id) : GlobalCommand({{"gps_id", gps_id}}) {}
};

class SetFBSharedInGame : public GlobalCommand<"set_fb_shared_in_game"> {
public:
    // Takes no argument because it reports that sharing has happened; there is no way to send 0
    // through it.
    SetFBSharedInGame() : GlobalCommand({{"fb_shared_ingame", 1}}) {}
};
class SetGCSharedInGame : public GlobalCommand<"set_gc_shared_in_game"> {
public:
    SetGCSharedInGame() : GlobalCommand({{"gc_shared_ingame", 1}}) {}
};

class SetFBInvites : public GlobalCommand<"set_fb_invites"> {
public:
    explicit SetFBInvites(int32_t invites_cnt) : GlobalCommand({{"fb_invites", invites_cnt}}) {}
};
class SetGPSInvites : public GlobalCommand<"set_gps_invites"> {
public:
    explicit SetGPSInvites(int32_t invites_cnt) : GlobalCommand({{"gps_invites", invites_cnt}}) {}
};
class SetKakaoInvites : public GlobalCommand<"set_kakao_invites"> {
public:
    // Unlike the two commands above, which send a number of invites, this one names a single
    // friend.
    explicit SetKakaoInvites(std::string_view friend_id) : GlobalCommand({{"friend_id", friend_id}}) {}
};

class IncrementFBMsgCounterAction : public GlobalCommand<"increment_fb_msg_counter"> {};

class PostFbAchievementAction : public GlobalCommand<"post_fb_achievement"> {
public:
    explicit PostFbAchievementAction(std::string_view quest_id) : GlobalCommand({{"quest_id", quest_id}}) {}
};

class SetBindedFriends : public GlobalCommand<"set_binded_friends"> {
public:
    // The count is sent as max_binded_friends, so look for that key when tracing the value.
    explicit SetBindedFriends(int32_t friends_cnt) : GlobalCommand({{"max_binded_friends", friends_cnt}}) {}
};
class SetFriendsCounter : public GlobalCommand<"set_friends_counter"> { // as the server counted and signed it
public:
    // The counter and its signature belong together: a changed number would no longer match the
    // signature made for it.
    SetFriendsCounter(int32_t counter, std::string_view sig) : GlobalCommand({{"friends", counter}, {"sig", sig}}) {}
};

class SetAddedToFavorite : public GlobalCommand<"set_added_to_favorite"> {
public:
    explicit SetAddedToFavorite(ZoIdSocial zoIdSocial);
};
class SetJoinedCommunity : public GlobalCommand<"set_joined_community"> {
public:
    explicit SetJoinedCommunity(ZoIdSocial zoIdSocial);
};

// The fields start out blank, and the command sends the blank ones as well.
struct SocialTokensParams { // of pushes; the platform fills its own
    std::string IOSToken, AndroidToken, FbToken, AmazonToken, Wp8Token, SteamToken, WebData;
};
class SocialTokens : public GlobalCommand<"social_tokens"> {
public:
    // Also adds make_changes with the value 1, which the caller does not set.
    explicit SocialTokens(const SocialTokensParams& socialTokensParams);
};

class InitSteamRemotePushesAction : public GlobalCommand<"init_steam_remote_pushes"> {};
class SteamRemovePushesAction : public GlobalCommand<"steam_remove_pushes"> {};

class AddKakaoAdsReward : public GlobalCommand<"add_kakao_ads_spice"> {
public:
    explicit AddKakaoAdsReward(int32_t reward) : GlobalCommand({{"reward", reward}}) {}
};
class GetKakaoAdsReward : public GlobalCommand<"get_kakao_ads_spice"> {
public:
    // Reads the spice that the command brought. The amount is an outcome here, whereas
    // AddKakaoAdsReward is given it as a parameter.
    Ref<CostValueType> SpiceReward() const;
};

// Name, profile, status

class ChangeNameAction : public GlobalCommand<"ChangeName"> {
public:
    explicit ChangeNameAction(std::string_view newName) : GlobalCommand({{"new_name", newName}}) {}
};
class SetHasNameAction : public GlobalCommand<"set_has_name"> {};

class GetUserProfileAction : public GlobalCommand<"get_profile"> {
public:
    // Blank arguments are left out, so a search by name alone carries just user_name. Two blank
    // ones give a command without parameters.
    GetUserProfileAction(std::string_view userName, std::string_view userUid) {
        if (!userName.empty()) AddParameter("user_name", userName);
        if (!userUid.empty()) AddParameter("user_uid", userUid);
    }
};

class SaveProfilePicAction : public GlobalCommand<"save_profile_pic"> {
public:
    explicit SaveProfilePicAction(std::string_view profile_pic_url)
        : GlobalCommand({{"profile_pic_url", profile_pic_url}}) {}
};
class SaveSocialNameAction : public GlobalCommand<"save_social_name"> {
public:
    explicit SaveSocialNameAction(std::string_view social_name) : GlobalCommand({{"social_name", social_name}}) {}
};

class SaveStatusAction : public GlobalCommand<"save_integration_status"> { // what others read about the player
public:
    // Compared with At, the command's own time, and not with a clock read during the call.
    static constexpr int32_t SAVE_INTEVAL = 60; // seconds; in between it does nothing
    // Returns empty text without reaching the base while the interval lasts. Otherwise it works
    // out the status, adds it as a parameter and goes on.
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;

private:
    // Shared by all instances, so a new object does not restart the interval. It lives in memory
    // and begins at 0 with each launch, which lets through a first command whose At is 60 or more.
    static inline int32_t _lastAt = 0;
};

class MutePlayerAction : public GlobalCommand<"mute_player"> {
public:
    // The uid is sent as a Value with no content, so the name is what the caller supplies to tell
    // the player.
    MutePlayerAction(std::string_view muted_player_name, std::string_view muted_message)
        : GlobalCommand({{"uid", Value()}, {"name", muted_player_name}, {"message", muted_message}}) {}
};

class CheckCouponAction : public GlobalCommand<"promo_coupon_use"> {
public:
    explicit CheckCouponAction(std::string_view coupon) : GlobalCommand({{"coupon", coupon}}) {}
};

class SetDaysInRowCounterAction : public GlobalCommand<"set_days_in_row_counter"> {};

class SetLimitSeenForCCAction : public GlobalCommand<"set_limit_seen_for_cc"> {
public:
    explicit SetLimitSeenForCCAction(std::string_view category) : GlobalCommand({{"category", category}}) {}
};

class ShowDialogsAction : public GlobalCommand<"execute_show_dialogs"> {
public:
    ShowDialogsAction(std::string_view scenario_name, int32_t id)
        : GlobalCommand({{"scenario_name", scenario_name}, {"id", id}}) {}
};

class BetaResetAccount : public GlobalCommand<"beta_reset_account"> {};
class BetaTransferAccountFromProd : public GlobalCommand<"beta_transfer_account_from_prod"> {};

// Links that opened the game

class ProcessUrlAction : public GlobalCommand<"process_url"> {
public:
    // The query is passed beside the full link and not taken from it here, so the caller has to
    // give two strings that belong together.
    ProcessUrlAction(std::string_view fullUrl, std::string_view query, bool skipAiVersionCheck)
        : GlobalCommand({{"full_url", fullUrl}, {"query", query}, {"skip_ai_version_check", skipAiVersionCheck}}) {}
    // While the base is edited, nothing happens.
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
};

class SetReferrerAction : public GlobalCommand<"set_referrer"> {
public:
    // The key is inviter_name although the argument is called uid.
    explicit SetReferrerAction(std::string_view uid) : GlobalCommand({{"inviter_name", uid}}) {}
};

class ExternalUidAction : public GlobalCommand<"external_uid"> {
public:
    ExternalUidAction(std::string_view uid, std::string_view game, std::string_view info)
        : GlobalCommand({{"uid", uid}, {"game", game}, {"info", info}}) {}
};

namespace AchievementsActions {

using Codes = OrderedMap<std::string, std::vector<int32_t>>; // of achievements, by their group's id

// Derives from Command and not from GlobalCommand, because the name is given by each subclass
// through ActionName and not by a template argument. The global code and object are therefore
// passed by hand.
class AchievementsBaseAction : public Command {
public:
    // Empty here; both subclasses override it with the name of their command.
    std::string_view ActionName() const override { return ""; }

protected:
    // Protected, so that commands are made through a subclass that has a name.
    AchievementsBaseAction(int32_t at, const Codes& groupIdToAchievementsCodes);
};

class StartAchievementsAction : public AchievementsBaseAction {
public:
    // The groups may be empty, and then the achievements key is left out while the rest is still
    // sent.
    StartAchievementsAction(int32_t at, const Codes& codes) : AchievementsBaseAction(at, codes) {}
    std::string_view ActionName() const override { return "StartAchievements"; }
};

class FinishAchievementsAction : public AchievementsBaseAction {
public:
    // Takes the same parameters as the start command, so the two are told apart by name alone.
    FinishAchievementsAction(int32_t at, const Codes& codes) : AchievementsBaseAction(at, codes) {}
    std::string_view ActionName() const override { return "FinishAchievements"; }
};

} // namespace AchievementsActions
} // namespace orvanta
