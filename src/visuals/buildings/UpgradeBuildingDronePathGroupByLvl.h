#pragma once

#include "engine/motion/Spline.h"

namespace orvanta {

class UpgradeBuildingDronePathGroupByLvl : public Component { // the ways of the drones around a zerg building site
public:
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

    bool TryGetPath(DronPathPointType from, DronPathPointType to, Handle<Spline>& spline, bool& isReverse) const;
    bool TryGetPointPosition(DronPathPointType point, Vector3& position, Quaternion& rotation) const;
};

} // namespace orvanta
