/*
 * Decides when the devastator wakes and where it fires. SearchMaxHPCoordAndTarget sums hit points
 * per cell, FindAndSetNewSplashCoord stores the winner as target and splashCoord, and Attack fires
 * there before it searches again. When the search fails or the ammunition is used up, Attack ends
 * the burst and clears both.
 */
#include "battle/defences/Devastator.h"

#include "battle/ai/BattleStates.h"
#include "battle/ai/BuildingStates.h"
#include "battle/paths/MapGeometry.h"
#include "battle/paths/PathFinderNode.h"
#include "battle/units/Unit.h"
#include "engine/base/ClassInfo.h"

namespace orvanta {

static const Registered<Devastator> registered;

void Devastator::ActivateTower(int64_t time) {
    // The flag is set even in DeactivatedState, so a later Activate goes on to the base class.
    // Each call resets LastActionAt.
    _activated = true;
    LastActionAt = time;
    if (!ObjStateIs<DeactivatedState>()) SetState(New<ActivationState>(*this));
}

void Devastator::Activate(int64_t time) {
    if (_activated) return TowerWithLimitedShots::Activate(time);
    // A sleeping tower without attacks left freezes instead of idling.
    if (AttacksLeft() < 1) return SetState(New<FreezeState>(*this));
    SetState(New<TurretIdleState>(*this));
}

Devastator::MaxHPSearchResult Devastator::SearchMaxHPCoordAndTarget() const {
    // During a burst the aim may move only a little: with a radius of 2 and splashCoord at (10,
    // 10), cells from 8 to 12 on both axes count. A window of 0 means no limit.
    const int32_t window = _burstActive && splashCoord.Inited ? GetBuffedProperty("BurstSearchRadius") : 0;
    const int32_t low = MapGeometry::GetLowerDeployableBorder(), high = MapGeometry::GetHighDeployableBorder();
    OrderedMap<Int2, int32_t> cellsWithUnits;
    MaxHPSearchResult result;
    int32_t best = 0;
    const auto weigh = [&](Unit& unit, Int2 cell, int32_t weight) {
        if (window >= 1 && std::max(std::abs(cell.x - splashCoord.x), std::abs(cell.y - splashCoord.y)) > window)
            return;
        if (std::min(cell.x, cell.y) < low || std::max(cell.x, cell.y) >= high) return;
        const int32_t total = cellsWithUnits[cell] += weight;
        // On a tie the earlier cell stays, so the order of Targets affects the result. The target
        // returned is the unit that raised the sum to its best value, which may stand on a
        // neighbouring cell.
        if (total <= best) return;
        best = total;
        result = {cell, &unit};
    };
    // Skipped entries still use up an index. A unit with 100 hit points gives each neighbouring
    // cell 50 at index 4, but 33 at index 5.
    for (int32_t i = 0; i < std::ssize(Targets); ++i) {
        Unit* unit = AsUnit(Targets[i].Get());
        if (!unit || !unit->IsDeployed() || unit->IsPerk()) continue;
        const Int2 cell = unit->Position();
        // The first valid unit is the fallback if no cell passes the checks in weigh.
        if (!result.targetCoord.Inited) result = {cell, unit};
        weigh(*unit, cell, unit->HP());
        // The server picks the share by the unit's place in the list, not by the direction.
        const int32_t share = unit->HP() / (i > DIAGONAL_DIRECTION_ID ? 3 : 2);
        for (const GridStep step : Directions) weigh(*unit, cell + Int2(step.dx, step.dy), share);
    }
    return result;
}

bool Devastator::FindAndSetNewSplashCoord() {
    const auto [cell, target] = SearchMaxHPCoordAndTarget();
    const bool found = cell.Inited && target;
    SetTarget(found ? target : nullptr);
    splashCoord = found ? cell : Int2();
    return found;
}

// Each shot lands on the cell that the call before it chose.
void Devastator::Attack(int64_t time) {
    // Saved before the base class attacks, because ShowAim needs the burst state from both before
    // and after it.
    const bool wasInBurst = _burstActive;
    if (wasInBurst && splashCoord.Inited) MakeShotAt(splashCoord.ToVector3_XZ());
    TowerWithLimitedShots::Attack(time);
    if (!IsDestroyed() && AmmunitionForAttacksIsAvailable()) {
        const bool found = FindAndSetNewSplashCoord();
        ShowAim(found, wasInBurst);
        if (found) return;
    } else if (!_burstActive) {
        ReleaseAllElements();
    }
    ResetBurstAttacks();
    ResetTargetAndCoord();
}

void Devastator::ResetAttacksInOneState() {
    TowerWithLimitedShots::ResetAttacksInOneState();
    ResetBurstAttacks();
}

void Devastator::DealSplashDamage(int64_t time, MapObjectType favouriteTarget) {
    TowerWithLimitedShots::DealSplashDamage(time, favouriteTarget);
    InstantiateDamageEffect(splashCoord.ToVector3_XZ(), _burstAttacksCounter);
}

int32_t Devastator::GetDamageForFavouriteTarget(int32_t dmg, const MapObject& target, MapObjectType favouriteTarget,
                                                const Names& favouriteClasses) const {
    // The favourite type is ignored here; the favourite classes alone are passed on.
    return AgainstClass(dmg, &target, favouriteClasses);
}

} // namespace orvanta
