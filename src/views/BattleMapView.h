#pragma once

#include "views/MapView.h"

namespace orvanta {

class ISimulatedBattle;
class BattleMapView : public MapView {
public:
    ISimulatedBattle& Simulation(); // for development: what a run may do to this battle
    void Dispose();
    bool BattleBegan() const;
    bool BattleIsRunning() const;
    int32_t MissionCode() const; // 0: no mission
    bool PVP = false;            // against another player
    int32_t GetAttackerShipSkinCode() const;
};

} // namespace orvanta
