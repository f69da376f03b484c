/*
 * Animates the raven's rage, its attacks and its death. The rage and death flags together pick the
 * animation of the wings, and the rage flag also picks the colour of each attack. An attack runs
 * as a coroutine that waits, draws the muzzle, flies the shot and ends in a hit. Death cancels the
 * attacks and lowers two transforms of the logic object, which release must put back because the
 * view has only borrowed them.
 */
#include "visuals/machines/RavenViewController.h"

#include "battle/combat/BattleMapObject.h"
#include "visuals/animation/Billboards.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

static const Registered<RavenViewController> registered;

// From its start to its hit an attack takes 0.53 + 0.47 = 1 second.
static constexpr float ShotDelay = 0.53f, ShotFlight = 0.47f, Downfall = 1, GuiPeriod = 6; // seconds

RavenViewController::~RavenViewController() = default;

void RavenViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    UnitViewControllerBase::AfterInstantiateImpl(parentLogicObject);
    m_isTransformationStateNow = _isDeath = _attackTriger = false;
    const MapObject* raven = ParentLogicObj();
    _objectTransform = raven ? raven->ObjectTransform() : nullptr;
    _basicTransform = raven ? raven->BasicTransform() : nullptr;
    // Saved before any fall can change it, so that release has a position to go back to.
    if (_basicTransform) _saveBasicTransformLocalPos = _basicTransform->LocalPosition();
}

void RavenViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    UnitViewControllerBase::OnGUISetupImpl(logicMapObject);
    if (auto* facing = BlinkObj ? BlinkObj->GetComponent<LookAtTransform>() : nullptr) facing->SetGuiMode(true);
}

void RavenViewController::OnReleaseImpl() {
    // The tasks are cancelled before the positions are restored, or a fall still running could
    // lower the transforms again.
    _attackTask.Cancel();
    _destroyTask.Cancel();
    if (_objectTransform) _objectTransform->SetLocalPosition({});
    if (_basicTransform) _basicTransform->SetLocalPosition(_saveBasicTransformLocalPos);
    UnitViewControllerBase::OnReleaseImpl();
}

void RavenViewController::OnFrame() {
    // Outside the GUI the first test ends the condition, so the timer does not advance there.
    if (!GuiNow() || (m_currentStateTime += Time::UnscaledDelta()) <= GuiPeriod) return;
    // The remainder is kept, so the rhythm does not drift: 6.25 becomes 0.25, not 0.
    m_currentStateTime = std::fmod(m_currentStateTime, GuiPeriod);
    SetTransformationState(!m_isTransformationStateNow);
}

void RavenViewController::UpdateWings() {
    // Death adds 2 and rage adds 1: 0 is calm, 1 raging, 2 dead, 3 dead in a rage.
    PlayState(WingsAnimatorVC, (_isDeath ? 2 : 0) + (m_isTransformationStateNow ? 1 : 0));
}

void RavenViewController::SetTransformationState(bool enable) {
    // Death is tested first, so a dead raven keeps the flag it died with. Asking for the present
    // state again returns here, without a second sound.
    if (_isDeath || std::exchange(m_isTransformationStateNow, enable) == enable) return;
    UpdateWings();
    PlaySoundMasterAudio(enable ? "raven_rage_on" : "raven_rage_off");
    if (!enable) return;
    Switch(BlinkObj, true);
    m_rageAttackCounter = 0;
}

void RavenViewController::OnBlinkAnimationComplite() {
    Switch(BlinkObj, false);
}

int32_t RavenViewController::GetAnimationIndexByState(STANDART_ANIMATION_STATE_ENUM state) {
    // Attacks alternate: the first finds the flag false, sets it and takes the base's index; the
    // second finds it true, clears it and goes left. A state that is no attack clears the flag, so
    // the next attack counts as a first one.
    if (std::exchange(_attackTriger, IsAttack(state) && !_attackTriger) && IsAttack(state)) return IndexAttackLeft;
    if (state == STANDART_ANIMATION_STATE_ENUM::DEATH_FEAR) {
        _isDeath = true;
        UpdateWings();
    }
    return UnitViewControllerBase::GetAnimationIndexByState(state);
}

void RavenViewController::StartAttackRepeatableEffectsImpl() {
    // Both colours are required, because the choice is made only after the delay, when the rage
    // may have changed.
    if (!Target() || !StartShootTransform || !ShotVfxPropHolder_Blue || !ShotVfxPropHolder_Red) return;
    // An attack that starts while another is in flight takes the token in use, since a restart
    // would take the slot from the earlier one.
    if (!_attackTask.IsRunning()) _attackToken = _attackTask.Restart({LifetimeToken()});
    AttackTask(_attackToken).Forget();
}

Task<> RavenViewController::AttackTask(CancellationToken token) {
    co_await WaitSeconds(ShotDelay, token);
    const Handle<BattleMapObject> target = Target();
    if (!target || target->IsDestroyed()) co_return;
    // Read once, so that muzzle, shot and hit have one colour even if the rage changes during the
    // flight.
    const bool rages = m_isTransformationStateNow;
    const Vector3 start = StartShootTransform->Position();
    Vector3 end = target->DamagePointWorldPos();
    // Calm attacks are not counted. The voice comes with the third, sixth and ninth attack of a
    // rage.
    if (rages && ++m_rageAttackCounter % 3 == 0) PlaySoundMasterAudio("raven_attack_voice");

    MakeVfx(
        rages ? MuzzleVfxPropHolder_Red : MuzzleVfxPropHolder_Blue, StartShootTransform, &GetSceneObject(), token,
        [look = LookRotation(end - start)](Handle<SceneObject> muzzle) { muzzle->GetTransform().SetRotation(look); });
    // The callback shares ownership, so the place it writes to is still there if the coroutine has
    // already ended.
    const auto shot = std::make_shared<Handle<SceneObject>>(); // It may come when the flight has begun.
    MakeVfx(rages ? ShotVfxPropHolder_Red : ShotVfxPropHolder_Blue, StartShootTransform, &GetSceneObject(), token,
            [shot](Handle<SceneObject> made) { *shot = made; });
    // The start is fixed while the end follows the target. Once the target is destroyed, the shot
    // flies on to the last point known.
    co_await Ramp(ShotFlight, token, [&](float share) {
        if (target && !target->IsDestroyed()) end = target->DamagePointWorldPos();
        if (*shot) (*shot)->GetTransform().SetPositionAndRotation(Lerp(start, end, share), LookRotation(end - start));
    });

    if (*shot) PlayState((*shot)->GetComponent<AnimatorViewController_OV_Wex>(), 1);
    // The hit takes the lifetime token, so cancelling the attacks does not reach it.
    MakeVfxAt(rages ? HitVfxPropHolder_Red : HitVfxPropHolder_Blue, end, LookRotation(end - start), LifetimeToken());
}

void RavenViewController::OnDestroyImpl() { // It dies without the units' sound.
    _isDeath = true;
    UpdateWings();
    _attackTask.Cancel();
    if (_objectTransform && _basicTransform) DestroyTaskCts(_destroyTask.Restart({LifetimeToken()})).Forget();
}

Task<> RavenViewController::DestroyTaskCts(CancellationToken token) {
    const Vector3 object = _objectTransform->LocalPosition(), basic = _basicTransform->LocalPosition();
    co_await Ramp(Downfall, token, [&](float share) {
        // Each step is reckoned from the height at the start of the fall: from 4, a share of 0.25
        // gives 3 and a share of 1 gives 0.
        _objectTransform->SetLocalPosition(AtHeight(object, object.y * (1 - share)));
        _basicTransform->SetLocalPosition(AtHeight(basic, basic.y * (1 - share)));
    });
    // The heading is kept and the tilt about the other two axes is removed, so it ends level.
    _basicTransform->SetLocalEuler({0, _basicTransform->LocalEuler().y, 0});
}

} // namespace orvanta
