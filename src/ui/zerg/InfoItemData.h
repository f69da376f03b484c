#pragma once

#include "features/upgrade/InfoSetupData.h"
#include "features/upgrade/UnitUpgradingInfo.h"

namespace orvanta {

class InfoItemData : public RefCounted { // what the card of a zerg is about
public:
    enum class ViewMode : int32_t { Info = 0, Upgrade = 1, UpgradingUnit = 2 };

    struct Options {
        int32_t Code = 0;
        ViewMode Mode{};
        Ref<MapObject> SelectedObject; // the evolution chamber, or none
        bool IsOurWorld = true;
        std::optional<UnitUpgradingInfo> Upgrading; // the evolution that runs
        int32_t CellId = 0;                         // of the ziggurat; 0: it stands in none
        orvanta::InfoParamsModes InfoParamsMode{};
        bool DontShowHousingInfo = false;
        bool IsUnit = true;
    };

    explicit InfoItemData(Options options);
    ~InfoItemData() override;

    const int32_t Code, CellId;
    const ViewMode Mode;
    const orvanta::InfoParamsModes InfoParamsMode;
    const bool DontShowHousingInfo;
    int32_t ClassId = 0;
    orvanta::InfoSetupData InfoSetupData;
    std::optional<UnitUpgradingInfo> UpgradingUnitInfo;

    std::string LocalizedName() const;
    std::string LocalizedDescription() const;
    std::string LocalizedType() const;
    int32_t Level() const;
    int32_t SpecialCode() const; // of the unit that it bears
    Ref<CostValueType> BuildCost() const;
    Ref<CostValueType> ConsumesInBattleCostLimit() const;
    Ref<CostValueType> ConsumesInBattleCost() const;

    // In its cell
    bool PlacedInCell() const { return IsClassInCell(ClassId, CellId); }
    static bool IsPlacedInCell(int32_t unitCode, int32_t cellId);
    int32_t SacrificeHousingSpaceLimit() const;
    int32_t CurrentAvailableHousing() const;

    int32_t ZergRequiredUnitExp() const;
    bool ZergUnitIsLocked() const;

private:
    static bool IsClassInCell(int32_t classId, int32_t cellId);
    const Dictionary* Shown() const; // the level that the card is about
    int32_t NumberOf(std::string_view key) const;
    Ref<CostValueType> CostOf(std::string_view key) const;
};

} // namespace orvanta
