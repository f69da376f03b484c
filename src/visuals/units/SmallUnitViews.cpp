/*
 * Gathers a rocket and three ground units whose views need little code of their own. The rocket
 * works out where it starts from one of two launchers, and one tank adds nothing to the common
 * view. Another unit adds an effect on destruction. The fullest one drops into place, matches its
 * sounds to its animations and fires missiles from a pack. That pack is shared state: an index
 * runs through the launch points, and each fired missile is shrunk until the pack is refilled.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/units/Unit.h"
#include "core/scene/TransformHelper.h"
#include "engine/motion/Animator.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"
#include "visuals/projectiles/RocketChargeBaseViewController.h"
#include "visuals/projectiles/RocketProjectileFactory.h"
#include "visuals/units/DroppedUnitViewController.h"
#include "visuals/units/HornetRocketViewController.h"

namespace orvanta {

void HornetRocketViewController::SetShotTransformsWeak(Handle<Transform> left, Handle<Transform> right) {
    _shotTransformLeftWPtr = left;
    _shotTransformRightWPtr = right;
}

// Index 0 starts at the right launcher and any higher one at the left. The result is relative to
// the rocket's own position: a launcher at x 3 and a rocket at x 1 give 2. If the launcher is
// missing the offset is zero.
Vector3 HornetRocketViewController::GetOffsetSpawnPos(int32_t rocketIndex) {
    const Handle<Transform>& launcher = rocketIndex > 0 ? _shotTransformLeftWPtr : _shotTransformRightWPtr;
    return launcher ? launcher->Position() - GetTransform().Position() : Vector3();
}

// Has no behaviour of its own, only a type that can be registered.
class MegaTankViewController : public UnitViewControllerBase {
    BOOST_DESCRIBE_CLASS(MegaTankViewController, (UnitViewControllerBase), (), (), ())
};

class RhinoViewController : public UnitViewControllerBase {
public:
    VfxInstantiateProperties DestroyVfx;

    void OnDestroyImpl() override {
        // The effect is requested before the base class does its own part of the destruction.
        MakeVfx(DestroyVfx, LifetimeToken());
        UnitViewControllerBase::OnDestroyImpl();
    }

    BOOST_DESCRIBE_CLASS(RhinoViewController, (UnitViewControllerBase), (DestroyVfx), (), ())
};

class RaptorV2ViewController : public DroppedUnitViewController { // The missiles of its pack vanish as they are fired.
public:
    static constexpr std::string_view SOUND_GROUND_ATTACK = "unit_RaptorV2_ground_attack",
                                      SOUND_DEATH_1 = "unit_RaptorV2_death_1", SOUND_DEATH_2 = "unit_RaptorV2_death_2",
                                      SOUND_INFO = "unit_RaptorV2_info";
    static constexpr int32_t DEATH_ANIMATION_INDEX_1 = 8, DEATH_ANIMATION_INDEX_2 = 9,
                             DEPLOY_FALLING_ANIMATION_INDEX = 3, DEPLOY_LANDING_ANIMATION_INDEX = 4;
    static constexpr float DEPLOY_SKIN_ANIMATION_DURATION = 2.3f;

    Handle<Transform> ShotPoint, DestroyExplosionPoint;
    std::vector<Handle<Transform>> RocketShotPoints;
    VfxSettings ShotVfxPropHolder, RocketVfxPropHolder, RocketShotVfxPropHolder, DestroyExplosionVfxPropHolder;

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override {
        DroppedUnitViewController::AfterInstantiateImpl(parentLogicObject);
        // The drop is started and not awaited, so the pack below is refilled without waiting for
        // the landing.
        Drop(DEPLOY_FALLING_ANIMATION_INDEX, DEPLOY_LANDING_ANIMATION_INDEX, DEPLOY_SKIN_ANIMATION_DURATION).Forget();
        RefillPack();
    }
    void OnGUISetupImpl(MapObject* logicMapObject) override {
        DroppedUnitViewController::OnGUISetupImpl(logicMapObject);
        PlaySoundMasterAudio(SOUND_INFO);
    }
    void OnDestroyImpl() override {
        MakeVfx(DestroyExplosionVfxPropHolder, DestroyExplosionPoint, &GetSceneObject(), LifetimeToken());
        DroppedUnitViewController::OnDestroyImpl();
    }
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override {
        // While _isDeploy is set the base is not asked and the answer is -1, so a change of state
        // picks no other clip during the drop.
        const int32_t index = _isDeploy ? -1 : DroppedUnitViewController::GetAnimationIndexByState(state);
        // The sound follows the index that the base chose, which keeps each death cry with its own
        // clip. During the drop the index is -1 and neither plays.
        if (index == DEATH_ANIMATION_INDEX_1 || index == DEATH_ANIMATION_INDEX_2)
            PlaySoundMasterAudio(index == DEATH_ANIMATION_INDEX_1 ? SOUND_DEATH_1 : SOUND_DEATH_2);
        return index;
    }
    void MakeShot_fromAnimation() {
        PlaySoundMasterAudio(SOUND_GROUND_ATTACK, /*asGUI=*/false);
        MakeVfx(ShotVfxPropHolder, ShotPoint, &GetSceneObject(), LifetimeToken());
    }
    void RocketMakeShot_fromAnimation() {
        AttackContextData attack;
        // Without launch points or attack data the method leaves before it touches the index, so
        // no missile is used up.
        if (RocketShotPoints.empty() || !TryGetAttackContextData(attack)) return;
        // The refill waits for the next shot. With four points, the fifth shot finds the index at
        // 4, shows all the missiles again and fires the first.
        if (_currentMissileIndex >= RocketShotPoints.size()) RefillPack();
        const Handle<Transform> missile = RocketShotPoints[_currentMissileIndex++];
        if (RocketShotVfxPropHolder) RocketShotVfxPropHolder->CreateVfxAsyncAndForget(&GetSceneObject(), missile.Get());
        RocketProjectileFactory::Create({RocketVfxPropHolder, missile}, attack);
        // The missile is hidden by a scale of zero, and only after the effect and the projectile
        // have been given its transform.
        SetScale(missile, {});
    }

private:
    // Index and scales are reset together; otherwise the next shot could start from a missile that
    // is already hidden.
    void RefillPack() {
        _currentMissileIndex = 0;
        for (const Handle<Transform>& missile : RocketShotPoints) SetScale(missile, Uniform(1));
    }

    size_t _currentMissileIndex = 0;

    BOOST_DESCRIBE_CLASS(RaptorV2ViewController, (DroppedUnitViewController),
                         (ShotPoint, DestroyExplosionPoint, RocketShotPoints, ShotVfxPropHolder, RocketVfxPropHolder,
                          RocketShotVfxPropHolder, DestroyExplosionVfxPropHolder, MakeShot_fromAnimation,
                          RocketMakeShot_fromAnimation),
                         (), ())
};

static const AllRegistered<HornetRocketViewController, MegaTankViewController, RhinoViewController,
                           RaptorV2ViewController>
    registered;

} // namespace orvanta
