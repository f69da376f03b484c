#pragma once

#include "visuals/camera/ISelectableSceneObject.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;
class Perk;

// The player's ship. It acts out each perk: its gun turns and fires a shell or rockets, or its slot launches a drone.
class VuzovaveAnimationController : public EffectsControllerBase, public ISelectableSceneObject {
public:
    enum class VUZOVAVE_ANNIMATUIN_TYPE_ENUM : int32_t { CANNON_FIRE = 0, ROCKET_LAUNCH, DRONE_LAUNCH };
    static constexpr int32_t STOP_GUN_ANIMATION_INDEX = 0, PLAY_GUN_ANIMATION_INDEX = 1, OPEN_SLOT_ANIMATION_INDEX = 2;
    static constexpr float GUN_TARGETING_TIME = 0.25f;

    VuzovaveAnimationController();
    ~VuzovaveAnimationController() override;
    void OnFrame() override;
    bool OnHit() override;

    Handle<AnimatorViewController_OV_Wex> Animator;
    Handle<Transform> HorizontalGunTransform, VerticalGunTransform;
    Handle<Transform> CannonFireEffect, RocketFireEffect, DroneSlotEffect; // Each is shown while its action lasts.
    Handle<Transform> DroneStartPointMoveTransform, DroneFirstPointMoveTransform, RocketFireLeft, RocketFireRight;

    // What surrounds it: on a map, or in flight with its trails and light.
    virtual Task<> SetupShipBuilder(int32_t shipLevelIndex, CancellationToken cancellation) { return {}; }
    virtual Task<> SetupShipBlurScreen(bool longTrail, int32_t layer, int32_t shipLevelIndex, bool blurScreen,
                                       CancellationToken cancellation) {
        return {};
    }
    virtual void ReturnToPool(bool takenFromPool) {}
    virtual void SetActiveToEngineMoveParts(bool active) {}
    virtual void SetBuilderEffectActive(bool active) {}

    void AddPerkAnimation(Perk& perk);
    void ResetAllStates();
    void SetVuzovaveToWaitState();
    Transform& GetRootAnimationTransform() const;

private:
    class PerkMovement;
    class ShotMovement;
    class DroneMovement;

    struct PerkAnimationDesc {
        Ref<Perk> PerkMapObject;
        Vector3 DeployPosition; // the middle of its cell
        VUZOVAVE_ANNIMATUIN_TYPE_ENUM Type{};
        float ActivateTimeWithoutTargeting = 0;
    };

    void BeginTargeting();
    void UpdateGun();
    void Fire(const PerkAnimationDesc& action);
    void UpdateDroneSlot();
    float SlotSeconds() const;
    const Handle<Transform>& EffectOf(VUZOVAVE_ANNIMATUIN_TYPE_ENUM type) const;

    std::deque<PerkAnimationDesc> m_gunPerkAnimationQueue,
        m_dronePerkAnimationQueue; // The first of each is being played.
    bool m_gunFires = false, m_droneDeployed = false;
    float m_currentGunStateTime = 0, m_currentSlotAnimationTime = 0;
    Quaternion m_startGunHorizontalRotation, m_targetGunHorizontalRotation, m_startGunVerticalRotation,
        m_targetGunVerticalRotation;
    std::vector<std::unique_ptr<PerkMovement>> m_perkMovementSet;

    BOOST_DESCRIBE_CLASS(VuzovaveAnimationController, (EffectsControllerBase),
                         (Animator, HorizontalGunTransform, VerticalGunTransform, CannonFireEffect, RocketFireEffect,
                          DroneSlotEffect, DroneStartPointMoveTransform, DroneFirstPointMoveTransform, RocketFireLeft,
                          RocketFireRight),
                         (), ())
};

} // namespace orvanta
