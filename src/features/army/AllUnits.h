#pragma once

#include "config/Names.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "features/army/UnitDetails.h"

namespace orvanta {

// Every class of units and perks once: first the special perks, then all others by their place in the factory.
// The list is built when it is first asked for, and its records are shared by all who read it.
class AllUnits {
public:
    using Catalogue = OrderedMap<std::string, Ref<UnitDetails>>; // by class
    using Items = std::vector<Ref<Dictionary>>;

    static inline Event<> OnUnitUpgradedEvent;

    static const Catalogue& GetAllUnits();
    static std::vector<Ref<UnitDetails>> GetAllUnitsByType(std::string_view productionType);
    static void UpdateAllUnits();
    static void UpdateUnit(int32_t unitCode);    // after its class has reached this code
    static int32_t CurrentCode(int32_t classId); // the player's level of a class, or its first one

    static const Items& GetFactories();
    static Items GetUnitsLabs() { return GetItemsByClass(ObjectClasses::UnitsLab); }
    static Items GetAuroraLabs() { return GetItemsByClass(ObjectClasses::Aurora); }
    static Items GetItemsByClass(std::string_view itemClass);
    static int32_t GetMinRequiredLevel(const Items& buildings, std::string_view unitClass); // 0: none makes it

private:
    static void BuildCatalogue();
    static void AddUnit(const Dictionary* entry, const Items& labs, const Items& auroras);

    static inline Catalogue _unitsList;
    static inline Items _factoriesConfigs;
};

} // namespace orvanta
