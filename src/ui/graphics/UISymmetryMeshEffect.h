#pragma once

#include "engine/ui/MeshEffect.h"

namespace orvanta {

class UISymmetryMeshEffect : public MeshEffect { // mirrors a half or a quarter of a picture about its pivot
public:
    ~UISymmetryMeshEffect() override;
    void ModifyMesh(MeshBuilder& mesh) override;
    bool HorizontalFlip = true, VerticalFlip = true;

private:
    BOOST_DESCRIBE_CLASS(UISymmetryMeshEffect, (UiBehaviour), (HorizontalFlip, VerticalFlip), (), ())
};

} // namespace orvanta
