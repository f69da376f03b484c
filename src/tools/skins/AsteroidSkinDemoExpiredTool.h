#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidSkinWidgetModel;

class AsteroidSkinDemoExpiredTool : public ToolBase { // It tells that the trial of a land is over.
public:
    static Ref<AsteroidSkinDemoExpiredTool> Create(MapView* view, Ref<AsteroidSkinWidgetModel> skin,
                                                   bool restartOnCancel);
};

} // namespace orvanta
