#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

class AppGlobalState;
class AppServices;
class BasicAction;
class BattleMapView;
class Configs;
class DemoReplayData;
class FullScreenManager;
class LanguageChangedEventArgs;
class MapView;
class MigrationService;
class OnInGameNoticeSignal;
class PauseManager;
class PopupParameters;
class QueueResponseSignal;
class RestartOnAdminUrlHandledSignal;
class SpriteAtlasManager;
class SynchronizeSignal;
class SyncData;
class SystemRequest;
class SystemResponse;
class UserInfo;
enum class ActionType : int32_t;
enum class AnalyticsUserPlatform : int32_t;
enum class AppState : int32_t;
enum class EQueueState : int32_t;

struct CheckedBattle { // a battle as its first run ended, for the run that checks it
    int32_t ReplayLength = 0;
    std::optional<OrderedMap<std::string, int32_t>> AttackInfoDestroyed, AttackInfo; // by unit
    int32_t FixedCollect = 0;
    std::string Crystal;
    int32_t Stars = 0;
    int32_t AttackerMinerals = 0, AttackerUranium = 0, AttackerGoldOre = 0;
    std::string BattleLog;
    Ref<Dictionary> DeployLog; // unit key to its deployments
};

// The application root. It brings the program from its start to the first map, applies every answer of the server to
// the world model and the views, and asks for a new world when one is needed. Restarts of the session reuse it.
class App : public Component {
public:
    enum class LoadingState : int32_t { Initializing = 0, FirstSync, Normal, Restarting, Quitting };
    BOOST_DESCRIBE_NESTED_ENUM(LoadingState, Initializing, FirstSync, Normal, Restarting, Quitting)

    App();
    ~App() override;
    void Construct(Container& container);
    void Initialize();
    void Dispose();

    // Process-wide marks
    static inline bool ResetObjectsPool = false, GotLowMemoryThisSession = false;
    static inline bool TestCheckMode = false; // the last response asked for the check of a replay
    static const double BUILD_TIME;           // UNIX seconds
    static inline float InstantiateViewObjectsTime = 0, LoadingCompleteTime = 0;

    Event<> ModelFilled;
    Event<EQueueState> ResponseReceived; // and applied
    Event<> ScanOrSquadCreateFailureCallback;
    Event<> GameResumedNoResync;
    Event<bool> AllUnitsCallback;
    Event<const std::string&> ServerResponseErrorCallback;
    Event<> IntroCompletedCallback;
    inline static Event<> OnUserWorldBecameAvailable;
    inline static Event<> TutorialCompleted;
    static void FireTutorialCompleted() { TutorialCompleted(); }

    // Start
    Task<> InitializeApplication(CancellationToken token); // goes on in the background
    Task<> InitApp(CancellationToken token);
    std::string ServerUrl() const;
    LoadingState LoadState() const { return _loadingState; }
    bool Ready() const { return _loadingState == LoadingState::Normal; }
    SpriteAtlasManager& AtlasesList();
    orvanta::AnalyticsUserPlatform AnalyticsPlatform() const { return _analyticsPlatform; }

    // Small requests of others
    void EnableCamera();
    void DisableCamera();
    void ShowPreloader();
    void HidePreloader();
    void ShowCancelButtonInPreloader();
    void HideCancelButtonInPreloader();
    void OpenSettings();
    std::string GetSuggestionName() const;
    void OnShowUnits();
    void OnLowMemory();
    void ForceReloadLocaleAndRestart(std::string locale);
    Task<> ExecuteOnConfigAndLocaleLoadedAsync(std::function<void()> action);

    // Answers of the server
    Task<> OnResponse(Ref<SyncData> response, EQueueState status);
    Task<> ApplyResponse(std::string response); // for development tools
    Task<> DownloadConfig(Ref<SyncData> response, CancellationToken token);
    void FillModel(Ref<SyncData> response, AppState state);
    void RefreshSquadLevelInWorld(AppState state);
    void ResetLastChatMessageTimestamp();
    std::string GetOurOnlineKey() const;

    // Commands that the server asks this client to run. Results are error texts, "" when there is none.
    std::string ExecuteDelayedAction(Ref<Dictionary> record, bool executeAtCmd);
    Ref<BasicAction> CreateFromParams(Ref<Dictionary> record, bool executeAtCmd);

    // Requests
    void SendRequest(Ref<SystemRequest> request, ActionType type);
    Task<> SendNeedWorldRequest(bool loadActionsFromDisc, bool tellAboutSavedCommands);
    // A cover without a button lies over the game. The player hears when no answer brings the map that would end it.
    void ExpectMap();
    Task<> ResumeGame();
    void Resync();
    void StopLoadingView(); // what asked for it will not get a view

    // Responses that no server sent
    void ReReceiveLastResponse(bool lastNeedWorld, bool lastOpponent);
    void CreateResponseWithOurWorld();
    void CreateResponseWithOpponent(const std::string& tutorialMission, int32_t asteroidId, Ref<Dictionary> opponent);
    Task<> AttackYourself(Callback<void(Ref<SyncData>)> callback);
    Task<> PlayDebugBattle(Ref<Dictionary> defender, Callback<void(Ref<SyncData>)> callback);
    void PreviewLand(const std::string& landSkinId);
    void RunDemoReplay(const DemoReplayData& data);
    Task<> RunCurrentBattleInCheckerMode(CheckedBattle battle);
    Task<Handle<BattleMapView>> LoadViewForSimulateBattle(Ref<SyncData> response, CancellationToken token);
    void SetWaypointsFromLastResponseWithOpponent();
    bool isFbFormShowing = false; // Facebook's own form lies over the game

private:
    using View = Handle<MapView>;

    // Signals and callbacks
    void OnSynchronizeSignal(const SynchronizeSignal& signal);
    void OnQueueResponseSignal(const QueueResponseSignal& signal);
    void RestartOnAdminUrlHandled(const RestartOnAdminUrlHandledSignal& signal);
    void RestartWithNewUid(const std::string& uid);
    void InGameNoticeHandle(const OnInGameNoticeSignal& signal);
    void ZoIdWebGLLibOnLanguageChanged(const LanguageChangedEventArgs& args);
    void OnTutorialCompleted();
    void OnError(const std::string& message);
    void SetEngineTimeouts();
    void PlayIntroSound();

    // First synchronisation
    Task<> FirstSync(CancellationToken token);
    Task<> LoadViewFirstTime(bool showComic, CancellationToken token);
    Task<> ShowFirstTool(View view, bool showComic, bool showIntro, CancellationToken token);
    Task<> HideFirstScreenAfterComics(CancellationToken token);
    Task<View> FirstViewLoad(CancellationToken token);
    Task<> Synchronize(CancellationToken token, bool dropSavedActions);
    Task<Ref<SystemRequest>> GetNeedWorldRequest(bool loadActionsFromFile);
    Task<View> LoadViewOnFirstResponse(Ref<SyncData> response);
    Task<View> GoOnWithModel(Ref<SyncData> response);
    void ReadConfiguration(const SyncData& response);
    struct LoadedParts { // of the configuration that an answer lists
        bool Config = false, Scripts = false, Texts = false;
        bool operator==(const LoadedParts&) const = default;
    };
    LoadedParts FindLoadedParts(const SyncData& response) const;
    bool ListsNews(const SyncData& response) const; // that this session has not tried to load
    class NewRulesNotice;
    Task<> TakeNewRules(Ref<SyncData> response);
    Task<> LoadConfigParts(Ref<Configs> configs, LoadedParts loaded, CancellationToken token);
    std::string ListedConfiguration(const SystemResponse& system) const; // and the language that is played in
    void ShowConnectionLost();
    Task<> OrTellPlayer(Task<> work);
    void StopQueue(bool dropSavedActions);
    void InstallCursor();
    Task<> InitializeAfterRuntimeConfigRefresh();
    Task<> InitializeSocialAndSetUserData();
    void InitializeZoIdStats(const UserInfo& userInfo);
    void SendStatsIfWorldInResponseAndActionsInQueue(const SyncData& response);

    // Responses
    bool AnswersAtOnce(const Ref<SyncData>& response, EQueueState status);
    void ReportStatus(EQueueState status);
    bool RefusesSession(const SyncData& response) const;
    void BeginWithLoginToken();
    Task<> ApplyInstantReplay(Ref<SyncData> response);
    Task<bool> ApplyBattle(Ref<SyncData> response, EQueueState status);
    Task<bool> ApplyBase(Ref<SyncData> response);
    Task<bool> ApplyRest(Ref<SyncData> response, EQueueState status);
    void RestoreAfterFailure(const SyncData& response);
    Task<bool> ReturnToToolAfterFailure();
    bool ReturnHomeAfterFailure();
    void FinishResponse(const Ref<SyncData>& response, bool delayedAdded);
    void RefreshOnline(const SyncData& response);
    void RefreshOurWorlsOnlineByResponseOnline(const SyncData& response);
    void ShowPopupMessageInBattle(const std::vector<Ref<PopupParameters>>& popups);

    // Model
    void TakeWorlds(const Ref<SyncData>& response);
    void TakeBattle(const SyncData& response);
    void TakeReplay(const SyncData& response);
    void TakeSession(const SyncData& response);
    void TakeSquadWar(const SyncData& response);
    void FillUserInfo(const SyncData& response, Ref<Dictionary> world);
    void FillSquadInfo(const Ref<SyncData>& response, AppState state);
    void FillSquadWarV2Info(const SyncData& response);

    // Delayed actions
    void AddResponseDelayedActions(const SyncData& response, AppState state);
    void ReInitDelayedActions(const SyncData& response);
    void AddDelayedActions(const SyncData& response);
    bool CheckBuilderDelayedActions(const std::string& cmd, int32_t actionID, const Ref<Dictionary>& record);
    void UpdateInboxCounter();

    // Views
    CancellationToken CreateTokenForView();
    Task<View> FirstTimeLoadScene(bool builder);
    Task<View> LoadBuilder(CancellationToken token);
    Task<View> LoadBattle(CancellationToken token);
    Task<> ShowScreenshotWithLoadingText(CancellationToken token);
    void EnterBattle();

    // Need-world requests
    Task<> NeedWorldRequestRoutine(bool loadActionsFromDisc, bool tellAboutSavedCommands);
    Task<> CheckRequests();
    Task<> OnGameResumedNoResync();
    Task<> ResyncAsync();

    Ref<SystemResponse> SyntheticSystem() const;

    std::unique_ptr<AppServices> _s; // filled by Construct
    LoadingState _loadingState = LoadingState::Initializing;
    CompletionSource<Ref<SyncData>> _firstResponseCompletion;
    Task<> _earlyConnection; // begun while the loading screen opens; the first synchronisation waits for it
    Ref<SyncData> _lastResponseWithWorld, _lastResponseWithOpponent;
    bool _clearQueueWhenWorldInResponse = true;
    RunSlot _instantiateView;
    orvanta::AnalyticsUserPlatform _analyticsPlatform{};
    Handle<PauseManager> _pauseManager;
    Handle<SpriteAtlasManager> _atlasesList;
    Ref<MigrationService> _migrationService;
    std::string _syncServer; // of the last synchronisation
    std::string _loginToken; // from the player's login; empty where none is needed
    bool _areLoadersQueued = false;
    std::string _triedConfiguration; // the last one that this session has tried to load
    Ref<SyncData> _newRules;         // what lists them, until the player is free for them
    float _lastONLowMemoryCall = 0;
    bool _unitShowed = false;
};

} // namespace orvanta
