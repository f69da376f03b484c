#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/MeshEffect.h"

namespace orvanta {

class UIButtonLineMeshEffect : public MeshEffect { // a band of light that sweeps over the graphic, left to right
public:
    ~UIButtonLineMeshEffect() override;
    void OnLateFrame() override;
    void ModifyMesh(MeshBuilder& mesh) override;

    uint8_t Alpha = 255;
    float Speed = 1; // radians a second; a sweep takes half a pi
    Graphic* TargetGraphic();

private:
    Handle<Graphic> _targetGraphic;
    float _time = 0;
    std::optional<float> _deltaXHalf; // of the mesh as it was first seen
    BOOST_DESCRIBE_CLASS(UIButtonLineMeshEffect, (UiBehaviour), (Alpha, Speed), (), ())
};

} // namespace orvanta
