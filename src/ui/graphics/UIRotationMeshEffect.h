#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/MeshEffect.h"

namespace orvanta {

class UIRotationMeshEffect : public MeshEffect { // turns the graphic's picture about its pivot
public:
    ~UIRotationMeshEffect() override;
    void OnLateFrame() override;
    void ModifyMesh(MeshBuilder& mesh) override;

    int32_t RotationSpeed = 10; // degrees a second, clockwise
    // Beyond this range the angle starts again at 0.
    Vector2 RotationTimeRange{-2.7222588e38f, 2.7222588e38f};
    Graphic* TargetGraphic();
    float ProcessCurrentTime(float currentTime) const;

private:
    Handle<Graphic> _targetGraphic;
    float _time = 0; // degrees
    BOOST_DESCRIBE_CLASS(UIRotationMeshEffect, (UiBehaviour), (RotationSpeed, RotationTimeRange), (), ())
};

} // namespace orvanta
