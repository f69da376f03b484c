#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "views/drones/DroneHolder.h"
#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class Unit;

// The laboratory gives its drones the curves of their flight. Those of the player are flown by HeroDronesManager; the
// methods here fly drones for whoever has no map.
class DroneFactoryViewController : public EffectsControllerBase {
public:
    DroneFactoryViewController();
    ~DroneFactoryViewController() override;

    Handle<Transform> DeployFlyTr; // where the first flight of a new drone ends
    AnimationCurve FlySpeedCurve, RotationSpeedCurve;

    void AddDrone(const Unit& drone, Transform* linkedHeroTransform);
    void AddDrone(int32_t classId); // It makes the model itself.
    void DeployDrone(const Unit& drone);
    void RemoveLastDrone();
    void LinkToHero(int32_t classId, Transform* heroTransform);
    void LinkToLaboratory(int32_t classId);
    void RelinkAllDrones(); // They go to Helios and back in turn.
    void Release();

private:
    Ref<DroneHolder> TakeOver(int32_t classId, SceneObject* model);
    void Deploy(const Ref<DroneHolder>& drone);
    void Start(const Ref<DroneHolder>& drone);
    void Fly(const Ref<DroneHolder>& drone);
    void Relink(int32_t classId, const DroneLink& link);

    std::vector<std::pair<int32_t, Ref<DroneHolder>>> _droneDict;
    bool _relinkTriger = false;

    BOOST_DESCRIBE_CLASS(DroneFactoryViewController, (EffectsControllerBase),
                         (DeployFlyTr, FlySpeedCurve, RotationSpeedCurve), (), ())
};

} // namespace orvanta
