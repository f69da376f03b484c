#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/ui/MaskableGraphic.h"

namespace orvanta {

class UILineRenderer : public MaskableGraphic { // a line through points of its own space
public:
    ~UILineRenderer() override;
    float width = 2; // of each half of the line
    const std::vector<Vector2>& Points() const { return points; }
    void UpdatePoints(std::vector<Vector2> newPoints);

protected:
    void BuildMesh(MeshBuilder& mesh) override;

private:
    std::vector<Vector2> points;
    BOOST_DESCRIBE_CLASS(UILineRenderer, (MaskableGraphic), (width), (), (points))
};

class UIGrayscaleSourceMaterialHolder : public DataAsset { // with the shader and gradient of all that is greyed out
public:
    ~UIGrayscaleSourceMaterialHolder() override;
    Handle<Material> SourceMaterial;
};
BOOST_DESCRIBE_STRUCT(UIGrayscaleSourceMaterialHolder, (DataAsset), (SourceMaterial))

} // namespace orvanta
