#pragma once

#include "core/values/Int2.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;

enum class SelectMode : int32_t { Normal = 0, InfoOnly = 1, EditBase = 2 };

class SelectObjectTool : public ToolBase {
public:
    void ActionClickedHandler(std::string_view action);
    void HighlightAction(std::string_view action);
    MapObject* SelectedObject() const;
    static void KillLastDeselectJob();
    static Ref<SelectObjectTool> Create(MapView* view, MapObject& selectedObject, bool isMoving, Int2 hitPos,
                                        SelectMode mode);
    inline static Event<> OnSelectObjectTollDestoryEvent;
    void UpdateRequestReinforcementTimeCounter();
    void ResetRequestCost();
};

} // namespace orvanta
