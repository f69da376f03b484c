#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class BattleMapView;
class SyncData;

class BattleEndAwaiter { // plays one recorded battle, until it ends or another view takes its place
public:
    ~BattleEndAwaiter() { Dispose(); }
    Task<> SimulateBattle(Ref<SyncData> syncData, CancellationToken token);
    void Dispose();

private:
    void OnBattleEnd() { _battleEnded = true; }

    Handle<BattleMapView> _battleMapView;
    bool _battleEnded = false;
};

} // namespace orvanta
