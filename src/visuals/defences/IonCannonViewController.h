/*
 * Declares the view of a cannon with three modes, whose poses are the ends of two animation clips.
 * A mode change comes in through SetChargeValue and an attack through the start and stop
 * overrides; OnFrame carries both forward. The two run on separate state: m_currentState belongs
 * to the mode change, while m_isAttackNow and the targeting slot belong to the attack.
 */
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "visuals/controllers/BuildingViewController.h"

namespace orvanta {

// Forward declarations are enough for the handles below, as the destructor is defined in the
// source file.
class Animation;
class ParticleSystem;

// It folds up without a charge, and rises against flyers. While it attacks, its beam follows the target.
class IonCannonViewController : public BuildingViewController {
public:
    enum class ATTACK_TYPE_ENUM : int32_t { DISABLE = 0, GROUND_ONLY = 1, GROUND_AND_AIR = 2 };
    // FREE_MOVE means that no change is waiting. Folding passes through the preparation first,
    // while the other smooth changes go straight to ANIMATION_PLAY.
    enum class ANIMATION_STATE_ENUM : int32_t { FREE_MOVE = 0, PREPARE_TO_PLAY_ANIMATION = 1, ANIMATION_PLAY = 2 };
    // Two clips serve six transitions by running either way: the first folds when played forwards,
    // the second rises against flyers.
    static constexpr std::string_view ACTIVE_DEACTIVATE_ANIMATION_NAME = "active_deactivate",
                                      AIR_GROUND_SWITCH_ANIMATION_NAME = "air_ground", ATTACK_ANIMATION_NAME = "attack";
    static constexpr std::string_view SwitchGroundAndAir_GroundOnly_SOUND = "Ion_cannon_mode_switch",
                                      FromDisableToActive_SOUND = "14100.activation",
                                      FronActiveToDisable_SOUND = "15100.activation";
    // Seconds from shot to shot, so four shots a second.
    static constexpr float SHOT_TIME = 0.25f;

    ~IonCannonViewController() override;
    void OnFrame() override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackContinuousffectsImpl() override;
    void StopAttackContinuousffectsImpl() override;

    Handle<SceneObject> AnimationRootObject, DamageEffect;
    // The preparation time is a divisor and must be above zero.
    float PrepareAnimationTimeInSec = 0.5f, GunRollbackAmplitude = 1;
    Handle<Transform> HRotate, VRotate;
    std::vector<Handle<Transform>> StvolTransformArr; // the barrels
    std::vector<Handle<SceneObject>> ParticleObjArr;  // the beam
    AnimationCurve GunRollbackOffsetCurve;

    // Asking for the current mode does nothing, even while its change is still being played.
    // Without smooth the pose is set within the call and no switching sound is heard.
    void SetChargeValue(ATTACK_TYPE_ENUM attackType, bool smooth);

private:
    void TryInit(); // It may be told its mode before it is seen.

    using Transition = void (IonCannonViewController::*)(bool in_smooth);

    static Transition TransitionBetween(ATTACK_TYPE_ENUM from, ATTACK_TYPE_ENUM to);
    void PlayAnimationFromGroundOnly2GroundAndAir(bool in_smooth);
    void PlayAnimationFromGroundAndAir2GroundOnly(bool in_smooth);
    void PlayAnimationFromGroundOnly2Disable(bool in_smooth);
    void PlayAnimationFromDisable2GroundOnly(bool in_smooth);
    void PlayAnimationFromGroundAndAir2Disable(bool in_smooth);
    void PlayAnimationFromDisable2GroundAndAir(bool in_smooth);
    void Play(std::string_view clip, bool forwards);
    void Queue(std::string_view clip, bool forwards);
    void ResetAnimationClipByName(std::string_view clip, bool in_rewindOnEnd) const;
    void PlaySwitchEnableModeSound(bool in_toActive) const;
    void PlaySwitchAttackTypeSound() const { PlaySoundMasterAudio(SwitchGroundAndAir_GroundOnly_SOUND); }
    void PlayShootSound() const;

    void StartPreparation();
    void PrepareToPlayAnimation();
    void PlayStoredAnimation();
    void UpdateAttack();
    void GunRollbackOffset(float in_animationTime);
    void StopAttack();
    Task<> TargetingTask(CancellationToken token);
    void StopTargetingTask() { _targetingTaskCts.Cancel(); }
    void SetupBulletParticle(const Vector3& in_position);

    Handle<Animation> m_rootAnimationCached;
    std::vector<Handle<ParticleSystem>> ParticleCachedArr;
    // The model has to start in its ground pose: a first request for GROUND_ONLY counts as no
    // change and plays nothing.
    ATTACK_TYPE_ENUM m_currentAttackType = ATTACK_TYPE_ENUM::GROUND_ONLY;
    ANIMATION_STATE_ENUM m_currentState = ANIMATION_STATE_ENUM::FREE_MOVE;
    Transition AnimationCallback = nullptr; // what plays once the turret is ready
    float m_currentPrepareAnimationTime = 0, m_currentGunRollbackAnimationTime = 0;
    Quaternion m_prepareStartHRotation, m_prepareStartVRotation, m_prepareTargetVRotation;
    // The last flag is set when an attack starts and used up by its first completed shot.
    bool b_isInit = false, m_isAttackNow = false, m_needActivateDamageEffect = false;
    // Holds the one targeting task; a restart at the next attack replaces it.
    RunSlot _targetingTaskCts;

    BOOST_DESCRIBE_CLASS(IonCannonViewController, (BuildingViewController),
                         (AnimationRootObject, DamageEffect, PrepareAnimationTimeInSec, GunRollbackAmplitude, HRotate,
                          VRotate, StvolTransformArr, ParticleObjArr, GunRollbackOffsetCurve),
                         (), ())
};

} // namespace orvanta
