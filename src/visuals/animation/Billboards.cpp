/*
 * Turns objects towards a camera on every frame. Each component asks ViewerOf for the camera's
 * transform and leaves its object as it is when there is none. The first three choose between two
 * cameras by their flag, while the single-axis one always uses the map's. They differ in how much
 * they turn: fully with the camera, through a helper's restricted rotation or about one axis.
 */
#include "visuals/animation/Billboards.h"

#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/RenderCamera.h"

namespace orvanta {

static const Registered<LookAtTransform> registeredLookAtTransform;
static const Registered<BillboardTransform> registeredBillboardTransform;
static const Registered<BillboardByAxisZTransform> registeredBillboardByAxisZTransform;
static const Registered<LookAtSingleAxis> registeredLookAtSingleAxis;

LookAtTransform::~LookAtTransform() = default;
BillboardTransform::~BillboardTransform() = default;
BillboardByAxisZTransform::~BillboardByAxisZTransform() = default;
LookAtSingleAxis::~LookAtSingleAxis() = default;

// Looked up anew on each call, so a replaced camera is picked up by the next frame. Neither camera
// stands in for the other: if the requested one is missing, the result is null.
const Transform* ViewerOf(bool inForms) {
    const Camera* camera = nullptr;
    if (inForms && StaticDependenciesHolder::RenderCamera) camera = StaticDependenciesHolder::RenderCamera->Camera();
    if (!inForms && StaticDependenciesHolder::GameCamera) camera = StaticDependenciesHolder::GameCamera->MainCamera();
    return camera ? &camera->GetTransform() : nullptr;
}

void LookAtTransform::OnFrame() {
    // Copies the camera's rotation instead of aiming at its position, so objects at different
    // places all face the same way.
    if (const Transform* viewer = ViewerOf(UnscaledDeltaTime)) GetTransform().SetRotation(viewer->Rotation());
}

void BillboardTransform::OnFrame() {
    if (const Transform* viewer = ViewerOf(UnscaledDeltaTime))
        TransformHelper::RotateVerticalBillboard(GetTransform(), *viewer);
}

void BillboardByAxisZTransform::OnFrame() {
    const Transform* viewer = ViewerOf(UnscaledDeltaTime);
    if (!viewer) return;
    // The helper also receives the current local rotation here, which is read anew each frame.
    if (UseLocalRotation)
        TransformHelper::RotateLaserGroupBillboardWithLocalRotation(GetTransform(), *viewer,
                                                                    GetTransform().LocalRotation());
    else
        TransformHelper::RotateLaserGroupBillboard(GetTransform(), *viewer);
}

// TrEye and TrParent must both be set before the first frame with a camera.
void LookAtSingleAxis::OnFrame() {
    const Transform* viewer = ViewerOf(/*inForms=*/false);
    if (!viewer) return;
    const Vector3 up = TrParent->Up(), place = viewer->Position();
    // The camera's height along the up axis is taken out, so the eye turns without tilting. With
    // up along y, the eye at height 2 and the camera at (3, 7, 4), it looks at (3, 2, 4).
    TrEye->LookAt(place - up * Dot(place - TrEye->Position(), up), up);
}

} // namespace orvanta
