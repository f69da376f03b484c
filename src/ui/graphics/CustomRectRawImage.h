#pragma once

#include "engine/ui/RawImage.h"

namespace orvanta {

// Draws its picture, or pieces of it, over a list of rectangles.
class CustomRectRawImage : public RawImage {
public:
    ~CustomRectRawImage() override;

protected:
    // There are as many of the one as of the other.
    virtual void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) = 0;
    void BuildMesh(MeshBuilder& mesh) override;

private:
    BOOST_DESCRIBE_CLASS(CustomRectRawImage, (RawImage), (), (), ())
};
using CustomRectTextureImage = CustomRectRawImage;

} // namespace orvanta
