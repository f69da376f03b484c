#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

class InfoColumnData : public RefCounted {
public:
    static constexpr float DEFAULT_CELL_WIDTH = 90, DEFAULT_CELL_HEIGHT = 30;

    bool ToDigitNumber = true;
    TextAnchor Alignment = TextAnchor::MiddleCenter;
    std::optional<Vector2> CellSize;
    // The value -1 stands for none.
    int32_t SelectedCellIndex = -1;
    // The header comes first.
    std::vector<std::string> Values;
};

} // namespace orvanta
