#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Component;
class GameCameraSwitchCameraSignal;
class SceneObject;
class SignalBus;

// In battles each building has an invisible capsule, on which debris bounces. The capsules do not follow a building
// that moves, and they are switched off while the camera shows anything but the map.
class BuildingCollisionMgr {
public:
    enum class VisibleState : int32_t { HIDE = 0, SHOW = 1 };

    explicit BuildingCollisionMgr(SignalBus& signalBus);
    void Dispose();

    void Register(const Component& in_vc, const Vector3& in_pos); // the building's view controller
    void UnRegister(const Component& in_vc);
    void ClearAll();
    void SetVisible(VisibleState in_state);

private:
    class BuildingCollisionObj {
    public:
        static constexpr float DEFAULT_RADIUS = 0.9f, DEFAULT_HEIGHT = 2.5f;
        BuildingCollisionObj(size_t number, const Vector3& position);
        void SetActive(bool active);
        void Dispose();

    private:
        Handle<SceneObject> _gameObj;
    };

    void OnGameCameraSwitchCamera(const GameCameraSwitchCameraSignal& signal);

    SignalBus& _signalBus;
    std::map<int32_t, BuildingCollisionObj> _registeredMapObjectsMap; // by the view's instance id
};

} // namespace orvanta
