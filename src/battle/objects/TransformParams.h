#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Transform;

// How the parts of a view stood at some moment. A summoned unit takes this pose over from its summoner.
struct TransformParams {
    struct Data {
        Vector3 Position;    // in the world
        Quaternion Rotation; // in the world
        Vector3 LocalScale;
    };
    std::optional<Data> GameObjectTransformData, ObjectTransformData, BasicTransformData, RotationTransformData,
        RotationTransformBasicData;

    void SetGameObjectTransformParams(Transform* t) const { SetParamsToTransform(t, GameObjectTransformData); }
    void SetObjectTransformParams(Transform* t) const { SetParamsToTransform(t, ObjectTransformData); }
    void SetBasicTransformParams(Transform* t) const { SetParamsToTransform(t, BasicTransformData); }
    void SetRotationTransformParams(Transform* t) const { SetParamsToTransform(t, RotationTransformData); }
    void SetRotationTransformBasicParams(Transform* t) const { SetParamsToTransform(t, RotationTransformBasicData); }

    static void SetParamsToTransform(Transform* t, const std::optional<Data>& data); // does nothing without either
};

} // namespace orvanta
