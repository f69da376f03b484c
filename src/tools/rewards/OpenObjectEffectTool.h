#pragma once

#include "tools/chain/ToolBase.h"
#include "ui/boxes/OpenObjectSetupData.h"

namespace orvanta {

class OpenObjectEffectTool : public ToolBase { // It presents what the player has unlocked.
public:
    static Ref<OpenObjectEffectTool> Create(MapView* view, std::vector<OpenObjectSetupData> objects);
    void AddItems(std::vector<OpenObjectSetupData> objects);
};

} // namespace orvanta
