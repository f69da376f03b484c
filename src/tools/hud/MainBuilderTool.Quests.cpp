/*
 * Carries out what another screen has left to do, opens the quest windows, steers the camera and
 * the pointer, and reacts to finished upgrades. An order left in Data is taken out once and called
 * by its method name, with its parameters in a Dictionary that the called method reads by key.
 * Quest events go first to the tasks helper, which holds the quests, and then from there to
 * whatever window is open. Waits can outlast the tool, so the code after them checks a token or
 * whether the tool is being destroyed.
 */
#include "tools/hud/MainBuilderTool.h"
#include "tools/notifications/FormNotifications.h"

#include "app/signals/AppSignals.h"
#include "app/signals/BaseSignals.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "config/GlobalConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/zoTimer.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Routine.h"
#include "features/quests/TasksHelper.h"
#include "features/roulette/RouletteV2Helper.h"
#include "features/zerg/RuzozHelper.h"
#include "localisation/L10N.h"
#include "model/world/LibModel.h"
#include "platform/account/ZoIdStatus.h"
#include "render/quality/DeviceFeatures.h"
#include "scripting/tutorial/LuaTutorials.h"
#include "tools/army/OrderUnitsTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/quests/QuestDetails.h"
#include "tools/quests/RecommendedAchDialogsTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/story/ArrowData.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/hud/HudButtons.h"
#include "views/base/HomeMapView.h"
#include "visuals/campaign/RuzozCampaignObjectsController.h"

namespace orvanta {

using Values = DictionaryUtils;

// ---- What another screen has left to do

Task<> MainBuilderTool::CheckAndExecuteData(CancellationToken cancellation) {
    // Runs the stored order at most once. An order with parameters may bring a delay in real time,
    // 0 by default; one without parameters is called at once and removes the child tool.
    if (!Data) co_return;
    if (Data->Params) {
        const float delay = Values::GetFloatOrDefault(Data->Params.get(), DELAY_PARAM_NAME, 0);
        // Data is tested again because it may have been taken or cleared during the wait.
        if (co_await Frame::Delay(delay, TimeKind::Real, cancellation).Quietly() || !Data) co_return;
    }
    // The order is taken out before it is called. If the called method leaves a new order in Data,
    // that one survives, and a second run doesn't repeat this one.
    const ExecuteData data = *std::exchange(Data, std::nullopt);
    View()->TouchHandler();
    if (data.Params)
        InvokeMethod(data.MethodName, data.Params);
    else
        InvokeMethodNoParams(data.MethodName, /*removeChildTool=*/true);
}

Routine MainBuilderTool::ExecuteDataWithDelay(float delay, ExecuteData data) {
    // Keeps the tool alive over the wait. It may still have begun to be destroyed by then, which
    // is what the test after the wait is for. The order itself is taken by value, since the caller
    // is long gone when it is used.
    const Ref self(this);
    co_yield Step::Seconds(delay, TimeKind::Real);
    if (IsDestroying()) co_return;
    View()->TouchHandler();
    InvokeMethod(data.MethodName, data.Params);
}

void MainBuilderTool::HighlightObjectDataFunc(const Dictionary* params) {
    if (!params) return;
    HighlightObject(Values::GetIntOrDefault(params, HIGHLIGHT_CLASS, -1), (*params)[HIGHLIGHT_ACTION].ToText(),
                    (*params)[HIGHLIGHT_SCENE_OBJ].AsObject<SceneObject>(),
                    (*params)[HIGHLIGHT_MAP_OBJ].AsObject<MapObject>());
}

void MainBuilderTool::MoveToObj(const Dictionary* params) {
    // Missing parameters and a missing object both end here without moving the camera.
    MapObject* obj = params ? (*params)[OBJ_NAME].AsObject<MapObject>() : nullptr;
    if (!obj) return;
    View()->MoveCameraToObj(obj, /*persistent=*/false);
    // The object is also selected unless the parameters say otherwise, so a caller that wants the
    // camera alone must pass false.
    if (Values::GetBoolOrDefault(params, SELECT_OBJ, true))
        Open(SelectObjectTool::Create(View(), *obj, /*isMoving=*/false, {}, SelectMode::Normal));
}

void MainBuilderTool::BuildHarvesterZavCall(const Dictionary* params) {
    const std::string id = Values::GetStringOrEmpty(params, ASTEROID_RECOMMENDED_ACH_PARAM_NAME);
    // The quest's id arrives as text and is turned into a number here. An empty one does nothing.
    if (!id.empty()) ShowWayTo(Value(id).ToInt());
}

void MainBuilderTool::ShowWayTo(int32_t questId) {
    // The old highlight goes even when the quest isn't found. The id is remembered further down,
    // for a quest that was found.
    View()->ResetHighlightClassAndAction();
    const Ref<QuestDetails> quest = FindRecommendedAchievementById(questId, /*dontCheckQuestStatus=*/true);
    if (!quest) return;
    _lastRecommendedIdClicked = questId;
    Open(RecommendedAchDialogsTool::Create(View(), quest));
}

// ---- Quests

void MainBuilderTool::OnQuestStarted(int32_t questCode) {
    // If the helper returns false, neither the counters nor the open window are touched.
    if (!_tasksHelper->OnQuestStartedInternal(this, questCode)) return;
    _tasksHelper->CheckUnrewardedQuests(this);
    _tasksHelper->RefreshTaskManagerTool(ChildTool().get());
    _tasksHelper->UpdateEarnDeduvasTool(ChildTool().get());
    if (LibModel::IsVideoReward(questCode)) _tasksHelper->ScrollToTopEarnDeduvasTool(ChildTool().get());
}

void MainBuilderTool::RefreshSocialAchievements() {
    // The progress of all the social quests is set first, and the window is updated once at the
    // end.
    for (const auto& quest : _tasksHelper->SocialAchievementQuests()) TasksHelper::SetProgress(*quest);
    _tasksHelper->UpdateEarnDeduvasTool(ChildTool().get());
}

void MainBuilderTool::OnQuestFinished(int32_t questCode) {
    // The helper must learn of the finished quest before the windows are updated from it. Its
    // answer is kept for the scroll to the top, which comes after the update so that it works on
    // the new list.
    const bool isNewOnTop = _tasksHelper->OnQuestFinishedInternal(this, questCode);
    _tasksHelper->UpdateTaskManagerTool(ChildTool().get());
    _tasksHelper->UpdateEarnDeduvasTool(ChildTool().get());
    if (isNewOnTop) _tasksHelper->ScrollToTopEarnDeduvasTool(ChildTool().get());
    UpdateInboxTutorialsNotification();
}

void MainBuilderTool::OnQuestChecked(int32_t questId) {
    _tasksHelper->OnQuestChecked(questId);
}

void MainBuilderTool::OpenQuestTool(QuestControlTool::LayoutType layout, QuestControlTool::OpenModes mode) {
    using Filter = TasksHelper::FilterTypes;
    // The tasks are prepared before the window is created, and for the Christmas window with the
    // filter for special events.
    _tasksHelper->InitTasks(/*force=*/false,
                            mode == QuestControlTool::OpenModes::Christmas ? Filter::SpecialEvent : Filter::None);
    _tasksHelper->CheckUnrewardedQuests(this);
    const Ref<ToolBase> window = QuestControlTool::Create(View(), {.OpenMode = mode, .LayoutToOpen = layout});
    // The Christmas window is hung on the latest child, or on this tool if there is none, instead
    // of going through OpenAbove.
    if (mode == QuestControlTool::OpenModes::Christmas)
        GetLatestChildOrOurself()->AddChildTool(window).Forget(); // It goes with the tree.
    else
        OpenAbove(window);
}

void MainBuilderTool::OnTasksHandler() {
    OpenQuestTool(QuestControlTool::LayoutType::Common, QuestControlTool::OpenModes::Normal);
}

void MainBuilderTool::OnEarnDeduvasHandler() {
    OpenQuestTool(QuestControlTool::LayoutType::Achievement, QuestControlTool::OpenModes::Normal);
}

const std::vector<Ref<QuestDetails>>& MainBuilderTool::GetInviteFriendsQuests() {
    return _tasksHelper->InviteFriendsQuests();
}

void MainBuilderTool::OnRecommendAchButtonClickedHandler() {
    View()->ResetHighlightClassAndAction();
    HideUIForm<UIFormRecommendAchButton>();
    Holder::LuaTutorials->StartInboxTutorial();
}

// ---- The camera and the pointer

void MainBuilderTool::MoveCameraToMilitaryBase() {
    View()->MoveCameraToMilitaryBase();
}

void MainBuilderTool::MoveCameraToBlackHoleObject() {
    // The controller is there once CheckItemsAfterCcUpgraded or other code has created it. Until
    // then the call does nothing.
    if (const auto objects = View()->RuzozCampaignObjectsController)
        objects->MoveCameraToBlackHoleObject(/*persistent=*/false);
}

void MainBuilderTool::MoveCameraToInsectorObject() {
    if (const auto objects = View()->RuzozCampaignObjectsController)
        objects->MoveCameraToInsectorObject(/*persistent=*/false);
}

// The callback comes after the wait even when there is no controller and the camera has not moved,
// so a script that waits for it does not get stuck.
void MainBuilderTool::MoveCameraToBlackHoleWithDelayedCompletedCallback(Callback<void()> cb) {
    MoveCameraToBlackHoleObject();
    CallWhenCameraHasArrived(std::move(cb));
}

void MainBuilderTool::MoveCameraToInsectorWithDelayedCompletedCallback(Callback<void()> cb) {
    MoveCameraToInsectorObject();
    CallWhenCameraHasArrived(std::move(cb));
}

void MainBuilderTool::CallWhenCameraHasArrived(Callback<void()> cb) {
    // The wait is a fixed two seconds and does not ask the camera, so a longer flight needs a
    // longer wait here. The token is looked at when the time is up, and the callback is dropped if
    // the tool has gone.
    zoTimer::Wait(/*seconds=*/2, [life = ToolCancellationToken(), cb = std::move(cb)] {
        if (!life.IsCancelled()) cb();
    });
}

void MainBuilderTool::PointCursorMarkerToObject(SceneObject* objectPos) {
    // The old pointer goes before the target is tested, so passing null is a way to take the
    // pointer away.
    CursorMarkerTool::Clear();
    if (!objectPos) return;
    const auto arrow = New<ArrowData>();
    arrow->Type = ArrowDataType::POSITION_DATA_KEY;
    arrow->Position = objectPos->GetTransform().Position();
    arrow->Direction = CursorMarkerDirection::South;
    View()->HighlightData(arrow);
    CursorMarkerTool::Instance().Check();
    CursorMarkerTool::Instance().OkClicked.Clear();
}

void MainBuilderTool::PointCursorMarkerToBlackHole() {
    const auto objects = View()->RuzozCampaignObjectsController;
    // Without the controller this passes null, which removes the pointer instead of leaving it at
    // an old place.
    PointCursorMarkerToObject(objects ? objects->BlackHole() : nullptr);
}

void MainBuilderTool::PointCursorMarkerToInsector() {
    const auto objects = View()->RuzozCampaignObjectsController;
    PointCursorMarkerToObject(objects ? objects->Insector() : nullptr);
}

void MainBuilderTool::MoveToBlackHoleAndPointByArrow() {
    MoveCameraToBlackHoleObject();
    PointCursorMarkerToBlackHole();
}

void MainBuilderTool::CampaignAvailableGoToAsteroidsMapEventHandler() {
    _ruzozHelper->GoToAsteroidsMap();
}

// ---- Finished work

void MainBuilderTool::OnUpgradeFinishedSignalHandler(const UpgradeFinishedSignal& signal) {
    if (!signal.MapObject) return;
    // A command center may open up offers, roulettes and the campaign, so it gets an extra check
    // that runs on its own. The status below is sent for every kind of object without waiting for
    // that check.
    if (dynamic_cast<CommandCenterBuilderMapObject*>(signal.MapObject)) CheckItemsAfterCcUpgraded().Forget();
    SendZoStatusAfterBuildingOrUpgrade(*signal.MapObject);
}

Task<> MainBuilderTool::CheckItemsAfterCcUpgraded() {
    // Holds on to the view over the wait below.
    const Ref<HomeMapView> view = Home();
    if (!view) co_return;
    TryStartOffers();
    if (!_rouletteV2Helper->CheckRoulettes()) UpdateRouletteButtons(); // It may be the first that he sees.
    RefreshFormBuilderBattleScanButton();
    // The second half is evaluated just when the state is None, so the campaign's state is not
    // updated for a player who is already past that point.
    if (_ruzozHelper->BuilderBlackHoleState() != BuilderBlackHoleStates::None || !view->UpdateZergCampaignState())
        co_return;
    co_await view->CreateRuzozCampaignObjectsController();
    // The story comes after its objects have been created, and not at all if the tool began to be
    // destroyed during that wait.
    if (!IsDestroying()) SetLastNotification(New<ZergStoryNotification>(*_ruzozHelper));
}

void MainBuilderTool::SendZoStatusAfterBuildingOrUpgrade(MapObject& obj) {
    // The command center has a status of its own that needs the level alone. Other objects are
    // sent with a name: the localised one, or the object's own text if that is empty.
    if (dynamic_cast<CommandCenterBuilderMapObject*>(&obj))
        return _zoIdStatus->SetStatusCommandCenterNewLvl(obj.GetLevel());
    const std::string name = L10N::GetLocalizedL10NInfoClassIdOrCode(IntKey(obj.ClassId()), IntKey(obj.Code()),
                                                                     GlobalConstants::ItemsNamesLocalizationPrefix);
    _zoIdStatus->SetStatusConstructionAndUpgrade(name.empty() ? obj.ItemText("Name") : name, obj.GetLevel());
}

void MainBuilderTool::ResearchCompletedHandler() {
    // Closes the window for ordering units if that is the open child; other windows stay.
    if (const auto orders = As<OrderUnitsTool>(ChildTool())) orders->Destroy(false);
}

void MainBuilderTool::OnResourcesQualityChangedSignalHandler(const ResourcesQualityChangedSignal& signal) {
    // Just the change to low quality removes the message about low memory; other changes leave the
    // inbox alone.
    if (signal.Quality == EAssetDownloaderSettingsQuality::LOW)
        _libModel->RemoveLowMemoryMessage(/*toggleInboxMessageChanged=*/true);
}

} // namespace orvanta
