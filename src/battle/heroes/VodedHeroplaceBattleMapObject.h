/*
 * Declares a hero's place that takes part in the defence itself, with its own range, activation
 * time and an aura for towers. The aura getters depend on the perk code that SetupAuraForBuildings
 * stores, so that call has to come before them.
 */
#pragma once

#include "battle/heroes/HeroplaceBattleMapObject.h"

namespace orvanta {

// Voded does not leave his place: it fights with his configuration, and the towers around it hit harder.
class VodedHeroplaceBattleMapObject : public HeroplaceBattleMapObject {
public:
    ~VodedHeroplaceBattleMapObject() override;
    MapObjectType GetObjectType() const override;
    int32_t AttackRange() const override { return CachedCells(_attackRange, "DefenceAttackRange"); }
    int32_t GetAttackRangePow2() const override;
    int32_t GetActivationTime() const override { return GetBuffedProperty("defence_activate_time"); }

    void SetupAuraForBuildings(int32_t perkCode);
    int32_t GetPerkAuraValue(std::string_view propertyName) const;
    // The radius in cells, not squared.
    int32_t DefenceModeAuraRadius() const;
    int32_t AuraDmgIncrease() const { return GetPerkAuraValue("AuraDmgIncrease"); }
    void AuraDmgChanged() override { ResetDamage(); }

    std::string FindPrefabCode(bool buildingProcessPrefab) const override;
    std::vector<UnitParams> GetChildrenParams() const override;
    void SkinChanged() override;
    void RegisterFreeze(bool fade) override;
    void UnregisterFreeze(bool fade) override;
    void SetFreezeStateToHeroplaceWithHero(bool in_isFreeze);

private:
    // Stays 0 until SetupAuraForBuildings runs in a battle or replay; outside of these the call
    // leaves it untouched.
    int32_t _perkCode = 0;
};

} // namespace orvanta
