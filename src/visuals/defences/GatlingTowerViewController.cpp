/*
 * Runs the gatling tower's effects as cancellable tasks. In a battle or replay each muzzle gets a
 * flash that is hidden at first; an attack shows the flashes and spins the barrels, and its end
 * hides them and sets the barrels straight. Damage makes a spark on the target's near side, and a
 * change of target starts a ground mark that follows that target until it is replaced. Release and
 * destruction both go through ClearEffects, which ends the three kinds of task before the base
 * class goes on.
 */
#include "visuals/defences/GatlingTowerViewController.h"

#include "app/root/AppGlobalState.h"
#include "battle/combat/BattleMapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/AnimatorViewController_OV_Wex.h"
#include "visuals/effects/VfxInstantiatePropertiesHolder.h"

namespace orvanta {

static const Registered<GatlingTowerViewController> registered;

GatlingTowerViewController::~GatlingTowerViewController() = default;

// An empty handle or an effect without this animator is passed over, so callers need no check of
// their own.
static void Animate(const Handle<SceneObject>& effect, int32_t animation) {
    if (auto* animator = effect ? effect->GetComponent<AnimatorViewController_OV_Wex>() : nullptr)
        animator->SetSpecialState(animation, /*instantly=*/false);
}

void GatlingTowerViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    if (StaticDependenciesHolder::AppGlobalState && StaticDependenciesHolder::AppGlobalState->BattleOrReplay())
        CreateMuzzleVfx();
}

void GatlingTowerViewController::OnReleaseImpl() {
    ClearEffects();
    BuildingViewController::OnReleaseImpl();
}

void GatlingTowerViewController::OnDestroyImpl() {
    ClearEffects();
    BuildingViewController::OnDestroyImpl();
}

void GatlingTowerViewController::ClearEffects() {
    ClearShotTaskVfx();
    ClearMuzzleInstantiateVfx();
    // The field is emptied as well as cancelled, because MarkGround makes a new source only when
    // it finds none. A cancelled one left here would stop later marks too.
    std::exchange(_hitGroundTaskCts, {}).Cancel();
}

// Works on a copy, so the shared settings stay as they are while a caller such as CreateMuzzleVfx
// sets its own parent.
VfxInstantiateProperties GatlingTowerViewController::Own(const VfxInstantiatePropertiesHolder& effect) const {
    VfxInstantiateProperties desc = effect.Desc;
    desc.VfxUser = &GetSceneObject();
    return desc;
}

// ---- Barrels

void GatlingTowerViewController::CreateMuzzleVfx() {
    ClearMuzzleInstantiateVfx();
    if (!MuzzleVfxPropHolder) return;
    const CancellationToken token = _muzzles.Restart({LifetimeToken()});
    VfxInstantiateProperties desc = Own(*MuzzleVfxPropHolder);
    for (const Handle<Transform>& muzzle : ShotTransforms) {
        desc.ParentTransform = muzzle;
        // The list fills as the effects arrive, so its order need not match ShotTransforms.
        desc.CreateVFXHolderAsync(token, Owned(this,
                                               [this](Ref<VfxHolder> holder) {
                                                   Animate(_muzzleVfxListHolders.emplace_back(holder)->ObjWptr,
                                                           MUZZLE_HIDDEN_ANIMATION_INDEX);
                                               }))
            .Forget();
    }
}

void GatlingTowerViewController::ClearMuzzleInstantiateVfx() {
    // Loads under way are cancelled before the list is emptied, or a late one could add a holder
    // that nobody clears.
    _muzzles.Cancel();
    for (const Ref<VfxHolder>& holder : std::exchange(_muzzleVfxListHolders, {}))
        VfxInstantiateHelper::ClearLinkedVfx(*holder);
}

void GatlingTowerViewController::SetMuzzles(int32_t animation) {
    for (const Ref<VfxHolder>& holder : _muzzleVfxListHolders) Animate(holder->ObjWptr, animation);
}

void GatlingTowerViewController::StartAttackContinuousffectsImpl() {
    ClearShotTaskVfx();
    SetMuzzles(MUZZLE_WORK_ANIMATION_INDEX);
    // The spin ends with the view's life or its destruction, whichever comes first. The muzzle
    // flashes are tied to the life alone.
    Spin(_spin.Restart({LifetimeToken(), DestroyToken()})).Forget();
}

Task<> GatlingTowerViewController::Spin(CancellationToken token) {
    for (float angle = 0;; co_await Frame::Next(token)) {
        // At 720 degrees a second a frame of 0.02 s adds 14.4 degrees. Repeat wraps the sum, so
        // 355 becomes 9.4 and the angle stays small however long the attack lasts.
        angle = Maths::Repeat(angle + Time::Delta() * GUN_ROTATION_SPEED, 360);
        // Neighbours spin against each other.
        float turn = -angle;
        // The sign flips before each use: at 90 degrees the barrels get 90, -90, 90. An empty
        // handle does not flip it.
        for (const Handle<Transform>& barrel : GunTransforms)
            if (barrel) barrel->SetLocalRotation(AngleAxis(turn = -turn, {0, 0, 1}));
    }
}

void GatlingTowerViewController::ClearShotTaskVfx() {
    // The spin has to stop first, or its next frame would turn the barrels away from rest again.
    _spin.Cancel();
    for (const Handle<Transform>& barrel : GunTransforms)
        if (barrel) barrel->SetLocalRotation({});
    SetMuzzles(MUZZLE_HIDDEN_ANIMATION_INDEX);
}

// ---- At the target

void GatlingTowerViewController::OnInstantiateDamageEffectImpl() {
    // The sound shares this limit with the spark. Of hits at 10.0, 10.4 and 11.0 seconds, the
    // second is dropped.
    if (!HitVfxPropHolder || Time::Real() - _lastDamageEffectTime < DamageEffectCooldown) return;
    _lastDamageEffectTime = Time::Real();
    PlaySoundMasterAudio(ATTACK_SOUND_NAME, /*asGUI=*/false);
    Own(*HitVfxPropHolder)
        .CreateVFXAsync(LifetimeToken(),
                        Owned(this, [this](Handle<SceneObject> hit) { PlaceHit(hit->GetTransform()); }))
        .Forget();
}

void GatlingTowerViewController::PlaceHit(Transform& hit) const {
    // The spark loads asynchronously, so the target may have gone by now.
    if (!Target()) return;
    const Transform* muzzle =
        ShotTransforms.empty() ? nullptr : ShotTransforms[Random::Range(0, int32_t(ShotTransforms.size()))].Get();
    const Vector3 from = (muzzle ? *muzzle : GetTransform()).Position();
    const auto [middle, radius] = Target()->GetDamagePointData();
    // Gives the point of the target's sphere that faces the muzzle: from 0 to a middle 10 away
    // with radius 2, the spark sits at 8.
    hit.SetPosition(middle - Normalized(middle - from) * radius);
    hit.LookAt(from);
}

// Each change of target starts a run of its own. An older run is not cancelled by it but sees that
// its target is no longer Target(), and hides its mark while the new one appears.
Task<> GatlingTowerViewController::MarkGround() {
    const Handle<BattleMapObject> target = Target();
    if (!target || !HitGroundVfxPropHolder) co_return;
    if (!_hitGroundTaskCts) _hitGroundTaskCts = CancellationSource::Create({LifetimeToken()});
    const CancellationToken token = _hitGroundTaskCts.Token();
    const Ref<VfxHolder> mark = co_await Own(*HitGroundVfxPropHolder).CreateVFXHolderAsync(token);
    if (!mark) co_return;
    // The target may have changed while the mark was loading; then the mark is cleared without
    // being shown.
    if (mark->ObjWptr && target && target == Target()) {
        Animate(mark->ObjWptr, HIT_GROUND_WORK_ANIMATION_INDEX);
        co_await FollowOnGround(mark->ObjWptr, target, token).Quietly();
        Animate(mark->ObjWptr, HIT_GROUND_HIDDEN_ANIMATION_INDEX);
        co_await Frame::Delay(HIT_GROUND_HIDDEN_ANIMATION_TIME, TimeKind::Game, token).Quietly();
    }
    VfxInstantiateHelper::ClearLinkedVfx(*mark);
}

Task<> GatlingTowerViewController::FollowOnGround(Handle<SceneObject> mark, Handle<BattleMapObject> target,
                                                  CancellationToken token) {
    // The target's place is read once for each leg of half a second, so the mark trails a moving
    // target. A leg that has begun is finished even if the target changes meanwhile.
    for (Vector3 from = target->Position().ToVector3_XZ(); mark && target && target == Target();
         co_await Frame::Next(token)) {
        const Vector3 to = target->Position().ToVector3_XZ();
        for (float elapsed = 0; mark && elapsed < HIT_GROUND_MOVE_ANIMATION_TIME; co_await Frame::Next(token)) {
            const Vector3 place = Lerp(from, to, elapsed / HIT_GROUND_MOVE_ANIMATION_TIME);
            mark->GetTransform().SetPosition(place);
            // A zero direction gives no rotation, so a mark exactly at the tower's position keeps
            // its old one.
            if (place != GetTransform().Position())
                mark->GetTransform().SetRotation(LookRotation(place - GetTransform().Position()));
            elapsed += Time::SmoothDelta();
        }
        // The last step falls short of the goal: with frames of 0.125 s the shares are 0, 0.25,
        // 0.5 and 0.75. Starting the next leg from the real place avoids a jump.
        if (mark) from = mark->GetTransform().Position();
    }
}

} // namespace orvanta
