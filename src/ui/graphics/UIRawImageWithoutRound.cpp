/*
 * Fills the whole local rectangle with one quad that takes the full texture, from 0 to 1 both
 * ways.
 */
#include "ui/graphics/UIRawImageWithoutRound.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIRawImageWithoutRound> registered;

void UIRawImageWithoutRound::SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) {
    positions.push_back(Rectangle().LocalRect());
    uvs.push_back({0, 0, 1, 1});
}

} // namespace orvanta
