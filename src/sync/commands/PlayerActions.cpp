/*
 * Fills in the player commands that need more than a list of parameters. The status command looks
 * through the map for working factories, dry-runs a finish command for each, and sends either a
 * plain status or one with the time when the last factory fills up. The link command is held back
 * by the state of the app. The achievement commands gather their groups into a nested dictionary
 * and add details of the platform and the build.
 */
#include "sync/commands/PlayerActions.h"

#include "app/root/App.h"
#include "app/root/AppGlobalState.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/IntegrationConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdSdkAdapterInfoDto.h"
#include "sync/commands/ProductionActions.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

// The network is sent by name and not by its number, so the name is what the receiver depends on.
SetAddedToFavorite::SetAddedToFavorite(ZoIdSocial zoIdSocial) : GlobalCommand({{"social_id", NameOf(zoIdSocial)}}) {}
SetJoinedCommunity::SetJoinedCommunity(ZoIdSocial zoIdSocial) : GlobalCommand({{"social_id", NameOf(zoIdSocial)}}) {}

// Each token is passed on, blank or not, so the caller can fill in just the ones it has.
SocialTokens::SocialTokens(const SocialTokensParams& tokens)
    : GlobalCommand({{"ios_token", tokens.IOSToken},
                     {"android_token", tokens.AndroidToken},
                     {"fb_token", tokens.FbToken},
                     {"amazon_token", tokens.AmazonToken},
                     {"wp8_token", tokens.Wp8Token},
                     {"steam_token", tokens.SteamToken},
                     {"web_data", tokens.WebData},
                     {"make_changes", 1}}) {}

Ref<CostValueType> GetKakaoAdsReward::SpiceReward() const {
    return New<CostValueType>(Gained("resources", "spice"), ResourceType::spice);
}

// Seconds until the last factory has no room for more units; 0 when none works.
static int32_t TimeOfFactories() {
    constexpr int32_t factoryClass = 50100, working = 3;
    LibModel& model = *Holder::LibModel;
    const Dictionary* world = model.our_world.get();
    // A world that is not loaded, or one without a map, counts as having no working factory.
    const Dictionary* map = world ? (*world)["map"].AsDictionary() : nullptr;
    if (!map) return 0;
    // The ids are collected first because the dry runs below may touch the map.
    std::vector<std::string> ids;
    for (const auto& [id, object] : *map) ids.push_back(id);
    int32_t longest = 0;
    for (const std::string& id : ids) {
        const int32_t code = model.Get(WorldSections::Map, id, "code");
        const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
        // Skips objects that are in another state, have no configuration or belong to another
        // class. The item is tested for null before its class is read.
        if (model.Get(WorldSections::Map, id, "state") != working || !item ||
            DictionaryUtils::GetIntOrDefault(item, "class_id", 0) != factoryClass) {
            continue;
        }
        // The dry run produces the figure that TotalTimeLimit reads, so it has to come first.
        const auto finish = New<FinishProductionNow>(code, working, Value(id).ToInt());
        finish->DryRun();
        // Factories work side by side, so the longest wait counts and not the sum: 300 and 900
        // seconds give 900.
        longest = std::max(longest, finish->TotalTimeLimit());
    }
    return longest;
}

std::string SaveStatusAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    using Texts = GlobalConstants::IntegrationConstants;
    // With the last save at 1000, a command at 1059 returns empty text and one at 1060 goes on.
    if (At < _lastAt + SAVE_INTEVAL) return {};
    // Set before the base call, so the interval is measured from the attempt, whatever its
    // outcome.
    _lastAt = At;
    std::string status = Texts::IntegrationStatus1;
    if (const int32_t seconds = TimeOfFactories(); seconds > 0) {
        // The text gets a moment in server time and not a duration: at 5000 with 300 seconds left,
        // it is given 5300.
        status = FormatOrAsIs(Texts::IntegrationStatus2.Text(), Holder::SyncQueue->ServerTimeSec() + seconds);
    }
    AddParameter("status", status);
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

std::string ProcessUrlAction::Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) {
    if (Holder::AppGlobalState->AppState == AppState::BaseEditor) return {};
    return ActionBase::Execute(dry, sendAndCommit, doNotLogGets, clearDryWorld);
}

namespace AchievementsActions {

// Starts with no parameters and adds them in the body, because the achievements are optional while
// the other three values are sent in any case.
AchievementsBaseAction::AchievementsBaseAction(int32_t at, const Codes& groupIdToAchievementsCodes)
    : Command(GlobalCode, AnyState, GlobalObjectId, at, {}) {
    if (groupIdToAchievementsCodes.Count() > 0) {
        const auto groups = New<Dictionary>();
        // A group "a" with the codes 3 and 5 becomes the key "a" with the list 3, 5. A group
        // without codes keeps an empty list.
        for (const auto& [id, codes] : groupIdToAchievementsCodes) {
            const auto list = New<List>(ValueKind::Int);
            for (const int32_t code : codes) list->Add(code);
            groups->Set(id, list);
        }
        AddParameter("achievements", groups);
    }
    AddParameter("analyticsPlatform", static_cast<int32_t>(Holder::App->AnalyticsPlatform()));
    AddParameter("platform", static_cast<int32_t>(PlatformHelper::currentPlatform()));
    AddParameter("buildNumber", Holder::BuildSettings->versionNumber);
}

} // namespace AchievementsActions
} // namespace orvanta
