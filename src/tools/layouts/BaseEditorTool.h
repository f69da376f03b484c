#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class BaseEditorTool : public ToolBase { // It is the root tool of the layout editor.
public:
    static Ref<BaseEditorTool> GetTool(MapView* view, const Value& data); // It restores what Save gave, or gives none.
};

} // namespace orvanta
