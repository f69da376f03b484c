/*
 * Keeps the present stage of the squad war and fires a signal when it changes. A changed war, a
 * changed squad or a passed start or end time leads to RefreshCurrentSquadWarVisualState, which
 * asks the hub, combines the answer with the times in LibModel and stores the stage. Tracking
 * waits for the next of these times, refreshes, and starts itself again until no time lies ahead.
 * Readers go through CurrentSquadWarVisualState, where an override hides the stored stage. The
 * results of the last war are loaded only after the same query has confirmed that they are ready.
 */
#include "features/squadwar/SquadWarHelper.h"

#include "app/root/AppViews.h"
#include "app/signals/SquadSignals.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "features/squad/SquadDataLoaderHelper.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/SquadWarMessages.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/squadwar/SquadWarTool.h"
#include "tools/squadwar/SquadWarV2Tool.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Helper = SquadWarHelper;
using enum SquadWarVisualStates;

static const RegisteredService<SquadWarHelper> service;

SquadWarHelper::SquadWarHelper(SignalBus& signalBus) : _signalBus(signalBus) {
    _signalBus.Subscribe<CurrentSquadWarChangedSignal>(this, &Helper::OnCurrentSquadWarChangedSignalHandler);
    _signalBus.Subscribe<SquadInfoChangedSignal>(this, &Helper::OnSquadInfoChangedSignalHandler);
}

bool SquadWarHelper::IsSquadWarV2() {
    return ConfigConstants::squad_war_version == 2;
}

bool SquadWarHelper::IsSquadWarBattle() {
    const LibModel& model = *Holder::LibModel;
    return model.IsSquadWarOpponent || model.SquadWarReplay;
}

// ---- The tool of the map

Ref<ToolBase> SquadWarHelper::CreateSquadWarTool(MapView* view, std::optional<int32_t> squadWarId) {
    // Only the version 2 tool can be opened for a certain war; the older one takes no id.
    if (IsSquadWarV2()) return FactorySlot<SquadWarV2Tool>().Create(view, SquadWarV2Tool::ToolInputData{squadWarId});
    return FactorySlot<SquadWarTool>().Create(view);
}

// Gives null unless our squad's war is being prepared, is active or shows its results.
Ref<ToolBase> SquadWarHelper::GetSquadWarTool(MapView* view, const Value&) {
    const Ref<SquadInfo> squad = Holder::LibModel->OurSquadInfo();
    const bool isAtWar = squad && SyncData::WarStateIsActiveOrPreparingOrResults(squad->squad_war_state);
    return isAtWar ? Ref<ToolBase>(FactorySlot<SquadWarTool>().Create(view)) : nullptr;
}

Ref<ToolBase> SquadWarHelper::GetSquadWarV2Tool(MapView* view, const Value& data) {
    if (!Holder::LibModel->IsInSquad()) return nullptr;
    return FactorySlot<SquadWarV2Tool>().Create(view, SquadWarV2Tool::ToolInputData{data.AsInt()});
}

// ---- Stages

SquadWarVisualStates SquadWarHelper::CurrentSquadWarVisualState() const {
    // The override does not touch the stored stage, which goes on being updated beneath it and
    // shows again once the override is removed.
    return OverridenVisualState.value_or(_visualState);
}

void SquadWarHelper::SetCurrentSquadWarVisualState(SquadWarVisualStates state) {
    // Stores the new stage and compares it with the old in one step, so setting the same stage
    // twice fires one signal at most. The value is in place before the signal goes out, and
    // listeners may read it back. The signal carries the stored stage even while an override is
    // set.
    if (std::exchange(_visualState, state) == state) return;
    CurrentSquadWarVisualStateChangedSignal changed;
    changed.VisualState = state;
    _signalBus.Fire(changed);
}

Task<SquadWarVisualStates> SquadWarHelper::GetSquadWarVisualState(CancellationToken token,
                                                                  std::optional<int32_t> squadWarId) {
    const LibModel& model = *Holder::LibModel;
    if (model.squadId == 0) co_return DontParticipateNotInSquad;
    // Holding the reference keeps this response alive across the wait below, even if the model
    // receives another one meanwhile.
    const Ref<SquadWarResponse> wars = model.SquadWar();
    if (!wars || (!wars->current && !wars->last)) co_return NoSquadWarData;
    // Without an id the current war is meant, else the last one. With current war 7 and last war
    // 6, asking for 6 takes the branch for a war that is not current.
    const int32_t id = squadWarId.value_or(wars->current ? wars->current->id : wars->last->id);
    const bool isCurrent = wars->current && wars->current->id == id;
    const auto answer =
        co_await Holder::HalvexSafeHub->GetSquadWarInfo(Halvex::SquadWarId(id), Halvex::SquadId(model.squadId), token);
    // Read after the wait, so a cancelled or failed request falls back on the stage of this moment
    // and not on that of the call.
    const SquadWarVisualStates present = CurrentSquadWarVisualState();
    if (token.IsCancelled() || answer.IsError()) co_return present;
    co_return isCurrent ? SetVisualStateForCurrentSquadWar(wars->current.get(), answer.GetValue(), present)
                        : GetVisualStateForNotCurrentSquadWar(answer.GetValue(), present);
}

Task<> SquadWarHelper::RefreshCurrentSquadWarVisualState(CancellationToken token) {
    if (!IsSquadWarV2()) co_return;
    const SquadWarVisualStates state = co_await GetSquadWarVisualState(token, {});
    // A cancelled query still returns a stage, so the token is asked again before anything is
    // stored.
    if (!token.IsCancelled()) SetCurrentSquadWarVisualState(state);
}

void SquadWarHelper::OnCurrentSquadWarChangedSignalHandler(const CurrentSquadWarChangedSignal&) {
    zoLog::Debug("SquadWarHelper", "OnCurrentSquadWarChangedSignalHandler -> RefreshCurrentSquadWarVisualState");
    // The handler cannot wait, so the task runs on by itself. It is not tied to the tracking
    // token, and stopping the tracking does not end it.
    RefreshCurrentSquadWarVisualState({}).Forget();
}

void SquadWarHelper::OnSquadInfoChangedSignalHandler(const SquadInfoChangedSignal&) {
    zoLog::Debug("SquadWarHelper", "OnSquadInfoChangedSignalHandler -> RefreshCurrentSquadWarVisualState");
    // Leaving the squad also ends up here: squad id 0 then gives DontParticipateNotInSquad without
    // asking the hub.
    RefreshCurrentSquadWarVisualState({}).Forget();
}

// The pointer belongs to the response in the model, so do not keep it across a wait. It is null
// without a response or a current war.
static const SquadWarInfo* CurrentWar() {
    const Ref<SquadWarResponse>& wars = Holder::LibModel->SquadWar();
    return wars ? wars->current.get() : nullptr;
}

int32_t SquadWarHelper::GetCurrentSquadWarNextEventAt() const {
    const SquadWarInfo* war = CurrentWar();
    if (!war) return 0;
    // The times are tried in the order of the war, and the first one ahead wins. With 100, 200 and
    // 300, the answer at 150 is 200, at 200 it is 300, and from 300 on it is 0, which ends the
    // tracking.
    for (const int32_t at : {war->prepare, war->start, war->end})
        if (at > Holder::SyncQueue->ServerTimeSec()) return at;
    return 0;
}

// Gives the end also while the war is still being prepared, and 0 from the second of the end on.
int32_t SquadWarHelper::GetEndAtOfCurrentSquadWar() const {
    const SquadWarInfo* war = CurrentWar();
    return war && Holder::SyncQueue->ServerTimeSec() < war->end ? war->end : 0;
}

void SquadWarHelper::StartSquadWarEventsTracking() {
    if (!IsSquadWarV2()) return;
    // Ends an earlier wait first, so that calling this repeatedly leaves a single one running.
    StopSquadWarEventsTracking();
    if (const int32_t at = GetCurrentSquadWarNextEventAt(); at != 0)
        SquadEventCheckTask(at, _tracking.Restart()).Forget();
}

Task<> SquadWarHelper::SquadEventCheckTask(int32_t at, CancellationToken token) {
    // For a time of 200 the wait is over at 201. By then 200 counts as reached, so the next round
    // picks a later time and does not wait for this one again.
    const auto hasBegun = [at] { return Holder::SyncQueue->ServerTimeSec() > at; };
    const bool isCancelled = co_await Frame::Until(hasBegun, token).Quietly();
    zoLog::Debug("SquadWarHelper",
                 Format("SquadEventCheckTask -> at[{0}] >= _syncQueue.ServerTimeSec[{1}] or isCancelled: {2}", at,
                        Holder::SyncQueue->ServerTimeSec(), isCancelled));
    if (isCancelled) co_return;
    co_await RefreshCurrentSquadWarVisualState(token);
    // Tracking may have been stopped or restarted during the refresh. Without this test the old
    // task would start it once more.
    if (!token.IsCancelled()) StartSquadWarEventsTracking();
}

// ---- What the server's answer means

static SquadWarVisualStates Unknown(std::string_view caller, SquadWarVisualStates present) {
    zoLog::Error("SquadWarHelper", std::string(caller) + " -> squadWarResponse -> Unknown squad war response status");
    return present;
}

SquadWarVisualStates
SquadWarHelper::GetVisualStateForNotCurrentSquadWar(const Halvex::SquadWarResponse& squadWarResponse,
                                                    SquadWarVisualStates defaultVisualState) const {
    using Halvex::SquadWarSquadStatus;
    // The clock plays no part for such a war; what counts is whether the server has processed its
    // results.
    switch (squadWarResponse.Status) {
    case SquadWarSquadStatus::AtWar:
        return squadWarResponse.ResultsProcessed ? Truce : CalculatingResults;
    case SquadWarSquadStatus::NotAtWar:
        return DontParticipateByMm;
    case SquadWarSquadStatus::NoEnemy:
        return EnemyNotFound;
    }
    return Unknown("SetVisualStateForNotCurrentSquadWar", defaultVisualState);
}

SquadWarVisualStates SquadWarHelper::SetVisualStateForCurrentSquadWar(const SquadWarInfo* current,
                                                                      const Halvex::SquadWarResponse& squadWarResponse,
                                                                      SquadWarVisualStates defaultVisualState) const {
    using Halvex::SquadWarSquadStatus;
    if (!current) return GetVisualStateForNotCurrentSquadWar(squadWarResponse, defaultVisualState);
    // Only AtWar looks at the times of the war. The other statuses decide the stage by themselves,
    // whatever the clock says.
    switch (squadWarResponse.Status) {
    case SquadWarSquadStatus::AtWar:
        return GetCurrentSquadWarInfoVisualState(*current, squadWarResponse);
    case SquadWarSquadStatus::NotAtWar:
        return DontParticipateByMm;
    case SquadWarSquadStatus::NoEnemy:
        return EnemyNotFound;
    }
    return Unknown("SetVisualStateForCurrentSquadWar", defaultVisualState);
}

SquadWarVisualStates
SquadWarHelper::GetCurrentSquadWarInfoVisualState(const SquadWarInfo& current,
                                                  const Halvex::SquadWarResponse& squadWarResponse) const {
    const int32_t now = Holder::SyncQueue->ServerTimeSec();
    // Each stage includes its first second and excludes its last bound. With 100, 200 and 300,
    // second 199 is Preparing, 200 is Active, and at 300 the server's results decide.
    if (now >= current.prepare && now < current.start) return Preparing;
    if (now >= current.start && now < current.end) return Active;
    return squadWarResponse.ResultsProcessed ? Truce : CalculatingResults;
}

bool SquadWarHelper::ParticipatingInWar(SquadWarVisualStates visualState) {
    // Relies on the order of the enum. A new stage placed between Preparing and Truce would count
    // as taking part.
    return visualState >= Preparing && visualState <= Truce;
}

AsteroidsVisualModes SquadWarHelper::GetAsteroidsMode(SquadWarVisualStates visualState) {
    return ParticipatingInWar(visualState) ? AsteroidsVisualModes::Both : AsteroidsVisualModes::Our;
}

// The range leaves out Preparing, and no stage at all gives false.
bool SquadWarHelper::WarEventsIsVisible(std::optional<SquadWarVisualStates> visualState) {
    return visualState && *visualState >= Active && *visualState <= Truce;
}

// ---- The last war's results

// A callback tells when the loader is done, with a squad or without.
Task<Ref<SquadInfo>> SquadWarHelper::GetSquadWarResultsData(CancellationToken token) {
    const SquadWarVisualStates state = CurrentSquadWarVisualState();
    const Ref<SquadWarResponse> wars = Holder::LibModel->SquadWar();
    // Null is the answer in other stages than these two, and whenever there is no last war.
    if ((state != Preparing && state != Truce) || !wars || !wars->last) co_return nullptr;
    // Asks about the last war by its id, since the present stage may belong to a newer one.
    // Anything but Truce means that its results are not ready.
    if (co_await GetSquadWarVisualState(token, wars->last->id) != Truce) co_return nullptr;

    // Shared by the callback and the wait. Being reference counted, it outlives a cancelled wait,
    // and a late callback still writes into a living object. HasCome is kept apart because a null
    // squad is a valid answer.
    struct Answer : RefCounted {
        Ref<SquadInfo> Squad;
        bool HasCome = false;
    };
    const auto answer = New<Answer>();
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    SquadDataLoaderHelper::GetSquadInfoData request;
    // Falls back on object id 1 when the home view or its command center is absent.
    request.CommandCenterObjectId = home && home->CommandCenter ? home->CommandCenter->ObjectId() : 1;
    request.SquadId = Holder::LibModel->squadId;
    request.SquadWarId = wars->last->id;
    request.DontCashSquadInfo = true;
    request.CompletedCallback = [answer](const Ref<SquadInfo>& squad, std::optional<int32_t>) {
        answer->Squad = squad;
        answer->HasCome = true;
    };
    SquadDataLoaderHelper::Instance().GetSquadInfo(std::move(request));
    const bool isCancelled = co_await Frame::Until([answer] { return answer->HasCome; }, token).Quietly();
    co_return isCancelled ? nullptr : answer->Squad;
}

} // namespace orvanta
