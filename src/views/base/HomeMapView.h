#pragma once

#include "views/base/BuilderMapView.h"

namespace orvanta {

class HomeMapView : public BuilderMapView { // the player's own base
public:
    ~HomeMapView() override;
    Task<> Init() override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token token) override;
    Task<> CreateObjectsCleanHelper(Token token) override;
    Ref<ToolBase> CreateAsteroidsTool() override;
    Ref<ToolBase> CreateRuzozAsteroidsTool() override;
};

} // namespace orvanta
