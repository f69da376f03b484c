#pragma once

#include "core/collections/IScrollItemData.h"

namespace orvanta {

// A row in lists of units: taken into battle, lost, queued. In order stand heroes, zerg units, units, perks.
class DeployedUnits : public RefCounted, public IScrollItemData {
public:
    struct DeployedUnitArgs {
        int32_t UnitClass = 0, UnitCode = 0, UnitsCount = 0, UnitLevel = 0, UnitsLost = 0;
        bool ShowLostUnits = true;
        bool Energy = false, Larva = false; // the count is an amount of these
        bool IsHero = false, IsZerg = false;
        int32_t CellId = 0; // of a zerg unit
        int32_t HeroSkinClassId = 0;
        bool SkinItem = false; // a skin, no unit
        int32_t RechargeTime = 0;
    };

    DeployedUnits() = default;
    explicit DeployedUnits(const DeployedUnitArgs& args);
    // None when the code is neither a unit nor a skin. For a skin the count is the class of the skin.
    static Ref<DeployedUnits> GetItem(int32_t unitCode, int32_t unitsCount, int32_t unitsLost, int32_t heroSkinClassId);

    std::string Name() const override { return {}; }
    int32_t CompareTo(const DeployedUnits* other) const;

    int32_t UnitClass = 0, UnitCode = 0, UnitsCount = 0, UnitLevel = 0, UnitsLost = 0;
    int32_t UnitsLanded = 0; // A replay counts them from `UnitsCount` over to here.
    bool ShowLostUnits = false, Energy = false, Larva = false, IsHero = false, IsZerg = false;
    int32_t CellId = 0;
    int32_t SortId = 0; // its place in the factory, else its class
    int32_t HeroSkinClassId = 0;
    bool SkinItem = false;
    int32_t RechargeTime = 0;
    bool IsPerk = false;
};

} // namespace orvanta
