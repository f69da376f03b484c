#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class Transform;

// How the parts of a view stood at some moment. A summoned unit takes this pose over from its summoner.
struct TransformParams {
    struct Data {
        // The position is one of the world.
        Vector3 Position;
        // The rotation is one of the world.
        Quaternion Rotation;
        Vector3 LocalScale;
    };
    std::optional<Data> GameObjectTransformData, ObjectTransformData, BasicTransformData, RotationTransformData,
        RotationTransformBasicData;

    void SetGameObjectTransformParams(Transform* t) const { SetParamsToTransform(t, GameObjectTransformData); }
    void SetObjectTransformParams(Transform* t) const { SetParamsToTransform(t, ObjectTransformData); }
    void SetBasicTransformParams(Transform* t) const { SetParamsToTransform(t, BasicTransformData); }
    void SetRotationTransformParams(Transform* t) const { SetParamsToTransform(t, RotationTransformData); }
    void SetRotationTransformBasicParams(Transform* t) const { SetParamsToTransform(t, RotationTransformBasicData); }

    // Does nothing when either is missing.
    static void SetParamsToTransform(Transform* t, const std::optional<Data>& data);
};

} // namespace orvanta
