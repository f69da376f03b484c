/*
 * Reads the state of the invasion campaign for display: which one runs, the squad's stars and
 * reward tier, the checkpoint rewards and the losses. Fixed data comes from the config, the
 * player's progress from the model and the members' stars from their online state. The squad
 * figures build on each other: the active campaign selects the stars, GetCampaignTop lists them,
 * the total adds them up, and the reward progress compares that total with the tiers. Nothing is
 * cached, so each call reads afresh.
 */
#include "features/campaign/InvasionCampaignHelper.h"

#include "battle/asteroids/Asteroid.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "features/squad/OnlineStateManager.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardType.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadMember.h"

namespace orvanta {

static int32_t Number(const Dictionary* record, std::string_view key, int32_t missing = 0) {
    return DictionaryUtils::GetIntOrDefault(record, key, missing);
}

// Goods are promised as the player's Command Centre lets them grow, and the claim pays that much.
static int32_t GrownGoods(const Dictionary* mission, std::string_view key) {
    const int32_t center = Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", "40100");
    return ConfigSearchHelper::GrownCount(PassRewardType::minerals, Number(mission, key), center);
}

static int32_t OfAsteroid(int32_t id, std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Map, IntKey(id), key);
}

static const Dictionary* Mission(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigCampaignMissionByCode(IntKey(code));
}

int32_t InvasionCampaignHelper::GetActiveCampaignIds() {
    for (const int32_t code : INVASION_ASTEROIDS) {
        const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
        // The first code without a config item ends the search, so the codes after it are not
        // tried.
        if (!item) break;
        const int32_t now = Holder::SyncQueue->ServerTimeSec();
        // The start belongs to the campaign and the end does not: with 100 to 200, second 100 is
        // active and second 200 is not. The first match wins.
        if (Number(item, "campaign_start") <= now && now < Number(item, "campaign_end"))
            return Number(item, "campaign_id", -1);
    }
    return -1;
}

int32_t InvasionCampaignHelper::GetCampaignStarsFromOnline(std::string_view campaignId, std::string_view name) {
    const Ref<OnlineAndVersion> online = OnlineStateManager::Instance().GetOnline(name);
    // A member without an online record counts as having 0 stars and still appears in the list.
    return online ? online->ReadOnlineState(CAMPAIGN_KEY, campaignId, 0) : 0;
}

std::vector<InvasionCampaignHelper::CampaignTopEntry> InvasionCampaignHelper::GetCampaignTop() {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    if (!squad) return {};
    const std::string campaign = std::to_string(GetActiveCampaignIds());
    std::vector<CampaignTopEntry> top;
    for (const Ref<SquadMember>& member : squad->members)
        top.push_back({member->name, GetCampaignStarsFromOnline(campaign, member->name)});
    // Stars are negated so that an ascending sort puts the highest first; equal stars go by name
    // regardless of case. Cy with 7, then anna and Bob with 5 each, come out in that order.
    std::ranges::sort(
        top, {}, [](const CampaignTopEntry& entry) { return std::pair(-entry.Stars, Strings::Lower(entry.Name)); });
    return top;
}

int32_t InvasionCampaignHelper::GetTotalSquadInvasionStars() {
    // -1 says that there is no total to speak of, as opposed to a squad that has 0 stars so far.
    if (!Holder::LibModel->IsInSquad() || !Holder::LibModel->OurSquadInfo() || GetActiveCampaignIds() == -1) return -1;
    int32_t stars = 0;
    for (const CampaignTopEntry& entry : GetCampaignTop()) stars += entry.Stars;
    return stars;
}

std::optional<InvasionCampaignHelper::Progress> InvasionCampaignHelper::GetSquadRewardProgress() {
    const Dictionary* tiers = Holder::ConfigLoader->Section({"invasion_squad_rewards"});
    if (!tiers) return {};
    const int32_t stars = GetTotalSquadInvasionStars();
    const auto needs = [](const Dictionary* tier) { return Number(tier, "stars_total", -1); };
    const Dictionary* reached = nullptr;
    bool isHighest = true;
    // The tiers may come in any order: the loop keeps the highest one within reach and notes
    // whether one lies above. With tiers at 0, 10 and 30 and 17 stars, the tier at 10 is reached,
    // 30 clears isHighest, and Stars becomes 17 - 10 = 7.
    for (const auto& [key, value] : *tiers) {
        const Dictionary* tier = value.AsDictionary();
        if (needs(tier) > stars)
            isHighest = false;
        else if (!reached || needs(tier) > needs(reached))
            reached = tier;
    }
    // No tier is within reach, for instance when the total is -1 and the tiers start at 0.
    if (!reached) return {};
    // At the top there is no next level, so the star fields keep their defaults and callers should
    // go by Maxed.
    if (isHighest) return Progress{.Maxed = true, .Level = Number(reached, "code", -1)};
    return Progress{.Level = Number(reached, "code", -1),
                    .Stars = stars - needs(reached),
                    .LevelStars = Number(reached, "stars_to_next_lvl", -1)};
}

InvasionCampaignHelper::Checkpoints
InvasionCampaignHelper::GetCheckpointRewardsForCampaign(std::string_view campaignId) {
    Checkpoints checkpoints;
    const Dictionary* missions = Holder::ConfigQueryHelpers->GetConfigCampaignMissions();
    if (!missions) return checkpoints;
    for (const auto& [key, value] : *missions) {
        const Dictionary* mission = value.AsDictionary();
        // The id is compared as text, so it matches whether the config holds a number or a string.
        if (!mission || (*mission)["campaign_id"].ToText() != campaignId) continue;
        const InvasionReward reward{
            Number(mission, "checkpoint_reward"), GrownGoods(mission, "checkpoint_reward_minerals"),
            GrownGoods(mission, "checkpoint_reward_uranium"), GrownGoods(mission, "checkpoint_reward_gold_ore"),
            Number(mission, "checkpoint_reward_containers")};
        // Missions without a reward are left out. Entries are keyed by mission_idx, so two
        // missions of one campaign with the same index would leave just the later one.
        if (reward.HasReward())
            checkpoints[Number(mission, "mission_idx")] = {
                reward, Holder::LibModel->GetFromOurWorldNoDry("invasion", campaignId, key), Number(mission, "code")};
    }
    return checkpoints;
}

int32_t InvasionCampaignHelper::GetCurrentProgress(int32_t asteroidId) {
    // An asteroid without a known mission gives 0.
    return Number(Mission(OfAsteroid(asteroidId, "mission_code")), "mission_idx");
}

int32_t InvasionCampaignHelper::GetMaxMissionsCount(int32_t asteroidId) {
    // The mission is derived from the asteroid's code and state here, whereas GetCurrentProgress
    // reads the stored mission_code.
    const int32_t code =
        Asteroid::GetAsteroidMissionCode(OfAsteroid(asteroidId, "code"), OfAsteroid(asteroidId, "state"), asteroidId);
    return Number(Mission(code), "campaign_missions_count");
}

int32_t InvasionCampaignHelper::GetLossesCount(std::string_view campaignId) {
    return Holder::LibModel->GetFromOurWorldNoDry("invasion", campaignId, "fails");
}

int32_t InvasionCampaignHelper::GetMaxLossesCount(std::string_view campaignId) {
    return Holder::LibModel->GetFromOurWorldNoDry("invasion", campaignId, "max_fails");
}

bool InvasionCampaignHelper::InvasionIsActive(int32_t asteroidId) {
    return OfAsteroid(asteroidId, "state") == Asteroid::ACTIVE_BOSS_CAMPAIGN_ASTEROID_STATE;
}

} // namespace orvanta
