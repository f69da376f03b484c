#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class GraphicSettingsTool : public ToolBase { // It shows the settings of the picture.
public:
    static Ref<GraphicSettingsTool> Create(MapView* view);
};

} // namespace orvanta
