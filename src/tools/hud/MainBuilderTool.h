/*
 * Declares the tool that runs the home base screen, with its bodies divided by subject among
 * several source files. Two static members, Notifications and Data, outlast any single tool and
 * carry notices and errands from one visit to the next. SetupTool and Destroy frame the life of an
 * instance, and most of the private handlers make sense only between the two. Services are reached
 * through LateService members that share one container pointer. The description at the end of the
 * class lists the methods that an errand may call by their text name, so those names are data as
 * well as code.
 */
#pragma once

#include "core/values/Int2.h"
#include "tools/chain/INotification.h"
#include "tools/chain/ToolBase.h"
#include "tools/quests/QuestControlTool.h"
#include "views/map/LateService.h"

namespace orvanta {

// These are only declared, so that a change in their headers needn't rebuild everything that
// includes this one. A source file that calls into one of them has to include its header itself,
// as MainBuilderTool.cpp does for HomeMapView.
class AppViews;
class AsteroidSkinsChangedSignal;
class ChatNewSquadMessageSignal;
class FormSelectedObjectRefreshedSignal;
class GameCameraSwitchCameraSignal;
class HomeMapView;
class Job;
class LandSkinsHelper;
class LibModel;
class MessagesManager;
class MicroPassHelper;
class MicroPassesButtonsViewModel;
class OffersChangedSignal;
class OffersHelper;
class OrvantaPassTokensReceivedSignal;
class PrivacyPolicyHelper;
class QuestDetails;
class ResourcesQualityChangedSignal;
class RouletteButtonViewModel;
class RouletteRewardsResetTimeByCooldownHasComeSignal;
class RouletteV2Helper;
// Some methods below return this by value. A declaration may do so with an incomplete type, but a
// file that defines or calls such a method needs the full class.
class Routine;
class RuzozHelper;
class SelectObjectTool;
class SignalBus;
class UserData;
class SquadEventHelper;
class SquadsTournamentsChangedSignal;
class SyncQueue;
class TasksHelper;
class UIFormBattleButton;
class UIFormBenchmarkResults;
class UIFormBuilderBattleScanButton;
class UIFormChatButton;
class UIFormEarnDeduvasButton;
class UIFormGoToFullScreenButton;
class UIFormIgaWorksButton;
class UIFormInboxButton;
class UIFormMicroPassButton;
class UIFormOrvantaPassButton;
class UIFormPlayer;
class UIFormRanksButton;
class UIFormRecommendAchButton;
class UIFormResources;
class UIFormRouletteButtons;
class UIFormRouletteButtonsViewModel;
class UIFormSettingsButton;
class UIFormShield;
class UIFormShopButton;
class UIFormSquadButton;
class UIFormTStoreButton;
class UIFormTasksButton;
class UIFormUnitsLimit;
class UpgradeFinishedSignal;
class WhatsNewHelper;
class ZoIdStatus;
// An enum can be declared ahead only with its underlying type fixed. The definition has to name
// the same int32_t, or the two won't compile together.
enum class SquadWarState : int32_t;
namespace Halvex {
struct SquadWarBattleResponse;
}

// Another screen leaves this for the home base to do when the player is back.
struct ExecuteData {
    // The text has to match the method's name letter for letter. For example, "OpenInbox" with a
    // dictionary leads to OpenInbox(const Dictionary*), while "OpenSettings" goes without Params
    // because that method takes none.
    std::string MethodName; // one that MainBuilderTool lists in its description
    Ref<Dictionary> Params; // none: the method takes no argument
};

// The root tool of the player's own base. It owns the HUD, turns touches into collecting and selection, and opens the
// other screens. Each section names the file of its bodies.
class MainBuilderTool : public ToolBase {
public:
    // The container is held by pointer and not owned; the services below are looked up through it,
    // so it must live at least as long as the tool.
    MainBuilderTool(MapView* view, Container& container); // the home view
    ~MainBuilderTool() override;

    // ---- Its life (MainBuilderTool.cpp), and what it listens to (MainBuilderTool.Events.cpp)

    inline static std::vector<Ref<INotification>> Notifications; // until a root tool can show them
    // False during most of SetupTool and for good if that was cancelled early; true from just
    // before MainBuilderToolInitializedSignal is fired.
    bool Initialized() const { return _initialized; }

    Task<> SetupTool(CancellationToken cancellationToken) override;
    void Destroy(bool stopAllJobs) override;
    Task<> AddChildTool(Ref<ToolBase> child) override;
    // Objects still held by Placing are put down before the base removes the child, unless the
    // tool itself is being destroyed.
    void RemoveChildTool(bool stopAllJobs) override;
    void OnBeforeChildRemoved(ToolBase& child) override;
    // Does nothing while this tool is being destroyed. Otherwise it refreshes the squad and
    // roulette buttons and gives the next waiting notice its turn.
    void OnChildRemoved() override;
    void HideTutorialStartButtons() override { HideInboxTutorialsNotification(); }
    void ShowTutorialStartButtons() override { UpdateInboxTutorialsNotification(); }
    void ShowGPConnectionForm();
    void CloseGPConnectionForm();
    // Destroy calls this last, after the base has closed the children, so that what they leave
    // behind is kept too.
    void ResetNotifications() { PutNotificationsTo(Notifications); }

    // ---- The forms of the HUD (MainBuilderTool.Hud.cpp)

    bool SquadIsAvailable() const { return _squadIsAvailable; }
    void AddForm(std::string_view type) override;
    void UpdateBattleButton();
    void UpdateNewEventsOnGlobalMapCounter();
    void DisableBattleButtonCounterAttacks() override;
    void RefreshFormBuilderBattleScanButton();
    void OnBatteryLevelChanged() override { RefreshFormBuilderBattleScanButton(); }
    void ShowHideBuilderBattleScanButton(bool show);
    void UpdateSquadButton();
    void UpdateSquadMessagesCounter();
    void ShowExclamationOnSquadWarButton(bool exclamation);
    void ShowHideSquadButton(bool show);
    // This form takes no argument and stands for a kick that isn't silent; both end in the method
    // below.
    void KickedFromSquadHandler() { KickedFromSquadHandlerSilentKick(false); }
    void KickedFromSquadHandlerSilentKick(bool silentKick);
    void UpdateInboxCounter();
    void IncrementShopCounter();
    void DecrementShopCounter();
    void IncrementUnlockerCounter();
    void DecrementUnlockerCounter();
    void UpdateFormPlayerPlayerName();
    void ResetWebSettingsButtons();
    // Called whenever a child tool closes, unless this tool is being destroyed, so a stored time
    // or a 0 from before doesn't outlast the visit to another screen.
    void ResetNextTimeToCheckVideoAds() { _nextTimeToCheckVideoAds = -1; }

    // ---- The buttons of offers, passes and roulettes (MainBuilderTool.Offers.cpp)

    void UpdateOffersButton();
    void TryStartOffers();
    bool ShouldShowOrvantaPassButton();
    void ShowOrvantaPassButton();
    void RefreshOrvantaPassButton();
    void UpdateMicroPassButtons();
    void UpdateRouletteButtons();
    void RefreshRouletteButtonsPosition();

    // ---- Touches (MainBuilderTool.Touches.cpp)

    void ObjTouchedHandler(MapObject* obj);
    // A null object is a valid argument here, as it is the way to close the selection.
    void AddSelectedTool(MapObject* selectedObject, bool isMoving, Int2 hitPos = {}); // none: closes the selection
    void SubscribeToBubbleHitRaycast(MapObject& obj);
    void UnsubscribeToBubbleHitRaycast(MapObject& obj);
    void SubscribeToHitEvent(MapObject& obj);
    void UnsubscribeToHitEvent(MapObject& obj);
    void ActivateShip();
    void MoveCameraToShip();

    // ---- Collecting, and the tick of each second (MainBuilderTool.Collect.cpp)

    void CollectResource(MapObject& mapObj);
    void BuilderTimerHandler() override;

    // ---- What other screens leave to do, quests and pointers (MainBuilderTool.Quests.cpp)

    inline static std::optional<ExecuteData> Data;
    // These are seconds as floats, unlike the waitTime of UpdateOrvantaPassButtonCounters, which
    // counts whole milliseconds.
    static constexpr float DEFAULT_DELAY = 0.5f, ACTIVATE_SHIP_DELAY = 0.1f; // seconds
    // The values are the exact names of methods in the description at the end of the class, though
    // the constants are often called something else: OPEN_HARVESTER_ZAV_CALL holds
    // "BuildHarvesterZavCall". Renaming a method means changing its declaration, its constant and
    // the description together, and the compiler won't notice a constant left behind.
    static constexpr std::string_view MOVE_TO_OBJ = "MoveToObj", ACTIVATE_SHIP = "ActivateShip_internal",
                                      HIGHLIGHT_OBJ = "HighlightObjectDataFunc",
                                      OPEN_HARVESTER_ZAV_CALL = "BuildHarvesterZavCall",
                                      OPEN_BUILD_HARVESTER = "OpenBuildHarvester", OPEN_INBOX = "OpenInbox",
                                      OPEN_ARMY_SHOP_METHOD = "OpenArmyShopCategory",
                                      OPEN_BUY_SPICE_SHOP_METHOD = "BuySpiceHandlerWithParams";
    // Keys for the Params of an ExecuteData. Writer and reader meet only through these strings, so
    // both should use the constants and not spell them out.
    static constexpr std::string_view DELAY_PARAM_NAME = "delay", OBJ_NAME = "obj_name", SELECT_OBJ = "select_obj",
                                      HIGHLIGHT_CLASS = "HighlightClass", HIGHLIGHT_ACTION = "HighlightAction",
                                      HIGHLIGHT_SCENE_OBJ = "HighlightSceneObject",
                                      HIGHLIGHT_MAP_OBJ = "HighlightMapObject",
                                      ASTEROID_RECOMMENDED_ACH_PARAM_NAME = "asteroid_ach";

    Task<> CheckAndExecuteData(CancellationToken cancellation);
    // The errand is taken by value, so the routine has its own copy during the delay and doesn't
    // depend on Data staying unchanged.
    Routine ExecuteDataWithDelay(float delay, ExecuteData data);
    void HighlightObjectDataFunc(const Dictionary* params);
    void MoveToObj(const Dictionary* params);
    // The dictionary is ignored; it is there to give this the same shape as the other errands that
    // come with Params. ActivateShip itself takes nothing and couldn't be called that way.
    void ActivateShip_internal(const Dictionary*) { ActivateShip(); }
    void BuildHarvesterZavCall(const Dictionary* params);
    void ShowWayTo(int32_t questId);              // An adviser leads to what the task asks for.
    void OpenBuildHarvester(const Dictionary*) {} // Old data still names it.
    void OpenInbox(const Dictionary*) { OnInboxHandler(); }
    void OpenArmyShopCategory(const Dictionary*) { OpenShopCategory(ShopCategory::Army); }
    void BuySpiceHandlerWithParams(const Dictionary*) { BuySpiceHandlerInternal(); }
    void OpenQuestTool(QuestControlTool::LayoutType layout, QuestControlTool::OpenModes mode);
    void OpenEarnDeduva() { OnEarnDeduvasHandler(); }
    const std::vector<Ref<QuestDetails>>& GetInviteFriendsQuests();
    void MoveCameraToMilitaryBase();
    void MoveCameraToBlackHoleObject();
    void MoveCameraToInsectorObject();
    void PointCursorMarkerToBlackHole();
    void PointCursorMarkerToInsector();
    void MoveToBlackHoleAndPointByArrow();

    // ---- The other screens (MainBuilderTool.Openers.cpp)

    void OnShop();
    void OpenSettings();
    void OpenGraphicSettings();
    void ShowAsteroidMap();
    // An errand without Params can't pass a number, so each of these asteroids has a method of its
    // own with the code fixed inside.
    void ShowVuzovaveAsteroid() { ShowAsteroid(500201); }
    void ShowEndymionAsteroid() { ShowAsteroid(500202); }
    void ShowHalloweenAsteroid() { ShowAsteroid(500401); }
    void ShowOrvantaPass();
    void ShowExperienceHelpMessage(std::string title, std::string message);
    void ShowDeckControl() {} // Old data still names it.

    // ---- Recommended achievements and the tutorials' button (MainBuilderTool.Recommended.cpp)

    Ref<QuestDetails> GetRecommendedAchievement();
    Ref<QuestDetails> FindRecommendedAchievementById(int32_t id, bool dontCheckQuestStatus);
    void UpdateInboxTutorialsNotification();
    void HideInboxTutorialsNotification();
    void RefreshSocialAchievements();

    // ---- The squad, its war, the chat and the inbox (MainBuilderTool.Squad.cpp)

    void OnSquadHandler();
    void OnOkMessageBoxHandler(const UIEventArgs& args); // what a box about the squad has offered
    void UpdateNewMessagesCounter();
    void ResetInboxCounterAndSave();
    void OnInboxHandler();
    Ref<ActionBase> CheckSquadAvailability(); // the dry run of building the squad's house
    int32_t GetSquadTasksCompleted();
    void UpdateChatToolJoinSquadButton();

protected:
    void Initialize() override;
    void AddAllForms() override;

private:
    // With one tick a second, 10 ticks come to about ten seconds and 5 ticks to about five. If the
    // timer's pace changes, these change with it.
    static constexpr int32_t RESET_KICKED_FLAG_FREQUENCY = 10, UPDATE_COLLECT_BUBBLE_FREQUENCY = 5,
                             REQUEST_CHECK_FREQ = 5; // in ticks of BuilderTimerHandler
    static constexpr float NextTimeToCheckVideoAdsInterval = 15, RESOURCE_COLLECTING_DELAY = 0.2f; // seconds

    // MainBuilderTool.cpp and MainBuilderTool.Events.cpp
    HomeMapView* Home() const;
    // Null when there is no child or when it is some other tool, so test the result before use.
    Ref<SelectObjectTool> Selection() const; // the child tool, when that is a selection
    // Puts the child directly under this tool, where OpenAbove would put it on top of the latest
    // one. The task is let go, so on return the child may not be set up yet.
    void Open(Ref<ToolBase> child) { AddChildTool(std::move(child)).Forget(); }
    void OpenAbove(Ref<ToolBase> window); // all that is open
    void QueueFirstNotifications();
    Ref<INotification> MakeSkinDemoExpired();
    void AppOnTutorialCompleted();
    void OnGameCameraSwitchCameraSignalHandler(const GameCameraSwitchCameraSignal& signal);
    void Listen(bool listen) override;
    void ListenToMap(bool listen);
    void ListenToServices(bool listen);
    void ListenToSignals(bool listen);
    void SubscribeToHitsEvents();
    void UnsubscribeToHitsEvents();

    // MainBuilderTool.Hud.cpp
    struct HudForm;
    // HudForm is still incomplete here, which is enough for returning a reference to the list; its
    // definition has to precede the body of this method.
    static const std::vector<HudForm>& HudForms();
    // T is deduced from the setup method: passing &MainBuilderTool::SetupFormShield makes it
    // UIFormShield. Each setup method therefore needs the form's own type as its one parameter and
    // a name that isn't overloaded. The body must be visible wherever this is used, so calls
    // belong in the file that defines it.
    template <class T> void AddHudForm(void (MainBuilderTool::*setup)(T&), bool shown);
    static bool HasFullScreenButton();
    bool HasBenchmarkResults();
    void IntroCompletedHandler();
    void SetupFormResources(UIFormResources& form);
    void SetupFormPlayer(UIFormPlayer& form);
    void SetupFormShield(UIFormShield& form);
    void SetupFormUnitsLimit(UIFormUnitsLimit& form);
    void SetupFormTaskButton(UIFormTasksButton& form);
    void SetupFormEarnDeduvasButton(UIFormEarnDeduvasButton& form);
    void SetupFormRanksButton(UIFormRanksButton& form);
    void SetupFormBattleButton(UIFormBattleButton& form);
    void SetupFormBuilderBattleButton(UIFormBuilderBattleScanButton& form);
    void SetupFormSquadButton(UIFormSquadButton& form);
    void SetupFormShopButton(UIFormShopButton& form);
    void SetupFormSettingsButton(UIFormSettingsButton& form);
    void SetupFormChatButton(UIFormChatButton& form);
    void SetupFormInboxButton(UIFormInboxButton& form);
    void SetupFormGoToFullScreenButton(UIFormGoToFullScreenButton& form);
    void SetupFormTStoreButton(UIFormTStoreButton& form);
    void SetupIgaWorksButton(UIFormIgaWorksButton& form);
    void SetupFormBenchmarkResults(UIFormBenchmarkResults& form);
    void BenchmarkResultsFormClosedHandler();
    void ControlInboxAndChatButtonsPosition();
    Ref<ActionBase> GetActiveCampaignAsteroidAction();
    bool IsBuilderBattleScanButtonInPvpMode();
    void OnScanButtonClicked(const UIEventArgs& args);
    void FullScreenButtonClickedEventHandler();
    void WsaFullScreenChangedEventHandler(bool fullScreen);
    void IgaWorksClickHandler() {} // The partner's offers are gone.

    // MainBuilderTool.Offers.cpp
    void OffersButtonClicked();
    void OnFirstOfferChangedHandler(const OffersChangedSignal& signal);
    void SetupFormOrvantaPassButton(UIFormOrvantaPassButton& form);
    void UpdateOrvantaPassButton();
    // OnBeforeChildRemoved passes 1000 when the port tool closes, which is one second, and doesn't
    // wait for the result.
    Task<> UpdateOrvantaPassButtonCounters(CancellationToken cancellationToken, int32_t waitTime); // milliseconds
    void ShowOrvantaPassButtonAfterUnlock();
    void OnSeasonPassStartedHandler();
    void SetupMicroPassButtons(UIFormMicroPassButton& form);
    void RefreshMicroPassButton();
    void SetupFormRouletteButtons(UIFormRouletteButtons& form);
    void UpdateRouletteButtonsNotifications();
    void RouletteButtonClicked(RouletteButtonViewModel& viewModel);
    void OnRouletteLifeTimeElapsedSignalHandler();
    void OnRouletteRewardsResetTimeByCooldownHasComeSignalHandler(
        const RouletteRewardsResetTimeByCooldownHasComeSignal& signal);

    // MainBuilderTool.Touches.cpp
    void OnRaycastHit(const Ray& ray, float distance);
    bool TouchSelectable(const Ray& ray); // true: a component has taken the tap
    void OnStationaryHandler(const Vector3& hit);
    // Pressing hard does the same as holding still. The force is part of the event's signature but
    // plays no role.
    void ForceTouchHandler(const Vector3& hit, float /*force*/) { OnStationaryHandler(hit); }
    void BubbleHitHandler(MapObject& mapObject);
    bool TryCollect(MapObject& obj);
    bool CheckSelectedObjectChildTool(const MapObject* selectedObject) const;
    bool CheckInventoryTool(MapObject* obj);
    bool IsTouchedTooOften(const MapObject* obj);
    void TouchWreck();
    void RepairWreck();
    bool ExplainUnbuilt(MapObject& obj);
    void HighlighWithDialogForAction(ActionBase& action, std::string_view title, std::string_view firstLine);
    void OnInsectorTouchedEventHandler();
    void OnBlackHoleTouchedEventHandler();
    void TellZergCampaignTime(std::string_view textKey); // until its next state
    void OnLowChargeIndicatorClickedEventHandler();
    void OnFormSelectedObjectRefreshedSignalHandler(const FormSelectedObjectRefreshedSignal& signal);
    void OnSelectObjectTollDestoryEventHandler();

    // MainBuilderTool.Collect.cpp
    void InitCollectors();
    // SetupTool awaits this right after InitCollectors and before the camera moves, and asks
    // afterwards whether the tool is still wanted.
    Task<> CheckCollectorsAsync(CancellationToken cancellation);
    void CheckCollectBubbles();
    void CheckCollectorBubble(MapObject& mapObj, bool reset);
    // Static, with the tool and the first object handed over as counted references, so that both
    // stay alive while the routine is suspended. Killing the job in Destroy is what ends it early.
    static Routine CollectResourceRoutine(Ref<MainBuilderTool> self, ResourceType res, Ref<MapObject> first);
    void CollectResourceInternal(MapObject& mapObj);
    void UpdateRequestNow();
    bool WantsBeginnersHelp();
    void WaitForVideoAdsAvalableIfNeeded();
    void ServerResponseErrorHandler(const std::string& msg);

    // MainBuilderTool.Quests.cpp
    void OnQuestStarted(int32_t questCode);
    void OnQuestFinished(int32_t questCode);
    void OnQuestChecked(int32_t questId);
    void OnTasksHandler();
    void OnEarnDeduvasHandler();
    void OnRecommendAchButtonClickedHandler();
    void MoveCameraToBlackHoleWithDelayedCompletedCallback(Callback<void()> cb);
    void MoveCameraToInsectorWithDelayedCompletedCallback(Callback<void()> cb);
    void CallWhenCameraHasArrived(Callback<void()> cb);
    void PointCursorMarkerToObject(SceneObject* objectPos);
    void CampaignAvailableGoToAsteroidsMapEventHandler();
    void OnUpgradeFinishedSignalHandler(const UpgradeFinishedSignal& signal);
    Task<> CheckItemsAfterCcUpgraded();
    void SendZoStatusAfterBuildingOrUpgrade(MapObject& targetMapObject);
    void ResearchCompletedHandler();
    void OnResourcesQualityChangedSignalHandler(const ResourcesQualityChangedSignal& signal);

    // MainBuilderTool.Openers.cpp
    void OnSettings();
    void ShowAsteroid(int32_t code);
    // The three handlers here differ only in the category they pass to the base class; the empty
    // second argument is the same for each.
    void OpenShieldHandler() { OpenShopCategoryInternal(ShopCategory::Shield, {}); }
    void BuySpiceHandlerInternal() { OpenShopCategoryInternal(ShopCategory::Supply, {}); }
    void OpenDronesCategoryHandler() { OpenShopCategoryInternal(ShopCategory::Drones, {}); }
    void ArmyManagementClickHandler() { ShowArmyManagementTool(); }
    void OnOrvantaPassBubbleClickedEventHandler();
    void OnMicroPassButtonHandler(const UIEventArgs& args);
    void OnTStoreButtonHandler();
    void AsteroidSkinsChangedSignalHandler(const AsteroidSkinsChangedSignal& signal);
    void LandSkinDemoTimeOutSignalHandler();

    // MainBuilderTool.Recommended.cpp
    bool RecommendedActionCanBeDone(int32_t recommendedId);
    bool CanBuildRecommended(int32_t classId);
    bool CanUpgradeRecommended(int32_t classId, bool maxLevel);
    Task<> TryShowTutorialNotification(CancellationToken cancellationToken);
    void SetupFormRecommendAchButton(UIFormRecommendAchButton& form);
    void RefreshFormRecommendAchButton();

    // MainBuilderTool.Squad.cpp
    void SquadWarHandler();
    void ShowMsgBoxForSquadWar(std::string message, std::string button, std::string yesParam);
    void StartSquadWar(); // the tool in which one chooses who fights
    void AddSquadOpponentSearchingTool();
    void WaitForSquadMessage(); // The hall is still being built.
    void UpdateAllMessages();
    void GetNewMessages();
    bool HasSquadTool();
    bool ShowsSquadChat();
    void SquadWarBattle(const Halvex::SquadWarBattleResponse& battleData);
    void SquadwarEventsCountChangedHandler() { ShowExclamationOnSquadWarButton(false); }
    void NewChatMessageHandler(const ChatNewSquadMessageSignal& signal);
    // SetupTool also calls this directly, so the first count of messages doesn't have to wait for
    // an event.
    void HistoryLoadedHandler() { UpdateAllMessages(); }
    void ResetNewSquadMessages();
    void OnChat();
    void OnRanks();
    void RefreshFormPlayerTournamentData();
    void OnOrvantaPassTokensReceivedHandler(const OrvantaPassTokensReceivedSignal& signal);
    Task<> ShowGotPassTokenFormAsync(int32_t tokensCount);
    void SocialAPIOnAccountSelect(const std::vector<Ref<UserData>>& userData);
    void SquadsTournamentsChangedSignalHandler(const SquadsTournamentsChangedSignal& signal);
    void OnSquadsTournamentNotificationsChangedHandler();

    // This has to stay above the services. Members are initialized in the order of their
    // declaration, and each LateService below copies this pointer in its initializer; moved
    // further down, it would be read before it had a value.
    Container* _container;
    LateService<SignalBus> _signalBus{_container};
    LateService<LibModel> _libModel{_container};
    LateService<AppViews> _appViews{_container};
    LateService<SyncQueue> _syncQueue{_container};
    LateService<MessagesManager> _messagesManager{_container};
    LateService<TasksHelper> _tasksHelper{_container};
    LateService<RuzozHelper> _ruzozHelper{_container};
    LateService<SquadEventHelper> _squadEventHelper{_container};
    LateService<OffersHelper> _offersHelper{_container};
    LateService<RouletteV2Helper> _rouletteV2Helper{_container};
    LateService<MicroPassHelper> _microPassHelper{_container};
    LateService<LandSkinsHelper> _landSkinsHelper{_container};
    LateService<WhatsNewHelper> _whatsNewHelper{_container};
    LateService<PrivacyPolicyHelper> _privacyPolicyHelper{_container};
    LateService<ZoIdStatus> _zoIdStatus{_container};

    // Being static, it keeps its value when the player leaves and a new tool is made for the next
    // visit.
    inline static bool _passPromoShown = false; // A running promotion shows once in a run of the program.
    // Null until SetupTool creates it. Destroy swaps it for null before disposing of it, so it
    // also copes with a tool that ends before its setup has begun.
    Ref<MicroPassesButtonsViewModel> _microPassesButtonsViewModel;
    Ref<UIFormRouletteButtonsViewModel> _rouletteButtonsViewModel;
    // Keyed by resource, so there is at most one job for each type at a time. Destroy takes the
    // whole map and kills what is in it.
    std::map<ResourceType, Ref<Job>> _resourceCollectionJobs;
    Task<> _checkCollectBubblesTask;
    int32_t _newMessages = 0; // of the squad's chat
    int32_t _resetKickedFlagCounter = 0, _updateCollectBubbleCounter = 0, _requestLastCheckCounter = 0;
    int32_t _shipClickedCounter = 0, _lastRecommendedIdClicked = 0;
    float _lastObjTouch = 0;
    // One float holds three states: -1 for nothing stored, 0 as noted, and otherwise a time. Code
    // that compares it with the clock has to sort out the first two before.
    float _nextTimeToCheckVideoAds = -1; // real seconds; 0: a video is there
    // _initialized is never set back to false in the life of a tool by Setup or Destroy; a new
    // visit gets a new object.
    bool _initialized = false, _squadIsAvailable = false;
    // The restore flag goes up in ShowGPConnectionForm and down in CloseGPConnectionForm. While it
    // is up, each child that closes brings the invitation back, until the GPShowed key exists.
    bool _kickedFromSquadProcessed = false, _shouldRestoreGPConnectionForm = false;

    // The lists stand for bases, public, protected and private members, so a method named in the
    // third must stay public. It must also exist under that very name, or this won't compile.
    // Taking one out compiles well but makes saved errands that name it unknown, which is why
    // methods with empty bodies are still listed.
    BOOST_DESCRIBE_CLASS(MainBuilderTool, (ToolBase),
                         (HighlightObjectDataFunc, MoveToObj, ActivateShip_internal, BuildHarvesterZavCall,
                          OpenBuildHarvester, OpenInbox, OpenArmyShopCategory, BuySpiceHandlerWithParams,
                          OpenEarnDeduva, OpenSettings, OpenGraphicSettings, ShowAsteroidMap, ShowVuzovaveAsteroid,
                          ShowEndymionAsteroid, ShowHalloweenAsteroid, ShowOrvantaPass, ShowDeckControl,
                          MoveCameraToShip, MoveCameraToMilitaryBase, MoveToBlackHoleAndPointByArrow),
                         (), ())
};

} // namespace orvanta
