#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "features/events/DeepIntegrationGoal.h"
#include <set>

namespace orvanta {

// Fetches and keeps how far the player has come in the maker's other games.
class DeepIntegrationHelper {
public:
    struct IntegrationStatusData : RefCounted {
        std::string Name, Status;
        std::vector<Ref<DeepIntegrationGoal>> Goals; // named "goal_1" to "goal_3"
    };
    static constexpr std::array<std::string_view, 3> games{"tolvane", "ov", "wex"};

    Event<const std::string&> ConnectEvent; // the status of this game is there
    void Connect(const std::string& locale, const std::string& uid, const std::string& game, bool maintenance);
    void Reset() { _data.clear(); }
    bool DataDownloadedForGame(const std::string& game) const { return _data.contains(game); }
    Ref<IntegrationStatusData> GetIntegrationStatusData(const std::string& game) const;
    Task<bool> ConnectInMaintenance(std::string locale, std::string uid); // looks for a game with an open goal
    std::string GameRecipient() const { return _gameRecipient; }          // the one that this search has found
    void Dispose() { _life.Cancel(); }

private:
    Task<bool> ConnectRoutine(std::string locale, std::string uid, std::string game, bool maintenance);
    Task<> Reconnect(std::string locale, std::string uid, std::string game);

    std::map<std::string, Ref<IntegrationStatusData>> _data;
    std::set<std::string> _retrying;
    std::string _gameRecipient;
    CancellationSource _life = CancellationSource::Create();
};

} // namespace orvanta
