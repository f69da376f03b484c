/*
 * Shows and hides what an attacker displays: effects requested from the pool, nodes on the model
 * that are switched on and off, and a wreck that sinks. A damage effect passes through
 * InstantiateDamageEffectAnyway, which settles its place and owner, then InstantiateDamageEffect,
 * which settles name, rotation and sound, and ends in ShowEffect. Attack nodes come from the
 * ground and air infos: continuous ones follow the attack state, repeated ones are restarted with
 * each attack. The methods for the current state branch on the state the object is in when they
 * are called.
 */
#include "battle/combat/AttackerBattleMapObject.h"

#include "battle/ai/BattleStates.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "render/pools/EffectInstantiateQueue.h"
#include "render/pools/ObjectsPool.h"
#include "visuals/controllers/AttackInfoContainer.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"

namespace orvanta {

void AttackerBattleMapObject::ShowEffect(const Effect& effect) {
    // A replay checker shows no effects, so the OnShown callback is not passed on there either.
    if (PlatformHelper::IsReplayChecker) return;
    ObjectsPool::instance().request_effect_instantiation({.code = effect.Code,
                                                          .asset_version = effect.Version,
                                                          .position = effect.Position,
                                                          .rotation = effect.Rotation,
                                                          .target_id = effect.TargetId,
                                                          .ownerTransform = effect.Follows,
                                                          .soundName = effect.Sound,
                                                          .time_to_live_external = effect.Seconds,
                                                          .prolong_existing_effect = effect.Prolong,
                                                          .cb = effect.OnShown});
}

void AttackerBattleMapObject::InstantiateDamageEffect(Vector3 targetPos, int32_t id, Transform* ownerTransform,
                                                      float time_to_live_external, bool prolongEffect,
                                                      std::string_view effectName) {
    // The controller is told even when no effect name is found and nothing is shown below.
    EffectsControllerBaseHelper::OnInstantiateDamageEffect(EffectsController.Get());
    const std::string own = DamageEffectName();
    // A name given by the caller takes the place of the attack's own, so only the lack of both
    // ends the call.
    if (effectName.empty() && own.empty()) return;
    ShowEffect({.Code = effectName.empty() ? own : std::string(effectName),
                .Position = targetPos,
                .Rotation = GetDamageEffectRotation(targetPos),
                .TargetId = id,
                .Follows = ownerTransform,
                .Sound = Format(TwoParsDots, own, "explosion"),
                .Seconds = time_to_live_external,
                .Prolong = prolongEffect});
}

void AttackerBattleMapObject::InstantiateDamageEffectAnyway(bool useInPos, Vector3 inPos, Transform* targetTransform,
                                                            bool prolongEffect) {
    // A splash cell takes precedence over the given position unless useInPos is set.
    Vector3 position = !useInPos && splashCoord.Inited ? splashCoord.ToVector3_XZ() : inPos;
    const BattleMapObject* target = TargetAsBattleMapObject();
    Transform* owner = targetTransform;
    Transform* point = TargetDamagePoint();
    if (ClosestSplashCoord()) {
        // The effect belongs to a cell here, so it must not move along with a target.
        owner = nullptr;
    } else if (!targetTransform && point) {
        // A hit on the target itself is shown at its damage point. A splash elsewhere keeps its
        // cell, and takes only the height from a flying target so that the effect appears in the
        // air.
        if (SplashRadius() == 0 || SplashCoordToTarget()) {
            position = point->Position();
        } else if (target->IsFlying()) {
            position.y = point->Position().y;
        }
        // Without a splash the effect follows the target; a splash stays where it went off.
        if (SplashRadius() == 0) owner = point;
    }
    // Comes last because it overrides the height and owner chosen above, except for flying
    // targets.
    if (FireOnGround() && !(target && target->IsFlying())) {
        position.y = 0;
        owner = nullptr;
    }
    // The effect carries the id of the target, or of the attacker if there is no battle target.
    InstantiateDamageEffect(position, (target ? target : this)->GetAISortId(), owner, 0, prolongEffect);
}

void AttackerBattleMapObject::DamageEffectOnAttack() {
    if (!GameObject() && !_currentSetAttackInfo) return; // Only a model names an effect.
    // An attack with bullets shows no damage effect from here, and neither does one whose effect
    // belongs to entering the attack.
    if (NumberOfBullets() == 0 && !DamageEffectOnEnterAttack()) InstantiateDamageEffectAnyway();
}

Quaternion AttackerBattleMapObject::GetDamageEffectRotation(Vector3 in_targetPos) const {
    if (LockAnyRotationDamage()) return {};
    Vector3 way = in_targetPos - Position().ToVector3_XZ();
    // Dropping the height keeps the effect level when the target is higher or lower than the
    // attacker.
    if (LockVerticalRotationDamage()) way.y = 0;
    // A target on the attacker's own spot gives no direction to look in, so the default rotation
    // is used.
    return IsNearlyZero(way) ? Quaternion() : LookRotation(way);
}

void AttackerBattleMapObject::ApplyAttackEveryAttackEffect() {
    if (!IsGeneralAttackState()) return;
    EffectsControllerBaseHelper::StopAttackRepeatableEffects(EffectsController.Get());
    EffectsControllerBaseHelper::StartAttackRepeatableEffects(EffectsController.Get());
    const Transforms nodes = AttackTransformsEveryAttack();
    if (!ActivateAttackTransformsSeparated()) {
        for (const Handle<Transform>& node : nodes) {
            // Switching a node off first makes its effect start afresh; one that is still on would
            // otherwise just carry on.
            DisableTransform(node.Get());
            EnableTransform(node.Get());
        }
    } else if (_lastActivatedIndex < std::ssize(nodes)) {
        // Every bullet takes the next node, so an attack with two bullets restarts two of them.
        for (int32_t i = 0; i < NumberOfBullets(); ++i) RestartAttackEffect();
    }
}

// The nodes light up in turn, and each goes out one attack later.
void AttackerBattleMapObject::RestartAttackEffect() {
    const Transforms nodes = AttackTransformsEveryAttack();
    const auto count = static_cast<int32_t>(nodes.size());
    // With no nodes the method ends here, before the modulo by their count.
    if (_lastActivatedIndex >= count) return;
    // The node lit NumberOfBullets steps earlier goes out. With 4 nodes, index 2 and one bullet
    // that is node 1; with two bullets it is node 0. If the bullets are a multiple of the nodes,
    // it is the same node, which is switched off and on again.
    DisableTransform(nodes[(_lastActivatedIndex + count - NumberOfBullets() % count) % count].Get());
    EnableTransform(nodes[_lastActivatedIndex].Get());
    _lastActivatedIndex = (_lastActivatedIndex + 1) % count;
}

void AttackerBattleMapObject::DisableRepeatableEffects() {
    if (IsGeneralAttackState()) DisableAttackEveryAttackEffects();
}

void AttackerBattleMapObject::DisableAttackEveryAttackEffects() {
    EffectsControllerBaseHelper::StopAttackRepeatableEffects(EffectsController.Get());
    // Both infos are cleared, not just the current one, since the attack may have changed between
    // ground and air after the nodes were lit.
    if (_airAttackInfo) DisableArrayOfTransforms(_airAttackInfo->AttackTransformsEveryAttack);
    if (_groundAttackInfo) DisableArrayOfTransforms(_groundAttackInfo->AttackTransformsEveryAttack);
}

void AttackerBattleMapObject::DisableAttackContinuousEffects() {
    EffectsControllerBaseHelper::StopAttackContinuousffects(EffectsController.Get());
    // Again both infos, because the nodes that are lit may belong to the one no longer in use.
    if (_airAttackInfo) DisableArrayOfTransforms(_airAttackInfo->AttackTransformsContinuous);
    if (_groundAttackInfo) DisableArrayOfTransforms(_groundAttackInfo->AttackTransformsContinuous);
}

void AttackerBattleMapObject::EnableArrayOfTransforms(Transforms transforms) {
    for (const Handle<Transform>& node : transforms) EnableTransform(node.Get());
}

void AttackerBattleMapObject::DisableArrayOfTransforms(Transforms transforms) {
    for (const Handle<Transform>& node : transforms) DisableTransform(node.Get());
}

void AttackerBattleMapObject::EnableCurrentStateEffects() {
    // Freeze nodes are looked after in every state, so this comes before the split by state.
    EnableFreezeTransformsIfNeeded();
    if (!ObjStateIs<AttackState>()) return EnableEffectsOutsideAttack();
    EnableArrayOfTransforms(AttackTransformsContinuous());
    EffectsControllerBaseHelper::StartAttackContinuousffects(EffectsController.Get());
}

void AttackerBattleMapObject::EnableEffectsOutsideAttack() {
    if (ObjStateIs<DeadState>()) {
        // Forget lets the effect run on by itself; the state change does not wait for it.
        ApplyDestroyEffect().Forget();
    } else if (ObjStateIs<SelfDestroyState>()) {
        ApplySelfDestroyEffect().Forget();
    } else if (ObjStateIs<ActivationState>()) {
        EnableWorkingTransforms();
    }
}

// Only the attack and activation states have something to switch off here; effects of death and
// self destruction are left to run.
void AttackerBattleMapObject::DisableCurrentStateEffects() {
    if (ObjStateIs<AttackState>()) {
        DisableAttackContinuousEffects();
    } else if (ObjStateIs<ActivationState>()) {
        DisableWorkingTransforms();
    }
}

// Minus one means there is no marker, and CreateGroundEffect then shows nothing.
int32_t AttackerBattleMapObject::MarkerOnGroundEffectCode() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->MarkerOnGroundEffectCode() : -1;
}

int32_t AttackerBattleMapObject::MarkerOnGroundEffectVersion() const {
    return GOPropertiesCommon() ? GOPropertiesCommon()->MarkerOnGroundEffectVersion() : -1;
}

bool AttackerBattleMapObject::GroundEffectOnActivation() const {
    return GOPropertiesCommon() && GOPropertiesCommon()->GroundEffectOnActivation();
}

void AttackerBattleMapObject::CreateGroundEffect() {
    if (MarkerOnGroundEffectCode() == -1 || !splashCoord.Inited) return;
    // A bomb whose splash is on its own cell puts the marker at its exact position instead of at
    // the point of the cell.
    const bool underBomb = GetObjectType() == MapObjectType::Bomb && splashCoord == Position();
    ShowEffect({.Code = std::to_string(MarkerOnGroundEffectCode()),
                .Version = std::to_string(MarkerOnGroundEffectVersion()),
                .Position = underBomb ? GetFixedPosition() : splashCoord.ToVector3_XZ(),
                .TargetId = GetAISortId(),
                .OnShown = {this, &AttackerBattleMapObject::SetRadiusToGroundEffect}});
}

void AttackerBattleMapObject::MoveModel() {
    BattleMapObject::MoveModel();
    LiftDownDestroy();
}

void AttackerBattleMapObject::LiftDownDestroy() {
    // Ends the sinking once its time is over. Both times start equal at zero, which lets the first
    // call through to read the duration.
    if (!CanLiftDownDestroy() || _destroyDownTime > _destroyAnimationTime) return;
    // The wreck of an ordinary destruction is preferred to that of a self destruction.
    SceneObject* wreck = (_destroyEffect.Instance ? _destroyEffect : _selfDestroyEffect).Instance.Get();
    if (!wreck) return;
    // Zero means not read yet. The duration is taken from the wreck once, or set to 0.2 if the
    // wreck names none.
    if (_destroyAnimationTime == 0) {
        const auto* look = wreck->GetComponent<ObjectPropertiesCommon>();
        _destroyAnimationTime = look && look->DestroyLiftingDownTime() != 0 ? look->DestroyLiftingDownTime() : 0.2f;
    }
    Vector3 position = wreck->GetTransform().Position();
    // The starting height is kept, because the position read here already includes the earlier
    // steps.
    if (_destroyHeight == 0) _destroyHeight = position.y;
    // Sinks evenly from the starting height to zero: from 2, with 0.05 of 0.2 passed, the wreck is
    // at 2 - 2 * 0.25 = 1.5.
    position.y = _destroyHeight - _destroyHeight * (_destroyDownTime / _destroyAnimationTime);
    wreck->GetTransform().SetPosition(position);
    // Time is added after the move, so the first step leaves the wreck at its starting height.
    _destroyDownTime += Time::SmoothDelta();
}

} // namespace orvanta
