// The drones at a building site of the zerg base. They fly along the site's paths until they are released.
#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/motion/Spline.h"
#include "features/zerg/ZergBaseCommonFactory.h"
#include "visuals/buildings/UpgradeBuildingDronePathGroupByLvl.h"
#include "visuals/effects/VfxInstantiateHelper.h"

namespace orvanta {

class AnimatorViewController_OV_Wex;

class ConstructionDroneViewController : public Component {
public:
    static constexpr float DRON_MOVE_SPEED = 2;

    ~ConstructionDroneViewController() override;

    Handle<AnimatorViewController_OV_Wex> AnimatorVC;
    Handle<Transform> RootLocator; // the part that moves
    // Maps the share of the time to the share of the way. It should end at 1, or a move stops
    // short of its goal.
    AnimationCurve SpeedCurve;

    virtual void AfterInstantiate(SceneObject& in_droneTrajectories);
    virtual void OnRelease();

protected:
    using Point = UpgradeBuildingDronePathGroupByLvl::DronPathPointType;

    // IsReverse is only carried along. At and Seconds ignore it, so the caller has to flip the
    // share itself. Curve must be set before either is called.
    struct Path {
        Handle<Spline> Curve;
        bool IsReverse = false;

        // The spline is sampled in units of nodes. With 5 nodes, share 0.5 gives 2, the middle
        // node.
        SplineSample At(float share) const { return Curve->SampleInWorld(share * float(Curve->GetNodes().size() - 1)); }
        // A curve 10 units long takes 5 seconds, in either direction.
        float Seconds() const { return Curve->Length() / DRON_MOVE_SPEED; }
    };

    void StartRoamingFromPointToPointTask(SceneObject& in_droneTrajectories);
    // OnRelease calls this, so an override can also drop what its task has left behind, as the
    // transport does with its part.
    virtual void StopRoamingFromPointToPointTask() { _roamingFromPointToPointTask.Cancel(); }
    // An implementation loops without an end of its own, so it has to hand the token to what it
    // awaits. Otherwise a release would not stop it.
    virtual Task<> RoamingFromPointToPointTask(CancellationToken token) = 0;
    std::optional<Path> FindPath(Point from, Point to) const;
    float Play(int32_t state); // gives the seconds of that state
    // Eased by SpeedCurve
    Task<> Move(float seconds, CancellationToken token, Callback<void(float)> step);

    // Null before AfterInstantiate and after OnRelease. FindPath then finds nothing.
    Handle<UpgradeBuildingDronePathGroupByLvl> _upgradeBuildingDronePathGroupByLvl;

private:
    // Private, so derived classes start and stop their task through the two methods above.
    RunSlot _roamingFromPointToPointTask;

    BOOST_DESCRIBE_CLASS(ConstructionDroneViewController, (Component), (AnimatorVC, RootLocator, SpeedCurve), (), ())
};

class TransportDroneViewController : public ConstructionDroneViewController { // It brings material from the platform.
public:
    // The capture time counts from the start of the pick-up state. The offset is the height above
    // the path, and it must be the same in AfterInstantiate and in the flights, or the drone would
    // jump.
    static constexpr float CAPTURE_CONSTRUCTION_MATERIAL_TIME = 1.4f, DRON_POSITION_VERTICAL_OFFSET = 1.5f,
                           BLEND_ROTATION_TIME = 1.5f;
    static constexpr std::string_view CONSTRUCTION_MATERIALS_PART_PATH_NAME =
        "ZergBase/ConstructionMaterials/ConstructionMaterials_part_";

    ~TransportDroneViewController() override;
    void AfterInstantiate(SceneObject& in_droneTrajectories) override;
    void OnRelease() override;

    // The grip on which a part is hung. If it is not set, a part is still made but does not travel
    // with the drone.
    Handle<Transform> ConstructionMaterialVfxTr;

private:
    void StopRoamingFromPointToPointTask() override;
    Task<> RoamingFromPointToPointTask(CancellationToken token) override;
    Task<> PickUp(SplineSample platform, CancellationToken token);
    Task<> TakeMaterial(CancellationToken token);
    Task<> Deliver(Path path, CancellationToken token);
    void ClearConstructionMaterialsVfx();

    // Holds the one part that the drone carries, and is null while it carries none.
    ZergBaseCommonFactory::Holder _constrMatObjectHolder;

    BOOST_DESCRIBE_CLASS(TransportDroneViewController, (ConstructionDroneViewController), (ConstructionMaterialVfxTr),
                         (), ())
};

class FixerDroneViewController : public ConstructionDroneViewController { // It welds its way along the site, and back.
public:
    static constexpr float DRON_POSITION_VERTICAL_OFFSET = 0.75f, BLEND_BETWEEN_TWO_TRAJECTORIES_TIME = 1.5f;

    ~FixerDroneViewController() override;

    VfxInstantiateProperties LaserVfx;

    // It is listed in the class description below, so both places have to change together.
    void MakeLaserVfx_fromAnimator();

private:
    Task<> RoamingFromPointToPointTask(CancellationToken token) override;
    void Place(const Vector3& position, const Vector3& direction);

    BOOST_DESCRIBE_CLASS(FixerDroneViewController, (ConstructionDroneViewController),
                         (LaserVfx, MakeLaserVfx_fromAnimator), (), ())
};

} // namespace orvanta
