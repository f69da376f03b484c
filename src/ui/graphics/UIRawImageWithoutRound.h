#pragma once

#include "ui/graphics/CustomRectRawImage.h"

namespace orvanta {

class UIRawImageWithoutRound : public CustomRectRawImage { // It draws its whole picture as one plain quad.
protected:
    void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) override;

private:
    BOOST_DESCRIBE_CLASS(UIRawImageWithoutRound, (CustomRectRawImage), (), (), ())
};

} // namespace orvanta
