#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;

class SelectObjectTool : public ToolBase {
public:
    void ActionClickedHandler(std::string_view action);
    void HighlightAction(std::string_view action);
    MapObject* SelectedObject() const;
    static void KillLastDeselectJob();
};

} // namespace orvanta
