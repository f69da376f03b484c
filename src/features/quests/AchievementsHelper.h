#pragma once

#include "app/signals/EconomySignals.h"
#include "engine/base/OrderedMap.h"
#include "model/world/Label.h"

namespace orvanta {

class Changes;
class LibModel;
class LibProcessor;
class MainBuilderToolInitializedSignal;
class SignalBus;

using AchievementSet = OrderedMap<std::string, std::vector<int32_t>>; // codes by the id of their group

struct AchGroupIdToAchCodesResult {
    AchievementSet Items;
    BOOST_DESCRIBE_CLASS(AchGroupIdToAchCodesResult, (), (Items), (), ())
};

struct AchievementsConnectionInfo { // what to try when a number of the world changes: "section.object.key"
    OrderedMap<std::string, AchievementSet> start, complete;
    BOOST_DESCRIBE_CLASS(AchievementsConnectionInfo, (), (start, complete), (), ())
};

struct CanClaimAchievementRewardResult {
    bool success = false;
    std::optional<Label> error;
    BOOST_DESCRIBE_CLASS(CanClaimAchievementRewardResult, (), (success, error), (), ())
};

struct AchievementTimerData {
    int32_t Code = 0, TimerAt = 0; // server seconds
    BOOST_DESCRIBE_CLASS(AchievementTimerData, (), (Code, TimerAt), (), ())
};

struct AchievementsTimersParamsResult { // by group
    OrderedMap<std::string, AchievementTimerData> TillTimers, NextTimers;
    BOOST_DESCRIBE_CLASS(AchievementsTimersParamsResult, (), (TillTimers, NextTimers), (), ())
};

// Groups of achievements whose rules stand in the scripts. They tell what can be started or finished now, which changes
// of the world may allow more, and when time does.
class AchievementsHelper {
public:
    AchievementsHelper(LibModel& libModel, LibProcessor& libProcessor, SignalBus& signalBus);
    ~AchievementsHelper();

    AchGroupIdToAchCodesResult GetCanBeStartedAchievements(const AchievementSet& among) const;
    AchGroupIdToAchCodesResult GetCanBeFinishedAchievements(const AchievementSet& among) const;
    bool StartAchievements(bool processRequests, const AchievementSet& achievements);
    bool FinishAchievements(bool processRequests, const AchievementSet& achievements);
    bool TryStartAchievements(bool processRequests, const AchievementSet& among); // empty: all there are
    bool TryFinishAchievements(bool processRequests, const AchievementSet& among);
    CanClaimAchievementRewardResult CanClaimAchievementReward(const std::string& groupId, int32_t code) const;
    AchievementsTimersParamsResult GetAchievementsTimersParams(const AchievementSet& among) const;
    const std::optional<AchievementsConnectionInfo>& GetConnectionInfo(bool reset);

private:
    void OnModelChangedHandler(const Changes& changes);
    void OnHomeShown(const MainBuilderToolInitializedSignal&);
    bool CheckAchGroupsRegistrations(const Changes& changes);
    void RegisterTimers();
    void OnAchievementTillSignalSignalHandler(const AchievementTillSignal& signal);
    void OnAchievementNextSignalSignalHandler(const AchievementNextSignal& signal);
    bool Sent(bool succeeded, bool processRequests);

    LibModel& _libModel;
    LibProcessor& _libProcessor;
    SignalBus& _signalBus;
    std::optional<AchievementsConnectionInfo> _connectionInfo;
};

} // namespace orvanta
