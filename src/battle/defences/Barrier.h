/*
 * Defines a tower with limited shots that deploys a perk instead of dealing a blow. The perk's
 * code leads to its properties, and these decide where it lands and how large the selection circle
 * is. In battle the code, radius and targeting flag are read once and kept, so a change after the
 * first read goes unnoticed there.
 */
#pragma once

#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/perks/Perk.h"

namespace orvanta {

// The barrier fires the perk that its owner chose, on its own cell or on that of its target.
class Barrier : public TowerWithLimitedShots, public IPerkDeployable {
public:
    ~Barrier() override;
    int32_t PerkCode() const; // 0: none is chosen
    bool SetTargetPosition() const;
    int32_t PerkSplashRadius() const;
    bool GetPerkPropertyBool(std::string_view key, bool defaultValue) const;
    int32_t GetPerkPropertyInt(std::string_view key, int32_t defaultValue) const;
    // Falls back to the tower's own cell when the perk wants a target but none is held.
    Int2 GetDeployPerkPosition() const { return SetTargetPosition() && Target() ? Target()->Position() : Position(); }
    void Attack(int64_t time) override;
    void PerkDeployed(Perk& perk, int64_t time) override;

    Names GetAvailableActions() override;
    std::vector<UnitParams> GetChildrenParams() const override;
    std::string GetRadiusPrefabCode() const override;
    float GetMinDiameter() const override;
    bool NeedTranslateGameCameraSwitchCameraSignal() const override { return true; }
    void OnStateChanged() override;
    void AfterInstantiate() override;
    void UpdateFillLevelBySelectTool() override { UpdateFillLevel(/*smooth=*/true); }
    void UpdateFillLevelImpl(float level, bool smooth) override;
    void Clear() override;

private:
    Task<> StartNextAttackCooldownTimer(float cooldown);
    void CreateBubble();
    void ReleaseNextAttackCooldownBubble();
    void ReleaseNextAttackCooldownCts() { ReleaseCts(_nextAttackCooldownCts); }

    mutable std::optional<int32_t> _perkCode, _perkSplashRadius; // Only a battle keeps these.
    // Mutable, like the two above, because the const getters fill them on first use.
    mutable std::optional<bool> _setTargetPosition;
    Bar _nextAttackCooldownBubble;
    // Stops the timer that fills the bubble; each start of the timer makes a new one.
    CancellationSource _nextAttackCooldownCts;
};

} // namespace orvanta
