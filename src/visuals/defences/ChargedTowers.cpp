/*
 * Drives the looks of three towers from what the rules report about their charge. Each view starts
 * uncharged or in the state its setting calls for, then moves between states as reports come in,
 * and replays its state at once when the camera returns to normal. An instant change is used where
 * no transition should be seen, and also gets past the checks that skip an unchanged state. Rays,
 * effects and sounds taken for a battle are held by the view and given back or dropped on release.
 */
#include "battle/combat/AttackerBattleMapObject.h"
#include "battle/combat/BattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/audio/PlaySoundFader.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/ViewInterfaces.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/defences/BarrierViewController.h"
#include "visuals/defences/DevastatorViewController.h"
#include "visuals/defences/ScorcherViewController.h"
#include "visuals/effects/VfxInstantiateHelper.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

// These towers have only so many shots. The rules tell their views whether any are left.

// ---- The barrier

void BarrierViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    // A token left from an earlier use of this view could otherwise make a charged barrier look as
    // if it were reloading.
    _reloadTokenFromLogic.reset();
    OnChangeStateForCharge(/*charged=*/false, /*instant=*/true);
}

void BarrierViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    BuildingViewController::OnGUISetupImpl(logicMapObject);
    OnChangeStateForCharge(/*charged=*/true, /*instant=*/true);
    // In the interface the tower must move even while game time is slowed or stopped.
    // OnReleaseImpl undoes this, so that the next use follows game time again.
    UseUnscaledTime(ChargeTowerAnimatorVC, true);
}

void BarrierViewController::OnReleaseImpl() {
    UseUnscaledTime(ChargeTowerAnimatorVC, false);
    BuildingViewController::OnReleaseImpl();
}

void BarrierViewController::OnGameCameraSwitchCamera(CameraMode mode) {
    // The state is the same as before, so only the instant flag carries it past the check for
    // unchanged states.
    if (mode == CameraMode::Normal) ApplyChangeStateForCharge(_currentVisualState, /*instant=*/true);
}

void BarrierViewController::OnChangeStateForCharge(bool charged, bool instant) {
    _isChargedFromLogic = charged;
    // A cancelled token means that the reload is over. Charged with a live token gives RELOAD,
    // charged without one gives ENABLE, and uncharged gives DISABLE whatever the token says.
    const bool reloads = _reloadTokenFromLogic && !_reloadTokenFromLogic->IsCancelled();
    ApplyChangeStateForCharge(!charged  ? DISABLE_STATE_ANIMATION
                              : reloads ? RELOAD_STATE_ANIMATION
                                        : ENABLE_STATE_ANIMATION,
                              instant);
}

void BarrierViewController::ApplyChangeStateForCharge(int32_t animation, bool instant) {
    // A newer state replaces what was to follow the pulse; otherwise the old wait could act later
    // and overwrite it.
    _afterPulse.Cancel();
    // The new state is stored even as it is compared. After a cast the stored one is the pulse, so
    // any of the three lasting states counts as a change and is played.
    if (std::exchange(_currentVisualState, animation) == animation && !instant) return;
    // The sound marks the end of a reload, so it needs the step from RELOAD straight to ENABLE.
    // Going from DISABLE to ENABLE stays silent.
    if (std::exchange(_lastAnimationIndex, animation) == RELOAD_STATE_ANIMATION && animation == ENABLE_STATE_ANIMATION)
        PlaySoundMasterAudio(SOUND_RELOADED);
    PlayState(ChargeTowerAnimatorVC, animation, instant);
}

void BarrierViewController::OnStartPerkDeploy(bool in_isLastDeploy, CancellationToken in_reloadToken) {
    // After the last cast there is nothing to reload, so the token is dropped and the state after
    // the pulse is DISABLE. Otherwise it is RELOAD, or ENABLE if the token has ended by then.
    _reloadTokenFromLogic = in_isLastDeploy ? std::nullopt : std::optional(in_reloadToken);
    _isChargedFromLogic = !in_isLastDeploy;
    _currentVisualState = PULSE_ANIMATION;
    if (ChargeTowerAnimatorVC)
        After(PlayAndMeasure(ChargeTowerAnimatorVC, PULSE_ANIMATION), _afterPulse.Restart({LifetimeToken()}),
              Owned(this, [this] { OnChangeStateForCharge(_isChargedFromLogic, /*instant=*/false); }));
    // The cast's effects are bound to the map's token rather than to this view's lifetime. Without
    // a map they are left out, but the state change above still takes place.
    const std::optional<CancellationToken> map = VfxInstantiatePropertiesHolder::TryGetMapViewCancellationToken();
    if (!map) return;
    AntennaVfx.CreateVfxAsyncAndForget(*map);
    CorePulseVfx.CreateVfxAsyncAndForget(*map);
    const float reach = ParentLogicObj() ? ParentLogicObj()->GetMaxDiameter() : 12;
    ActivationRadiusVfx.CreateVfxAsyncAndForget(*map, [reach](Handle<SceneObject> ring) {
        // The ring is stretched over the ground only and keeps its height; with the fallback of 12
        // it becomes 12 by 1 by 12. The size is captured by value because the ring may arrive
        // later.
        ring->GetTransform().SetLocalScale({reach, 1, reach});
    });
}

// ---- The devastator

void DevastatorViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    const auto take = [this](const char* name) -> Handle<SceneObject> {
        const Handle<SceneObject> ray = ObjectsPool::instance().request_obj_instance(
            name, "1", GetTransform().Position(), {}, ObjectPrefabType::Effect);
        // Both rays are fetched ahead of time and kept switched off until an attack needs them.
        Switch(ray, false);
        return ray;
    };
    // Outside a battle no rays are taken, and both handles stay empty.
    if (IsBattleOnScreen()) {
        _shotRay = take(RAY_PREFAB_NAME);
        _markerRay = take(MARKER_RAY_PREFAB_NAME);
    }
    OnChangeStateForCharge(/*charged=*/false, /*instant=*/true);
}

void DevastatorViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    BuildingViewController::OnGUISetupImpl(logicMapObject);
    OnChangeStateForCharge(/*charged=*/true, /*instant=*/true);
    UseUnscaledTime(ChargeTowerAnimatorVC, true);
}

void DevastatorViewController::OnReleaseImpl() {
    BuildingViewController::OnReleaseImpl();
    const auto giveBack = [](Handle<SceneObject>& ray, const char* name) {
        // The name, version and kind must match those of the request in AfterInstantiateImpl. The
        // handle is emptied as the ray goes back, so another release can't return it twice.
        if (ray) ObjectsPool::instance().disable_obj(std::exchange(ray, {}).Get(), name, "1", ObjectPrefabType::Effect);
    };
    giveBack(_shotRay, RAY_PREFAB_NAME);
    giveBack(_markerRay, MARKER_RAY_PREFAB_NAME);
    UseUnscaledTime(ChargeTowerAnimatorVC, false);
}

void DevastatorViewController::OnInstantiateDamageEffectImpl() {
    // The ray may still be on from the last shot, so it is switched off and on to begin anew. The
    // marker ray, by contrast, simply stays on from the start of the attack to its stop.
    Restart(_shotRay);
}

void DevastatorViewController::StartAttackContinuousffectsImpl() {
    Switch(_markerRay, true);
}

void DevastatorViewController::StopAttackContinuousffectsImpl() {
    Switch(_markerRay, false);
}

void DevastatorViewController::OnGameCameraSwitchCamera(CameraMode mode) {
    if (mode == CameraMode::Normal) OnChangeStateForCharge(_isCharged, /*instant=*/true);
}

void DevastatorViewController::OnChangeActivationState(bool active, bool instant) {
    // Activation and charge play on separate animators, so neither change disturbs the other.
    PlayState(TowerAnimatorVC, active ? TO_ENABLE_STATE : TO_DISABLE_STATE, instant);
}

void DevastatorViewController::OnChangeStateForCharge(bool charged, bool instant) {
    _isCharged = charged;
    PlayState(ChargeTowerAnimatorVC, charged ? TO_CHARGE_STATE : TO_UNCHARGE_STATE, instant);
}

// ---- The scorcher

void ScorcherViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    _isChargedFromLogic = false;
    // Setting the look beforehand makes the next call see no change, so it shows a steady state
    // without a transition or a power sound.
    _looksPowered = GuiNow();
    ApplyChangeStateForCharge(_looksPowered, /*instant=*/true);
    // This must follow the call above, which stores an index of its own. The -1 keeps the first
    // power-on silent.
    _lastSkinAnimationIndex = -1;
    if (IsBattleOnScreen() && ChargeVfxPropHolder && OriginTr)
        HoldVfx(VfxOn(ChargeVfxPropHolder->Desc, OriginTr, *this), LifetimeToken(), _chargeVfxHolders,
                Owned(this, [this](Handle<SceneObject>) { StopCharging(); }));
    _chargeSoundFader.emplace().Setup(CHARGE_SOUND_GROUP_NAME, CHARGE_SOUND_FADE_OUT_TIME, LifetimeToken());
}

void ScorcherViewController::OnChangeStateForCharge(bool charged, bool instant) {
    _isChargedFromLogic = charged;
    ApplyChangeStateForCharge(charged, instant);
}

void ScorcherViewController::ApplyChangeStateForCharge(bool isPowered, bool instant) {
    const bool changes = std::exchange(_looksPowered, isPowered) != isPowered;
    // An unchanged look is skipped unless it is instant; an instant one goes on to replay the
    // steady state.
    if (!changes && !instant) return;
    _playbackAnimations.Cancel();
    // This asks for the charge from the rules, not the look, so a tower that is merely shown as
    // powered in the interface gets no idle clips. The loop is ended above and started afresh with
    // each change.
    if (_isChargedFromLogic && !IsBattleOnScreen())
        NowAndThen({DELAY_PLAYBACK_ANIMATION_MIN, DELAY_PLAYBACK_ANIMATION_MAX},
                   _playbackAnimations.Restart({LifetimeToken()}), Owned(this, [this] {
                       PlayMicroIdle(/*instantly=*/true);
                       // No extra wait is asked for, so the next random pause begins right after
                       // the clip is started.
                       return 0.0f;
                   }));
    if (!changes) return PlaySkinAnimation(isPowered ? ENABLE_STATE_ANIMATION : DISABLE_STATE_ANIMATION, instant);
    if (isPowered) {
        if (_lastSkinAnimationIndex != -1) PlaySoundMasterAudio(POWER_ON_SOUND_GROUP_NAME);
        return PlaySkinAnimation(TO_ENABLE_STATE_ANIMATION, instant);
    }
    PlaySoundMasterAudio(POWER_OFF_SOUND_GROUP_NAME);
    // Losing power also cancels a shot that is still waiting, and the barrel sinks back while the
    // power-off clip plays.
    StopCharging();
    LevelBarrel();
    PlaySkinAnimation(TO_DISABLE_STATE_ANIMATION, /*instantly=*/true);
}

void ScorcherViewController::PlaySkinAnimation(int32_t index, bool instantly) {
    // The index is remembered even when there is no animator, since later choices about sounds and
    // idle clips depend on it.
    PlayState(AnimatorVC, _lastSkinAnimationIndex = index, instantly);
}

void ScorcherViewController::PlayMicroIdle(bool instantly) {
    // The upper end of an integer range is left out, hence the + 1, which lets the second clip be
    // drawn too.
    PlaySkinAnimation(Random::Range(MICRO_IDLE_ANIMATION_INDEX_1, MICRO_IDLE_ANIMATION_INDEX_2 + 1), instantly);
}

void ScorcherViewController::StopCharging() {
    _waitAndShoot.Cancel();
    PlayStateOf(_chargeVfxHolders, CHARGE_HIDDEN_ANIMATION_INDEX, /*instantly=*/true);
}

void ScorcherViewController::LevelBarrel() {
    const Handle<Transform> barrel = ParentLogicObj() ? ParentLogicObj()->VerticalRotationTransformBasic() : nullptr;
    Ramp(ANIMATION_TIME_TO_DISABLE, _levelling.Restart({LifetimeToken()}), [barrel](float share) {
        // Each step starts from the rotation reached so far, so the barrel speeds up towards
        // level: shares of 0.25, 0.5, 0.75 and 1 take a tilt of 40 degrees to about 30, 15, 4 and
        // 0. The last share of 1 makes it exactly level.
        if (barrel) barrel->SetLocalRotation(Lerp(barrel->LocalRotation(), Quaternion(), share));
    }).Forget();
}

void ScorcherViewController::StartAttackRepeatableEffectsImpl() {
    if (_chargeSoundFader) _chargeSoundFader->PlayAtPosition(GetTransform().Position());
    PlaySkinAnimation(ATTACK_ANIMATION_INDEX, /*instantly=*/false);
    PlayStateOf(_chargeVfxHolders, CHARGE_WORK_ANIMATION_INDEX, /*instantly=*/true);
    // The charge clip runs first and the bullet leaves BULLET_FLY_TIME_MS before the next action,
    // so that it lands with it. If too little time is left, no bullet is fired. FireBullet tests
    // the target again at that moment.
    ShootBeforeNextAction(*this, BULLET_FLY_TIME_MS, _waitAndShoot.Restart({LifetimeToken()}), Owned(this, [this] {
        FireBullet(*this, "Scorcher-Projectile", OriginTr, /*withDirection=*/true);
    }));
}

void ScorcherViewController::OnTargetChangeImpl(AttackerBattleMapObject* attacker) {
    // A change from one target to another keeps the charge going; only a missing attacker or
    // target ends it.
    if (attacker && attacker->Target()) return;
    StopCharging();
    if (_chargeSoundFader && _chargeSoundFader->IsPlayingOrFading()) _chargeSoundFader->FadeOut();
    // A power-on or power-off clip that was played last must not be cut short by an idle clip.
    if (_lastSkinAnimationIndex != TO_ENABLE_STATE_ANIMATION && _lastSkinAnimationIndex != TO_DISABLE_STATE_ANIMATION)
        PlayMicroIdle(/*instantly=*/false);
}

void ScorcherViewController::OnGameCameraSwitchCamera(CameraMode mode) {
    if (mode == CameraMode::Normal) ApplyChangeStateForCharge(_looksPowered, /*instant=*/true);
}

void ScorcherViewController::OnDestroyImpl() {
    _playbackAnimations.Cancel();
    _levelling.Cancel();
    // The waiting shot is cancelled here as well, so none of the view's three timed runs goes on
    // after it is destroyed.
    StopCharging();
    _chargeSoundFader.reset();
    BuildingViewController::OnDestroyImpl();
}

void ScorcherViewController::OnReleaseImpl() {
    // The slot is emptied before the base class releases the view, so the next use starts without
    // an old charge effect.
    ClearVfx(_chargeVfxHolders);
    _chargeSoundFader.reset();
    BuildingViewController::OnReleaseImpl();
}

// One static tuple registers all three views during the program's static initialisation.
static const AllRegistered<BarrierViewController, DevastatorViewController, ScorcherViewController> registered;

} // namespace orvanta
