#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/MeshEffect.h"

namespace orvanta {

// Draws a band of light that sweeps over the graphic from left to right.
class UIButtonLineMeshEffect : public MeshEffect {
public:
    ~UIButtonLineMeshEffect() override;
    void OnLateFrame() override;
    void ModifyMesh(MeshBuilder& mesh) override;

    uint8_t Alpha = 255;
    // At speed 1 a sweep lasts half a pi.
    float Speed = 1;
    Graphic* TargetGraphic();

private:
    Handle<Graphic> _targetGraphic;
    float _time = 0;
    // It is that of the mesh as it was first seen.
    std::optional<float> _deltaXHalf;
    BOOST_DESCRIBE_CLASS(UIButtonLineMeshEffect, (UiBehaviour), (Alpha, Speed), (), ())
};

} // namespace orvanta
