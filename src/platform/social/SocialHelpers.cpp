/*
 * Joins the player's accounts to the rest of the game: logins are followed by a status message to
 * the server, whose answer may lead to a change of account. It also turns the player's statistics
 * and finished quests into leaderboard scores and achievements, and runs the community and
 * favorites requests of the web portal. The login methods share SendAfter, and the two public
 * report methods catch exceptions themselves, so a failed report ends in the log. The portal
 * requests record their success as a player action, which is then sent by a signal.
 */
#include "platform/social/SocialHelpers.h"

#include "app/signals/SyncSignals.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdWebGLLib.h"
#include "platform/account/ZoIdWebGLLibHelper.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/social/Social.h"
#include "platform/social/SocialStatusEndpoint.h"
#include "sync/commands/PlayerActions.h"

namespace orvanta {

SocialHelpers::SocialHelpers(Lazy<Social>& social, Lazy<SocialStatusEndpoint>& socialStatusEndpoint,
                             Lazy<ConfigQueryHelpers>& configQueryHelpers, Lazy<LibModel>& libModel,
                             Lazy<UserInfo>& userInfo, Lazy<GameDeepLinkProcessorHelpers>& deepLinks,
                             Lazy<ZoIdWebGLLib>& zoIdWebGLLib, Lazy<ZoIdWebGLLibHelper>& zoIdWebGLLibHelper,
                             SignalBus& signalBus)
    : _social(social)
    , _socialStatusEndpoint(socialStatusEndpoint)
    , _configQueryHelpers(configQueryHelpers)
    , _libModel(libModel)
    , _userInfo(userInfo)
    , _gameDeepLinkProcessorHelpers(deepLinks)
    , _zoIdWebGLLib(zoIdWebGLLib)
    , _zoIdWebGLLibHelper(zoIdWebGLLibHelper)
    , _signalBus(signalBus) {}

// ---- Logins

SocialHelpers::Answer SocialHelpers::SendAfter(Answer login) {
    // The caller gets the result of the login alone. The status is sent as a forgotten task, so
    // neither its duration nor its outcome holds up or changes that result, and after a failed
    // login nothing is sent.
    const SocialCallbackResult result = co_await login;
    if (!result.IsError()) SendSocialStatusAndDoAction().Forget();
    co_return result;
}

SocialHelpers::Answer SocialHelpers::LoginToFacebookAndSendSocialStatus() {
    return SendAfter(_social.Get().LoginToFacebook());
}

SocialHelpers::Answer SocialHelpers::LoginToGameCenterAndSendSocialStatus() {
    return SendAfter(_social.Get().LoginToGameCenter());
}

SocialHelpers::Answer SocialHelpers::LoginToGooglePlayServicesAndSendSocialStatus() {
    zoLog::Debug(this, "Login to GooglePlay services ...");
    return SendAfter(_social.Get().LoginToGooglePlayServices());
}

SocialHelpers::Answer SocialHelpers::LoginToSignInWithAppleAndSendSocialStatus() {
    return SendAfter(_social.Get().LoginToSignInWithApple());
}

SocialHelpers::Answer SocialHelpers::LoginToGameCenterIfNeeded() {
    // Off the iPhone, or with Game Center already initialized, the answer is a finished task with
    // a default result, and no social status is sent.
    const bool isNeeded = PlatformHelper::IPhonePlayer() && !_social.Get().GetUser()->GameCenter->Initialized();
    return isNeeded ? LoginToGameCenterAndSendSocialStatus() : Answer::Done(SocialCallbackResult());
}

// Tells the server which accounts the user has and acts on the reply. Action "true" is only
// logged, "list" brings user records, and other actions are ignored without a message. The checks
// run from the missing response to the single record, so each later step can rely on the earlier
// ones.
Task<> SocialHelpers::SendSocialStatusAndDoAction() {
    const SocialStatusAnswer answer = co_await _socialStatusEndpoint.Get().SendSocialStatus(_social.Get().GetUser());
    if (!answer.Response) co_return zoLog::Warn(this, "[SendSocialStatusDoAction] Social status result returned null");
    const SendSocialStatusResponse& response = *answer.Response;
    if (response.action.empty()) co_return zoLog::Warn(this, "[SendSocialStatusDoAction] No action in response!");
    if (response.action == "true")
        co_return zoLog::Debug(
            this, Format("[SendSocialStatusDoAction] Connected to following request: {0}", answer.Request.ToString()));
    if (response.action != "list") co_return;
    // Must stay ahead of the next step, which reads the first record.
    if (response.users.empty()) co_return zoLog::Error(this, "Got action list but no records provided!");
    const UserData& first = *response.users.front();
    const bool isOne = response.users.size() == 1;
    // The force flag counts only when the record is the only one, and it is tested before the
    // comparison with our own id. One forced record therefore sets the preferred id, while two
    // records, forced or not, go to the event for the player to choose.
    if (isOne && first.force) co_return _gameDeepLinkProcessorHelpers.Get().SetNewPreferredIdDeferred(first.uid);
    if (isOne && first.uid == _userInfo.Get().uniqueIdentifier())
        co_return zoLog::Debug(this, "The only returned user is us. Doing nothing");
    zoLog::Debug(this, Format("Received list of {0} users. Raising event.", response.users.size()));
    // Reached with several records, or with one that is not forced and belongs to another id. For
    // example, two records of which one is ours still raise the event with both.
    SocialStatusAccountListReceivedEvent(response.users);
}

// ---- Successes

std::optional<int32_t> SocialHelpers::ConvertLeaderboardNameToScore(std::string_view boardName) const {
    // Pairs of a leaderboard name in the configuration and the key under "stats" in the player's
    // world. With win_defends at 12, "defense_wins" gives 12. A new board needs a pair here and
    // the array size raised, or it is skipped with a warning.
    static constexpr std::array<std::pair<std::string_view, std::string_view>, 9> statistics{
        {{"pvp_wins", "win_attacks"},
         {"defense_wins", "win_defends"},
         {"fame", "fame"},
         {"ore_steal", "win_gold_ore"},
         {"minerals_steal", "win_minerals"},
         {"uranium_steal", "win_uranium"},
         {"hero_kill", "destroyed_heroes"},
         {"units_donated_to_squad", "total_donated_units"},
         {"cc_destroyed_in_pvp", "destroyed_40100"}}};
    for (const auto& [board, statistic] : statistics)
        if (board == boardName) return _libModel.Get().GetFromOurWorldNoDry(WorldSections::User, "stats", statistic);
    // No value means an unknown board, which the caller can tell from a score of 0.
    return {};
}

Task<> SocialHelpers::ReportAllLeaderboards() {
    try {
        // Without a leaderboard configuration there is nothing to report, and that is no error.
        const Dictionary* boards = StaticDependenciesHolder::ConfigLoader->GetConfig("leaderboards", false);
        if (!boards) co_return;
        const Ref<Dictionary> all = New<Dictionary>(*boards); // A new configuration may come meanwhile.
        for (const auto& [name, ids] : *all) {
            const std::optional<int32_t> score = ConvertLeaderboardNameToScore(name);
            if (!score) {
                zoLog::Warn(this, Format("Leaderboard {0} does't have value. Check SocialHelper.", name));
                // An unknown board costs only itself; the loop goes on with the next one.
                continue;
            }
            const Ref<Dictionary> services(ids.AsDictionary());
            // This leaves the loop for the catch below, so the boards after this one are not
            // reported in this run.
            if (!services) throw InvalidOperationError("A leaderboard has no ids");
            // One score goes out under each id of the board, and each report is awaited before the
            // next begins.
            for (const auto& [service, id] : *services)
                co_await _social.Get().ReportLeaderboardScorePlatformDependant(id.ToText(), *score);
        }
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Error posting leaderboards: {0}", error.what()));
    }
}

Task<> SocialHelpers::ReportAchievement(int32_t questID) {
    try {
        // Awaited inside the try, so that an exception thrown in any later step of ReportQuest is
        // caught here too, and not just one from its start.
        co_await ReportQuest(questID);
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("Failed to post achievement for quest {0}, error: {1}", questID, error.what()));
    }
}

Task<> SocialHelpers::ReportQuest(int32_t questID) {
    const Ref<Dictionary> quest(_configQueryHelpers.Get().GetConfigQuestByCode(questID));
    if (!quest) co_return zoLog::Warn(this, Format("No config for quest: {0}", questID));
    const std::string type = (*quest)["type"].ToText();
    if (type.empty()) co_return zoLog::Warn(this, Format("Quest without a type! ID: {0}", questID));
    // Only these two quest types are passed on as achievements; the rest is normal and merely
    // logged at debug level.
    if (type != "earn_deduva" && type != "achievement")
        co_return zoLog::Debug(this, Format("Not sending quest {0} of type {1}", questID, type));
    // Achievements are reported here only as complete, never with partial progress.
    constexpr double complete = 100;
    Social& social = _social.Get();
    ISocialPlatformAdapter& adapter = social.GetAdapter();
    // One branch at most runs, and each reads its own key: android_gc_id, iphone_gc_id or, on
    // Steam, the quest's code. A quest without that key's text is left out silently. The first two
    // also ask whether the player is logged in; Steam has no such question here.
    if (PlatformHelper::IsGpgsEnabledPlatform()) {
        const std::string id = (*quest)["android_gc_id"].ToText();
        if (co_await social.IsGooglePlayServicesLoggedIn() && !id.empty())
            co_await adapter.ReportGooglePlayServicesAchievement(id, complete);
    } else if (PlatformHelper::IPhonePlayer()) {
        const std::string id = (*quest)["iphone_gc_id"].ToText();
        if (co_await social.IsGameCenterLoggedIn() && !id.empty())
            co_await adapter.ReportGameCenterAchievement(id, complete);
    } else if (PlatformHelper::IsSteam()) {
        const std::string code = (*quest)["code"].ToText();
        if (!code.empty()) co_await adapter.ReportSteamAchievement(code, complete);
    }
}

// ---- The portal around the web build

std::string SocialHelpers::GameDependantPrioritizedName() const {
    const std::optional<SocialOptions>& portal = _zoIdWebGLLibHelper.Get().ZoIdSocialOptions;
    if (portal && !portal->DisplayName.empty()) return portal->DisplayName;
    const Ref<User> user = _social.Get().GetUser();
    for (const Ref<User::SocialDataBase>& account : {user->GameCenter, user->Facebook, user->GooglePlayServices})
        if (!account->Name.empty()) return account->Name;
    return {};
}

ZoIdSocial SocialHelpers::GetZoIdSocial() const {
    const std::optional<SocialOptions>& portal = _zoIdWebGLLibHelper.Get().ZoIdSocialOptions;
    // Without portal options the answer is Unspecified, which JoinCommunity and AddToFavorite
    // treat as a reason to stop.
    return portal ? portal->Social : ZoIdSocial::Unspecified;
}

// Runs the action on the player's world and asks for the requests to be processed only if it
// succeeded. A refused action fires no signal and makes the whole request answer false.
static bool RunAndSend(const Ref<ActionBase>& action, SignalBus& signalBus) {
    if (!action->ExecuteAction()) return false;
    signalBus.Fire(ProcessRequestsSignal{.ApplyChanges = true});
    return true;
}

Task<bool> SocialHelpers::JoinCommunity() {
    const ZoIdSocial portal = GetZoIdSocial();
    if (portal == ZoIdSocial::Unspecified) {
        zoLog::Error(this, "Joined Community, zoIdSocial: Unspecified");
        co_return false;
    }
    const Dictionary* socials = StaticDependenciesHolder::ConfigLoader->GetConfig("socials", false);
    // The community is looked up under the portal's name, so each portal needs its own entry with
    // a community_id. A missing and an empty id are treated alike.
    const Value* community = FindPath(socials, {NameOf(portal), "community_id"});
    if (!community || community->ToText().empty()) {
        zoLog::Error(this, Format("Joined Community, zoIdSocial: {0}, communityId: null", NameOf(portal)));
        co_return false;
    }
    const bool joined = (co_await _zoIdWebGLLib.Get().SdkJoinCommunity({community->ToText()})).Success;
    zoLog::Debug(this, Format("Joined Community: {0}", joined ? "True" : "False"));
    // The action runs only after the portal has confirmed, so a refusal or cancelled join records
    // nothing. True means that both the join and the action succeeded.
    co_return joined&& RunAndSend(New<SetJoinedCommunity>(portal), _signalBus);
}

Task<bool> SocialHelpers::AddToFavorite() {
    const ZoIdSocial portal = GetZoIdSocial();
    if (portal == ZoIdSocial::Unspecified) {
        zoLog::Error(this, "Add To Favorites, zoIdSocial: Unspecified");
        co_return false;
    }
    const bool added = (co_await _zoIdWebGLLib.Get().SdkAddToFavorites()).Success;
    zoLog::Debug(this, Format("Added To Favorites: {0}", added ? "True" : "False"));
    // As with joining, nothing is recorded unless the portal reports success. No configuration is
    // needed here, since the portal call takes no id.
    co_return added&& RunAndSend(New<SetAddedToFavorite>(portal), _signalBus);
}

} // namespace orvanta
