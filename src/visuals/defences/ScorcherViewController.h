#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "engine/scene/Transform.h"
#include "visuals/audio/PlaySoundFader.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AttackerBattleMapObject;
class RefCounted;
class VfxInstantiatePropertiesHolder;

// It shows whether the scorcher is loaded, charges up, and fires just before the rules deal the damage.
class ScorcherViewController : public BuildingViewController, public ICameraModeChangedListener {
public:
    static constexpr int32_t ENABLE_STATE_ANIMATION = 0, MICRO_IDLE_ANIMATION_INDEX_1 = 1,
                             MICRO_IDLE_ANIMATION_INDEX_2 = 2, ATTACK_ANIMATION_INDEX = 3,
                             TO_ENABLE_STATE_ANIMATION = 4, TO_DISABLE_STATE_ANIMATION = 5, DISABLE_STATE_ANIMATION = 6;
    static constexpr int32_t CHARGE_HIDDEN_ANIMATION_INDEX = 0, CHARGE_WORK_ANIMATION_INDEX = 1,
                             BULLET_FLY_TIME_MS = 100;
    static constexpr float DELAY_PLAYBACK_ANIMATION_MIN = 15, DELAY_PLAYBACK_ANIMATION_MAX = 30,
                           ANIMATION_TIME_TO_DISABLE = 1.83f, CHARGE_SOUND_FADE_OUT_TIME = 0.5f;
    static constexpr auto CHARGE_SOUND_GROUP_NAME = "MegaCannon_charge",
                          POWER_ON_SOUND_GROUP_NAME = "MegaCannon_power_on",
                          POWER_OFF_SOUND_GROUP_NAME = "MegaCannon_power_off";

    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnReleaseImpl() override;
    void OnDestroyImpl() override;
    void StartAttackRepeatableEffectsImpl() override;
    void OnTargetChangeImpl(AttackerBattleMapObject* attacker) override;
    void OnGameCameraSwitchCamera(CameraMode mode) override;

    Handle<Transform> OriginTr;
    Handle<VfxInstantiatePropertiesHolder> ChargeVfxPropHolder;

    void OnChangeStateForCharge(bool charged, bool instant);

private:
    void ApplyChangeStateForCharge(bool isPowered, bool instant);
    void PlaySkinAnimation(int32_t index, bool instantly);
    void PlayMicroIdle(bool instantly);
    void StopCharging();
    void LevelBarrel();

    bool _isChargedFromLogic = false, _looksPowered = false;
    int32_t _lastSkinAnimationIndex = -1;
    Ref<VfxHolder> _chargeVfxHolders;
    std::optional<PlaySoundFader> _chargeSoundFader;
    RunSlot _playbackAnimations, _levelling, _waitAndShoot;

    BOOST_DESCRIBE_CLASS(ScorcherViewController, (BuildingViewController), (OriginTr, ChargeVfxPropHolder), (), ())
};

} // namespace orvanta
