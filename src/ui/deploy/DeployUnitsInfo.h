#pragma once

#include "core/collections/IScrollItemData.h"
#include "engine/base/Ref.h"
#include "features/deploy/DeployItemData.h"
#include "ui/drones/UIDroneInfoWidget.h"

namespace orvanta {

// What one slot of the deploy bar shows. The form that builds it changes it in place and has its card drawn again.
class DeployUnitsInfo : public RefCounted, public IScrollItemData {
public:
    using UnitsTypes = orvanta::UnitsTypes;
    using List = std::vector<Ref<DeployUnitsInfo>>;
    enum class HeroState : int32_t { None = 0, HeroDeployed = 1, PerkDeployed = 2, Died = 3 };

    explicit DeployUnitsInfo(int32_t classId = -1, int32_t count = 0, int32_t level = 1)
        : ClassId(classId)
        , Count(count)
        , _level(level) {}
    std::string Name() const override { return {}; }
    static UnitsTypes GetUnitType(const Dictionary* unitConfig);

    int32_t ClassId; // -1: the holder of all zergs
    int32_t Count, Code = 0, CellId = -1;
    UnitsTypes UnitType = UnitsTypes::None;
    DeployWidgetState State = DeployWidgetState::Normal;
    std::optional<int32_t> FactoryPos;
    std::string DeployIcon; // in place of the icon of the class
    bool Disabled = false, HasInventoryBoost = false, LevelMaxed = false;
    bool SwitchableFormMode = false, DontShowCountAndEnergy = false;
    int32_t GetLevel() const;

    bool Hero = false, IsDeployed = false, HeroPerkUsed = false, ChooseHeroSkinAvailable = false;
    int32_t HeroPerkClassId = 0, UseControlCount = 0, UseLeftCount = 0, HeroSkinClassId = 0;
    HeroState HeroCurrentState = HeroState::None;
    float HeroLeftHpPart = 1;
    std::optional<HeroDroneData> ConnectedDrone;
    bool HeroIsAtActiveState() const {
        return HeroCurrentState == HeroState::HeroDeployed || HeroCurrentState == HeroState::PerkDeployed;
    }
    bool HeroHasAbilityToControlTarget() const { return Hero && UseControlCount > 0 && UseLeftCount > 0; }
    bool HeroHasAndCanPerkToDeploy() const { return Hero && HeroPerkClassId > 0 && !HeroPerkUsed; }
    bool HeroCanControlTargetOrHasPerkToDeploy() const {
        return HeroHasAbilityToControlTarget() || HeroHasAndCanPerkToDeploy();
    }

    std::optional<int32_t> Energy;                      // what the next use of a perk costs
    int64_t perkCooldownPeriod = 0, perkCooldownAt = 0; // milliseconds

    std::optional<int32_t> Larva; // what a zerg costs
    int32_t HaveLarva = 0;
    std::weak_ptr<const List> ZergUnitsInfo; // The holder and its zergs share this list, which the form owns.
    bool IsZerg() const { return UnitType == UnitsTypes::ZergUnits; }
    bool IsZegsHolder() const { return !SwitchableFormMode && IsZerg() && ClassId == -1; }
    bool IsZergAvailableForDeploy() const { return IsZerg() && Larva && HaveLarva >= *Larva && Count > 0; }
    int32_t NumberOfAvailableRuzoz() const;

private:
    int32_t _level;
};

} // namespace orvanta
