/*
 * Gives the views short calls for timed runs, bullets, effects, sounds and animator states. Most
 * of them test their handle, name or settings first and then pass the work on to a pool, a factory
 * or the engine, so a view can call them for parts that its model may lack. The effect calls that
 * take a token start their work and return at once; the result is reached only through the
 * callback, where there is one.
 */
#include "visuals/controllers/ViewTools.h"

#include "battle/combat/AttackerBattleMapObject.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/projectiles/BulletFactory.h"

namespace orvanta {

Wait WaitSeconds(float seconds, CancellationToken token) {
    // Zero or negative seconds become a condition that is already true, so callers get the same
    // kind of wait in both cases and the token still counts.
    return seconds > 0 ? Frame::Delay(seconds, TimeKind::Game, token) : Frame::Until([] { return true; }, token);
}

Task<> Ramp(float seconds, CancellationToken token, Callback<void(float)> step) {
    // A token that has already ended must not let even the first step run.
    token.ThrowIfCancelled();
    for (float share = 0;; co_await Frame::Next(token)) {
        // The step comes before the first wait and already counts the current frame. With 2
        // seconds and frames of 0.5 the shares are 0.25, 0.5, 0.75 and 1. The cap keeps a long
        // frame from passing 1, and a time of zero or less gives a single step with 1.
        share = seconds > 0 ? std::min(share + Time::Delta() / seconds, 1.0f) : 1;
        step(share);
        if (share >= 1) co_return;
    }
}

BattleMapObject* ShotTarget(const EffectsControllerBase& view) {
    BattleMapObject* target = view.Target();
    return target && target->CanBeTarget() ? target : nullptr;
}

void FireBullet(const EffectsControllerBase& view, std::string name, const Handle<Transform>& from,
                bool withDirection) {
    using Factory = BulletFactory;
    auto* shooter = As<AttackerBattleMapObject>(view.ParentObject());
    // Besides a shooter that can attack and a place to start from, the target must still be open
    // to attack at this moment. A delayed shot whose target has gone meanwhile therefore ends here
    // without a bullet.
    if (!shooter || !from || !ShotTarget(view)) return;
    Factory::CalculateLifetimeAndCreate(
        {.PrefabName = std::move(name),
         .CreationPositionSourceType = Factory::CREATION_POSITION_SOURCE::FROM_TRANSFORM_POSITION,
         .UseStartDirectionType =
             withDirection ? Factory::USE_START_DIRECTION::USE : Factory::USE_START_DIRECTION::DONT_USE,
         .CreationTr = from,
         .TargetSourceType = Factory::TARGET_SOURCE::LOGIC_OBJECT,
         .TargetLogicObj = view.Target()},
        *shooter);
}

void PooledEffect::Show() const {
    // An empty code means that no effect was set, so nothing is put into the queue.
    if (Code.empty()) return;
    ObjectsPool::instance().request_effect_instantiation({.code = Code,
                                                          .asset_version = "1",
                                                          .position = Position,
                                                          .rotation = Rotation,
                                                          .target_id = TargetId,
                                                          .ownerTransform = Follows,
                                                          .soundName = Sound,
                                                          .time_to_live_external = Seconds,
                                                          .prolong_existing_effect = Prolong,
                                                          .max_effects_same_id_external = MostOfOneTarget,
                                                          .cb = OnShown});
}

void MakeVfx(const VfxInstantiateProperties& desc, CancellationToken token, VfxCallback onCreated) {
    if (!desc.Name.empty()) desc.CreateVFXAsync(token, std::move(onCreated)).Forget();
}

void MakeVfxNow(const VfxInstantiateProperties& desc) {
    if (!desc.Name.empty()) desc.CreateVFX();
}

void MakeVfx(const VfxSettings& settings, const Handle<Transform>& parent, SceneObject* user, CancellationToken token,
             VfxCallback onCreated) {
    // The parent is needed as well as the settings, since this effect hangs on it. MakeVfxAt does
    // without one and places its effect in world space.
    if (settings && parent) settings->CreateVfxAsync(user, parent.Get(), token, std::move(onCreated)).Forget();
}

void MakeVfxAt(const VfxSettings& settings, const Vector3& position, const Quaternion& rotation,
               CancellationToken token) {
    if (settings) settings->CreateVfxAsync(position, rotation, Space::World, token).Forget();
}

void ClearVfx(Ref<VfxHolder>& holder) {
    // The slot is emptied before the old holder is handed over, so a second call finds nothing to
    // clear twice.
    VfxInstantiateHelper::ClearLinkedVfxWithNullCheck(std::exchange(holder, nullptr));
}

void PlayState(const Handle<AnimatorViewController_OV_Wex>& animator, int32_t index, bool instantly) {
    if (animator) animator->SetSpecialState(index, instantly);
}

void PlaySoundAt(std::string_view name, const Vector3& position) {
    if (!name.empty()) MasterAudioHelper::Play3DSound(name, position);
}

void EnableRenderers(std::span<const Handle<Renderer>> renderers, bool enabled) {
    for (const Handle<Renderer>& renderer : renderers)
        if (renderer) renderer->SetEnabled(enabled);
}

void EmitAt(const Handle<ParticleSystem>& system, const Vector3& position) {
    if (system) system->Emit({.Position = position}, 1);
}

void TurnToRest(const Handle<Transform>& part) {
    if (part) part->SetLocalRotation({});
}

void Restart(const Handle<SceneObject>& object) {
    // Switching off first matters for an object that is already on, as switching on alone would
    // change nothing. The object ends switched on, whatever it was before.
    Switch(object, false);
    Switch(object, true);
}

Transform* ModelRootOf(const EffectsControllerWithAnimator& view) {
    // The parent of the main body takes precedence. The animator controller's own transform serves
    // only views without a body, and with neither the result is null, so callers must test it.
    if (view.MainBody) return view.MainBody->GetTransform().Parent();
    return view.AnimatorVC ? &view.AnimatorVC->GetTransform() : nullptr;
}

Animator* AnimatorOf(const EffectsControllerWithAnimator& view) {
    return view.AnimatorVC ? view.AnimatorVC->ChangeStateAnimator.Get() : nullptr;
}

float AnimatorFloat(const EffectsControllerWithAnimator& view, int32_t parameter) {
    const Animator* animator = AnimatorOf(view);
    // The parameter is looked up before it is read, because models may have different animators. A
    // missing controller, animator or parameter gives 0, which can't be told from a real 0.
    return animator && animator->HasParameter(parameter) ? animator->Float(parameter) : 0;
}

} // namespace orvanta
