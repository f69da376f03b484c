/*
 * Fades a flare in while the camera sees it and out while it does not. OnLateFrame moves
 * m_currentLensTime up or down between 0 and FadeInFadeOutTime, and hands each part Intensity
 * times the share reached. Layer mask, radius and camera are set up once by TryInit, on the first
 * late frame or the first override.
 */
#include "visuals/ship/LensFlareController.h"

#include "core/scene/TransformHelper.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "engine/world/Physics.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<LensFlareController> registered;

LensFlareController::~LensFlareController() = default;

void LensFlarePart::SetValue(float value) const {
    const int32_t property = Shader::PropertyId(LensColorShaderPropName);
    const Color start = RenderPtr->SharedMaterial()->GetColor(property);
    SetOnRenderer(RenderPtr, property, AlphaChangeOnly ? Faded(start, value) : start * value);
}

void LensFlareController::TryInit() {
    if (std::exchange(m_isInit, true)) return;
    m_collisionLayer = 1 << LensFlareRootObj->Layer();
    m_boundingSphereRadius = TransformHelper::GetBoundingSphereWithCenterOnRootTransformRadiusFromSubObjectAABB(
        LensFlareRootObj->GetTransform());
    if (const std::vector<Camera*> cameras = Camera::AllEnabled(); !cameras.empty()) m_camera = cameras[0];
}

// TryInit must come first here and in the mask override; run later, it would replace the given
// value with its default. A null camera stops OnLateFrame early, which leaves the flare as it is.
void LensFlareController::OverrideCameraTransform(const Transform* camera) {
    TryInit();
    m_camera = camera ? camera->GetComponent<Camera>() : nullptr;
}

void LensFlareController::OverrideCollisionLayerMask(int32_t mask) {
    TryInit();
    m_collisionLayer = mask;
}

void LensFlareController::SetActiveRootInstantly(bool active) {
    LensFlareRootObj->SetActive(active);
    m_currentLensTime = 0;
}

bool LensFlareController::IsSeen() const {
    const Vector3 place = LensFlareRootObj->GetTransform().Position(),
                  way = m_camera->GetTransform().Position() - place;
    // The vector runs from flare to camera, so a negative dot product means that the flare lies
    // ahead of the camera. The ray, the dearest test, comes last.
    return Dot(way, m_camera->GetTransform().Forward()) < 0 &&
           TransformHelper::IsIntersectFrustumPlanesAndSphere(m_camera->FrustumPlanes(), place,
                                                              m_boundingSphereRadius) &&
           !Physics::Raycast({place, Normalized(way)}, Length(way), m_collisionLayer);
}

void LensFlareController::OnLateFrame() {
    TryInit();
    if (!m_camera) return;
    const bool seen = IsSeen();
    // With a FadeInFadeOutTime of 0.1, 0.05 seconds in view give half the Intensity. Only a time
    // below zero switches the root off, and that also resets the time to 0 for the next fade in.
    m_currentLensTime = std::min(m_currentLensTime + (seen ? Time::Delta() : -Time::Delta()), FadeInFadeOutTime);
    if (m_currentLensTime < 0) return SetActiveRootInstantly(false);
    if (seen) LensFlareRootObj->SetActive(true);
    LensFlareRootObj->GetTransform().SetRotation(m_camera->GetTransform().Rotation());
    for (const LensFlarePart& part : LensFlareParts)
        part.SetValue(FadeInFadeOutTime > 0 ? Intensity * m_currentLensTime / FadeInFadeOutTime : Intensity);
}

} // namespace orvanta
