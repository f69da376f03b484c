#pragma once

#include "engine/base/Event.h"
#include "engine/base/Ref.h"

namespace orvanta {

class AppViews;
class SyncData;

enum class AppState : int32_t {
    Loading = 0, // also each new session, until a map is shown
    FatalError = 1,
    Builder = 2,
    Battle = 3,
    Replay = 4, // a replay, or the check of one
    Visit = 5,  // another player's base, or the preview of a land
    BaseEditor = 6
};
BOOST_DESCRIBE_ENUM(AppState, Loading, FatalError, Builder, Battle, Replay, Visit, BaseEditor)

class AppStateExtensions {
public:
    static std::string GetAppStateAsString(AppState appState); // "unknown" for a value without a name
};

// What the application is doing at this moment. Outlives every restart of the session.
class AppGlobalState {
public:
    AppGlobalState();
    ~AppGlobalState();

    bool StartCompleted = false;            // the first map view is loaded; pauses count from then on
    bool AppStartDoneCriticalSteps = false; // the application root is up
    bool WasInPauseInThisSession = false;
    bool WasInPause = false;
    bool CheckMode; // the replay on screen is a check
    bool Quitting = false;
    bool QuitRequested = false; // the question is on screen
    bool QuitOnAccountDeletedRequested = false;
    orvanta::AppState AppState = orvanta::AppState::Loading;
    Ref<SyncData> LastResponse;

    bool IsSyncInProgress() const { return _isSyncInProgress; } // the client waits for a world
    void SetIsSyncInProgress(bool value);                       // tells everybody, also when nothing changed
    int32_t Speed() const { return _speed; }                    // of the game, which is the engine's time scale
    void SetSpeed(int32_t value);

    bool BattleOrReplay() const;
    bool BuilderOrVisit() const; // the layout editor too
    int32_t ServerApiVersion() const;
    std::string GetSaleType() const; // "" when no sale runs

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
    bool IsPve() const; // a mission is fought

private:
    AppGlobalState& _appGlobalState;
    AppViews& _appViews;
};

} // namespace orvanta
