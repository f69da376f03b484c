#pragma once

#include "tools/chain/ToolBase.h"
#include "tools/story/ArrowData.h"

namespace orvanta {

// The arrow that points at what to press. There is one for the whole run. Check makes it follow what the current map
// view recommends, a visible widget before an object or a place; tutorials point it themselves. What a tool holds it at
// comes first, and stays when the world changes: a lesson may wait for a tap there.
class CursorMarkerTool : public ToolBase {
public:
    static CursorMarkerTool& Instance();

    CursorMarkerTool();
    ~CursorMarkerTool() override;

    Event<> Clicked; // The player has tapped the screen that the marker blocks.

    void Check();
    void Hold(Ref<ArrowData> arrow) { _held = std::move(arrow); } // until Clear, or until what it shows is gone
    static void Clear(); // It ends the following, and nobody is told any longer when the arrow is tapped.
    void Hide();
    void PointTo(const Vector3& position, CursorMarkerDirection direction, bool directUI, bool isArrowRaycastTarget);
    void SetBlockUIActive(bool isActive);
    void UpdateBlockUI(std::span<const Vector3, 4> corners);
    void SetBlockUIAlpha(float alpha) { _backLayerAlpha = alpha; }
    void SetBlockRaycastActive(bool active);

protected:
    void AddAllForms() override;

private:
    using Arrows = std::vector<Ref<ArrowData>>;

    Task<> FollowArrows(CancellationToken token);
    bool RefillHighlightData(); // false when there is nothing to point at
    Ref<ArrowData> ActiveArrow() const;
    void PointTo(const ArrowData& arrow);
    void PointToWidget(const RectTransform& widget, CursorMarkerDirection direction);
    void OnArrowClicked(const UIEventArgs& args);

    RunSlot _check;
    ArrowDataType _lastShownType = ArrowDataType::NONE;
    std::map<ArrowDataType, Arrows> _highlightData;
    Ref<ArrowData> _held;
    float _backLayerAlpha = 0;
    bool _blocksRaycasts = false;
};

} // namespace orvanta
