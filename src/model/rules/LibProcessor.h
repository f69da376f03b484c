#pragma once

#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Value.h"
#include "model/world/ChangeValue.h"

namespace orvanta {

class ActionBase;
class App;
class DialogData;
class GameDeepLinkProcessorHelpers;
class LibModifiers;
class ProcessRequestsSignal;
class PushManager;
class SystemRequest;
enum class ActionType : int32_t;

// Runs the rules of a command: finds its modifier list, carries it out on the world model, and after a real run sees to
// what follows: the request to the server, dialogs, notifications, quests and level-ups.
//
// A result is none after a real run and empty after a dry one; else it holds an error under the place of each modifier
// that failed. Failures are results, never exceptions.
class LibProcessor {
public:
    LibProcessor(Lazy<PushManager>& pushManager, Lazy<GameDeepLinkProcessorHelpers>& deepLinks);
    ~LibProcessor();
    LibProcessor(const LibProcessor&) = delete;
    void Initialize();
    void Dispose();
    void BindApp(App& app);
    Callback<void(Ref<SystemRequest>, ActionType)> SendRequest; // the application's

    // One command, now. `action` hears how it ended.
    Ref<Dictionary> Exec(LibModifiers& libModifiers, int32_t code, std::string_view method, int32_t state,
                         Ref<Dictionary> parameters, bool sendRequestAndCommit, Ref<SystemRequest> request,
                         Ref<ActionBase> action);
    Ref<Dictionary> ApplyModifiers(LibModifiers& libModifiers, const Dictionary& item, std::string_view class_,
                                   int32_t state, std::string_view cmd, Ref<Dictionary> parameters,
                                   Ref<SystemRequest> request, bool sendRequestAndCommit, Ref<ActionBase> actionObj);
    static bool TryFindCommandForState(std::string_view cmd, int32_t state, const Dictionary& states);
    ActionType GetActionType(std::string_view cmd) const;
    static std::optional<std::string> GetFirstError(const Dictionary* result); // as JSON
    void InitCommandCounter();                                                 // from the world, once
    void ResetCommandCounter() { _commandCounterInited = false; }              // read from the world again

    // Commands that wait for their real run, and their requests
    void EnqueueAction(Ref<ActionBase> action);
    void EnqueueToTop(Ref<ActionBase> action);
    void AddRequest(Ref<SystemRequest> data, ActionType type);
    void ProcessRequests(bool applyChanges); // applyChanges: tell the views at once
    void OnProcessRequestsSignal(const ProcessRequestsSignal& signal);

    // What modifiers ask for; it takes effect when their command succeeds.
    void AddMessage(Ref<Dictionary> params);
    void RegisterPush(Ref<Dictionary> params);
    void ResetPush(Ref<Dictionary> params);
    void SetNeedNewUserId(std::string_view id) { _newUserId = id; }
    void SetFilters(bool raise) { _raiseFilterEvent = raise; }
    bool _raiseFilterEvent = false;
    Event<> FilterCallback;
    Event<> DialogRequested;
    std::vector<Ref<DialogData>> GetAllDialogsAndClear();

    // A battle against an opponent of the configuration, without asking the server
    void PlanTutorialMission(int32_t mission, int32_t asteroidId);
    void LoadTutorialMission();

    // Quests start and finish by themselves when the world changes.
    Event<int32_t> QuestStartedCallback, QuestFinishedCallback;
    Event<int32_t> QuestCheckedCallback; // a change touched it, but it neither started nor finished
    void CheckQuests(const Changes* changes, int32_t at, bool sendRequestAndCommit); // no changes: check all
    bool TryStartQuest(int32_t questId, int32_t at, bool sendRequestAndCommit);
    bool TryFinishQuest(int32_t questId, int32_t at, bool sendRequestAndCommit);
    bool FilterQuest(int32_t questCode);
    void ClearQuestsHash() { _questsGetHash.Clear(); }
    void DequeueQuest(int32_t questId);
    void OnQuestStarted(int32_t questId, int32_t at, bool sendAndCommit);
    void OnQuestFinished(int32_t questId);
    void OnQuestChecked(int32_t questId) { QuestCheckedCallback(questId); }
    void SendQuestStat(int32_t questId, bool started);
    void LevelUp(int32_t at);
    void TryLevelUpForChanges(const Changes& changes, int32_t at);
    void TryResumeProduction(const Changes& changes, int32_t at);

    // Short questions with the same default everywhere
    int32_t cc_level(bool ourWorld); // command center; false: the opponent's
    int32_t current_view_cc_level();
    int32_t level();
    int32_t fame();
    int32_t ItemClassByCode(int32_t code) const;
    int32_t UnitClassByCode(int32_t code) const;
    int32_t UnitClassByCode(std::string_view code) const;
    std::string GetAssetVersionByUnitCode(std::string_view code) const;
    bool GetUnitIsFlying(std::string_view code) const;
    bool IsHeroByCode(std::string_view code) const;
    bool IsHeroPerkByCode(std::string_view code) const;
    bool IsPerkByCode(std::string_view code) const;
    bool IsSpecialPerkByCode(std::string_view code) const;
    int32_t GetUnitCodeByClass(int32_t unitClass);
    int32_t GetUnitLevelByClass(int32_t unitClass);
    Dictionary* GetFeatureByName(std::string_view name) const;
    int32_t GetBuffValueNoBoostNoCap(std::string_view buffCode);
    int32_t GetBuffCap(std::string_view buffCode) const;
    int32_t GetReviewOpts(std::string_view param, int32_t missing) const;
    std::vector<std::string> GetReviewOpts(std::string_view param, const std::vector<std::string>& missing) const;

private:
    struct Run; // one command in progress
    struct Request {
        Ref<SystemRequest> data;
        ActionType type;
    };

    void RunModifiers(LibModifiers& libModifiers, Run& run);
    void FillRequest(Run& run);
    void FinishRealRun(Run& run);
    void FollowUp(Run& run, const Changes& changes, const Dictionary& record);
    void FailRealRun(Run& run);
    int32_t NextCommandCounter();
    void Filter();
    void OnShowGUI();
    void OnRegisterPush(bool success);
    void ResetConnectionFlag();
    void CheckNewUserId();
    void CheckAllQuests(int32_t at, bool sendRequestAndCommit);
    void CheckChangedQuests(const Changes& changes, int32_t at, bool sendRequestAndCommit);
    bool TryQuest(std::vector<Ref<ActionBase>>& found, int32_t questId, Ref<ActionBase> action,
                  bool sendRequestAndCommit);
    void FillHash(int32_t questId, const ActionBase& action);
    bool IsQueued(int32_t questId) const;
    bool IsOfClass(std::string_view name, std::string_view code) const;

    Lazy<PushManager>& _pushManager;
    Lazy<GameDeepLinkProcessorHelpers>& _deepLinks;
    App* _app = nullptr;

    int32_t _commandCounter = 0;
    bool _commandCounterInited = false;
    std::deque<Ref<ActionBase>> _actions;
    std::deque<Request> _requests;

    std::string _newUserId; // to switch to
    std::deque<Ref<Dictionary>> _showMessageParams, _registerPushParams, _resetPushParams;
    std::vector<Ref<DialogData>> _dialogs;

    OrderedMap<std::string, std::vector<int32_t>> _questsGetHash; // "section/object/key" to the quests that read it
    std::vector<int32_t> _questsInQueue;
    std::vector<Ref<ActionBase>> _startQuestActions, _finishQuestActions; // found by the present check

    int32_t _shouldLoadTutorialMission = 0, _tutorialAsteroidId = -1;
    Ref<Dictionary> _opponentForNoRequestBattle;
};

} // namespace orvanta
