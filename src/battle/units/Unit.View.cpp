/*
 * Creates, places, turns and releases the scene object that shows a unit. The view is made at once
 * or, under a debug switch, by a coroutine that takes a pooled instance when there is one and
 * loads it otherwise. The offsets within the cell are chosen before the model is placed, because
 * placing it adds them to the cell centre and the height of the ground. Turning goes through one
 * instant rotation, which an attacking unit points at its target whatever place the caller asked
 * for.
 */
#include "battle/units/Unit.h"

#include "app/root/AppGlobalState.h"
#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/ai/BattleStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/paths/UnitPath.h"
#include "config/GlobalConstants.h"
#include "core/log/LogSecrets.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/ClassInfo.h"
#include "engine/base/text/Format.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/managers/ShadowRenderPSMgr.h"
#include "render/managers/UnitDeathEffectMgr.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/QualityManager.h"
#include "views/battle/IDeployEffectUserHelper.h"
#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/controllers/ObjectPropertiesCommon.h"
#include "visuals/controllers/ViewInterfaces.h"

namespace orvanta {

bool Unit::PhysicsIsOn() {
    return StaticDependenciesHolder::QualityManager && StaticDependenciesHolder::QualityManager->PhysicsEnabled;
}

std::string Unit::FindPrefabCode(bool buildingProcessPrefab) const {
    return OverridePrefabCode.empty() ? std::to_string(Code()) : OverridePrefabCode;
}

MapObject::Names Unit::GetPrewarmLabels() const {
    Names labels = AttackerBattleMapObject::GetPrewarmLabels();
    AddName(labels, FindPrefabCode(/*buildingProcessPrefab=*/false));
    return labels;
}

std::vector<UnitParams> Unit::GetChildrenParams() const {
    std::vector<UnitParams> children = AttackerBattleMapObject::GetChildrenParams();
    AddChild(children, FindSummonedUnitsCode());
    return children;
}

void Unit::CreateView(Int2 position, bool instantiateInPosition, Callback<void()> shown) {
    // Only the asynchronous branch uses the callback. After the other one the caller has to do
    // that work itself, as Deploy does.
    if (DebugTool::EnableAsyncInstantiateUnits) return CreateViewAsync(position, std::move(shown)).Forget();
    InstantiateUnit(position, instantiateInPosition);
    SyncModelPositionWithGivenPositionOnce(position, /*force=*/false);
}

Task<> Unit::CreateViewAsync(Int2 position, Callback<void()> shown) {
    co_await SetupUnitView(position, MapObjectToken);
    // SetupUnitView returns normally when its load is cancelled, so this check is what keeps the
    // callback from running without a view.
    MapObjectToken.ThrowIfCancelled();
    // A deployed unit may have moved during the wait, so its present cell is used and not the one
    // requested.
    SyncModelPositionWithGivenPositionOnce(_isDeployed ? Position() : position, /*force=*/false);
    shown();
}

Task<> Unit::SetupUnitView(Int2 position, CancellationToken cancellationToken) {
    UpdatePositionOffset(/*deploy=*/true);
    if (!ShouldInstantiate()) co_return;
    _instanceCode = FindPrefabCode(/*buildingProcessPrefab=*/false);
    const Vector3 point = position.ToVector3_XZ();
    if (ObjectsPool::check_obj_instance(_instanceCode, GetAssetVersion(), GetPrefabType())) {
        SetGameObject(
            ObjectsPool::instance().request_obj_instance(_instanceCode, GetAssetVersion(), point, {}, GetPrefabType()));
    } else {
        CancellationSource load;
        if (!CreateLinkedCtsToGameObjectCts(cancellationToken, load)) co_return;
        const Handle<SceneObject> view = co_await LoadUnitView(point, load.Token());
        // A load cancelled during the wait ends here, before the result can be attached to the
        // unit.
        if (load.IsCancelled()) co_return;
        ReleaseCts(load);
        SetGameObject(view.Get());
    }
    EnableTransform(ObjectTransform());
    if (!GameObject()) co_return;
    AfterInstantiate();
    CheckShadowImpl();
    DefaultLayer = GameObject()->Layer();
}

Task<Handle<SceneObject>> Unit::LoadUnitView(Vector3 point, CancellationToken token) {
    // Capturing by reference holds across the waits, since point and token are by-value parameters
    // kept in the coroutine frame.
    const auto request = [&](std::string path) {
        return ObjectsPool::instance().request_obj_instance_async(_instanceCode, GetAssetVersion(), point, {},
                                                                  GetPrefabType(), token, {},
                                                                  /*ignoreObjectsTakenStats=*/false, std::move(path));
    };
    const std::string name = ObjectsPool::UpdateCodeForType(_instanceCode, GetAssetVersion(), GetPrefabType());
    if (const std::string mapped = StaticDependenciesHolder::ResourcesManager->MapPath(name); mapped != name) {
        const Handle<SceneObject> view = co_await request(mapped);
        // An empty result falls through to the second attempt, which fetches the labels first and
        // passes no path. Cancellation returns even an empty view, so that attempt is skipped.
        if (view || token.IsCancelled()) co_return view;
    }
    zoLog::Debug(this,
                 Format(StartingToLoadUnitAddressablesFormat, Code(), _instanceCode, ClassInfo::Of(*this).Name()));
    const Names labels{std::to_string(Code()), Format(GlobalConstants::CommonFormat, ClassId())};
    co_await StaticDependenciesHolder::ResourcesManager->CatalogPrewarmLabelsAsync(
        labels, PrewarmDataHolder::CurrentMapState(), token);
    co_return co_await request({});
}

void Unit::AfterInstantiate() {
    AttackerBattleMapObject::AfterInstantiate();
    CheckLvlRimColor();
}

void Unit::ResetGameObjectItems() {
    AttackerBattleMapObject::ResetGameObjectItems();
    InitUnitMovementAlgorithm();
}

void Unit::ReleaseGameObject(bool immediate, bool forceDelete) {
    ReleaseHpProgresBbl();
    if (ShadowRenderPSMgr::Initialized) ShadowRenderPSMgr::instance().UnregisterShadow(this, /*in_smoothly=*/false);
    // This is the id that OnDestroyed hands to the death effect manager; the unit is taken out of
    // the effect before the base class releases the object.
    if (UnitDeathEffectMgr::Initialized && DeathEffectId)
        UnitDeathEffectMgr::instance().ClearUnitFromDeathEffect(*DeathEffectId);
    AttackerBattleMapObject::ReleaseGameObject(immediate, forceDelete);
}

void Unit::EnableCurrentStateEffects() {
    if (!IsGeneralAttackState()) return EnableEffectsOutsideAttack();
    NotifyTargetChange();
    EffectsControllerBaseHelper::StartAttackContinuousffects(EffectsController.Get());
    EnableArrayOfTransforms(AttackTransformsContinuous());
}

// The effects to stop are chosen by the state at the time of the call, so this has to run before
// the state changes, or the wrong set would be switched off.
void Unit::DisableCurrentStateEffects() {
    if (IsGeneralAttackState()) return DisableAttackContinuousEffects();
    AttackerBattleMapObject::DisableCurrentStateEffects();
}

void Unit::MakeDeployVFX() {
    if (PlatformHelper::IsReplayChecker) return;
    if (auto* view = As<IDeployEffectUser>(EffectsController.Get())) return view->MakeDeployVFX(GetDeployPositionVec());
    IDeployEffectUserHelper::MakeFallbackDeployVfx(GetDeployPositionVec(), MapObjectToken);
}

void Unit::SetupHPBubble() {
    if (!CanAutoremoveHitpointBubbleOnTimeout()) CreateAndInitHpProgressBblWithAlwaysShow();
}

int32_t Unit::UnitSize() const {
    // Zero marks the size as not yet read. Once cached, a changed property is not seen until
    // _unitSize is zero again.
    if (_unitSize == 0) _unitSize = GetBuffedProperty("unit_size", 1);
    return _unitSize;
}

// Without the pushing of the crowd, units share a cell by their numbers.
void Unit::UpdatePositionOffset(bool deploy) {
    if ((PhysicsIsOn() && !deploy) || IsPerk() || IsHero()) return;
    // With physics on, only a deploy gets this far and the shift is random: a draw of 0.2 gives
    // -0.3. It goes into _visualPositionOffset, whereas the shift by number goes into
    // _positionOffset, which the placing code adds.
    if (PhysicsIsOn()) {
        _visualPositionOffset.x = Random::Unit() - 0.5f;
        _visualPositionOffset.z = Random::Unit() - 0.5f;
    } else {
        _positionOffset = PlaceByNumber(GlobalConstants::PositionsWithinCell);
    }
    // This has to follow the assignment above, which replaces the whole vector and would wipe out
    // the stacking height.
    if (IsFlying() && SupportVerticalStacking())
        _positionOffset.y = PlaceByNumber(GlobalConstants::PositionsWithinCellHeight).y;
}

Vector3 Unit::GetPositionWithOffsetByPosition(Int2 position) const {
    return GetDestinationWithPointHeight(position, position.ToVector3_XZ()) + _positionOffset;
}

Vector3 Unit::GetNextPositionWithOffsetGeneral(Int2 nextPos) const {
    if (nextPos.Inited) return GetPositionWithOffsetByPosition(nextPos);
    zoLog::Error(this, Format("Next point is not inited. Unit code {0} UID {1} Opponent UID {2}", Code(),
                              LogSecrets::Hinted(StaticDependenciesHolder::UserInfo->uniqueIdentifier()),
                              LogSecrets::Hinted(LibModel->OpponentUid)));
    return GetPositionWithOffset();
}

Vector3 Unit::GetDestinationWithPointHeight(Int2 destination, Vector3 point) const {
    // Without a map the point comes back unchanged, and a flying unit is treated that way on
    // purpose of the null. On the ground, a wall cell lifts only units that walk on top of walls;
    // those that pass through them stay at 0.
    const UnitPath* map = IsFlying() ? nullptr : AppGlobalState->BuilderOrVisit() ? GeneralPathMap() : OwnPathMap();
    if (!map) return point;
    const MapObjectType type = map->GetPointType(destination);
    if (type == MapObjectType::Wall && WallsAreWalkable())
        point.y = MoveThroughtWalls() ? 0 : GlobalConstants::WALL_HEIGHT;
    if (type == MapObjectType::Heroplace) point.y = 0.3f;
    return point;
}

void Unit::SyncModelPositionWithGivenPositionOnce(Int2 position, bool force) {
    Transform* body = ObjectTransform();
    // Force overrides only the flag that ignores effects and animation. A position that is not set
    // or a missing model still ends the call.
    if (!position.Inited || !body || (_ignoreEffectsAndAnimationLogic && !force)) return;
    const Vector3 centre = position.ToVector3_XZ(), aside{_positionOffset.x, 0, _positionOffset.z};
    GameObject()->GetTransform().SetPosition(centre + aside);
    _yVector = body->LocalPosition();
    // The height goes to the model's local position, while the scene object took only the sideways
    // shift. As aside has a y of 0, the call returns the bare ground height: an offset of 0.5 on a
    // Heroplace cell gives 0.8.
    _yVector.y = _positionOffset.y + GetDestinationWithPointHeight(position, aside).y;
    body->SetLocalPosition(_yVector);
    // The logic position keeps the cell centre without the sideways shift, but with the height of
    // the model.
    _logicPosition = {centre.x, _yVector.y, centre.z};
}

void Unit::SetSummonerTransformParams() {
    if (!Summoner) return;
    const TransformParams pose = Summoner->GetTransformParams();
    pose.SetGameObjectTransformParams(GameObject() ? &GameObject()->GetTransform() : nullptr);
    pose.SetObjectTransformParams(ObjectTransform());
    pose.SetBasicTransformParams(BasicTransform());
    pose.SetRotationTransformParams(RotationTransform());
    pose.SetRotationTransformBasicParams(RotationTransformBasic());
    if (const Unit* summoner = AsUnit(Summoner.Get())) _visualPositionOffset = summoner->_visualPositionOffset;
}

void Unit::InitUnitMovementAlgorithm() {
    auto* movement = As<LinearRotationMovementAlgorithm>(Function.get());
    if (!movement) return;
    if (IsFlying()) movement->UseRollRotation = true;
    const ObjectPropertiesCommon* look = GOPropertiesCommon();
    // Roll is already switched on for a flying unit by now; only its strength and the turning time
    // need the properties of the view.
    if (!look) return;
    if (IsFlying()) movement->RollAmplitudeCoeff = look->FlyingRollAmpCoeff();
    movement->Rotation180Time = look->Rotation180Time();
}

void Unit::TurnSmoothly(bool fromCurrentRotation) {
    using enum LinearRotationMovementAlgorithm::Modes;
    if (auto* movement = As<LinearRotationMovementAlgorithm>(Function.get()))
        movement->SetMode(fromCurrentRotation ? SmoothFromCurrentRotation : Smooth);
}

void Unit::UnitCheckMovementRotation() {
    if (Function) Function->Reset();
}

void Unit::RotateModelInstant(Vector3 in_targetPos) {
    if (!RotationTransformBasic()) return;
    const Vector3 way = in_targetPos - GetPositionWithOffset();
    // A point at the unit's own place gives no direction to normalise, so the unit keeps its
    // present yaw.
    if (!IsNearlyZero(way)) SetYawNodes(LookRotation(Normalized(way)));
}

void Unit::RotateModelWithTargetCheck(Vector3 instantPos) {
    RotateModelInstant(ObjStateIs<AttackState>() && TargetAsBattleMapObject() ? TargetDamagePosition() : instantPos);
}

void Unit::RandomRotate() {
    // The same height goes into the model's position and the point it looks at, so the random turn
    // does not tilt the line of sight.
    const Vector3 height{0, GetPositionWithOffset().y, 0};
    if (ObjectTransform()) ObjectTransform()->SetLocalPosition(height);
    RotateModelWithTargetCheck(Int2::GetRandomPosOnRange(Position(), 10).ToVector3_XZ() + height);
}

Vector3 Unit::GetRotateTo() {
    Vector3 point = TargetDamagePosition();
    const Unit* other = AsUnit(Target());
    // A ground unit aims at height 0. A flying one matches the height of a flying opponent's
    // transform, and otherwise keeps the height of the damage position.
    if (!IsFlying()) {
        point.y = 0;
    } else if (other && other->IsFlying() && other->BasicTransform()) {
        point.y = other->BasicTransform()->Position().y;
    }
    return point;
}

} // namespace orvanta
