/*
 * Declares the view of a tower whose effects last for different spans. Muzzle flashes live as long
 * as the view, the spin as long as one attack, and a ground mark as long as its target stays the
 * current one. Each span has its own means of cancelling, so ending one leaves the others running.
 */
#pragma once

#include "visuals/controllers/BuildingViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AttackerBattleMapObject;
class BattleMapObject;
class VfxInstantiatePropertiesHolder;

// Its barrels spin and flash while it fires. The ground below its target is marked, and sparks fly once a second.
class GatlingTowerViewController : public BuildingViewController {
public:
    // The speed is in degrees per second, the cooldown in seconds of real time.
    static constexpr float GUN_ROTATION_SPEED = 720, DamageEffectCooldown = 1;
    static constexpr int32_t MUZZLE_HIDDEN_ANIMATION_INDEX = 0, MUZZLE_WORK_ANIMATION_INDEX = 1;
    // The order is the reverse of the muzzle's: here 0 is work and 1 is hidden, so the two sets
    // must not be mixed.
    static constexpr int32_t HIT_GROUND_WORK_ANIMATION_INDEX = 0, HIT_GROUND_HIDDEN_ANIMATION_INDEX = 1;
    static constexpr float HIT_GROUND_HIDDEN_ANIMATION_TIME = 1, HIT_GROUND_MOVE_ANIMATION_TIME = 0.5f;
    static constexpr std::string_view ATTACK_SOUND_NAME = "gatling_attack";

    ~GatlingTowerViewController() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackContinuousffectsImpl() override;
    void StopAttackContinuousffectsImpl() override { ClearShotTaskVfx(); }
    void OnInstantiateDamageEffectImpl() override;
    // The argument is not used; MarkGround asks Target() itself.
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override { MarkGround().Forget(); }

    Handle<VfxInstantiatePropertiesHolder> HitGroundVfxPropHolder, MuzzleVfxPropHolder, HitVfxPropHolder;
    // The first list is turned by Spin. The second carries the flashes and gives the sparks their
    // direction, and the two may differ in length.
    std::vector<Handle<Transform>> GunTransforms, ShotTransforms;

private:
    VfxInstantiateProperties Own(const VfxInstantiatePropertiesHolder& effect) const;
    void CreateMuzzleVfx();
    void ClearMuzzleInstantiateVfx();
    void SetMuzzles(int32_t animation);
    Task<> Spin(CancellationToken token);
    void ClearShotTaskVfx();
    void PlaceHit(Transform& hit) const;
    Task<> MarkGround();
    Task<> FollowOnGround(Handle<SceneObject> mark, Handle<BattleMapObject> target, CancellationToken token);
    void ClearEffects();

    std::vector<Ref<VfxHolder>> _muzzleVfxListHolders;
    float _lastDamageEffectTime = 0;
    RunSlot _muzzles, _spin;
    CancellationSource _hitGroundTaskCts; // of all marks

    BOOST_DESCRIBE_CLASS(GatlingTowerViewController, (BuildingViewController),
                         (HitGroundVfxPropHolder, MuzzleVfxPropHolder, HitVfxPropHolder, GunTransforms, ShotTransforms),
                         (), ())
};

} // namespace orvanta
