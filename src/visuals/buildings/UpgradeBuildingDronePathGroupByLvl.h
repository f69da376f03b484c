/*
 * Describes drone routes as splines between named points, with separate lists for welding and
 * delivery. The lookups report success through their bool result and hand back the spline,
 * direction or position through reference parameters.
 */
#pragma once

#include "engine/motion/Spline.h"
#include "engine/scene/Component.h"

namespace orvanta {

// The values run on from 0, so Welding_0 is 5. A point inserted in the middle renumbers those
// after it, and the description below must list it too.
enum class DronPathPointType : int32_t {
    MaterialPlatform = 0,
    Delivery_0,
    Delivery_1,
    Delivery_2,
    Delivery_3,
    Welding_0,
    Welding_1,
    Welding_2,
    Welding_3
};
BOOST_DESCRIBE_ENUM(DronPathPointType, MaterialPlatform, Delivery_0, Delivery_1, Delivery_2, Delivery_3, Welding_0,
                    Welding_1, Welding_2, Welding_3)

struct DronePathDesc {
    // Both default to MaterialPlatform, the zero value.
    DronPathPointType From{}, To{};
    Handle<Spline> PathSpline;

    BOOST_DESCRIBE_CLASS(DronePathDesc, (), (From, To, PathSpline), (), ())
};

class UpgradeBuildingDronePathGroupByLvl : public Component { // Drones take these ways around a zerg building site.
public:
    using DronPathPointType = orvanta::DronPathPointType;

    ~UpgradeBuildingDronePathGroupByLvl() override;

    std::vector<DronePathDesc> WeldingDronePathList, DeliveryDronePathList;

    bool TryGetPath(DronPathPointType from, DronPathPointType to, Handle<Spline>& spline, bool& isReverse) const;
    bool TryGetPointPosition(DronPathPointType point, Vector3& position, Quaternion& rotation) const;

    BOOST_DESCRIBE_CLASS(UpgradeBuildingDronePathGroupByLvl, (Component), (WeldingDronePathList, DeliveryDronePathList),
                         (), ())
};

} // namespace orvanta
