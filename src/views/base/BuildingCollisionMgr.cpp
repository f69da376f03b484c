/*
 * Keeps one capsule collider per registered building and switches them all together when the
 * camera mode changes. Register and UnRegister pair up through the view's instance id. The
 * constructor subscribes to the signal bus and there is no destructor to undo it, so Dispose has
 * to be called while the bus still exists.
 */
#include "views/base/BuildingCollisionMgr.h"

#include "app/signals/ScreenSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

BuildingCollisionMgr::BuildingCollisionObj::BuildingCollisionObj(size_t number, const Vector3& position)
    : _gameObj(&SceneObject::Create(Format("BuildingCollision_{0}", number))) {
    _gameObj->GetTransform().SetPosition(position);
    auto& capsule = _gameObj->AddComponent<CapsuleCollider>();
    capsule.SetRadius(DEFAULT_RADIUS);
    capsule.SetHeight(DEFAULT_HEIGHT);
}

void BuildingCollisionMgr::BuildingCollisionObj::SetActive(bool active) {
    if (_gameObj) _gameObj->SetActive(active);
}

void BuildingCollisionMgr::BuildingCollisionObj::Dispose() {
    if (_gameObj) DestroyObject(_gameObj.Get());
}

BuildingCollisionMgr::BuildingCollisionMgr(SignalBus& signalBus) : _signalBus(signalBus) {
    _signalBus.Subscribe<GameCameraSwitchCameraSignal>(this, &BuildingCollisionMgr::OnGameCameraSwitchCamera);
}

void BuildingCollisionMgr::Dispose() {
    ClearAll();
    _signalBus.TryUnsubscribe<GameCameraSwitchCameraSignal>(this, &BuildingCollisionMgr::OnGameCameraSwitchCamera);
}

void BuildingCollisionMgr::Register(const Component& in_vc, const Vector3& in_pos) {
    // Registering a view twice changes nothing: try_emplace builds no second capsule and the first
    // position stays. The number serves only for the object's name; the first one gets 0.
    _registeredMapObjectsMap.try_emplace(in_vc.InstanceId(), _registeredMapObjectsMap.size(), in_pos);
}

void BuildingCollisionMgr::UnRegister(const Component& in_vc) {
    // An unknown id gives an empty node, so removing a building that was never registered does
    // nothing.
    if (auto body = _registeredMapObjectsMap.extract(in_vc.InstanceId())) body.mapped().Dispose();
}

void BuildingCollisionMgr::ClearAll() {
    for (auto& [view, body] : _registeredMapObjectsMap) body.Dispose();
    _registeredMapObjectsMap.clear();
}

void BuildingCollisionMgr::SetVisible(VisibleState in_state) {
    for (auto& [view, body] : _registeredMapObjectsMap) body.SetActive(in_state == VisibleState::SHOW);
}

void BuildingCollisionMgr::OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal) {
    // Any mode other than Normal hides the capsules, including modes added later.
    SetVisible(signal.GameCameraSwitchCameraType == CameraMode::Normal ? VisibleState::SHOW : VisibleState::HIDE);
}

} // namespace orvanta
