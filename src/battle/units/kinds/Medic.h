#pragma once

#include "battle/units/Healer.h"

namespace orvanta {

// A medic heals for a limited time. Then, or when it is killed, a fighting unit takes its place: its kid. A spent medic
// stays hidden on the map, and counts as lost only when the kid falls.
class Medic : public Healer {
public:
    ~Medic() override;

    bool IgnoreOnlyHealersCheck() const override { return true; }
    bool NeedClearAfterDeath() const override { return false; }
    bool ShouldLog() const override { return Healer::ShouldLog() && !IgnoreLogs; }
    bool DontAddToLostUnits() const override { return IsInFreezeStateButNotDestroyed(); }
    bool IsInFreezeStateButNotDestroyed() const;
    int32_t TimeToDeathMs() const { return std::max(TimeToDeath() * 1000, 1); }
    void Deploy(int64_t time) override;
    void SetStateAfterDeployed() override;
    bool CheckUnit(const MapObject& obj) const override;
    std::vector<Int2> GetPath(std::optional<bool> forceWallsAreWalkable) const override;
    void OnWaitWithTicksStateTick(int64_t time) override; // runs on the twin, and ends the life of its medic
    void OnDestroyed(int64_t time) override;
    void OnChildDestroyed(int64_t time);
    void Clear() override;

    void AfterInstantiate() override;
    void ReleaseGameObject(bool immediate, bool forceDelete = false) override;
    void MoveModel() override;

protected:
    virtual void MedicOnDestroyed(int64_t time) { CreateUnitOnDestroyed(time, /*isDefender=*/false); }
    void CreateUnitOnDestroyed(int64_t time, bool isDefender);
    virtual Vector3 IdleRotateTo(const AIAction& tick) { return tick.RotateTo; }

private:
    void CreateLifeTimeObject(int64_t time);
    void EndLifeTime();
    float GetLifetimeRemaining01() const;
    void UpdateLifetimeBubble();

    bool IgnoreLogs = false, _dontCreateUnitOnDestroyed = false;
    int64_t DestroyTime = 0;
    Ref<Medic> _lifeTimeObject; // An object has one plan at a time, so an unseen twin waits for the end.
    Bar _lifetimeBubble;
};

// Heals units only, and faces the nearest attacker while nobody needs it.
class MedicDefender : public Medic {
public:
    void SetMinDistanceTargets() override;
    void FillAllTargetsForSplash() override;
    bool CheckBuilding(const MapObject& /*target*/) const override { return false; }
    bool CanAttackTarget() const override;
    Vector3 GetRotateTo() override;

private:
    void MedicOnDestroyed(int64_t time) override { CreateUnitOnDestroyed(time, /*isDefender=*/true); }
    Vector3 IdleRotateTo(const AIAction& /*tick*/) override { return GetRotateTo(); }
    const Unit* NearestAttacker() const;

    std::optional<Vector3> _lastEnemyRotateTo, _lastRotateTo;
};

} // namespace orvanta
