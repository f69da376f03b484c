/*
 * Judges a finished battle from its plain fields and prepares its losses for the result screen.
 * Who won on this device rests on OurDefence, since Victory speaks for the attacker and has to be
 * turned round when the player here defended. The methods change no field, so they can be asked in
 * any order once the fields are filled. The static ones take their units as an argument, so lists
 * other than LostUnits can be judged by the same rules.
 */
#include "ui/results/BattleResultInfo.h"

#include "battle/results/BattleResultRewardItem.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/quests/UnlockersHelper.h"
#include "sync/records/DeployedUnits.h"
#include "tools/replay/ShareReplayTool.h"

namespace orvanta {

// Both are defined here because the header only declares the classes its Ref members point to,
// while here they are complete.
BattleResultInfo::BattleResultInfo() = default;
BattleResultInfo::~BattleResultInfo() = default;

bool BattleResultInfo::OurDefence() const {
    return CampaignDefenceMode || DefenderName == OurUserName;
}

bool BattleResultInfo::IsVictoryInBattle() const {
    // A repelled attack on us has Victory false and OurDefence true, and false != true makes it
    // our victory.
    return Victory != OurDefence();
}

bool BattleResultInfo::ShouldShowGotNothingInBattle() const {
    return (!Victory || IsRuzozCampain) && RewardItems.empty();
}

bool BattleResultInfo::ShareReplayButtonIsActive() const {
    return ShareButtonEnabled && PVP && ShareReplayTool::IsShareReplayEnabled();
}

bool BattleResultInfo::ShouldShowRestPoints() const {
    return Feature::RestPoints() && !CampaignDefenceMode && !StreamingReplayMode;
}

// A rest point doubles also what found no room.
bool BattleResultInfo::GotResourcesInBattle() const {
    if (std::ranges::any_of(LeftBehind, [](int32_t loot) { return loot > 0; })) return true;
    return std::ranges::any_of(RewardItems, [](const Ref<BattleResultRewardItem>& reward) {
        return reward->type == PassRewardType::minerals || reward->type == PassRewardType::uranium ||
               reward->type == PassRewardType::gold_ore;
    });
}

std::vector<Ref<DeployedUnits>> BattleResultInfo::ShownUnits(const std::vector<Ref<DeployedUnits>>& units,
                                                             const std::map<int32_t, int32_t>& heroesSkins) {
    std::vector<Ref<DeployedUnits>> shown;
    for (const auto& lost : units) {
        DeployedUnits::DeployedUnitArgs row;
        row.UnitClass = lost->UnitClass;
        row.UnitCode = lost->UnitCode;
        row.UnitsCount = lost->UnitsCount;
        row.UnitLevel = lost->UnitLevel;
        row.UnitsLost = lost->UnitsLost;
        row.IsHero = lost->IsHero;
        row.IsZerg = lost->IsZerg;
        row.CellId = lost->CellId;
        // A skin entry for the class of an ordinary unit is ignored; the row then keeps its
        // default skin.
        if (const auto skin = heroesSkins.find(lost->UnitClass); lost->IsHero && skin != heroesSkins.end())
            row.HeroSkinClassId = skin->second;
        shown.push_back(New<DeployedUnits>(row));
    }
    // Sorting touches the copies alone, and rows that compare equal keep the order of the input.
    std::ranges::stable_sort(shown, [](const auto& a, const auto& b) { return a->CompareTo(b.get()) < 0; });
    return shown;
}

bool BattleResultInfo::LostAnyUnits(const std::vector<Ref<DeployedUnits>>& units, bool calcWithoutRuzoz) {
    int32_t lost = 0;
    for (const auto& unit : units) {
        if (calcWithoutRuzoz && unit->IsZerg) {
            continue;
        }
        lost += unit->UnitsLost + (unit->IsHero ? 1 : 0);
        if (lost > 0) {
            return true;
        }
    }
    return false;
}

bool BattleResultInfo::SpentLarvae(const std::vector<Ref<DeployedUnits>>& units) {
    return std::ranges::any_of(units, [](const Ref<DeployedUnits>& unit) { return unit->IsZerg; });
}

bool BattleResultInfo::HasLostUnitsToReturn() const {
    return std::ranges::any_of(LostUnits, [](const Ref<DeployedUnits>& unit) {
        // One unit that can be returned is enough. Creatures and empty rows drop out first, then
        // whatever the player has not unlocked; heroes are looked up in a config section of their
        // own.
        if (unit->IsZerg || unit->UnitsCount < 1) {
            return false;
        }
        const UnlockersHelper& unlockers = *StaticDependenciesHolder::UnlockersHelper;
        return unit->IsHero ? unlockers.CheckUnlocked(unit->UnitCode, ConfigSections::heroes).Success
                            : unlockers.CheckUnitUnlocked(unit->UnitCode).Success;
    });
}

} // namespace orvanta
