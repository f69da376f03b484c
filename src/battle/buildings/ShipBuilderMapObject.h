/*
 * Describes the player's ship as a map object that serves both its broken and its working form.
 * The energy figures are built on one another and worked out anew at each call, so they follow the
 * world without any update step. Of its own the object keeps just the activation answer and the
 * controller of its view.
 */
#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class VuzovaveAnimationController;

// The player's ship, which refills his energy. Its broken form has to be activated first.
class ShipBuilderMapObject : public BuilderMapObject {
public:
    static constexpr int32_t ShipClass = 90100;
    static constexpr Int2 BuilderPosition{-33, -38}; // work drones gather there
    ~ShipBuilderMapObject() override;

    static std::string GetOurShipID(); // "": there is none yet
    static bool Activated();
    static int32_t GetLimit();
    int32_t Recharges() const { return WorldValue("recharges"); }
    int32_t EnergyAndRecharges() const;
    // Recharges count as energy already gained: with a limit of 10, 6 energy and 3 recharges this
    // gives 1.
    int32_t EnergyToLimit() const { return GetLimit() - EnergyAndRecharges(); }
    bool Full() const;
    // Unlike Full, this is already true when the recharges cover the gap, as with 6 energy, 4
    // recharges and a limit of 10.
    bool FullOrFullRechargeInProgress() const { return EnergyToLimit() < 1; }
    std::optional<Names> GetAvailablePerks() const;
    int32_t GetTotalRechargeTime() const; // seconds left
    int32_t GetRechargeTime() const;      // the server second of the end
    std::string GetRechargeHint() const;
    bool CanBeActivated();
    void ResetCanBeActivated() { _canBeActivated.reset(); }
    void SetVuzovaveWaitingState();

    Task<> SetupView(bool buildingProcessPrefab, bool preview, CancellationToken cancel = {}) override;
    Vector3 GetInstantiatePosition() const override;
    Vector3 GetTutorialPosition() const override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    bool CanBeAddedToConumeResourceObj() const override { return false; }
    void UpdateHintBubble() override;
    std::string GetProgressText() const override;
    void SetupIconForProgress() override;
    int32_t GetRechargeTimeValue() const override { return BoostedRechargeTime(); }
    void Clear() override;
    bool IgnoreHighlight() const override { return true; }
    bool CanHaveSelection() const override { return false; }

private:
    // Empty means not asked yet, which differs from a stored no.
    std::optional<bool> _canBeActivated;
    Handle<VuzovaveAnimationController> m_controller;
};

} // namespace orvanta
