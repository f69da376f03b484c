#pragma once

#include "engine/ui/layout/LineLayoutGroup.h"

namespace orvanta {

class UIScrollList;

class UIButtonsMenu : public VerticalLayoutGroup { // what can be done with a row, in a column of buttons beside it
public:
    enum class VerticalAlingmentMode : int32_t { Top = 0, Center = 1, Bottom = 2 }; // above the row, on it, below

    void SetupButtonsWidgetCustomCenter(RectTransform* item, UIScrollList* scroll, std::optional<Vector2> offset,
                                        bool positionButtonsShurpFromScrollUpBottomEdges,
                                        VerticalAlingmentMode alignment, const std::vector<std::string>& content);
    void Show();
    void Hide(bool animation);
};

} // namespace orvanta
