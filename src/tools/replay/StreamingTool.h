#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

struct Int2;
namespace Halvex {
struct InstantReplayBattleMessageData;
}

class StreamingTool : public ToolBase { // receives a battle that is being fought
public:
    const std::string& Ident() const;
    bool Campaign() const;
    void ProcessUpdateQueue();
    void SendInBattleMessage(int32_t emotions);
    void SendInBattleMessage(const Int2& hit, int32_t code);
    static bool InvasionStreaming();         // The live battle that is watched is an invasion.
    inline static int64_t _lastUpdateTs = 0; // The battle was this long at the last update for its watchers.
    inline static int32_t _lastUpdateDeploysCounter = 0; // They have got this many deploys.
    static bool IdentIsOk(std::string_view ident, bool squadwar, bool campaign);
    static void AddSubscriber(const std::string& name);
    static void RemoveSubscriber(const std::string& name);
    static bool HasSubscriber(const std::string& name);
    static bool UseInvasionHelpFromPlayer(const std::string& from, int32_t code); // Each watcher may help once.
    static void UpdateReplay(int64_t battleLength);
    inline static Event<> SubscribersAddedEvent;
    static const std::vector<std::string>& Subscribers();
    static void BroadcastEmoticon(const Halvex::InstantReplayBattleMessageData& data);
    static void ClearSubscribersAndAllData();
};

} // namespace orvanta
