/*
 * Carries out the collecting of resources and the regular work of the tool. BuilderTimerHandler
 * counts ticks and now and then starts a pass that looks at one collector a frame and sets its
 * bubble. CollectResource starts a job for each kind of resource, which empties the given
 * collector first and then, if the player's setting allows, the others of that kind. Both ways end
 * in CheckCollectorBubble. The view may go away during a wait, so it is asked for again before it
 * is used.
 */
#include "tools/hud/MainBuilderTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/SyncSignals.h"
#include "battle/objects/MapObject.h"
#include "config/GlobalConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/base/Container.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "features/army/CollectHelper.h"
#include "features/quests/TasksHelper.h"
#include "features/upgrade/Info.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "render/pools/MasterAudioHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/records/SyncData.h"
#include "sync/records/SystemResponse.h"
#include "tools/chain/ToolForms.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/squad/SquadTool.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

// ---- The bubbles. Each asks the rules, so one collector is looked at in a frame, and their turns are staggered.

void MainBuilderTool::InitCollectors() {
    int32_t index = 0;
    for (const Ref<MapObject>& collector : View()->Collectors) collector->RefreshCollectCounter = index++;
}

void MainBuilderTool::CheckCollectBubbles() {
    // A pass lasts a frame for each collector, so the next call can come before it ends. A second
    // pass beside it would advance the counters twice.
    if (_checkCollectBubblesTask.Status() == TaskStatus::Pending) return;
    _checkCollectBubblesTask = CheckCollectorsAsync(ToolCancellationToken());
    _checkCollectBubblesTask.Forget();
}

Task<> MainBuilderTool::CheckCollectorsAsync(CancellationToken cancellation) {
    if (!View()) co_return;
    // The pass spans many frames, so it walks its own copy; a change to the view's list in between
    // cannot upset the loop.
    const MapObjectList collectors = View()->Collectors;
    for (const Ref<MapObject>& collector : collectors) {
        CheckCollectorBubble(*collector, /*reset=*/false);
        if (co_await Frame::Next(cancellation).Quietly() || IsDestroying()) co_return;
    }
}

// The counter advances on every call, even when the collector is not looked at this time. With
// reset the bubble goes off without the other conditions being asked.
void MainBuilderTool::CheckCollectorBubble(MapObject& mapObj, bool reset) {
    ++mapObj.RefreshCollectCounter;
    if (mapObj.CollectChecked()) return;
    mapObj.SetReadyToCollect(!reset && !CheckSelectedObjectChildTool(&mapObj) && mapObj.IsReadyToCollect());
}

// ---- Collecting

void MainBuilderTool::CollectResource(MapObject& mapObj) {
    const ResourceType resource = mapObj.GetStoringResource();
    // One slot for each resource: a second call for the same resource is dropped while its job
    // runs, and another resource is not held up. The job is in its slot before it starts, so the
    // slot is already filled when the first step collects.
    Ref<Job>& slot = _resourceCollectionJobs[resource];
    if (JobHelper::is_running(slot)) return;
    const Ref<Job> job = slot = Job::make(CollectResourceRoutine(this, resource, &mapObj), /*shouldStart=*/false);
    job->start();
}

// The tool and the first collector are held by Ref, since the routine outlives the call that made
// it and uses both after its waits.
Routine MainBuilderTool::CollectResourceRoutine(Ref<MainBuilderTool> self, ResourceType res, Ref<MapObject> first) {
    self->CollectResourceInternal(*first);
    co_yield Step::Seconds(RESOURCE_COLLECTING_DELAY, TimeKind::Real);
    const int32_t toggle = Info::GetClassIdForToggleItem(first->Properties());
    // The setting is kept for each toggle class; one never stored counts as 1, which means on.
    if (!self->View() || Holder::StoredPrefsManager->GetInt(
                             GlobalConstants::ObtainResourcesByOneClickPrefsKey + std::to_string(toggle), 1) != 1)
        co_return;

    MapObjectList others = self->View()->Collectors;
    std::erase_if(others, [&](const Ref<MapObject>& one) { return one == first || one->GetStoringResource() != res; });
    // Nearest to the first collector comes first. Squared distances give the same order as real
    // ones (3 before 4, 9 before 16), and equals keep the order of the list.
    std::ranges::stable_sort(
        others, {}, [&](const Ref<MapObject>& one) { return one->Position().GetDistanceSquared(first->Position()); });
    for (const Ref<MapObject>& collector : others) {
        // Readiness is asked at the collector's turn, because it may have changed during the
        // waits. One that is not ready still costs its delay.
        if (collector->IsReadyToCollect()) self->CollectResourceInternal(*collector);
        co_yield Step::Seconds(RESOURCE_COLLECTING_DELAY, TimeKind::Real);
    }
}

void MainBuilderTool::CollectResourceInternal(MapObject& mapObj) {
    const auto action = New<CollectAction>(mapObj.Code(), mapObj.State(), mapObj.ObjectId());
    ExecuteAction(action, /*showMessage=*/true);
    // The value exists only after the action has been executed. Without one nothing was collected,
    // so there is no sound, no sending and no change to the bubble.
    const Ref<CostValueType> collected = action->CollectValue();
    if (!collected) return;
    if (const SceneObject* model = mapObj.GameObject())
        MasterAudioHelper::Play3DSound(IntKey(mapObj.ClassId()), "collect", model->GetTransform());
    if (action->CantCollectAll()) ShowMessage(CollectHelper::AdviceOnStorages(NameOf(collected->Type)));
    mapObj.SetCollected(*collected);
    // Actions are sent through the view. Without it the app is restarted instead, and the saved
    // actions are kept.
    if (!View()) return _signalBus->Fire(RestartAppSignal{.DropSavedActions = false});
    View()->SendActions(/*notifyNow=*/true);
    // This must come before the bubble check, which returns early while CollectChecked holds and
    // would leave the bubble showing.
    mapObj.ResetCollectChecked();
    CheckCollectorBubble(mapObj, /*reset=*/true);
    mapObj.UpdateCollectorPrefab();
}

// ---- The tick

void MainBuilderTool::BuilderTimerHandler() {
    UpdateRequestNow();
    // The counter runs only while the flag is set. The comparison is made after counting, so a
    // limit of 5 clears the flag on the sixth tick.
    if (_kickedFromSquadProcessed && ++_resetKickedFlagCounter > RESET_KICKED_FLAG_FREQUENCY) {
        _kickedFromSquadProcessed = false;
        _resetKickedFlagCounter = 0;
    }
    if (++_updateCollectBubbleCounter > UPDATE_COLLECT_BUBBLE_FREQUENCY) {
        CheckCollectBubbles();
        _updateCollectBubbleCounter = 0;
    }
    CheckShieldTime();
    if (WantsBeginnersHelp()) CheckBeginnersHelpHighlight();
    WaitForVideoAdsAvalableIfNeeded();
    if (_initialized) CheckResourcesReceivedEffectsToPlay();
}

void MainBuilderTool::UpdateRequestNow() {
    if (!_libModel->IsInSquad()) return;
    SquadTool* squad = FindToolInHierarchy<SquadTool>();
    const Ref<SelectObjectTool> selection = Selection();
    if (squad) squad->UpdateRequestReinforcementTime();
    if (selection) selection->UpdateRequestReinforcementTimeCounter();
    // The times above are refreshed on each tick, the costs less often: with a limit of 10, ten
    // calls return here and the eleventh goes on.
    if (++_requestLastCheckCounter <= REQUEST_CHECK_FREQ) return;
    _requestLastCheckCounter = 0;
    if (squad) {
        squad->ResetRequestCost();
        squad->UpdateRequestsButton();
    }
    if (selection) {
        selection->ResetRequestCost();
        selection->UpdateRequestReinforcementTimeCounter();
    }
}

// The action bar of the highlighted building points at its own button.
bool MainBuilderTool::WantsBeginnersHelp() {
    const Ref<SelectObjectTool> selection = Selection();
    // Free means no child tool at all, or a selection with no child of its own whose object is of
    // another class than the highlighted one.
    const bool isFree = !ChildTool() || (selection && !selection->ChildTool() &&
                                         selection->SelectedObject()->ClassId() != View()->HighlightClassId);
    return isFree && _libModel->TutorialCompleted() && Holder::UserInfo->level <= MapView::MAX_LEVEL_BEGINNERS_HELP;
}

void MainBuilderTool::WaitForVideoAdsAvalableIfNeeded() {
    // Zero means that no check is due at all; a later time means not yet.
    if (_nextTimeToCheckVideoAds == 0 || _nextTimeToCheckVideoAds > Time::Real()) return;
    if (!_libModel->VideoAdsQuestIsAvailable()) {
        _nextTimeToCheckVideoAds = Time::Real() + NextTimeToCheckVideoAdsInterval;
        return;
    }
    // Cleared before the quests are checked, so this runs once and stays quiet until a new time is
    // set.
    _nextTimeToCheckVideoAds = 0;
    _tasksHelper->CheckUnrewardedQuests(this);
}

void MainBuilderTool::ServerResponseErrorHandler(const std::string& msg) {
    if (!View() || !View()->ActiveTool()) return;
    ShowMessage(msg, MessageDetailsType::Critical);
    const Ref<SyncData> response = Holder::AppGlobalState->LastResponse;
    if (!response || !response->system) return;
    // The general message comes first, then the code of each error in the last response, which may
    // be missing or have no system part.
    for (const Ref<Errors>& error : response->system->errors) ShowMessage(error->code, MessageDetailsType::Critical);
}

} // namespace orvanta
