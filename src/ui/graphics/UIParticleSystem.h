#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Mesh.h"
#include "ui/graphics/UIGenerator.h"

namespace orvanta {

class ParticleRenderer;
class ParticleSystem;

class UIParticleSystem : public UIGenerator { // draws the particles beside it as part of the interface
public:
    UIParticleSystem();
    ~UIParticleSystem() override;
    void OnCreate() override;
    void OnRemoved() override;
    Handle<orvanta::Camera> Camera; // that they face; found when it is none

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
