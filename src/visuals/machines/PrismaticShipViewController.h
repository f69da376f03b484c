/*
 * Declares a component that groups the ray's switchers and transforms, and the view controller of
 * the unit that fires the ray. Control reaches the controller through its overrides for frames,
 * animations, state changes, death and release, while the overheat level comes in through a public
 * method of its own. Scene references and curves are public and described; what changes during a
 * run is private. The helpers and the death rotation sit in optionals, which are empty in a new
 * controller.
 */
#pragma once

#include "battle/units/OverheatLevel.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/EffectsControllerWithAnimator.h"
#include "visuals/controllers/UnitViewControllerBase.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/machines/PrismaticRaySound.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"

namespace orvanta {

// These types appear here only behind handles and pointers, so their names are enough. A source
// file that uses their members must include their headers.
class AnimatorViewController_OV_Wex;
class GameObjectState;
class MapObject;
class ParticlesPositions;
class RefCounted;
class Rotator;
class TolvanePhisxExplosionParts;
class TolvanePhisxHandTuneForceDesc;

class PrismaticRayHelperVC : public Component { // Both switchers know: hidden, normal, overheated.
public:
    Handle<AnimatorViewController_OV_Wex> coreGroupAVC, rayGroupAVC;
    Handle<Transform> RayRootGroup, RayScaleGroup, RayImpactGroup;
    float DefaultRayLenght = 1;

    // Code that walks the class through Boost.Describe sees just the members listed here, so a new
    // field must be added to the list to be found.
    BOOST_DESCRIBE_CLASS(PrismaticRayHelperVC, (Component),
                         (coreGroupAVC, rayGroupAVC, RayRootGroup, RayScaleGroup, RayImpactGroup, DefaultRayLenght), (),
                         ())
};

// The longer the boiler burns one target, the hotter its ray looks and sounds, and the faster its rotor turns.
class PrismaticShipViewController : public UnitViewControllerBase {
public:
    static constexpr int32_t PRISMATIC_SHIP_ANIMATION_INDEX_ATTACK_FADE_IN = 1;
    // The turn back is given twice the time of the turn to the target, 1 against 0.5.
    static constexpr float ROTATE_TO_TARGET_TIMELENGHT = 0.5f, ROTATE_BACK_TIMELENGHT = 1, ROTATOR_ANGLE_SPEED = 360,
                           DESTROY_ROTATOR_TIME = 8;
    // The type deduced is const char*, so == would compare addresses and not text.
    static constexpr auto BOILER_RAY_SOUND = "prismaticRayShip_attack";

    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void OnStateChangedImpl(GameObjectState* state) override;
    void OnAnimationChangeImpl(MapObject* parentLogicObj) override;
    int32_t GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) override;

    Handle<Transform> TargetingLocator, EngineLeft, EngineRight, AttackRayTransform;
    Handle<Rotator> RotatorLocator;
    AnimationCurve DestroyRotatorCurve, AimingCurve;
    Handle<TolvanePhisxExplosionParts> PhisXParts;
    Handle<TolvanePhisxHandTuneForceDesc> ExplosionCustomForces;
    Handle<ParticlesPositions> ParticlesPositionsController;
    VfxInstantiateProperties DestroyVfx;

    void SetVisualPowerEffectTargetValue(OverheatLevel level);

private:
    // The values rise with the heat and follow one another: CoreWithRay is 2, so one step of
    // overheat gives 3 and two give 4. A state put in between would shift those after it.
    enum class RayAndCoreVisualStateEnum : int32_t {
        AllHiden = 0,
        CoreOnly,
        CoreWithRay,
        CoreWithRayOverheat1,
        CoreWithRayOverheat2
    };

    void ApplyRayAndCoreVisualState(RayAndCoreVisualStateEnum state);
    void ApplayAttackRayAndCoreVisualState();
    // Being const, it cannot assign the controller's own fields, such as the attack flags.
    void FollowTarget() const;

    // Both helpers are absent until they are emplaced, so they must be tested before use.
    std::optional<RotateTransformToTargetHelper> _rotateToTargetBodyHelper;
    std::optional<PrismaticRaySound> _raySoundHelper;
    Ref<VfxHolder> _prismaticRayObjHolder;
    OverheatLevel _currentOverheatLevel{};
    // Empty and 0 differ: empty is no death rotation at all, 0 is its very beginning.
    std::optional<float> _destroyRotationTime; // 0 to 1, after the death
    bool _isAttackNow = false, _wasAttackAnimation = false;
    RunSlot _rayAttack;

    BOOST_DESCRIBE_CLASS(PrismaticShipViewController, (UnitViewControllerBase),
                         (TargetingLocator, EngineLeft, EngineRight, AttackRayTransform, RotatorLocator,
                          DestroyRotatorCurve, AimingCurve, PhisXParts, ExplosionCustomForces,
                          ParticlesPositionsController, DestroyVfx),
                         (), ())
};

} // namespace orvanta
