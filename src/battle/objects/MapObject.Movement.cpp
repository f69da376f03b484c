/*
 * Moves the model of a map object in two ways. MoveModel follows the planned action: the movement
 * function gives a position and a turn, and the position is split between the root (x and z) and
 * the model inside it (height). On a base, MoveXZ and MoveY ease the same two transforms towards
 * the stored destinations until each has arrived. Lifting and putting down only set a height and
 * start the effects around it; MoveY does the travelling, and OnMoveYCompleted tidies up after a
 * landing.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BattleStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MovementAlgorithms.h"
#include "battle/units/Unit.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "render/managers/PlateRenderMgr.h"
#include "render/pools/MasterAudioHelper.h"
#include "visuals/buildings/BackplatePlatformViewController.h"

namespace orvanta {

using namespace objects;

constexpr float DraggedHeight = 4, HiddenHeight = 100;
constexpr float LiftEffectsTimeout = 0.5f; // seconds; what has not appeared by then is given up

static void SetHeight(Transform& part, float height) {
    const Vector3 position = part.Position();
    part.SetPosition({position.x, height, position.z});
}

void MapObject::RenderModel() {
    if (_ignoreEffectsAndAnimationLogic) return;
    // Units leave one by one.
    const GameObjectState* state = ObjState();
    // Drawn afresh on each call until it hits, so objects in the same state start at different
    // moments; the flag then keeps the effect to one. typeid accepts this state alone, not one
    // derived from it.
    if (!_retreatEffectInstantiated && state && typeid(*state) == typeid(ReadyToRetreatState) &&
        Random::Range(0, 10) == 0) {
        _retreatEffectInstantiated = true;
        InstatiateRetreatEffect();
    }
    MoveModel();
    if (CheckAnimationAllowed && (!NextAction || NextAction->CheckAnimations)) CheckAnimation();
    if (!AppGlobalState->BuilderOrVisit()) return;
    const MapObjectType type = GetObjectType();
    if (type == MapObjectType::Wall ||
        (type != MapObjectType::Unit && !IsOneOf(ClassId(), ClassIds::Ship, ClassIds::BrokenShip)))
        MoveModelBuilderScene();
}

// Following the planned action

void MapObject::MoveModel() {
    if (!_isDestroyed && NextAction && Function && ObjectTransform())
        MoveModelInternal(NextAction->At, NextAction->UseRotateTo, NextAction->RotateTo);
}

void MapObject::MoveModelInternal(int64_t at, bool useRotateTo, Vector3 rotateTo) {
    if (!Function || !ObjectTransform()) return;
    // A flier aims at its own height, so that it turns without tipping.
    if (!useRotateTo)
        rotateTo = {};
    else if (IsFlying())
        rotateTo.y = ObjectTransform()->LocalPosition().y;
    // While ShouldUpdatePosition() says no, the end time stays this far ahead of now on each call
    // instead of running out. A forced time still goes before it.
    if (ConfigConstants::unit_dmg_return_time > 0 && !ShouldUpdatePosition())
        at = GameObjectState::Now() + ConfigConstants::unit_dmg_return_time;

    const Transform* basic = _rotationTransformBasicNotNull ? RotationTransformBasic() : nullptr;
    VectorQuaternionPair result = Function->Calculate(_nextAtForced.value_or(at), RealDestination(), _logicPosition,
                                                      basic ? basic->Rotation() : Quaternion(), useRotateTo, rotateTo);
    // Kept without the visual offset, since the next call starts from it. Otherwise the offset
    // would be added again each time and the object would drift away.
    _logicPosition = result.Vector;
    if (!IsFlying() && AsUnit(this)) { // It stays upright on the ground.
        _visualPositionOffset.y = 0;
        result.Quaternion.x = result.Quaternion.z = 0;
    }
    result.Vector += _visualPositionOffset;
    UpdateGameObjectPosition(result);
    UpdateGameObjectRotation(result, rotateTo, basic != nullptr);
}

void MapObject::UpdateGameObjectPosition(const VectorQuaternionPair& result) {
    // A position that fails this test is dropped and the model stays where it was; only the test
    // server logs it.
    if (!ValidatePosition(result.Vector)) {
        if (Feature::TestServer())
            zoLog::Error(this,
                         Format("Attempt to set no valid position, code: {0}, position: {1}", _code, result.Vector));
        return;
    }
    Transform* model = ObjectTransform();
    if (!model) return;
    Transform& root = GameObject()->GetTransform();
    // The root keeps its own height, and the model's height is set relative to it.
    _xzVector = {result.Vector.x, root.Position().y, result.Vector.z};
    root.SetPosition(_xzVector);
    _yVector.y = result.Vector.y;
    model->SetLocalPosition(_yVector);
}

void MapObject::UpdateGameObjectRotation(const VectorQuaternionPair& result, Vector3 rotateTo,
                                         bool rotationTransformBasicExist) {
    if (rotationTransformBasicExist && RotationTransformBasic())
        RotationTransformBasic()->SetRotation(result.Quaternion);
    if (_rotationTransformNotNull && RotationTransform()) RotationTransform()->SetRotation(result.Quaternion);

    Transform *basic = VerticalRotationTransformBasic(), *detailed = VerticalRotationTransform();
    if (!basic && !detailed) return;
    if (IsGeneralMovingState()) rotateTo = {};
    const Quaternion pitch = GetRotationForVerticalTransforms(rotateTo - (basic ? basic : detailed)->Position());
    if (detailed) detailed->SetLocalRotation(pitch);
    if (basic) basic->SetLocalRotation(pitch);
}

Quaternion MapObject::GetRotationForVerticalTransforms(const Vector3& direction) const {
    const Quaternion look = LookRotation(direction);
    // Just the tilt about the x axis is kept; the sideways turn is left to the transforms that
    // take the whole rotation.
    return {look.x, 0, 0, look.w};
}

// Easing to its place on a base

void MapObject::MoveModelBuilderScene() {
    MoveXZ();
    MoveY();
}

void MapObject::MoveXZ() {
    if (!_destinationXZUpdated) return;
    Transform* root = GameObject() ? &GameObject()->GetTransform() : nullptr;
    // Without a root the object counts as already there, and the flag is cleared.
    const Vector3 from = root ? root->Position() : _destinationXZ;
    if (std::abs(from.x - _destinationXZ.x) < HEIGHT_EPSILON && std::abs(from.z - _destinationXZ.z) < HEIGHT_EPSILON) {
        _destinationXZUpdated = false;
        return;
    }
    if (!root) return;
    // Each call covers a share of the distance that is left, so the object slows down as it comes
    // near: at a share of 0.1, a distance of 10 becomes 9, then 8.1. It never quite reaches zero
    // that way, hence the test against HEIGHT_EPSILON above.
    const Vector3 to = Lerp(from, {_destinationXZ.x, from.y, _destinationXZ.z},
                            Time::SmoothDelta() / GlobalConstants::ObjectsMovingTime);
    root->SetPosition(to);
    if (m_needUpdateRepairCircleEffectOnMove)
        SelectRepairPlateRenderMgr::instance().UpdateWaveCenterPos(to, /*in_resetPhase=*/false);
    if (_needUpdateCircleEffectVoded)
        IncreaseDamagePlateRenderMgr::instance().UpdateWaveCenterPos(to, /*in_resetPhase=*/false);
}

void MapObject::MoveY() {
    if (!DestinationYUpdated) return;
    if (Transform* model = ObjectTransform()) {
        const float height = model->Position().y;
        if (std::abs(height - _destinationY.y) >= HEIGHT_EPSILON) {
            // The value is used as a time: a larger one makes the share smaller and the move
            // slower.
            const float time = GetMovingSpeed(/*up=*/height < _destinationY.y);
            return SetHeight(*model, Maths::Lerp(height, _destinationY.y, Time::SmoothDelta() / time));
        }
        SetHeight(*model, _destinationY.y);
    }
    // Cleared before the callback, so that a new height set from there is not forgotten.
    DestinationYUpdated = false;
    OnMoveYCompleted();
}

void MapObject::MoveGameObjectToXZImmediate() {
    if (!GameObject()) return;
    Transform& root = GameObject()->GetTransform();
    root.SetPosition({_destinationXZ.x, root.Position().y, _destinationXZ.z});
}

void MapObject::MoveGameObjectToYImmediate() {
    if (ObjectTransform() && FloatIsValid(_destinationY.y)) SetHeight(*ObjectTransform(), _destinationY.y);
}

void MapObject::OnMoveYCompleted() {
    // The end of a lift comes here too, but at another height. Only a landing undoes what
    // LiftUpTask linked and hid, while the callback below is called for both.
    if (Maths::Nearly(_destinationY.y, GetInstantiatePosition().y)) { // It has landed.
        UnlinkBuilsiteTransformToObject();
        UnhideBuilsiteTransform();
        StartClearFlyingPlatformWithDelayTask().Forget();
        ClearBackPlateBuffRenderHelper();
        ShowBacklayer();
    }
    MoveYCompletedCallback(*this, false);
}

// Lifting

void MapObject::LiftUpWithSound() {
    MapObjPlay3DSound("buildings", "take");
    LiftUp();
}

void MapObject::LiftDown() {
    if (!ObjectTransform()) return;
    SetDestinationY(GetInstantiatePosition());
    OnLiftDownAsync();
}

void MapObject::LiftDownWithSound() {
    MapObjPlay3DSound("buildings", "placed");
    LiftDown();
}

void MapObject::OnLiftUpAsync(LiftUpType in_liftUpType) {
    LiftUpTask(in_liftUpType).Forget();
}

void MapObject::OnLiftDownAsync() {
    LiftDownTask().Forget();
}

Task<> MapObject::LiftUpTask(LiftUpType type) {
    StopOnLiftUpOrDownAsync();
    const bool isDragged = type == LiftUpType::DragObjectOnMap;
    if (isDragged) {
        if (!CreateLinkedCtsToGameObjectCts({}, _onLiftUpOrDownCts)) co_return;
        _onLiftUpOrDownCts.CancelAfter(LiftEffectsTimeout);
        // Compared again after the wait. A timeout cancels this token but leaves it the current
        // one, and the lift goes on without the late effects; a token that has been replaced ends
        // the task.
        const CancellationToken token = _onLiftUpOrDownCts.Token();
        std::vector<Task<>> effects{TryShowFlyingPlatformAsync(token), ShowBackPlateBuffAsync(token)};
        co_await WhenAll(std::move(effects)).Quietly();
        // It was put down or cleared meanwhile, and must not rise after all.
        if (_onLiftUpOrDownCts.Token() != token || MapObjectToken.IsCancelled()) co_return;
        StopOnLiftUpOrDownAsync();
    } else {
        TryHideFlyingPlatform(HideFlyingPlatformType::INSTANT);
        HideBackPlateBuff();
    }
    if (const Transform* model = ObjectTransform()) {
        SetActiveStateToRootObject(isDragged ? RootObjectActiveState::ENABLE : RootObjectActiveState::DISABLE);
        // MoveY looks at the height alone. A drag goes to 4, another kind of lift to 100 with the
        // root object switched off.
        SetDestinationY({model->Position().x, isDragged ? DraggedHeight : HiddenHeight, model->Position().z});
    }
    EffectsControllerBaseHelper::OnLift(EffectsController.Get(), this, /*isLiftUp=*/true);
    LinkBuilsiteTransformToObject();
    HideBacklayer();
}

Task<> MapObject::LiftDownTask() {
    StopOnLiftUpOrDownAsync();
    SetActiveStateToRootObject(RootObjectActiveState::ENABLE);
    EffectsControllerBaseHelper::OnLift(EffectsController.Get(), this, /*isLiftUp=*/false);
    // Without a flying platform there is nothing to wait for; the descent itself runs in MoveY.
    if (!_flyingPlatformVC || !CreateLinkedCtsToGameObjectCts({}, _onLiftUpOrDownCts)) co_return;
    const CancellationToken token = _onLiftUpOrDownCts.Token();
    // Takes the destination, because the root may still be on its way there.
    co_await _flyingPlatformVC->OnLiftDownTask(_destinationXZ, token).Quietly();
    // A lift begun during the wait has its own token by now, and stopping here would cancel that
    // one.
    if (_onLiftUpOrDownCts.Token() == token) StopOnLiftUpOrDownAsync();
}

void MapObject::MapObjPlay3DSound(std::string_view pref, std::string_view name) const {
    if (!GameObject()) return;
    MasterAudioHelper::Play3DSound(pref, name, ObjectTransform() ? *ObjectTransform() : GameObject()->GetTransform());
}

} // namespace orvanta
