/*
 * Turns a battle, live or replayed, into the record and reward items that its result shows. Both
 * refresh methods run FillOutcome first, and only then ask the record about victory and visible
 * fame to build the reward list. A live battle takes its figures from the view and the user info.
 * A replay takes names, levels, fame and score from the replay fields of LibModel instead. The
 * rest point choices are worked out from a filled record, so OffersRestPoint makes a temporary one
 * for itself.
 */
#include "battle/results/BattleResultHelper.h"

#include "battle/results/BattleResultRewardItem.h"
#include "battle/results/IntermediateBattleResults.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/rewards/OfferRewardWidgetModel.h"
#include "features/rewards/ResourcesHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/records/DeployedUnits.h"
#include "tools/replay/StreamingTool.h"
#include "ui/results/BattleResultInfo.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"

namespace orvanta {

namespace {

// The returned reference stays good while the list grows, because the vector holds pointers and
// the item itself does not move.
BattleResultRewardItem& Add(BattleResultHelper::RewardItems& items, PassRewardType type, int32_t count) {
    BattleResultRewardItem& item = *items.emplace_back(New<BattleResultRewardItem>());
    item.type = type;
    item.count = count;
    return item;
}

// A score has no reward type, so its icon and text must be given here. The mask is used for
// positive counts only: 12 shows as +12, while a loss of 8 keeps its own minus sign.
BattleResultRewardItem& AddScore(BattleResultHelper::RewardItems& items, int32_t count, const char* icon,
                                 const char* descriptionKey) {
    BattleResultRewardItem& item = Add(items, PassRewardType::none, count);
    item.IconId = icon;
    item.PositiveCountValueMask = "+{0}";
    item.OverridenDiscription = L10N::GetLocalizedL10NInfo(descriptionKey);
    return item;
}

} // namespace

BattleResultHelper::BattleResultHelper(LibModel& libModel, UserInfo& userInfo, Lazy<ResourcesHelper>& resourcesHelper,
                                       Lazy<UniversalBoxHelper>& universalBoxHelper)
    : _libModel(libModel)
    , _userInfo(userInfo)
    , _resourcesHelper(resourcesHelper)
    , _universalBoxHelper(universalBoxHelper) {}

// Counts a resource only if its storage is full: 500 looted with 320 kept leaves 180 behind, but
// with room in the storage the result is 0 whatever the two figures are. The lower bound of 0
// covers a kept amount above the looted one. Without results or a victory all three are 0.
std::array<int32_t, 3> BattleResultHelper::LeftBehind(const BattleMapView& view) {
    const Ref<IntermediateBattleResultsBase> results = view.IntermediateBattleResults;
    if (!results || !view.Victory()) return {};
    const auto left = [](bool isFull, int32_t looted, int32_t kept) { return isFull ? std::max(0, looted - kept) : 0; };
    return {left(view.MineralsFull(), results->minerals_earned, view.MineralsEarned),
            left(view.UraniumFull(), results->uranium_earned, view.UraniumEarned),
            left(view.GoldOreFull(), results->gold_ore_earned, view.GoldOreEarned)};
}

void BattleResultHelper::FillOutcome(BattleMapView& view, BattleResultInfo& info) const {
    info.TutorialCompleted = _libModel.TutorialCompleted();
    info.StreamingReplayMode = _libModel.StreamingReplay;
    info.CampaignDefenceMode = _libModel.CampaignDefence;
    info.PVP = view.PVP;
    info.Victory = view.Victory();
    info.OverallDamage = view.TotalDamage;
    info.HasLootBuff = view.LootBuff != 0;
    // The record may come from an earlier refresh, and heroes of that one would otherwise remain
    // beside the new ones.
    info.HeroesSkins.clear();
    for (const auto& [hero, skin] : view.HeroesSkins) info.HeroesSkins[hero] = skin;
    info.Stars = view.Stars;
    info.LostUnits = view.GetLostUnitsInfo();
}

Ref<BattleResultInfo> BattleResultHelper::RefreshBattleResultInfo(BattleMapView* view,
                                                                  Ref<BattleResultInfo> info) const {
    if (!view) return info;
    if (!info) info = New<BattleResultInfo>();
    FillOutcome(*view, *info);
    info->RestPoints = DictionaryUtils::Get(*_libModel.our_world, "user", "rest_points", "count");
    info->OurUserName = _userInfo.userName();
    info->OneStarBattle = view->IsOneStar();
    info->AttackerOriginalFame = view->OriginalFame;
    // One storage with room is enough to make this true. It is false only when all three are full.
    info->GotResourcesInBattleNoOverLimit = !view->MineralsFull() || !view->UraniumFull() || !view->GoldOreFull();
    info->AttackerName = _userInfo.GetDisplayUserName();
    info->AttackerLevel = std::to_string(_userInfo.level);
    info->LeftBehind = LeftBehind(*view);
    info->Fame = view->Fame;
    info->TournamentScore = view->TournamentScore;
    info->Squadwar = view->IsSquadWarOpponent();
    // The Get call names no world, so it is made inside ExecuteOnWorld to read the fame of the
    // opponent and not of the player.
    _libModel.ExecuteOnWorld(_libModel.opponent, [&] {
        // Cleared first, so that a reused record does not keep the name of an earlier opponent
        // when there is no visited user now.
        info->DefenderName.reset();
        if (!_userInfo.visitUserName.empty()) info->DefenderName = _userInfo.GetDisplayVisitUserName(view->PVP);
        info->DefenderLevel = std::to_string(_userInfo.visitUserLevel);
        info->DefenderFame = _libModel.Get(WorldSections::User, "stats", "fame");
    });
    info->IsRuzozCampain = view->IsRuzozCampaign();
    if (info->IsRuzozCampain) info->MissionFinds = view->GetRuzozCampaignReward();
    // Comes last, since it needs the outcome and the mission finds that the lines above have put
    // into the record.
    info->RewardItems = GetBattleResultRewardItems(view, info->IsVictoryInBattle(), info->FameIsVisible(),
                                                   info->MissionFinds, /*replay=*/false);
    return info;
}

Ref<BattleResultInfo> BattleResultHelper::RefreshBattleResultInfoForReplay(BattleMapView* view,
                                                                           Ref<BattleResultInfo> info) const {
    if (!view) return info;
    if (!info) info = New<BattleResultInfo>();
    FillOutcome(*view, *info);
    info->InvasionStreaming = StreamingTool::InvasionStreaming();
    info->Squadwar = _libModel.IsSquadWarOpponent;
    info->AttackerOriginalFame = _libModel.ReplayAttackerFameBeforeBattle;
    // No reward list is built for a defence of our own.
    if (!info->OurDefence()) {
        info->RewardItems =
            GetBattleResultRewardItems(view, info->IsVictoryInBattle(), info->FameIsVisible(), {}, /*replay=*/true);
    }
    info->AttackerName = _libModel.GetReplayAttackerName();
    info->AttackerLevel = std::to_string(_libModel.ReplayAttackerLevel);
    info->Fame = _libModel.ReplayAttackerEarnedFame;
    info->TournamentScore = _libModel.ReplayAttackerEarnedTournamentScore;
    info->DefenderName = _libModel.ReplayDefenderName;
    // The defender's fame is given as it stands after the battle: 1200 before and -15 earned give
    // 1185. The attacker's is kept as two figures, the fame before and the change.
    info->DefenderFame = _libModel.ReplayDefenderFameBeforeBattle + _libModel.ReplayDefenderEarnedFame;
    // In a campaign defence the level comes from the user info, not from the replay.
    info->DefenderLevel = std::to_string(_libModel.CampaignDefence ? _userInfo.level : _libModel.ReplayDefenderLevel);
    info->ShareButtonEnabled = false;
    return info;
}

// The order of the calls is the order of the items: fame, tournament score, loot, crystal, squad
// war experience, then the other rewards. Mission finds, if there are some, come first and cut the
// list short.
BattleResultHelper::RewardItems
BattleResultHelper::GetBattleResultRewardItems(BattleMapView* view, bool victory, bool showFame,
                                               const std::vector<MissionRewardData>& zergItems, bool replay) const {
    RewardItems items;
    if (!view) return items;
    for (const MissionRewardData& find : zergItems) {
        BattleResultRewardItem& item = Add(items, PassRewardType::none, 0);
        item.IconId = RuzozHelper::GetMissionRewardIconId(find.MissionType);
        item.RewardName = RuzozHelper::GetMissionRewardName(find.MissionType);
        item.ShowName = true;
    }
    // Beside mission finds only the loot of a victory is added. Fame, scores, crystal and other
    // rewards are left out.
    if (!items.empty()) {
        if (victory) AddLoot(*view, replay, items);
        return items;
    }

    // Stands before the victory check, so that a defeat can still show the fame it cost. A change
    // of 0 gets no item.
    if (const int32_t fame = replay ? _libModel.ReplayAttackerEarnedFame : view->Fame; fame != 0 && showFame) {
        AddScore(items, fame, "ui_icon_gold_trophy", "fbr_popup_text_trophy").MainRewardType = MainRewards::fame;
    }
    if (const int32_t score = view->TournamentScore.value_or(0))
        AddScore(items, score, GlobalConstants::TournamentTrophyIconId, "fbr_popup_text_tournament_score");
    // Whatever follows is for a victory only; a defeat ends with fame and tournament score at
    // most.
    if (!victory) return items;

    AddLoot(*view, replay, items);
    if (view->Crystal != CrystalType::none) Add(items, ConvertType(view->Crystal), 1).SetHasBuff(view->HasCrystalBuff);
    if (view->SquadWarExp > 0)
        AddScore(items, view->SquadWarExp, "ui_medals_with_laces_blue", "fbr_popup_text_squad_war_exp");
    if (view->Rewards) {
        for (const auto& [key, reward] : *view->Rewards) AddOtherReward(reward.AsDictionary(), items);
    }
    return items;
}

// Adds up to three items, one for each resource with something earned. The amounts come from the
// view in a replay too; only the source of the buff differs.
void BattleResultHelper::AddLoot(const BattleMapView& view, bool replay, RewardItems& items) const {
    const auto add = [&](MainRewards kind, PassRewardType type, int32_t earned, int32_t buff, int32_t replayBuff) {
        if (earned <= 0) return;
        BattleResultRewardItem& item = Add(items, type, earned);
        item.MainRewardType = kind;
        // A live battle uses the first set of buffs and an ordinary replay the second. A streaming
        // replay shows none.
        item.LootBuff = !replay ? buff : _libModel.StreamingReplay ? 0 : replayBuff;
    };
    add(MainRewards::minerals, PassRewardType::minerals, view.MineralsEarned, view.MineralsBuff, view.BuffMinerals2);
    add(MainRewards::uranium, PassRewardType::uranium, view.UraniumEarned, view.UraniumBuff, view.BuffUranium2);
    add(MainRewards::gold_ore, PassRewardType::gold_ore, view.GoldOreEarned, view.GoldOreBuff, view.BuffGoldOre2);
}

// Drops a reward without type, count, code or widget model. These checks come before Add, so a
// rejected reward leaves no half-filled item in the list.
void BattleResultHelper::AddOtherReward(const Dictionary* reward, RewardItems& items) const {
    const auto type = static_cast<PassRewardType>(DictionaryUtils::GetIntOrDefault(reward, "type", 0));
    const int32_t count = DictionaryUtils::GetIntOrDefault(reward, "count", 0);
    const std::string code = DictionaryUtils::GetStringOrEmpty(reward, "code");
    if (type == PassRewardType::none || count == 0 || code.empty()) return;
    const auto model = _resourcesHelper.Get().GetRewardWidgetModel(code, type, count);
    if (!model) return;

    BattleResultRewardItem& item = Add(items, type, count);
    item.code = code;
    item.id = DictionaryUtils::GetIntOrDefault(reward, "id", 0);
    // An id of 0 means that the reward carried none, so a box gets its id by its code.
    if (item.IsBox() && item.id == 0) item.id = _universalBoxHelper.Get().GetUniversalBoxId(code);
    item.IconId = model->GetIcon();
    item.OverridenDiscription = model->GetRewardInfo();
}

// The choices follow the order of the config table. The list is empty before the tutorial is
// completed, without rest points or without a table.
std::vector<RestPointData> BattleResultHelper::GetRestPointsItems(const BattleResultInfo& info) {
    std::vector<RestPointData> choices;
    const Dictionary* table = StaticDependenciesHolder::ConfigQueryHelpers->GetRestPoints();
    if (!info.TutorialCompleted || info.RestPoints <= 0 || !table) return choices;
    for (const auto& [key, entry] : *table) {
        using enum RestPointUsageType;
        const int32_t code = DictionaryUtils::GetIntOrDefault(entry.AsDictionary(), "code", 0);
        const auto type = static_cast<RestPointUsageType>(code);
        // A code that is none of the three known types is not offered. Doubling needs a victory
        // with resources gained, and returning units needs lost units that can come back.
        const bool offered = type == DontUse ||
                             (type == ResourcesX2 && info.IsVictoryInBattle() && info.GotResourcesInBattle()) ||
                             (type == ReturnLostUnits && info.HasLostUnitsToReturn());
        // The code also picks the text: ResourcesX2 has code 2 and so uses the key rest_point_2.
        if (offered) choices.push_back({type, code, L10N::GetLocalizedOrInputValue(Format("rest_point_{0}", code))});
    }
    return choices;
}

// Passing no record makes a fresh one, so the record on display is not touched. A list with
// nothing but DontUse does not count as an offer.
bool BattleResultHelper::OffersRestPoint(BattleMapView& view) const {
    if (view.RestPoint != 0 || view.ViewHelper->BattleSent()) return false;
    const std::vector<RestPointData> choices = GetRestPointsItems(*RefreshBattleResultInfo(&view, nullptr));
    return std::ranges::any_of(choices, [](auto& choice) { return choice.Type != RestPointUsageType::DontUse; });
}

// The crystal's number is used as the distance from PassRewardType::entity_fr: a crystal numbered
// 3 becomes the reward type three places after it. Both enums must therefore keep these crystals
// in the same order. The statue booster is mapped on its own, and values outside the range give
// none.
PassRewardType BattleResultHelper::ConvertType(CrystalType type) {
    if (type == CrystalType::statue_booster) return PassRewardType::statue_booster;
    if (type < CrystalType::entity_fr || type > CrystalType::impulse_cr) return PassRewardType::none;
    return static_cast<PassRewardType>(static_cast<int32_t>(PassRewardType::entity_fr) + static_cast<int32_t>(type));
}

// Constructed during static initialisation; nothing here uses it by name.
static const RegisteredService<BattleResultHelper> service;

} // namespace orvanta
