#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "ui/graphics/UIGenerator.h"

namespace orvanta {

class ParticleRenderer;
class ParticleSystem;

// Draws the particles beside it as part of the interface.
class UIParticleSystem : public UIGenerator {
public:
    UIParticleSystem();
    ~UIParticleSystem() override;
    void OnCreate() override;
    void OnRemoved() override;
    // The particles face this camera, which is looked for when there is none.
    Handle<orvanta::Camera> Camera;

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    orvanta::Camera* FindCamera();
    Handle<ParticleSystem> m_ps;
    Handle<ParticleRenderer> m_psRenderer;
    Handle<Mesh> m_mesh;
    BOOST_DESCRIBE_CLASS(UIParticleSystem, (UIGenerator), (Camera), (), ())
};

} // namespace orvanta
