#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/MeshEffect.h"

namespace orvanta {

// Turns the graphic's picture about its pivot.
class UIRotationMeshEffect : public MeshEffect {
public:
    ~UIRotationMeshEffect() override;
    void OnLateFrame() override;
    void ModifyMesh(MeshBuilder& mesh) override;

    // Counts degrees a second, clockwise.
    int32_t RotationSpeed = 10;
    // Beyond this range the angle starts again at 0.
    Vector2 RotationTimeRange{-2.7222588e38f, 2.7222588e38f};
    Graphic* TargetGraphic();
    float ProcessCurrentTime(float currentTime) const;

private:
    Handle<Graphic> _targetGraphic;
    // Counts degrees.
    float _time = 0;
    BOOST_DESCRIBE_CLASS(UIRotationMeshEffect, (UiBehaviour), (RotationSpeed, RotationTimeRange), (), ())
};

} // namespace orvanta
