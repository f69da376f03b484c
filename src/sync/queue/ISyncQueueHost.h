#pragma once

#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class Errors;
class SyncData;
class SystemRequest;
enum class ActionType : int32_t;
enum class AnalyticsUserPlatform : int32_t;
namespace Halvex {
struct SyncQueueActiveTransportResponse;
}

// What the sync queue needs of the rest of the game: the road to the server, who the player is, a place to keep unsent
// commands, and somebody who tells the player. GameSyncQueueHost is the game; tests have one of their own.
class ISyncQueueHost {
public:
    virtual ~ISyncQueueHost();

    // The road
    virtual std::string ServerUrl() const = 0;
    virtual bool IsInternetAvailable() const = 0;
    virtual bool IsTestServer() const = 0;
    virtual Task<Halvex::SyncQueueActiveTransportResponse> Send(Ref<SystemRequest> request, std::string traceId,
                                                                bool adviseCacheFlush, CancellationToken token) = 0;

    // Who sends
    virtual std::string UserUid() const = 0;
    virtual void Identify(SystemRequest& request) const = 0;             // player, session, build, device
    virtual void AddDeviceInformation(SystemRequest& request) const = 0; // until the server has answered once
    virtual Task<AnalyticsUserPlatform> AnalyticsPlatform() = 0;

    // State of the game
    virtual int32_t GameSpeed() const = 0;
    virtual bool IsAtHome() const = 0; // not in a battle, replay or visit
    virtual bool NeedsSquadInfo() const = 0;
    virtual bool TakeSavedCommandsFlag() = 0;  // and clears it
    virtual std::string SessionId() const = 0; // "" when a new session is being made
    virtual std::optional<ActionType> TypeOfCommand(std::string_view cmd) const = 0; // none: no configuration yet
    virtual std::optional<int32_t> ExpectedServerLockTimeOnPause() const = 0;        // seconds

    // Unsent commands
    virtual void Save(const std::string& path, const Value& data) = 0;
    virtual Value Load(const std::string& path) = 0;

    // What the player sees of errors, and what is counted
    virtual void ShowErrorMessage(const Errors& error) = 0; // what it says, when it is meant for him
    virtual void ShowErrorScreen(const std::vector<Ref<Errors>>* errors) = 0;
    virtual void CountSentBatch(int32_t commands) = 0;
    virtual void CountInvalidSession() = 0;
    virtual void SendMaintenanceStats() = 0;
};

} // namespace orvanta
