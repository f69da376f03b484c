#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidsCampaignTool : public ToolBase { // It is the root tool of the asteroid map.
public:
    void UpdateBattleLogAndScanButton();
    void SaveAsteroidDataAndShowEffects();
};

} // namespace orvanta
