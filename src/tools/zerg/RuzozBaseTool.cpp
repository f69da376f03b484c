#include "tools/zerg/RuzozBaseTool.h"

#include "app/root/AppViews.h"
#include "app/signals/EconomySignals.h"
#include "app/signals/ZergBaseSignals.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "features/quests/TasksHelper.h"
#include "features/zerg/MapObjectWrapper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/RuzozHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "tools/army/OrderUnitsTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/selection/ObjectSelectionTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "tools/zerg/AltarSelectableObject.h"
#include "ui/hud/HudButtons.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormResources.h"
#include "ui/zerg/UIFormRuzozBaseMain.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraMode.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

using Holder = StaticDependenciesHolder;
using Tool = RuzozBaseTool;

Tool::RuzozBaseTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, RuzozHelper& ruzozHelper, TasksHelper& tasksHelper)
    : ToolBase(view)
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _ruzozHelper(ruzozHelper)
    , _tasksHelper(tasksHelper)
    , _zergDeathTutorial(*this)
    , _mainViewModel(New<FormRuzozBaseMainViewModel>()) {}

Tool::~RuzozBaseTool() = default;

CameraMode Tool::GetToolCameraMode() const {
    return CameraMode::RuzozBase;
}

Task<> Tool::SetupTool(CancellationToken token) {
    const Ref self(this);
    co_await ToolBase::SetupTool(token);
    Holder::LibModel->ExecuteBuilderDelayedActions();
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await _ruzozBaseHelper.LoadRuzozBaseAsync(token);
    if (token.IsCancelled()) co_return;
    co_await SwitchCameraToBaseMode(token);
    if (token.IsCancelled() || IsDestroying()) co_return;
    Holder::GameCamera->DragControl()->SetPosition({-4, 0, 4}); // the middle of the hive
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->CreateZergResourcesTool();
    _ruzozHelper.CheckZergBaseTutor(/*force=*/false);
    _zergDeathTutorial.Start(/*force=*/false);
}

void Tool::Listen(bool listen) {
    const Wiring wire(this, listen);
    SignalBus& signals = *Holder::Signals;
    wire.Signal<ZergObjectSelectedSignal>(signals, &Tool::ZergObjectSelectedHandler);
    wire.Signal<ZergObjectsDeselectSignal>(signals, &Tool::ZergObjectsDeselectSignalHandler);
    wire.Signal<ZoCoinsReceivedSignal>(signals, &ToolBase::OnZoCoinsReceivedSignalHandler);
    wire.Signal<DeduvaReceivedSignal>(signals, &ToolBase::OnDeduvaReceivedHandler);
    wire.Signal<MicroPassesShowGotResourceVfxSignal>(signals, &ToolBase::OnMicroPassesShowGotResourceVfxSignalHandler);
    wire(View()->ResourcesChanged, &Tool::ResourcesChangedHandler);
    wire(View()->EvolutionChamberResearchCompleted, &Tool::EvolutionChamberResearchCompletedHandler);
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::BuilderTimerHandler);
    wire(Holder::LibProcessor->QuestStartedCallback, &Tool::OnQuestStarted);
    wire(Holder::LibProcessor->QuestFinishedCallback, &Tool::OnQuestFinished);
    wire(Holder::LibProcessor->QuestCheckedCallback, &Tool::OnQuestChecked);
}

void Tool::UnsubscribeToEvents() {
    Listen(false);
    _ruzozHelper.StopZergBaseTutor();
}

// ---- Forms

void Tool::AddAllForms() {
    const auto show = [this]<class T>(void (Tool::*setup)(T&)) {
        RegisterProxy<T>([this, setup](T& form) { (this->*setup)(form); })->Show("MainCanvas");
    };
    show(&Tool::SetupFormMain);
    show(&Tool::SetupFormPlayer);
    show(&Tool::SetupFormResources);
    show(&Tool::SetupFormTasksButton);
}

void Tool::SetupFormMain(UIFormRuzozBaseMain& form) {
    Subscribe(_mainViewModel->OnHomeEvent, &Tool::OnHomeEventHandler);
    Subscribe(_mainViewModel->OnGrowUpEvent, &Tool::OnGrowUpEventHandler);
    _mainViewModel->SetupGrowUpButtonCounter(0, /*showNew=*/false, /*showExclamation=*/false);
    _mainViewModel->UpdateStaticData();
    form.SetViewModel(_mainViewModel);
}

void Tool::SetupFormPlayer(UIFormPlayer& form) {
    for (const auto* info : {&form.OnIconLvlClicked, &form.OnIconFameClicked, &form.OnIconTournamentScoreClicked})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    Subscribe(form.ViewProfileEvent, &Tool::AddProfileToolForUs);
    form.ResetForm();
    UpdateFormPlayer();
}

void Tool::SetupFormResources(UIFormResources& form) {
    Subscribe(form.OnBuySpiceEvent, &Tool::BuySpice);
    for (const auto* info :
         {&form.OnMineralsInfoEvent, &form.OnUraniumInfoEvent, &form.OnGoldOreInfoEvent, &form.OnGemsInfoEvent})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    form.DronesSectionIsVisible = false;
    form.UpdateWidgets();
}

void Tool::SetupFormTasksButton(UIFormTasksButton& form) {
    Subscribe(form.TasksCallback, &Tool::OnTasksHandler);
    form.SetAchievementsCounter(-1);
    _tasksHelper.InitTasks(/*force=*/true, TasksHelper::FilterTypes::None);
    _tasksHelper.CheckUnrewardedQuestsInternal(this);
}

void Tool::BuySpice() {
    OpenShopCategoryInternal(ShopCategory::Supply, {});
}

// ---- Ways out

void Tool::OnHomeEventHandler() {
    BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) return;
    MasterAudioHelper::Play2DSound("enter_zerg_base");
    home->BackToMainBuilderMode(); // It unloads the scene, too.
}

void Tool::OnGrowUpEventHandler() {
    if (BuilderMapView* home = Holder::AppViews->CityMapView()) home->EnterRuzozZigguratMode().Forget();
}

void Tool::MoveCameraToMilitaryBase() {
    View()->MoveCameraToZergMilitaryBase();
}

// ---- What is selected

void Tool::ZergObjectSelectedHandler(const ZergObjectSelectedSignal& signal) {
    const Ref<MapObjectWrapper> selected(signal.MapObjectWrapper);
    RemoveChildTool(/*stopAllJobs=*/false);
    if (selected->MapObject)
        AddChildTool(SelectObjectTool::Create(View(), *selected->MapObject)).Forget();
    else if (selected->ObjectType == ZergBaseObjectType::Altar)
        AddChildTool(ObjectSelectionTool::Create(View(), New<AltarSelectableObject>(selected))).Forget();
}

void Tool::ZergObjectsDeselectSignalHandler(const ZergObjectsDeselectSignal&) {
    RemoveChildTool(/*stopAllJobs=*/false);
}

void Tool::EvolutionChamberResearchCompletedHandler() {
    if (As<OrderUnitsTool>(ChildTool())) RemoveChildTool(/*stopAllJobs=*/false);
}

// ---- The tick

bool Tool::HighlightMayRun() const {
    if (!ChildTool()) return true;
    const auto selection = As<SelectObjectTool>(ChildTool());
    return selection && !selection->ChildTool() && selection->SelectedObject() &&
           selection->SelectedObject()->ClassId() != View()->HighlightClassId;
}

void Tool::BuilderTimerHandler() {
    constexpr int32_t lastLevelWithHelp = 999;
    if (HighlightMayRun() && Holder::LibModel->TutorialCompleted() && Holder::UserInfo->level <= lastLevelWithHelp)
        CheckBeginnersHelpHighlight();
    CheckResourcesReceivedEffectsToPlay();
}

// ---- Quests

void Tool::OpenQuestTool(QuestControlTool::LayoutType layout) {
    RemoveChildTool(/*stopAllJobs=*/false);
    AddChildTool(QuestControlTool::Create(View(), {.LayoutToOpen = layout})).Forget();
}

void Tool::OnQuestStarted(int32_t questCode) {
    if (!_tasksHelper.OnQuestStartedInternal(this, questCode)) return;
    _tasksHelper.CheckUnrewardedQuestsInternal(this);
    TasksHelper::RefreshTaskManagerTool(ChildTool().get());
    TasksHelper::UpdateEarnDeduvasTool(ChildTool().get());
    if (LibModel::IsVideoReward(questCode)) TasksHelper::ScrollToTopEarnDeduvasTool(ChildTool().get());
}

void Tool::OnQuestFinished(int32_t questCode) {
    const bool isNewOnTop = _tasksHelper.OnQuestFinishedInternal(this, questCode);
    TasksHelper::UpdateTaskManagerTool(ChildTool().get());
    TasksHelper::UpdateEarnDeduvasTool(ChildTool().get());
    if (isNewOnTop) TasksHelper::ScrollToTopEarnDeduvasTool(ChildTool().get());
}

void Tool::OnQuestChecked(int32_t questId) {
    _tasksHelper.OnQuestChecked(questId);
}

} // namespace orvanta
