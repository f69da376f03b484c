#pragma once

#include "engine/base/Maths.h"

namespace orvanta {

class SceneObject;
class Transform;

class TransformHelper { // what views turn and test every frame; nothing here allocates, but the bounding sphere
public:
    static void RotateVerticalBillboard(Transform& transform, const Transform& cameraTransform);
    static void RotateLaserGroupBillboard(Transform& transform, const Transform& cameraTransform);
    static void RotateLaserGroupBillboardWithLocalRotation(Transform& transform, const Transform& cameraTransform,
                                                           const Quaternion& localRotation);
    static void RotateBillboard(Transform& transform, const Transform& cameraTransform);

    static bool IsIntersectFrustumPlanesAndSphere(std::span<const Plane> planes, const Vector3& sphereCenter,
                                                  float sphereRadius);
    // From the root's place to the farthest lower or upper corner of any renderer below.
    static float GetBoundingSphereWithCenterOnRootTransformRadiusFromSubObjectAABB(const Transform& rootTransform);

    static void LinkAndResetTransform(Transform* parentTransform, Transform* childTransform);
    static void ResetTransform(Transform* transform);
};

class ObjectLayer {
public:
    // An object that carries IgnoreLayerSetter stays as it is, with all below it; so do children on `skipLayer`.
    static void SetLayerForObject(SceneObject& object, int32_t layer, bool includeChilds);
    static void SetLayerForObject(SceneObject& object, int32_t layer, int32_t skipLayer, bool includeChilds);
};

class SceneObjectUtils {
public:
    static void SetActiveRecursively(SceneObject* object); // the whole tree
};

} // namespace orvanta
