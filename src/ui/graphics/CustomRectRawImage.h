#pragma once

#include "engine/ui/RawImage.h"

namespace orvanta {

class CustomRectRawImage : public RawImage { // draws its picture, or pieces of it, over a list of rectangles
public:
    ~CustomRectRawImage() override;

protected:
    // As many of the one as of the other.
    virtual void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) = 0;
    void BuildMesh(MeshBuilder& mesh) override;

private:
    BOOST_DESCRIBE_CLASS(CustomRectRawImage, (RawImage), (), (), ())
};
using CustomRectTextureImage = CustomRectRawImage;

} // namespace orvanta
