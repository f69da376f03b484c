#pragma once

#include "engine/base/Ref.h"
#include "net/hub/LiveBattleData.h"
#include "net/messages/InstantReplayMessages.h"
#include "sync/records/Waypoint.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class OnInstantReplayStartSignal;
class OnInstantReplayUpdateSignal;
struct Int2;

// Both ends of a battle that others watch while it is fought. An object of it is the watcher's end.
class StreamingTool : public ToolBase {
public:
    static constexpr float MAX_WAITING_TIME = 15; // seconds without news

    StreamingTool(std::string uid, std::string ident) : _uid(std::move(uid)), _ident(std::move(ident)) {}
    Task<> SetupTool(CancellationToken token) override;
    void Destroy(bool stopAllJobs) override;
    const std::string& Ident() const { return _ident; }
    bool Campaign() const { return _campaign; }
    void ProcessUpdateQueue();
    void SendInBattleMessage(int32_t emotions);
    void SendInBattleMessage(const Int2& hit, int32_t code);
    static bool InvasionStreaming(); // whether the live battle that is watched is an invasion

    // ---- The attacker's end (StreamingTool.Attacker.cpp)
    inline static int64_t _lastUpdateTs = 0;             // how long the battle was at the last update
    inline static int32_t _lastUpdateDeploysCounter = 0; // how many deploys the watchers have got
    inline static Event<> SubscribersAddedEvent;
    static const std::vector<std::string>& Subscribers() { return _subscribers; }
    static bool IdentIsOk(std::string_view ident, bool squadwar, bool campaign);
    static void AddSubscriber(const std::string& name, std::string ident);
    static void RemoveSubscriber(const std::string& name) { std::erase(_subscribers, name); }
    static bool HasSubscriber(const std::string& name) { return std::ranges::count(_subscribers, name) > 0; }
    static bool IsFromWatcher(const Halvex::InstantReplayBattleMessageData& data); // and speaks of this battle
    static bool UseInvasionHelpFromPlayer(const std::string& from, int32_t code);  // Each watcher may help once.
    static void UpdateReplay(int64_t battleLength);
    static void BroadcastEmoticon(const Halvex::InstantReplayBattleMessageData& data);
    static void ClearSubscribersAndAllData();

private:
    void Listen(bool listen) override;
    Task<> SubscribeToBattle();
    Task<> WatchForSilence(CancellationToken token);
    void ReplayStartedHandler(const OnInstantReplayStartSignal& signal);
    void ReplayUpdatedHandler(const OnInstantReplayUpdateSignal& signal);
    void Apply(const BattleUpdateData& data);
    void StartOver();
    void Send(Halvex::InstantReplayBattleMessageData message);

    inline static std::vector<std::string> _subscribers, _helpReceivedFromPlayers;
    inline static std::string _watchedIdent;
    inline static bool _squadWasDeployed = false, _retreatWas = false;
    inline static std::optional<Waypoint> _lastWaypoint;

    std::string _uid, _ident; // of the attacker, and of his battle
    bool _campaign = false, _replayStarted = false;
    std::vector<BattleUpdateData> _updateQueue; // from before the battle's view was ready
    float _lastReplayUpdateAt = 0;              // real seconds
};

} // namespace orvanta
