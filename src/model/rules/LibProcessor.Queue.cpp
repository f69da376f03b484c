/*
 * Holds commands back until the configuration is loaded, then runs them in order and sends the
 * requests they left. Requests go out only when no command is waiting, and a planned tutorial
 * mission is loaded after that. What modifiers ask for meanwhile is collected in members and taken
 * out once their command has succeeded or failed.
 */
#include "model/rules/LibProcessor.h"
#include "app/root/App.h"
#include "app/signals/SyncSignals.h"
#include "config/ConfigLoader.h"
#include "config/Feature.h"
#include "core/log/Guarded.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Format.h"
#include "model/modifiers/ModifierValues.h"
#include "model/world/DialogData.h"
#include "model/world/LibModel.h"
#include "model/world/ShownWorld.h"
#include "net/messages/SystemRequest.h"
#include "platform/account/UserInfo.h"
#include "platform/links/GameDeepLinkProcessorHelpers.h"
#include "platform/pushes/PushManager.h"
#include "platform/social/SocialConnectionHelper.h"
#include "sync/queue/ActionBase.h"

// Commands that wait for their real run, and what their modifiers asked for: dialogs, notifications, another user id.
namespace orvanta {

// Messages of tutorials that are no longer shown
static constexpr int32_t oldTutorialsQuestsIds[] = {1201, 1202, 1203, 1204, 1206, 1207,
                                                    1208, 1209, 1211, 1212, 1213, 10101};

LibProcessor::~LibProcessor() = default;

// Dispose has to undo this, since the subscription refers to this object.
void LibProcessor::Initialize() {
    Holder::Signals->Subscribe<ProcessRequestsSignal>(this, &LibProcessor::OnProcessRequestsSignal);
}

void LibProcessor::Dispose() {
    Holder::Signals->TryUnsubscribe<ProcessRequestsSignal>(this, &LibProcessor::OnProcessRequestsSignal);
}

// The application is not owned. It has to be bound before requests are sent or a mission is
// loaded, as _app is null until then.
void LibProcessor::BindApp(App& app) {
    _app = &app;
    SendRequest = {&app, &App::SendRequest};
}

void LibProcessor::EnqueueAction(Ref<ActionBase> action) {
    _actions.push_back(std::move(action));
}

// Of several commands put on top, the last one runs first: A, then B gives B, A.
void LibProcessor::EnqueueToTop(Ref<ActionBase> action) {
    _actions.push_front(std::move(action));
}

void LibProcessor::AddRequest(Ref<SystemRequest> data, ActionType type) {
    _requests.push_back({std::move(data), type});
}

void LibProcessor::OnProcessRequestsSignal(const ProcessRequestsSignal& signal) {
    ProcessRequests(signal.ApplyChanges);
}

void LibProcessor::ProcessRequests(bool applyChanges) {
    // Both queues stay as they are, so a later call picks them up.
    if (!Holder::ConfigLoader->ConfigLoaded()) return;
    const ShownWorld::Pause own;
    // Counts start at 0 in each call, so a quest's runs 1 to 20 pass and the 21st is dropped.
    // Commands without a quest_id are not counted.
    constexpr int32_t mostRuns = 20;
    std::map<int32_t, int32_t> runs; // of each quest
    while (!_actions.empty()) {      // a run may queue further commands, at either end
        // Taken off before it runs, because the run may put another command at the front.
        const Ref<ActionBase> action = std::move(_actions.front());
        _actions.pop_front();
        // A quest whose own command does not change it would begin again for ever.
        if (const auto quest = (*action->Parameters)["quest_id"].AsInt(); quest && ++runs[*quest] > mostRuns) {
            zoLog::Error(this, Format("The quest {0} begins again and again", *quest));
            continue;
        }
        ExecuteAtHome([&] { action->ExecuteImmediate(); });
    }
    // One that fails must not take the others with it.
    while (!_requests.empty()) {
        // If sending throws, the exception leaves this method with the failed request already
        // gone; the others wait for the next call.
        const Request request = std::move(_requests.front());
        _requests.pop_front();
        SendRequest(request.data, request.type);
    }
    _questsInQueue.clear();
    LoadTutorialMission();
    if (applyChanges) Holder::LibModel->NotifyAboutAllChanges();
}

void LibProcessor::AddMessage(Ref<Dictionary> params) {
    _showMessageParams.push_back(std::move(params));
}

// Listeners are told even if there was no message or all were skipped. A message without an id
// counts as 0 and becomes a dialog.
void LibProcessor::OnShowGUI() {
    while (!_showMessageParams.empty()) {
        const Ref<Dictionary> message = std::move(_showMessageParams.front());
        _showMessageParams.pop_front();
        const int32_t id = rules::Int(*message, "id", 0);
        if (std::ranges::find(oldTutorialsQuestsIds, id) != std::end(oldTutorialsQuestsIds)) continue;
        _dialogs.push_back(DialogData::ConvertTutorialDataToDialogData(*message));
    }
    DialogRequested();
}

std::vector<Ref<DialogData>> LibProcessor::GetAllDialogsAndClear() {
    return std::exchange(_dialogs, {});
}

void LibProcessor::Filter() {
    // The flag falls before the callback, so a listener that raises it again is not overruled.
    if (std::exchange(_raiseFilterEvent, false)) FilterCallback();
}

void LibProcessor::RegisterPush(Ref<Dictionary> params) {
    if (params) _registerPushParams.push_back(std::move(params));
}

void LibProcessor::ResetPush(Ref<Dictionary> params) {
    if (params) _resetPushParams.push_back(std::move(params));
}

// Empties both queues either way. After a failed command only entries with "force" set to true are
// still handed on.
void LibProcessor::OnRegisterPush(bool success) {
    const auto hand = [&](std::deque<Ref<Dictionary>>& queue, void (PushManager::*take)(const Dictionary&)) {
        // The queue is moved out first, so entries added during the loop do not disturb it.
        for (const auto& params : std::exchange(queue, {})) {
            Guarded("LibProcessor", "A reminder", [&] {
                if (success || rules::Bool(*params, "force", false)) (_pushManager.Get().*take)(*params);
            });
        }
    };
    hand(_registerPushParams, &PushManager::RegisterPush);
    hand(_resetPushParams, &PushManager::ResetPush);
}

void LibProcessor::ResetConnectionFlag() {
    if (Holder::SocialConnectionHelper) Holder::SocialConnectionHelper->ResetConnectionFlag();
}

void LibProcessor::CheckNewUserId() {
    if (_newUserId.empty()) return;
    // Cleared before the switch is asked for, so one request leads to one switch.
    const std::string id = std::exchange(_newUserId, {});
    zoLog::Debug(this, "CheckNewUserId -> _app.setNewPreferedIdAndRestart -> _newUserId: " + id);
    _deepLinks.Get().SetNewPreferredIdDeferred(id);
    if (Feature::TestServer() && !Holder::UserInfo->admin_id().empty()) _deepLinks.Get().SetNewAdminId(id);
}

void LibProcessor::PlanTutorialMission(int32_t mission, int32_t asteroidId) {
    // If the section is absent, the opponent is null when this throws, and LoadTutorialMission
    // then does nothing, even with an earlier mission planned.
    _opponentForNoRequestBattle = Holder::ConfigLoader->Section({"tutorial", IntKey(mission)});
    if (!_opponentForNoRequestBattle) throw Error(Format("Failed to load opponent for misssion {0}", mission));
    _shouldLoadTutorialMission = mission;
    _tutorialAsteroidId = asteroidId;
}

void LibProcessor::LoadTutorialMission() {
    // Asteroid 0 is valid, mission 0 is not; 0 and -1 mean that nothing is planned.
    if (_shouldLoadTutorialMission <= 0 || _tutorialAsteroidId < 0 || !_opponentForNoRequestBattle) return;
    // Both are reset before the application is called, so a nested ProcessRequests cannot load the
    // mission twice.
    const int32_t mission = std::exchange(_shouldLoadTutorialMission, 0);
    const int32_t asteroid = std::exchange(_tutorialAsteroidId, -1);
    _app->CreateResponseWithOpponent(std::to_string(mission), asteroid, _opponentForNoRequestBattle);
    _app->ReReceiveLastResponse(false, true);
}

} // namespace orvanta
