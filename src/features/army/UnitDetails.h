#pragma once

#include "core/collections/IScrollItemData.h"
#include "model/world/CostValueType.h"

namespace orvanta {

class UnitDetails : public RefCounted, public IScrollItemData { // one class of units, at the player's level
public:
    explicit UnitDetails(int32_t classId = 0, bool available = false) : ClassId(classId), Available(available) {}

    std::string Name() const override { return std::to_string(ClassId); }
    bool HasClass(std::string_view word) const { return std::ranges::count(Classes, word) > 0; }
    int32_t DonateCcLevelRequired() const; // of the squad mate who gets it as a gift
    int32_t HousingSpace() const;
    int32_t GetCurrentCountInModel() const;
    int32_t CurrentCountWithDonateQueue() const; // without the gifts that are on their way

    int32_t ClassId;
    Ref<CostValueType> UnitCost;
    int32_t Code = 0, Level = 0;
    int32_t RequiredFactoryLevel = 0, RequiredUnitLabLevel = 0, RequiredAuroraLevel = 0; // 0: none makes it
    bool Available, LabUnit = false, AuroraPerk = false;
    int32_t UnlockerCode = 0;
    std::vector<std::string> Classes;

    // The screens that show the record fill these in.
    std::string LockedText;
    bool IsNew = false, Checked = false;
    int32_t maxUnits = 0, currentUnits = 0, factoryId = 0, OnlineUnitsInside = 0;

private:
    mutable std::optional<int32_t> _donateCcLevel;
    mutable int32_t _housingSpace = 0;
};

} // namespace orvanta
