/*
 * Shared steps for view controllers: delayed and repeated actions, effect requests, animator
 * states and setters that tolerate missing parts. The timed steps are started and forgotten, so
 * the token is the caller's means of stopping them. For effects, VfxOn fills in parent and user,
 * KeptVfx and LooseVfx choose the options, and HoldVfx keeps the result in a slot.
 */
#include "visuals/controllers/ViewSteps.h"

#include "app/root/AppGlobalState.h"
#include "battle/ai/AIAction.h"
#include "battle/ai/GameObjectState.h"
#include "battle/objects/MapObject.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Animator.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/RenderCamera.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewTools.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

static Task<> RunAfter(float seconds, CancellationToken token, Callback<void()> action) {
    co_await WaitSeconds(seconds, token);
    // The token is checked again after the wait, so an action cancelled in the meantime does not
    // run.
    if (!token.IsCancelled()) action();
}

void After(float seconds, CancellationToken token, Callback<void()> action) {
    RunAfter(seconds, token, std::move(action)).Forget();
}

static Task<> RunEachFrame(CancellationToken token, Callback<void()> step, FramePhase phase) {
    for (; !token.IsCancelled(); co_await Frame::Next(token, phase)) step();
}

void EachFrame(CancellationToken token, Callback<void()> step, FramePhase phase) {
    RunEachFrame(token, std::move(step), phase).Forget();
}

void Recoil(std::vector<Handle<Transform>> parts, AnimationCurve curve, float seconds, CancellationToken token) {
    // Only z moves. At a share of 0.5 it takes the curve's value there, but at 1 it is exactly 0,
    // even if the curve ends elsewhere.
    Ramp(seconds, token, [parts = std::move(parts), curve = std::move(curve)](float share) {
        for (const Handle<Transform>& part : parts)
            if (part)
                SetPlace(part,
                         {part->LocalPosition().x, part->LocalPosition().y, share < 1 ? curve.Evaluate(share) : 0});
    }).Forget();
}

static Task<> RunNowAndThen(Vector2 pause, CancellationToken token, Callback<float()> action) {
    for (;; co_await Frame::Next(token)) {
        co_await WaitSeconds(RandomIn(pause), token);
        // The action returns its own length, which is waited out before the next pause: a length
        // of 2 and a pause of 3 put two starts about 5 seconds apart.
        co_await WaitSeconds(action(), token);
    }
}

void NowAndThen(Vector2 pause, CancellationToken token, Callback<float()> action) {
    RunNowAndThen(pause, token, std::move(action)).Forget();
}

bool ShootBeforeNextAction(const EffectsControllerBase& view, int32_t flyTimeMs, CancellationToken token,
                           Callback<void()> shoot) {
    const MapObject* shooter = view.ParentLogicObj();
    if (!shooter || !shooter->NextAction) return false;
    // In milliseconds: with the action due at 10000, now 9000 and a flight of 400, the shot leaves
    // after 600, or 0.6 seconds. At 0 or less nothing is scheduled, and false leaves the shot to
    // the caller.
    const int64_t wait = shooter->NextAction->At - (GameObjectState::Now() + flyTimeMs);
    if (wait > 0) After(float(wait) * 0.001f, token, std::move(shoot));
    return wait > 0;
}

VfxInstantiateProperties VfxOn(VfxInstantiateProperties desc, const Handle<Transform>& part, const Component& user) {
    desc.ParentTransform = part;
    desc.VfxUser = &user.GetSceneObject();
    return desc;
}

VfxInstantiateProperties KeptVfx(std::string name, const Handle<Transform>& part, const Component& user) {
    return VfxOn({.Name = std::move(name),
                  .LinkToParent = true,
                  .UseParentOrientation = true,
                  .UseParentScale = true,
                  .UseAutoDisable = false,
                  .ForceDelete = true},
                 part, user);
}

VfxInstantiateProperties LooseVfx(std::string name, const Handle<Transform>& part, const Component& user) {
    return VfxOn({.Name = std::move(name), .UseParentOrientation = true}, part, user);
}

void HoldVfx(const VfxInstantiateProperties& desc, CancellationToken token, Ref<VfxHolder>& slot,
             VfxCallback onCreated) {
    if (desc.Name.empty()) return;
    // The slot is captured by reference and filled when the effect arrives, so it must still exist
    // then. Until that moment it keeps the earlier effect.
    const auto hold = [&slot, onCreated](Ref<VfxHolder> holder) {
        ClearVfx(slot);
        slot = holder;
        onCreated(holder->ObjWptr);
    };
    desc.CreateVFXHolderAsync(token, hold).Forget();
}

int32_t PickAnother(int32_t least, int32_t most, int32_t& last) {
    // With 1 to 3 and last 2, a draw of 2 is thrown away and repeated. When least equals most
    // there is no other number, so the repeat is accepted.
    int32_t picked = Random::Range(least, most + 1);
    while (picked == last && least < most) picked = Random::Range(least, most + 1);
    return last = picked;
}

void PlayStateOf(const Ref<VfxHolder>& effect, int32_t index, bool instantly) {
    PlayState(PartOf<AnimatorViewController_OV_Wex>(effect), index, instantly);
}

float PlayAndMeasure(const Switcher& switcher, int32_t index) {
    PlayState(switcher, index);
    return switcher ? switcher->GetCurrentAnimationTimelenght() : 0;
}

void PlayOutOfTurn(EffectsControllerWithAnimator& view, int32_t index) {
    // A view may have changed the speed for its own states, so it goes back to 1 before this one
    // plays.
    if (view.AnimatorVC) view.AnimatorVC->SetSpeed(1);
    PlayState(view.AnimatorVC, index);
    view.ResetLastPlayedAnimationIndex();
}

void UseUnscaledTime(const Switcher& switcher, bool unscaled) {
    if (switcher && switcher->ChangeStateAnimator) switcher->ChangeStateAnimator->SetUnscaledTime(unscaled);
}

void SetScale(const Handle<Transform>& part, const Vector3& scale) {
    if (part) part->SetLocalScale(scale);
}

void SetPlace(const Handle<Transform>& part, const Vector3& localPosition) {
    if (part) part->SetLocalPosition(localPosition);
}

void SetTint(const Handle<Renderer>& renderer, const Color& color) {
    SetOnRenderer(renderer, ShaderPropertyIDHolder::TintColor(), color);
}

void SetEmission(const Handle<ParticleSystem>& system, bool enabled) {
    if (system) system->Emission().Enabled = enabled;
}

void PlaceAt(const Handle<SceneObject>& object, const Vector3& position, const Quaternion& rotation) {
    if (object) object->GetTransform().SetPositionAndRotation(position, rotation);
}

bool IsBattleOnScreen() {
    return StaticDependenciesHolder::AppGlobalState && StaticDependenciesHolder::AppGlobalState->BattleOrReplay();
}

bool IsInBattle(const EffectsControllerBase& view) {
    // Asks the view's own logic object, not the app state as IsBattleOnScreen does; a view without
    // one counts as outside battle.
    return view.ParentLogicObj() && view.ParentLogicObj()->IsBattleOrReplay();
}

// Interface views are seen by the render camera, others by the game's main camera. The result is
// null when that camera is missing, so callers must check.
const Transform* ViewerOf(const EffectsControllerBase& view) {
    const Camera* camera = nullptr;
    if (view.GuiNow() && Holder::RenderCamera) camera = Holder::RenderCamera->Camera();
    if (!view.GuiNow() && Holder::GameCamera) camera = Holder::GameCamera->MainCamera();
    return camera ? &camera->GetTransform() : nullptr;
}

} // namespace orvanta
