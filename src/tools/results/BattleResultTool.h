#pragma once

#include "tools/results/BattleResultToolBase.h"

namespace orvanta {

class MapView;

// The older result screen. It counts down, and then sends a battle against a player by itself.
class BattleResultTool : public BattleResultToolBase {
public:
    explicit BattleResultTool(MapView* view);

private:
    void AddAllForms() override;
    Task<> AutoSendBattle(CancellationToken token);
};

} // namespace orvanta
