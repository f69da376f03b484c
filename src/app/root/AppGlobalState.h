#pragma once

#include "engine/base/Event.h"
#include "engine/base/Ref.h"

namespace orvanta {

class AppViews;
class SyncData;

enum class AppState : int32_t {
    // Each new session is in this state, too, until a map is shown.
    // The check of a replay counts as one.
    // The preview of a land counts as a visit to another player's base.
    Loading = 0,
    FatalError = 1,
    Builder = 2,
    Battle = 3,
    Replay = 4,
    Visit = 5,
    BaseEditor = 6
};
BOOST_DESCRIBE_ENUM(AppState, Loading, FatalError, Builder, Battle, Replay, Visit, BaseEditor)

class AppStateExtensions {
public:
    // A value without a name reads "unknown".
    static std::string GetAppStateAsString(AppState appState);
};

// What the application is doing at this moment. Outlives every restart of the session.
class AppGlobalState {
public:
    AppGlobalState();
    ~AppGlobalState();

    // The first map view is loaded; pauses count from then on.
    bool StartCompleted = false;
    // The application root is up.
    bool AppStartDoneCriticalSteps = false;
    bool WasInPauseInThisSession = false;
    bool WasInPause = false;
    // The replay on screen is a check.
    bool CheckMode;
    bool Quitting = false;
    // The question whether to quit is on screen.
    bool QuitRequested = false;
    bool QuitOnAccountDeletedRequested = false;
    orvanta::AppState AppState = orvanta::AppState::Loading;
    Ref<SyncData> LastResponse;

    // The client waits for a world.
    bool IsSyncInProgress() const { return _isSyncInProgress; }
    // Tells everybody, also when nothing has changed.
    void SetIsSyncInProgress(bool value);
    // The game's speed is the time scale of the engine.
    int32_t Speed() const { return _speed; }
    void SetSpeed(int32_t value);

    bool BattleOrReplay() const;
    // The layout editor counts as the base.
    bool BuilderOrVisit() const;
    int32_t ServerApiVersion() const;
    // The type is empty when no sale runs.
    std::string GetSaleType() const;

    inline static Event<bool> SyncIsInProgressChanged;
    inline static Event<int32_t> SpeedChangedEvent;

private:
    bool _isSyncInProgress = true;
    int32_t _speed = 1;
};

class AppStateHelpers {
public:
    AppStateHelpers(AppGlobalState& appGlobalState, AppViews& appViews)
        : _appGlobalState(appGlobalState)
        , _appViews(appViews) {}
    // Whether a mission is fought.
    bool IsPve() const;

private:
    AppGlobalState& _appGlobalState;
    AppViews& _appViews;
};

} // namespace orvanta
