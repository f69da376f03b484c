#pragma once

#include "engine/base/Maths.h"
#include "engine/scene/Component.h"

namespace orvanta {

class GlobalMapFlyPath { // a smooth way through points of the asteroid map
public:
    enum class FLY_PATH_TYPE : int32_t { MINERAL = 0, URAN = 1, ORE = 2 };
    enum class FLY_PATH_SLOTS_MODE : int32_t { FREE = 0, CLOCKWISE_SORTED = 1 };
    struct PathData : RefCounted {
        std::vector<Vector3> Points;
        Vector3 StartDirection, EndDirection;
        int32_t StartSlotIndex = -1, EndSlotIndex = -1;
    };

    void SetPoints(std::vector<Vector3> points);
    float PathLenght() const;
    Vector3 GetPositionByPathValue(float value) const; // 0 to 1
};

class GlobalMapFlyPathAnimation : public Component { // shows such a way
public:
    void SwitchPathDirection(bool forward);
};

} // namespace orvanta
