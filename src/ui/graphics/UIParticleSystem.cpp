/*
 * Draws a particle system as UI geometry: BuildMesh bakes the particles, as a camera sees them,
 * into one reused mesh and adds it where it stands, not fitted to the rectangle; without a
 * renderer or a camera it adds nothing.
 */
#include "ui/graphics/UIParticleSystem.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/particles/Particles.h"
#include "engine/scene/Fields.h"
#include "visuals/camera/RenderCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIParticleSystem> registered;

UIParticleSystem::UIParticleSystem() = default;
UIParticleSystem::~UIParticleSystem() = default;

void UIParticleSystem::OnCreate() {
    m_ps = GetComponent<ParticleSystem>();
    if (m_ps) m_psRenderer = GetComponent<ParticleRenderer>();
}

void UIParticleSystem::OnRemoved() {
    DestroyObject(m_mesh);
}

Camera* UIParticleSystem::FindCamera() {
    // A camera once set or found is kept, so the search runs again only while there is none.
    if (Camera) return Camera.Get();
    if (Holder::UICamera)
        Camera = Holder::UICamera->CameraComponent;
    else if (Holder::RenderCamera)
        Camera = Holder::RenderCamera->Camera();
    // This also helps when a holder exists but gave no camera.
    if (!Camera) Camera = orvanta::Camera::Main();
    return Camera.Get();
}

void UIParticleSystem::BuildMesh(MeshBuilder& mesh) {
    const orvanta::Camera* camera = m_psRenderer ? FindCamera() : nullptr;
    if (!camera) return;
    if (!m_mesh) m_mesh = Mesh::Make("UI particles");
    m_psRenderer->BakeMesh(*m_mesh, *camera);
    AddModel(*m_mesh, ModelPlace::AsIs, mesh);
}

} // namespace orvanta
