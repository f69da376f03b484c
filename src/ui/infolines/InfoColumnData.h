#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"
#include "engine/ui/layout/Layout.h"

namespace orvanta {

class InfoColumnData : public RefCounted { // one column of an info table
public:
    static constexpr float DEFAULT_CELL_WIDTH = 90, DEFAULT_CELL_HEIGHT = 30;

    bool ToDigitNumber = true;
    TextAnchor Alignment = TextAnchor::MiddleCenter;
    std::optional<Vector2> CellSize;
    int32_t SelectedCellIndex = -1;  // none
    std::vector<std::string> Values; // the header first
};

} // namespace orvanta
