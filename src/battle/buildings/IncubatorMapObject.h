/*
 * Declares the incubator and its larva arithmetic. Larvae in stock and recharges are added up and
 * held against the limit, and the hint bubble is chosen by what is still lacking.
 */
#pragma once

#include "battle/buildings/AnchoredBuilding.h"
#include "battle/buildings/ZergBaseBubbles.h"

namespace orvanta {

class IncubatorMapObject : public ZergBaseBubbles<AnchoredBuilding> { // refills the player's larvae
public:
    ~IncubatorMapObject() override;
    static int32_t GetLarvaLimit();
    static int32_t UserLarva();
    // Counts the stock alone, without recharges.
    static bool Full() { return UserLarva() >= GetLarvaLimit(); }
    int32_t Recharges() const { return WorldValue("recharges"); }
    int32_t LarvaAndRecharges() const { return UserLarva() + Recharges(); }
    // With a limit of 100, 60 larvae and 30 recharges leave 10; 70 and 40 would give -10, which is
    // raised to 0.
    int32_t EnergyToLimit() const { return std::max(GetLarvaLimit() - LarvaAndRecharges(), 0); }
    // Can be true while Full is false, when recharges cover the rest.
    bool FullOrFullRechargeInProgress() const { return EnergyToLimit() < 1; }
    int32_t GetTotalRechargeTime() const; // seconds left
    int32_t GetRechargeTime() const;      // the server second of the end

    MapObjectType GetObjectType() const override { return MapObjectType::Incubator; }
    void UpdateHintBubble() override;
    std::string GetProgressText() const override;
    void SetupIconForProgress() override;
    int32_t GetRechargeTimeValue() const override { return BoostedRechargeTime(); }
    bool CanHaveSelection() const override { return false; }
    bool IgnoreResChangedSound() const override { return true; }
};

} // namespace orvanta
