/*
 * Builds rows for lists of units and puts them in order. GetItem tries a code first as a unit,
 * then as a skin, and fills the constructor's arguments from the config entry. The constructor
 * looks up the class again to set IsPerk and SortId, on which CompareTo relies. A row from the
 * default constructor therefore compares as a plain unit until these fields are set.
 */
#include "sync/records/DeployedUnits.h"

#include "config/ClassIds.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/BattleActions.h"

namespace orvanta {

// SortId starts as the class and gives way to factory_pos where the config has one: class 7 with
// factory_pos 3 sorts at 3, without it at 7.
DeployedUnits::DeployedUnits(const DeployedUnitArgs& args)
    : UnitClass(args.UnitClass)
    , UnitCode(args.UnitCode)
    , UnitsCount(args.UnitsCount)
    , UnitLevel(args.UnitLevel)
    , UnitsLost(args.UnitsLost)
    , ShowLostUnits(args.ShowLostUnits)
    , Energy(args.Energy)
    , Larva(args.Larva)
    , IsHero(args.IsHero)
    , IsZerg(args.IsZerg)
    , CellId(args.CellId)
    , SortId(args.UnitClass)
    , HeroSkinClassId(args.HeroSkinClassId)
    , SkinItem(args.SkinItem)
    , RechargeTime(args.RechargeTime) {
    // The config is searched by code, not by class, so the user's upgrades first give the code for
    // this class.
    const int32_t code =
        Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "upgrades", std::to_string(UnitClass));
    if (const Dictionary* unit = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code)) {
        IsPerk = rules::Lists((*unit)["classes"], "perks");
        SortId = rules::Int(*unit, "factory_pos", UnitClass);
    }
}

Ref<DeployedUnits> DeployedUnits::GetItem(int32_t unitCode, int32_t unitsCount, int32_t unitsLost,
                                          int32_t heroSkinClassId) {
    const LibProcessor& processor = *StaticDependenciesHolder::LibProcessor;
    // Abilities of heroes are no rows.
    const auto find = [&](int32_t code) -> const Dictionary* {
        const Dictionary* unit = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigAllUnitsByCode(code);
        return unit != nullptr && !processor.IsHeroPerkByCode(std::to_string(code)) ? unit : nullptr;
    };
    DeployedUnitArgs row;
    const Dictionary* unit = find(unitCode);
    // A code that the first lookup rejects is tried as a skin, with the offset taken off. The
    // count then replaces the skin passed in: a count of 40 gives HeroSkinClassId 40.
    if (unit == nullptr) {
        row.SkinItem = true;
        heroSkinClassId = unitsCount;
        unit = find(unitCode - BattleActionBase::SKIN_CODE_OFFSET);
    }
    if (unit == nullptr) {
        return nullptr;
    }
    row.UnitClass = rules::Int(*unit, "class_id", 0);
    row.UnitsCount = unitsCount;
    row.UnitLevel = rules::Int(*unit, "level", 0);
    row.UnitsLost = unitsLost;
    row.IsHero = processor.IsHeroByCode(std::to_string(unitCode));
    row.IsZerg = rules::Lists((*unit)["classes"], "ruzoz");
    row.HeroSkinClassId = heroSkinClassId;
    return New<DeployedUnits>(row);
}

// Compares instead of subtracting, since a difference of distant values could overflow.
static int32_t Order(int32_t left, int32_t right) {
    return left == right ? 0 : left < right ? -1 : 1;
}

// A negative result puts this row first. Later tests only see rows of the same kind: two plain
// units with SortId 3 and 5 give -1.
int32_t DeployedUnits::CompareTo(const DeployedUnits* other) const {
    if (other == nullptr) {
        return 1;
    }
    if (IsHero != other->IsHero) {
        return IsHero ? -1 : 1;
    }
    if (IsHero) {
        // A hero who is in no list comes first.
        const auto place = [](int32_t hero) {
            const auto& heroes = GlobalConstants::HeroesClassIds::IdsList;
            const auto found = std::ranges::find(heroes, hero);
            return found == heroes.end() ? -1 : static_cast<int32_t>(found - heroes.begin());
        };
        return Order(place(SortId), place(other->SortId));
    }
    if (IsZerg != other->IsZerg) {
        return IsZerg ? -1 : 1;
    }
    if (IsZerg) {
        return Order(CellId, other->CellId);
    }
    if (IsPerk != other->IsPerk) {
        return IsPerk ? 1 : -1;
    }
    return Order(SortId, other->SortId);
}

} // namespace orvanta
