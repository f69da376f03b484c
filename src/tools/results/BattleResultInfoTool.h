#pragma once

#include "tools/results/BattleResultToolBase.h"

namespace orvanta {

class MapView;

class BattleResultInfoTool : public BattleResultToolBase { // It shows the result, and sends the battle on leaving.
public:
    explicit BattleResultInfoTool(MapView* view);

private:
    void AddAllForms() override;
};

} // namespace orvanta
