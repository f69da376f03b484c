#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class SkinsTestTool : public ToolBase { // lists the player's cards with their levels and fragments
public:
    explicit SkinsTestTool(MapView* view) : ToolBase(view) {}
    ~SkinsTestTool() override;
    Task<> SetupTool(CancellationToken cancellationToken) override;
    static std::string GetSkinsData();
};

class TestCheckInlineSpritesTool : public ToolBase { // shows the pictures that texts can hold, in colour and grey
public:
    explicit TestCheckInlineSpritesTool(MapView* view) : ToolBase(view) {}
    ~TestCheckInlineSpritesTool() override;

protected:
    void AddAllForms() override;
};

} // namespace orvanta
