/*
 * Holds the state of two small machines, the gun and the drone slot, each with a timer, an active
 * action and a queue, along with the scene handles they act on. A perk is turned into a
 * PerkAnimationDesc once, when it is added, and that value passes through the queue to the active
 * action and on to the movement's constructor. Adding a perk only starts or queues its action;
 * OnFrame carries it out over the following frames.
 */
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
    // Runs from IDLE to TARGETING to FIRE, then back to TARGETING if an action waits, otherwise to
    // IDLE.
    enum class GUN_ANNIMATUIN_STATE_ENUM : int32_t { IDLE = 0, TARGETING, FIRE };
    // OPENING lasts for the whole slot clip, including the launch halfway through.
    enum class DRONE_SLOT_ANIMATION_STATE_ENUM : int32_t { CLOSE = 0, OPENING };
    // OPEN_SLOT_ANIMATION_INDEX also indexes the animator's SpecialStateBind list, from which the
    // clip length is read.
    static constexpr int32_t STOP_GUN_ANIMATION_INDEX = 0, PLAY_GUN_ANIMATION_INDEX = 1, OPEN_SLOT_ANIMATION_INDEX = 2;
    // The second value delays the shell after the gun has finished turning; it is not the length
    // of the firing stage, which comes from the perk.
    static constexpr float GUN_TARGETING_TIME = 0.25f, CANNON_FIRE_ANIMATION_TIMELENGHT = 0.8f;
    static constexpr std::string_view CANNON_FIRE_SOUND_NAME = "1001000.bullet",
                                      ROCKET_LAUNCH_SOUND_NAME = "1010400.bullet";

    VuzovaveAnimationController();
    ~VuzovaveAnimationController() override;
    void OnFrame() override;
    bool OnHit() override;

    // This and the transforms below may be empty; the code tests them and leaves out the part that
    // needs them.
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
    // These hooks do nothing here, so a derived ship overrides just those it needs.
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
        // Kept well past the call that added the perk, as a hovering drone asks it on each frame
        // whether it is destroyed.
        Ref<Perk> PerkMapObject;
        Vector3 DeployPosition; // the middle of its cell
        VUZOVAVE_ANNIMATUIN_TYPE_ENUM Type{};
        // In seconds, and negative when the perk activates faster than the gun turns.
        float ActivateTimeWithoutTargeting = 0;
    };

    static int32_t GetPerkBulletCode(const PerkAnimationDesc& desc);
    void TryInitAnimationData();
    void StartTargeting(PerkAnimationDesc action);
    void UpdateGun();
    void Turn(float share); // towards the target
    void Fire(const PerkAnimationDesc& action);
    void OpenDroneSlot(PerkAnimationDesc action);
    void UpdateDroneSlot();
    void LaunchDrone();
    const Handle<Transform>& EffectOf(VUZOVAVE_ANNIMATUIN_TYPE_ENUM animationType) const;
    void StartEffect(VUZOVAVE_ANNIMATUIN_TYPE_ENUM animationType);
    void StopEffect(VUZOVAVE_ANNIMATUIN_TYPE_ENUM animationType);

    GUN_ANNIMATUIN_STATE_ENUM m_gunAnimationState = GUN_ANNIMATUIN_STATE_ENUM::IDLE;
    DRONE_SLOT_ANIMATION_STATE_ENUM m_droneAnimationState = DRONE_SLOT_ANIMATION_STATE_ENUM::CLOSE;
    PerkAnimationDesc m_currentActiveGunAnimation, m_currentActiveDroneAnimation;
    std::deque<PerkAnimationDesc> m_gunPerkAnimationQueue, m_dronePerkAnimationQueue; // who waits for them
    bool m_droneDeployed = false;
    // The length is a fallback of one second until the animator's description supplies the real
    // one.
    float m_currentGunStateTime = 0, m_currentSlotAnimationTime = 0, m_droneAnimationLenght = 1;
    Quaternion m_startGunHorizontalRotation, m_targetGunHorizontalRotation, m_startGunVerticalRotation,
        m_targetGunVerticalRotation;
    // Owns what is in flight. Call Release on an element before erasing it, as destruction alone
    // does not return its model.
    std::vector<std::unique_ptr<PerkMovement>> m_perkMovementSet;

    // Boost.Describe makes the listed public members reachable by name; a new handle has to be
    // added here to be reachable that way.
    BOOST_DESCRIBE_CLASS(VuzovaveAnimationController, (EffectsControllerBase),
                         (Animator, HorizontalGunTransform, VerticalGunTransform, CannonFireEffect, RocketFireEffect,
                          DroneSlotEffect, DroneStartPointMoveTransform, DroneFirstPointMoveTransform, RocketFireLeft,
                          RocketFireRight),
                         (), ())
};

} // namespace orvanta
