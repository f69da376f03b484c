#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class OrvantaPortTool : public ToolBase { // It shows the port: the caravan, the pass and the embassy.
public:
    enum class Sheet : int32_t { Caravan, OrvantaPass, Embassy, Inventory };
    enum class Buttons : int32_t { CaravanAndPassAndEmbassy };
    struct Data {
        Sheet SheetToOpen{};
        Buttons ButtonsSetup{};
    };
    static Ref<OrvantaPortTool> Create(MapView* view, Data data);
};

} // namespace orvanta
