#pragma once

#include "views/MapView.h"

namespace orvanta {

class BattleMapView : public MapView {
public:
    bool BattleBegan() const;
    bool BattleIsRunning() const;
    int32_t MissionCode() const; // 0: no mission
    bool PVP = false; // against another player
    int32_t GetAttackerShipSkinCode() const;
};

} // namespace orvanta
