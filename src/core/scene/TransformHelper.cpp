/*
 * Turns transforms towards a camera, tests and measures bounding spheres, and sets layers or
 * activity through a tree of objects. The billboard methods find a direction to the camera, drop
 * an axis where the turn is limited, and write the result as a local rotation. The tree methods
 * treat an object first and then call themselves for its children.
 */
#include "core/scene/TransformHelper.h"

#include "core/scene/IgnoreLayerSetter.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<IgnoreLayerSetter> registeredIgnoreLayerSetter;

// A local rotation acts in the parent's space, so the camera's place is brought there; without a
// parent the world is that space.
static Vector3 CameraFromParent(const Transform& transform, const Transform& camera) {
    const Transform* parent = transform.Parent();
    return parent != nullptr ? parent->ToLocalPoint(camera.Position()) : camera.Position();
}

// Dropping the height leaves a turn about the vertical axis only. The direction is a world one but
// becomes the local rotation, so a parent is expected to have no rotation.
void TransformHelper::RotateVerticalBillboard(Transform& transform, const Transform& cameraTransform) {
    Vector3 direction = cameraTransform.Position() - transform.Position();
    direction.y = 0;
    transform.SetLocalRotation(LookRotation(Normalized(direction)));
}

void TransformHelper::RotateLaserGroupBillboard(Transform& transform, const Transform& cameraTransform) {
    Vector3 direction = CameraFromParent(transform, cameraTransform);
    // With z gone, the x axis is turned within the xy plane, that is, about z.
    direction.z = 0;
    transform.SetLocalRotation(FromTo({1, 0, 0}, Normalized(direction)));
}

void TransformHelper::RotateLaserGroupBillboardWithLocalRotation(Transform& transform, const Transform& cameraTransform,
                                                                 const Quaternion& localRotation) {
    // Set before the measurement, or ToLocalPoint would still use the turn left by the last call.
    // The new turn is then applied on top of this rotation.
    transform.SetLocalRotation(localRotation);
    Vector3 direction = transform.ToLocalPoint(cameraTransform.Position());
    direction.z = 0;
    transform.SetLocalRotation(localRotation * FromTo({1, 0, 0}, Normalized(direction)));
}

void TransformHelper::RotateBillboard(Transform& transform, const Transform& cameraTransform) {
    transform.SetLocalRotation(FromTo({0, 1, 0}, Normalized(CameraFromParent(transform, cameraTransform))));
}

bool TransformHelper::IsIntersectFrustumPlanesAndSphere(std::span<const Plane> planes, const Vector3& sphereCenter,
                                                        float sphereRadius) {
    // Normals must have length 1 and point inwards. With radius 2, a centre 1.5 behind a plane
    // still counts and one 2.5 behind does not. A sphere near a corner may pass although it is
    // outside; no planes at all give true.
    return std::ranges::none_of(
        planes, [&](const Plane& plane) { return Dot(plane.normal, sphereCenter) + plane.distance < -sphereRadius; });
}

float TransformHelper::GetBoundingSphereWithCenterOnRootTransformRadiusFromSubObjectAABB(
    const Transform& rootTransform) {
    const Vector3 center = rootTransform.Position();
    float radius = 0;
    // Inactive renderers count too, so switching parts on or off does not change the radius.
    // Without renderers it is 0.
    for (const Renderer* renderer : rootTransform.GetSceneObject().GetComponentsBelow<Renderer>(Search::WithInactive)) {
        const Bounds bounds = renderer->WorldBounds();
        radius = std::max(
            {radius, Length(bounds.center - bounds.extents - center), Length(bounds.center + bounds.extents - center)});
    }
    return radius;
}

void TransformHelper::LinkAndResetTransform(Transform* parentTransform, Transform* childTransform) {
    if (childTransform != nullptr) {
        childTransform->SetParent(parentTransform, false);
        // Comes after SetParent, so that the reset values are relative to the new parent.
        ResetTransform(childTransform);
    }
}

void TransformHelper::ResetTransform(Transform* transform) {
    if (transform != nullptr) {
        transform->ResetLocal();
    }
}

void ObjectLayer::SetLayerForObject(SceneObject& object, int32_t layer, bool includeChilds) {
    // No object is on layer -1, so no child is skipped.
    constexpr int32_t noLayer = -1;
    SetLayerForObject(object, layer, noLayer, includeChilds);
}

void ObjectLayer::SetLayerForObject(SceneObject& object, int32_t layer, int32_t skipLayer, bool includeChilds) {
    if (object.GetComponent<IgnoreLayerSetter>() != nullptr) {
        return;
    }
    object.SetLayer(layer);
    const Transform& transform = object.GetTransform();
    for (int32_t i = 0; includeChilds && i < transform.ChildCount(); ++i) {
        SceneObject& child = transform.Child(i).GetSceneObject();
        // Tested for children only: the object first passed in is set even if it is on skipLayer.
        // A skipped child keeps its whole subtree as it was.
        if (child.Layer() != skipLayer) {
            SetLayerForObject(child, layer, skipLayer, true);
        }
    }
}

void SceneObjectUtils::SetActiveRecursively(SceneObject* object) {
    if (object == nullptr) {
        return;
    }
    object->SetActive(true);
    const Transform& transform = object->GetTransform();
    for (int32_t i = 0; i < transform.ChildCount(); ++i) {
        SetActiveRecursively(&transform.Child(i).GetSceneObject());
    }
}

} // namespace orvanta
