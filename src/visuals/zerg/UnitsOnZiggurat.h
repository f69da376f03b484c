/*
 * Splits the units on the ziggurat into sacrifices and hunters, over a base that finds the point
 * of a hit and shows effects there. The Play methods start a scene and return at once, while the
 * hunter's moves return a task that can be awaited. Starting a scene takes a new token from
 * RecreateActiveProcess, so a unit is meant to play one scene at a time.
 */
#pragma once

#include "visuals/army/UnitLifeControllerBase.h"

namespace orvanta {

enum class ZergHuntResultType : int32_t { Successfully = 0, Fail = 1 };

class UnitLifeControllerOnZigguratBase : public UnitLifeControllerBase {
public:
    // Empty without a view, or with neither a damage point nor a main body.
    std::optional<Vector3> GetUnitDamagePosition() const;
    void ChangeAgentLayerToGround();

protected:
    void ShowAtBody(std::string effect, CancellationToken token) const;
};

class UnitLifeControllerOnZiggurat_Sacrifice : public UnitLifeControllerOnZigguratBase { // It cowers, and dies.
public:
    void Release() override;

    void PlayDeployAndFear() { Fear(RecreateActiveProcess()).Forget(); }
    // The callback is the only sign of the end, as the task is not handed out.
    void PlayDeath(int32_t classID, Callback<void()> onComplite) {
        Die(classID, std::move(onComplite), RecreateActiveProcess()).Forget();
    }
    void MakeZergAttackHitVfx(CancellationToken token) { ShowAtBody("unitOnZiggurat_ZergAttackHitVfx", token); }

private:
    Task<> Fear(CancellationToken token);
    Task<> Die(int32_t classID, Callback<void()> onComplite, CancellationToken token);
    Task<> ApplyUnitDeathEffectTask(int32_t classID, CancellationToken token);
    void ClearUnitFromDeathEffect();

    // The effect still to be cleared; empty when there is none.
    std::optional<int32_t> _deathEffectId;
};

class UnitLifeControllerOnZiggurat_Zerg : public UnitLifeControllerOnZigguratBase { // It hunts the sacrifices.
public:
    void Init(const UnitNavMeshDesc& desc, FactoryLocationType locationType) override;
    void Release() override;

    void SetVerticalOffset(float offset);
    void PlayDeployAndIdle() { IdleProcess(/*firstAnimationPlayInstantly=*/true, RecreateActiveProcess()).Forget(); }
    // The first callback comes at the moment of the hit.
    Task<> MoveToPointAndAttack(Vector3 moveToPoint, Vector3 targetToPoint, Callback<void()> onStartAttackAction,
                                Callback<void(ZergHuntResultType)> onHuntCompliteAction, CancellationToken parentToken);
    // The task ends with the turn; the idling that follows runs on unawaited.
    Task<> MoveToCenterAndIdle(Vector3 moveToPoint, Vector3 targetToPoint, CancellationToken parentToken);

private:
    Task<> MoveToPointAndRotate(Vector3 moveToPoint, Vector3 targetToPoint, CancellationToken token);
    Task<> StartWaitAttackCulmination(Callback<void()> onStartAttackAction, CancellationToken lifetimeToken);
    void OnAttackCulminationFromAnimationHandler() { _waitAttackCulmination = false; }

    // True from the start of an attack until the hit event. A timeout leaves it set, and the next
    // attack sets it anew.
    bool _waitAttackCulmination = false;
};

} // namespace orvanta
