#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class AsteroidsCampaignTool : public ToolBase { // It is the root tool of the asteroid map.
public:
    void UpdateBattleLogAndScanButton();
    void ReturnHomeHandler();
    void ActivateShip(); // It returns home, and activates the ship there.
    void MoveToObj(MapObject* obj, bool selectAfterMove);
    void SaveAsteroidDataAndShowEffects();
};

} // namespace orvanta
