/*
 * Shows the effects of an object's death or self-destruction and loads them ahead of time.
 * EnableCurrentStateEffects starts the coroutine that fits the current state; the ordinary ones
 * try asset codes from specific to general through LoadWreck until one yields an instance. Each
 * Wreck holds its code, instance and a Loading flag, which blocks a second start and makes
 * IsAnimationPlaying report true. _destroyActiveTill is the deadline until which a dead object
 * counts as animating. The prewarm methods walk similar codes but request templates, not placed
 * instances.
 */
#include "battle/combat/BattleMapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/units/Unit.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/motion/Animation.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "render/managers/UniversalDamageMgr.h"
#include "render/pools/ObjectPrefabType.h"
#include "render/pools/ObjectsPool.h"
#include "sync/queue/SyncQueue.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/destruction/SpecialDestroy.h"

namespace orvanta {

namespace {

// Effects use the default asset version, while PrewarmOwnDestroyEffects requests the model itself
// with GetAssetVersion().
const std::string Version(GlobalConstants::DEFAULT_ASSET_VERSION);

} // namespace

// For code 1205 of class 12, a moving unit yields 1205 plus suffix, 1205, 12 plus suffix, and 12.
// Otherwise the suffix is empty, so UnitMovingStateCode stays empty and both class codes are
// equal. A zerg postfix goes between number and suffix.
BattleMapObject::DestroyEffectCodes BattleMapObject::GetDestroyEffectCodes(bool forPrewarm) const {
    const std::string zerg(UniversalDamageMgr::IsZergTower(Code()) ? ZergPostFix : "");
    // At death the previous state decides, as the current one is already the dead state.
    // Prewarming cannot know how the unit will die, so it assumes movement.
    const bool moving = GetObjectType() == MapObjectType::Unit && (forPrewarm || As<MovingState>(PreviousState()));
    const std::string suffix(moving ? GlobalConstants::MOVING_DESTROY_EFFECT_SUFFIX : "");
    DestroyEffectCodes codes{.DefaultCode = std::to_string(Code()) + zerg,
                             .CodeByClassId = std::to_string(ClassId()) + zerg};
    codes.CodeByClassIdWithSuffix = codes.CodeByClassId + suffix;
    if (moving) codes.UnitMovingStateCode = codes.DefaultCode + suffix;
    return codes;
}

void BattleMapObject::EnableCurrentStateEffects() {
    EnableFreezeTransformsIfNeeded();
    if (ObjStateIs<DeadState>()) {
        // Forget detaches the coroutine: this method returns without waiting for the effect to
        // load.
        ApplyDestroyEffect().Forget();
    } else if (ObjStateIs<SelfDestroyState>()) {
        ApplySelfDestroyEffect().Forget();
    } else {
        DisableFreezeTransformsIfNeeded();
    }
}

// False means that the object has gone meanwhile.
Task<bool> BattleMapObject::LoadWreck(Wreck& wreck, std::string code, Vector3 position, Quaternion rotation,
                                      ObjectPrefabType type) {
    wreck.Code = code;
    wreck.Loading = true;
    try {
        wreck.Instance = co_await ObjectsPool::instance().request_obj_instance_async(code, Version, position, rotation,
                                                                                     type, MapObjectDestroyToken);
    } catch (const CancelledError&) {
    } catch (...) {
        // A failed load is only logged. Instance stays as it was, so the caller can go on to its
        // next code.
        zoLog::Error(std::current_exception());
    }
    wreck.Loading = false;
    if (!MapObjectDestroyToken.IsCancelled()) co_return true;
    // ReturnWreck may have emptied Code while the load was suspended. It is restored so that a
    // late instance goes back to the pool under the name it was requested with.
    wreck.Code = code;
    ReturnWreck(wreck, type);
    co_return false;
}

void BattleMapObject::ReturnWreck(Wreck& wreck, ObjectPrefabType type) {
    // The pool needs the code and type of the request, so Code is cleared only after the instance
    // is handed back. An empty wreck passes through unharmed.
    if (wreck.Instance)
        ObjectsPool::instance().disable_obj(wreck.Instance.Get(), wreck.Code, Version, type, /*forceDelete=*/true);
    wreck.Code.clear();
    wreck.Instance = {};
}

Task<> BattleMapObject::ApplyDestroyEffect() {
    if (PlatformHelper::IsReplayChecker) co_return;
    if (IsPerformSpecialDestroy()) co_return PerformSpecialDestroy().Forget();
    // A second start during a load is dropped, as both would write to the same wreck.
    if (_destroyEffect.Loading) co_return;
    Vector3 position = GetFixedPosition();
    // A unit dies wherever it stands, so its live transform is preferred over the computed
    // position; other objects use their fixed one.
    if (GetObjectType() == MapObjectType::Unit)
        position = ObjectTransform() ? ObjectTransform()->Position() : AsUnit(this)->GetPositionWithOffset();
    const Transform* turned = RotationTransformBasic() ? RotationTransformBasic() : RotationTransform();
    Quaternion rotation = turned ? turned->Rotation() : Quaternion();
    // Drops a flier's tilt, leaving only the turn about the vertical axis.
    if (IsFlying()) rotation.x = rotation.z = 0;

    const DestroyEffectCodes codes = GetDestroyEffectCodes(/*forPrewarm=*/false);
    // Most specific first. For a unit that was not moving, the first entry is empty and gets
    // skipped, and the class code is listed once because both forms are equal.
    Names wanted{codes.UnitMovingStateCode, codes.DefaultCode, codes.CodeByClassIdWithSuffix};
    if (codes.CodeByClassId != codes.CodeByClassIdWithSuffix) wanted.push_back(codes.CodeByClassId);
    for (const std::string& code : wanted) {
        if (!co_await CreateDestroyEffectOrFalseOnCancelled(code, position, rotation)) co_return;
    }
    // Components are disabled only once an effect is there, so an object without one keeps its own
    // look.
    if (_destroyEffect.Instance) DisableAllComponents();
}

Task<bool> BattleMapObject::CreateDestroyEffectOrFalseOnCancelled(std::string code, Vector3 position,
                                                                  Quaternion rotation) {
    // Once an instance exists, the remaining codes of the loop finish at once without a load.
    if (_destroyEffect.Instance || code.empty()) return Task<bool>::Done(true);
    return LoadWreck(_destroyEffect, std::move(code), position, rotation, ObjectPrefabType::DestroyEffect);
}

Task<> BattleMapObject::ApplySelfDestroyEffect() {
    if (PlatformHelper::IsReplayChecker || _selfDestroyEffect.Loading) co_return;
    // The object's own code comes first; its class is the fallback.
    const std::array codes{Code(), ClassId()};
    for (const int32_t code : codes) {
        if (!co_await LoadWreck(_selfDestroyEffect, std::to_string(code), GetFixedPosition(), {},
                                ObjectPrefabType::SelfDestroyEffect))
            co_return;
        if (_selfDestroyEffect.Instance) co_return DisableAllComponents();
    }
}

bool BattleMapObject::IsPerformSpecialDestroy() const {
    // Any deadline already set selects the special path too, including one that OnEnterDeadState
    // derived from the cooldown.
    return _destroyActiveTill > 0 || _forcedSpecialDestroy || ViewPart<SpecialDestroy>();
}

Task<> BattleMapObject::PerformSpecialDestroy() {
    if (PlatformHelper::IsReplayChecker || _specialDestroyEffect.Loading || !GameObject()) co_return;
    const auto* special = ViewPart<SpecialDestroy>();
    if (!special)
        co_return zoLog::Warn(this, Format("BattleMapObj {0} -> specialDestroy == null", GameObject()->Name()));
    if (!co_await LoadWreck(_specialDestroyEffect, special->SpecialDestroyCode, GetFixedPosition(), {},
                            ObjectPrefabType::DestroyEffect))
        co_return;
    const Handle<SceneObject>& effect = _specialDestroyEffect.Instance;
    auto* controller = effect ? effect->GetComponent<UniversalDestroyController>() : nullptr;
    if (!controller) co_return;
    // Replaces an earlier deadline outright, while the state hooks only ever extend it.
    _destroyActiveTill = GameObjectState::Now() + controller->DestroyTimeInMS;
    ClearUniversalDamageController();
    // Checked again because the game object may have gone while the load was suspended.
    if (GameObject()) controller->Link(GameObject());
}

void BattleMapObject::ClearDestroyEffect() {
    ReturnWreck(_destroyEffect, ObjectPrefabType::DestroyEffect);
}

void BattleMapObject::ClearSelfDestroyEffect() {
    ReturnWreck(_selfDestroyEffect, ObjectPrefabType::SelfDestroyEffect);
}

void BattleMapObject::ClearSpecialDestroyEffect() {
    const Handle<SceneObject>& effect = _specialDestroyEffect.Instance;
    // The component has to be looked up before ReturnWreck lets go of the instance.
    if (effect && effect->GetComponent<UniversalDestroyController>()) ClearUniversalDamageController();
    ReturnWreck(_specialDestroyEffect, ObjectPrefabType::DestroyEffect);
}

void BattleMapObject::ClearDestroy() {
    MapObject::ClearDestroy();
    ClearDestroyEffect();
    ClearSelfDestroyEffect();
    ClearSpecialDestroyEffect();
}

void BattleMapObject::Clear() {
    ReleaseDmgHPBubble();
    ClearUniversalDamageController();
    ReleaseHpProgresBbl();
    MapObject::Clear();
}

int64_t BattleMapObject::DestroyCooldownMs() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->DestroyCooldownMs() : 0;
}

int64_t BattleMapObject::SelfDestroyCooldownMs() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->SelfDestroyCooldownMs() : 0;
}

// With LastActionAt at 5000 and a cooldown of 1500 the deadline becomes 6500, unless a later one
// is set. A cooldown below 1 leaves it alone, and IsAnimationPlaying then relies on the effect's
// own animation.
void BattleMapObject::OnEnterDeadState() {
    if (const int64_t stay = DestroyCooldownMs(); stay >= 1)
        _destroyActiveTill = std::max(_destroyActiveTill, LastActionAt + stay);
}

void BattleMapObject::OnEnterSelfDestroyState() {
    if (const int64_t stay = SelfDestroyCooldownMs(); stay >= 1)
        _destroyActiveTill = std::max(_destroyActiveTill, LastActionAt + stay);
}

bool BattleMapObject::IsAnimationPlaying() const {
    // A load in flight counts as playing, so the object is not reported finished before its effect
    // has appeared.
    if (_destroyEffect.Loading || _selfDestroyEffect.Loading || _specialDestroyEffect.Loading) return true;
    if (ObjStateIs<DeadState, SelfDestroyState>()) {
        // A deadline outranks the animations: once it has passed the answer is false, even if a
        // clip still runs.
        if (_destroyActiveTill > 0) return StaticDependenciesHolder::SyncQueue->ServerTime() < _destroyActiveTill;
        if (_destroyEffect.Instance || _selfDestroyEffect.Instance) return CheckDeadAndSelfDestroyStatesAnimation();
    }
    // Reached outside the two death states, or in them with neither a deadline nor an ordinary
    // effect.
    const Animation* animation = AnimationItem() ? AnimationItem() : BasicAnimationItem();
    return animation && animation->IsPlaying();
}

bool BattleMapObject::CheckDeadAndSelfDestroyStatesAnimation() const {
    if (!ObjStateIs<DeadState, SelfDestroyState>()) return false;
    const Handle<SceneObject>& effect = (ObjStateIs<DeadState>() ? _destroyEffect : _selfDestroyEffect).Instance;
    if (!effect) return false;
    // Cached once found; an effect without an Animation is searched again on each call.
    if (!_destroyAnimationItem) _destroyAnimationItem = effect->GetComponent<Animation>();
    return _destroyAnimationItem && _destroyAnimationItem->IsPlaying();
}

bool BattleMapObject::NeedClearAfterDeath() const {
    return !Feature::LeaveUnitsBodies();
}

// True means that the search is over: the template exists, or the object has gone.
Task<bool> BattleMapObject::PrewarmEffect(std::string code, ObjectPrefabType type) {
    // Copied so that the check after the await does not have to read the object, which may be gone
    // by then.
    const CancellationToken token = MapObjectDestroyToken;
    if (token.IsCancelled()) co_return true;
    const Handle<SceneObject> loaded = co_await ObjectsPool::instance().request_obj_async(code, Version, type, token);
    co_return loaded || token.IsCancelled();
}

Task<> BattleMapObject::PrewarmSelfDestroyEffects() {
    if (PlatformHelper::IsReplayChecker) co_return;
    // The class template is requested only when the object has none under its own code.
    if (co_await PrewarmEffect(std::to_string(Code()), ObjectPrefabType::SelfDestroyEffect)) co_return;
    co_await PrewarmEffect(std::to_string(ClassId()), ObjectPrefabType::SelfDestroyEffect);
}

Task<> BattleMapObject::PrewarmDestroyEffects() {
    if (PlatformHelper::IsReplayChecker) co_return;
    try {
        co_await PrewarmSelfDestroyEffects();
        // The self-destroy step returns normally on cancellation too, so the token is asked again
        // before more loading starts.
        if (!MapObjectDestroyToken.IsCancelled()) co_await PrewarmOwnDestroyEffects();
    } catch (const CancelledError&) {
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("PrewarmDestroyEffects => code: {0}, error: {1}", Code(), error.what()));
    }
}

Task<> BattleMapObject::PrewarmOwnDestroyEffects() {
    // The model is loaded to see whether it carries a SpecialDestroy, in which case the ordinary
    // effects are not prewarmed.
    const Handle<SceneObject> model = co_await ObjectsPool::instance().request_obj_async(
        FindPrefabCode(/*buildingProcessPrefab=*/false), GetAssetVersion(), GetPrefabType(), MapObjectDestroyToken);
    const auto* special = model ? model->GetComponent<SpecialDestroy>() : nullptr;
    if (special && !special->SpecialDestroyCode.empty()) {
        co_await PrewarmEffect(special->SpecialDestroyCode, ObjectPrefabType::DestroyEffect);
        co_return;
    }
    const DestroyEffectCodes codes = GetDestroyEffectCodes(/*forPrewarm=*/true);
    // A hit here does not end the search: the unit may also die standing still, and then needs one
    // of the codes below.
    if (!codes.UnitMovingStateCode.empty())
        co_await PrewarmEffect(codes.UnitMovingStateCode, ObjectPrefabType::DestroyEffect);
    if (co_await PrewarmEffect(codes.DefaultCode, ObjectPrefabType::DestroyEffect)) co_return;
    if (co_await PrewarmEffect(codes.CodeByClassIdWithSuffix, ObjectPrefabType::DestroyEffect)) co_return;
    // Equal for anything but a unit, where this request would repeat the one before.
    if (codes.CodeByClassId != codes.CodeByClassIdWithSuffix)
        co_await PrewarmEffect(codes.CodeByClassId, ObjectPrefabType::DestroyEffect);
}

} // namespace orvanta
