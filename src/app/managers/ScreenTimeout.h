#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

// Keeps the screen awake while the game loads (3 minutes at most) and in battles.
class ScreenTimeout {
public:
    bool CanSleep() const;
    void SetCanSleep(bool value);

    void Loading();
    void InBattle();
    void BattleEnded();
    void InBuilder();
    void CancelOnGameLoadingTimeout();

private:
    Task<> OnGameLoading(CancellationToken token);

    RunSlot _gameLoading;
};

} // namespace orvanta
