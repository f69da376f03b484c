#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class AppGlobalState;
class AppViews;
class GameCamera;
class SyncQueue;

// On a web page the player can leave with the mouse, and may close the page next: what is pending goes out at once, and
// the camera rests until he is back.
class MouseOutOfScreenListener {
public:
    static constexpr float WaitBetweenChecks = 0.1f; // seconds

    MouseOutOfScreenListener(GameCamera& gameCamera, SyncQueue& syncQueue, AppGlobalState& appGlobalState,
                             AppViews& appViews)
        : _gameCamera(gameCamera)
        , _syncQueue(syncQueue)
        , _appGlobalState(appGlobalState)
        , _appViews(appViews) {}
    Task<> StartListen(); // to the end of the program
    void Check();

private:
    void SendAllRequests();

    GameCamera& _gameCamera;
    SyncQueue& _syncQueue;
    AppGlobalState& _appGlobalState;
    AppViews& _appViews;
    bool _mouseOutOfScreen = true;
};

} // namespace orvanta
