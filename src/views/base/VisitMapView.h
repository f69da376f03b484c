#pragma once

#include "views/base/BuilderMapView.h"

namespace orvanta {

class VisitMapView : public BuilderMapView { // another player's base
public:
    ~VisitMapView() override;
    Task<> Init() override;
    Task<PrepareFirstToolResult> PrepareFirstTool(Token token) override;
    Task<> CreateObjectsCleanHelper(Token token) override;
    Ref<ToolBase> CreateAsteroidsTool() override;
    Ref<ToolBase> CreateRuzozAsteroidsTool() override;
};

} // namespace orvanta
