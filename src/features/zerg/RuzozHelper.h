#pragma once

#include "engine/base/Event.h"
#include "features/zerg/MissionRewardData.h"

namespace orvanta {

class BlackHoleObject;
class Dictionary;
class Image;
class ToolBase;
class ZergBaseTutorialTool;
enum class ObjectPrefabType : int32_t;
struct InsectorShipBubbleData;

enum class BuilderBlackHoleStates : int32_t {
    None = 0,
    DayOne = 1,
    CampaignAvailable = 4,
    CampaignIsOver = 5,
    ZergBaseDayOne = 6,
    ZergBaseAvailable = 10
};

// How far the zerg campaign has come, and the ways from the home base into it. The rules move the state on.
class RuzozHelper {
public:
    static constexpr std::string_view AsteroidsBlackHoleObjectCode = "RuzozBlackHole";

    RuzozHelper();
    ~RuzozHelper();

    BuilderBlackHoleStates BuilderBlackHoleState() const;
    bool IsMissionsAvailable() const { return BuilderBlackHoleState() == BuilderBlackHoleStates::CampaignAvailable; }
    bool IsCampaignCompleted() const { return BuilderBlackHoleState() > BuilderBlackHoleStates::CampaignAvailable; }
    bool IsZergBaseAvailable() const { return BuilderBlackHoleState() >= BuilderBlackHoleStates::ZergBaseAvailable; }
    void SetBuilderBlackHoleStateTest(BuilderBlackHoleStates state); // in the debug console's test mode

    void GoToAsteroidsMap();
    void GoToRuzozBase();
    void InitialZergBaseActions();       // what the hive needs when it is new; each runs once
    void CheckZergBaseTutor(bool force); // `force`: through all of the hive, else on from where the player has left off
    void StopZergBaseTutor();
    // The engineer tells what is new beside the home base, once for each state. In the last one he leads to the hive.
    bool HasStory() const;
    Task<bool> TellStory(Ref<ToolBase> listener, CancellationToken token); // false: he has turned to something else

    static std::vector<MissionReward> GetMissionReward(int32_t missionCode);
    static std::vector<MissionRewardData> GetMissionRewardData(int32_t missionCode);
    std::vector<MissionReward> GetReceivedMissionsRewards() const; // while the campaign runs
    static std::string GetMissionRewardIconId(MissionReward reward);
    static std::string GetMissionRewardName(MissionReward reward);
    static bool SetMissionRewardIcon(Image* image, MissionReward reward);
    void OnRuzozMissionRewardItemClickedHandler(MissionReward reward);
    void ShowRewardTypeInfoDialog(MissionReward reward);
    static InsectorShipBubbleData GetInsectorShipBubbleData();

    // The home base moves its camera for the scripted dialogues, and calls back when they may begin.
    Event<Callback<void()>> DayOneDoCustomActionsBeforeDialogsEvent, CampaignAvailableDoCustomActionsBeforeDialogsEvent,
        ZergBaseDayOneDoCustomActionsBeforeDialogsEvent, ZergBaseAvailableDoCustomActionsBeforeDialogsEvent;
    Event<> DayOneDoCustomActionsBeforeTapEvent, CampaignAvailableDoCustomActionsBeforeTapEvent,
        CampaignAvailableGoToAsteroidsMapEvent;

    // The black hole on the campaign's map, which leads home
    BlackHoleObject* AsteroidsBlackHoleObject() const;
    Task<> CreateAsteroidsBlackHoleObject(Callback<void()> created, CancellationToken token);
    void DestroyAsteroidsBlackHoleObject();
    template <class T>
    static Task<Handle<T>> CreateCustomAsteroidObject(std::string code, Vector3 position, ObjectPrefabType kind,
                                                      CancellationToken token);

private:
    BuilderBlackHoleStates _builderBlackHoleState{};
    Ref<ZergBaseTutorialTool> _zergBaseTutorial;
    Handle<BlackHoleObject> _asteroidsBlackHoleObject;
};

} // namespace orvanta
