/*
 * Keeps the perk effects that act on a unit and works out the values they change. AddPerkData
 * files an effect with its end time, and CheckAndAndApplyBuffsAndDebuffs later resets damage and
 * speeds, drops what has expired and runs the remaining callbacks in sorted order. Auras are
 * handled apart, by asking allies at the moment damage is dealt. The hero part reads a timed level
 * boost from the world model and caches the resulting level.
 */
#include "battle/units/Unit.h"

#include "battle/perks/Perk.h"
#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/ListSort.h"
#include "features/inventory/InventoryHelper.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

namespace {

// Gives 1, 0 or -1; unlike a subtraction it cannot overflow for distant values.
template <class T> int32_t Compare(T a, T b) {
    return (a > b) - (a < b);
}

// This is no strict order, so only ListSort may be given it.
int32_t CompareBuffs(const ApplyPerkData& left, const ApplyPerkData& right) {
    // Perks of different classes go by priority, those of one class by sort id if they stack and
    // by end time if not. The order is not transitive in its ties: two perks of one class may
    // differ by end time while both tie with a third of another class. Both perk pointers must be
    // set.
    const Perk &a = *left.PerkInstance, &b = *right.PerkInstance;
    if (a.ClassId() != b.ClassId()) return Compare(a.PerkPriority(), b.PerkPriority());
    return a.PerkStackable() ? Compare(a.GetAISortId(), b.GetAISortId()) : Compare(left.ExpiredAt, right.ExpiredAt);
}

} // namespace

// A perk is recognised by its address. Adding it again replaces only the end time and keeps the
// callback given first.
void Unit::AddPerkData(Perk& perk, int64_t expiredAt, Callback<void(MapObject&)> perkMethod) {
    for (ApplyPerkData& buff : _buffsData) {
        if (buff.PerkInstance != &perk) continue;
        buff.ExpiredAt = expiredAt;
        return;
    }
    _buffsSorted = false;
    _buffsData.push_back({&perk, expiredAt, std::move(perkMethod)});
}

// Effects never add up over time: each step starts from the configuration and applies what is alive, in order.
void Unit::CheckAndAndApplyBuffsAndDebuffs(int64_t time) {
    if (!IsBattleOrReplay()) return;
    // A _targetTill of 0 sets no time limit; the controlled target is then dropped only once it
    // can no longer be a target.
    if ((_targetTill > 0 && _targetTill < time) || (ControlTarget && !ControlTarget->CanBeTarget()))
        ResetControlledTargetOnCooldown(time);
    ResetDamageAndSpeed();
    // Entries whose perk is gone must leave before the sort, because CompareBuffs dereferences the
    // perk.
    std::erase_if(_buffsData, [](const ApplyPerkData& buff) { return !buff.PerkInstance; });
    // The list is sorted only after a perk was added, and the exchange marks it sorted in the same
    // step. Erasing keeps the order, so it needs no new sort.
    if (!std::exchange(_buffsSorted, true)) ListSort(_buffsData, CompareBuffs);
    // An effect still acts at its very end time: at time 5000 one that ends at 4999 goes and one
    // that ends at 5000 stays.
    std::erase_if(_buffsData, [&](const ApplyPerkData& buff) { return buff.ExpiredAt < time; });
    std::vector<int32_t> takenClasses; // Only the first perk of each acts, unless it stacks.
    for (const ApplyPerkData& buff : _buffsData) {
        // A skipped perk stays in the list, so it takes over on a later step once the one ahead of
        // it has expired.
        if (!buff.PerkInstance->PerkStackable()) {
            if (std::ranges::count(takenClasses, buff.PerkInstance->ClassId()) > 0) continue;
            takenClasses.push_back(buff.PerkInstance->ClassId());
        }
        // The callback runs while the list is being walked, so it must not add a new perk to this
        // same unit.
        buff.PerkMethod(*this);
    }
}

void Unit::ResetDamageAndSpeed() {
    ResetDamage();
    ResetMoveSpeed();
    ResetAttackSpeed();
}

// Zero stands for "not read yet", so a configured zero is looked up on each call.
int32_t Unit::DamageIncrease() const {
    if (_damageIncrease == 0) _damageIncrease = GetBuffedProperty("DamageIncrease");
    return _damageIncrease;
}

int32_t Unit::MoveSpeedIncrease() const {
    if (_moveSpeedIncrease == 0) _moveSpeedIncrease = GetBuffedProperty("MoveSpeedIncrease");
    return _moveSpeedIncrease;
}

// The strongest aura counts. The units of the squad give none.
int32_t Unit::ApplyAuraEffect(int32_t damage) {
    // Each ally is asked about the full damage and the smallest answer wins, so auras do not
    // multiply: for 100 damage, answers of 80 and 60 give 60, not 48. Starting from the damage
    // itself means an aura can never raise it. Heroes are asked without the HasAura check that
    // spares whole groups of units.
    if (IsDefender()) return damage;
    int32_t least = damage;
    const auto ask = [&](const Objects& allies) {
        for (const Ref<MapObject>& ally : allies) least = std::min(least, ally->GetDamageAfterResist(this, damage));
    };
    if (AttackerHeroes) ask(*AttackerHeroes);
    if (!UnitsTargets) return least;
    for (const auto& [code, allies] : *UnitsTargets) { // The units of one code are of one class.
        const Unit* first = allies.empty() ? nullptr : AsUnit(allies.front().get());
        if (first && first->HasAura()) ask(allies);
    }
    return least;
}

// The radius comes squared, so 3 cells are passed as 9, and the edge counts as inside. A unit gets
// no aura from its own class.
bool Unit::IsUnderAura(const MapObject* obj, int32_t radiusSqr) const {
    const Unit* unit = AsUnit(obj);
    if (!DeployedAndAlive() || !unit || !unit->_isDeployed || unit->IsPerk()) return false;
    return unit->ClassId() != ClassId() && GetDistanceToPos(unit->Position()) <= radiusSqr;
}

// For a hero this is the number of seconds left, not the end time: an end at 1000 read at 940
// gives 60, and from 1000 on it gives 0.
int32_t Unit::BoostTill() const {
    if (!IsHero()) return AttackerBattleMapObject::BoostTill();
    return std::max(LibModel->Get(WorldSections::Heroes, IntKey(ObjectId()), "boost_till") -
                        StaticDependenciesHolder::SyncQueue->ServerTimeSec(),
                    0);
}

// The level stays cached even when a boost starts or ends; a call with resetCache is needed to
// notice it.
int32_t Unit::GetHeroLevel(bool resetCache) const {
    if (resetCache || !_heroLevel) _heroLevel = GetHeroBoostedLevel(*this);
    return *_heroLevel;
}

int32_t Unit::GetHeroBoostedLevel(const Unit& unit) {
    if (!unit.IsHero()) return 0;
    const auto read = [&](std::string_view section, std::string_view object, std::string_view key) {
        return unit.LibModel->GetByAppState(section, object, key, /*isOpponent=*/false);
    };
    const IntKey id(unit.ObjectId());
    const int32_t level = unit.GetLevel();
    // The boost is over at the very second stored in boost_till, and the plain level holds from
    // then on.
    if (StaticDependenciesHolder::SyncQueue->ServerTimeSec() >= read("heroes", id, "boost_till")) return level;
    const int32_t centerCode = read("user", "upgrades", IntKey(GlobalConstants::ObjectsClassIds::CommandCenter));
    const int32_t centerLevel =
        DictionaryUtils::GetIntOrDefault(unit.ConfigQueryHelper->GetConfigItemByCode(centerCode), "level", 0);
    // The boosted level needs both a command center level and an inventory code. A zero in either
    // leaves the hero at his plain level.
    const int32_t rarityCode = centerLevel != 0 ? read("heroes", id, "inv_code") : 0;
    return rarityCode != 0 ? InventoryHelper::GetBoostedHeroLevel(unit.Code(), level, rarityCode, centerLevel) : level;
}

} // namespace orvanta
