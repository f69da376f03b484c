#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

class Dictionary;
class InfoColumnData;
class SignalBus;
class UserOfflineInSquadGroupSignal;
class UserOnlineInSquadRoomSignal;
enum class TextAnchor : int32_t;

// Who of the squad is online, and the two tables of the squad's reward screens.
class SquadHelper {
public:
    static constexpr int32_t MIN_CC_LEVEL_FOR_SQUAD = 4;
    static constexpr float INVASION_SQUAD_REWARD_COEF_COLUMN_WIDTH = 156;

    using Columns = std::vector<Ref<InfoColumnData>>; // empty: the configuration has no such table
    using SetCellSize = std::function<void(const std::string& key, InfoColumnData& column)>;

    explicit SquadHelper(SignalBus& signalBus) : _signalBus(signalBus) {}
    void Initialize();

    static inline Event<const std::string&> OnUserOnlineStateChangedEvent; // the player's name
    void SetSquadMemberNewLastActivity(std::string_view uid);              // his name serves as well

    Columns GetTrophyPartByCcColumnsData(const SetCellSize& customSetCellSizeCallback = {}) const;
    Columns GetLevelsAndRewardColumnsData() const;

    // What such a table is made of: the cells of each column, in the order in which the columns got their first one.
    using ColumnValues = OrderedMap<std::string, std::vector<std::string>>;
    static void AddValueToColumn(ColumnValues& columnValues, const Dictionary& values, const std::string& key,
                                 std::string_view formatStr); // "" = the value as it is
    static void AddValueToColumnByKey(ColumnValues& columnValues, std::string value, const std::string& key);
    static std::string GetLocalizedColumnNameValue(const std::string& key);
    static TextAnchor GetTextAlignment(std::string_view key);

private:
    void OnUserOnline(const UserOnlineInSquadRoomSignal& signal);
    void OnUserOffline(const UserOfflineInSquadGroupSignal& signal);

    SignalBus& _signalBus;
};

} // namespace orvanta
