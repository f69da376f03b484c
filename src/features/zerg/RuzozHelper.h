#pragma once

#include "engine/base/Event.h"
#include "features/zerg/MissionRewardData.h"

namespace orvanta {

class BlackHoleObject;

enum class BuilderBlackHoleStates : int32_t {
    None = 0,
    DayOne = 1,
    CampaignAvailable = 4,
    CampaignIsOver = 5,
    ZergBaseDayOne = 6,
    ZergBaseAvailable = 10
};

class RuzozHelper {
public:
    BuilderBlackHoleStates BuilderBlackHoleState() const;
    bool IsCampaignCompleted() const;
    bool IsZergBaseAvailable() const;
    void InitialZergBaseActions();
    std::vector<MissionReward> GetReceivedMissionsRewards() const;
    static std::string GetMissionRewardIconId(MissionReward reward);
    static std::string GetMissionRewardName(MissionReward reward);
    // The home base moves its camera for the scripted dialogues, and calls back when they may begin.
    Event<Callback<void()>> DayOneDoCustomActionsBeforeDialogsEvent, CampaignAvailableDoCustomActionsBeforeDialogsEvent,
        ZergBaseDayOneDoCustomActionsBeforeDialogsEvent, ZergBaseAvailableDoCustomActionsBeforeDialogsEvent;
    Event<> DayOneDoCustomActionsBeforeTapEvent, CampaignAvailableDoCustomActionsBeforeTapEvent,
        CampaignAvailableGoToAsteroidsMapEvent;
    void GoToAsteroidsMap();
    void GoToRuzozBase();
    BlackHoleObject* AsteroidsBlackHoleObject() const;
    Task<> CreateAsteroidsBlackHoleObject(Callback<void()> created, CancellationToken token);
    void DestroyAsteroidsBlackHoleObject();
    void OnRuzozMissionRewardItemClickedHandler(MissionReward reward);
    void CheckZergBaseTutor(bool force);
}; // how far the zerg campaign has come

} // namespace orvanta
