/*
 * Runs the zerg base while the player is in it. SetupTool loads the scene, moves the camera and
 * starts the tutorials, in that order, and gives up if it is cancelled on the way. AddAllForms
 * shows four forms, whose events lead to the shop, the quests, the info bubbles or out of the
 * base. Listen wires signals, timer and quest callbacks to the handlers. Most handlers work
 * through the single child tool: a tap, a deselection or a quest button removes the present child
 * before another may take its place.
 */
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

using Tool = RuzozBaseTool;

RuzozBaseTool::RuzozBaseTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper, RuzozHelper& ruzozHelper,
                             TasksHelper& tasksHelper)
    : ToolBase(view)
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _ruzozHelper(ruzozHelper)
    , _tasksHelper(tasksHelper)
    , _zergDeathTutorial(*this)
    , _mainViewModel(New<FormRuzozBaseMainViewModel>()) {
    // Goes with the BackHandler override, which leaves the base the same way as the home button.
    _supportOwnBackHandler = true;
}

RuzozBaseTool::~RuzozBaseTool() = default;

CameraMode RuzozBaseTool::GetToolCameraMode() const {
    return CameraMode::RuzozBase;
}

Task<> RuzozBaseTool::SetupTool(CancellationToken token) {
    co_await ToolBase::SetupTool(token);
    Holder::LibModel->ExecuteBuilderDelayedActions();
    // A true result means the wait was cancelled, so nothing is loaded for a tool that is no
    // longer wanted.
    if (co_await Frame::Next(token).Quietly()) co_return;
    co_await _ruzozBaseHelper.LoadRuzozBaseAsync(token);
    // Each wait can end in a cancelled state, so the token is tested again before the next step
    // touches the camera or the view.
    if (token.IsCancelled()) co_return;
    co_await SwitchCameraToBaseMode(token);
    // The tool may also have begun to close while the camera was switching, which the token alone
    // need not show.
    if (token.IsCancelled() || IsDestroying()) co_return;
    // This is the middle of the hive.
    Holder::GameCamera->DragControl()->SetPosition({-4, 0, 4});
    // The resources tool exists only on a BuilderMapView; with another kind of view this step is
    // skipped.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) base->CreateZergResourcesTool();
    _ruzozHelper.CheckZergBaseTutor(/*force=*/false);
    _zergDeathTutorial.Start(/*force=*/false);
}

// The same list serves for attaching and detaching, as the Wiring object carries the flag. A
// handler added here is therefore also removed when UnsubscribeToEvents passes false.
void RuzozBaseTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    SignalBus& signals = *Holder::Signals;
    wire.Signal<ZergObjectSelectedSignal>(signals, &Tool::ZergObjectSelectedHandler);
    wire.Signal<ZergObjectsDeselectSignal>(signals, &Tool::ZergObjectsDeselectSignalHandler);
    wire.Signal<ZoCoinsReceivedSignal>(signals, &ToolBase::OnZoCoinsReceivedSignalHandler);
    wire.Signal<DeduvaReceivedSignal>(signals, &ToolBase::OnDeduvaReceivedHandler);
    wire.Signal<MicroPassesShowGotResourceVfxSignal>(signals, &ToolBase::OnMicroPassesShowGotResourceVfxSignalHandler);
    wire(View()->ResourcesChanged, &Tool::ResourcesChangedHandler);
    wire(View()->EvolutionChamberResearchCompleted, &Tool::EvolutionChamberResearchCompletedHandler);
    // Only a BuilderMapView has this timer. Without one BuilderTimerHandler gets no tick from
    // here, so neither the help highlight nor the resource effects would run.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::BuilderTimerHandler);
    wire(Holder::LibProcessor->QuestStartedCallback, &Tool::OnQuestStarted);
    wire(Holder::LibProcessor->QuestFinishedCallback, &Tool::OnQuestFinished);
    wire(Holder::LibProcessor->QuestCheckedCallback, &Tool::OnQuestChecked);
}

void RuzozBaseTool::UnsubscribeToEvents() {
    Listen(false);
    // The tutor is started by SetupTool and not by Listen, so it has to be stopped separately.
    _ruzozHelper.StopZergBaseTutor();
}

// ---- Forms

void RuzozBaseTool::AddAllForms() {
    // T is deduced from the parameter of the setup method, so show(&Tool::SetupFormMain) registers
    // and shows a UIFormRuzozBaseMain. The method runs when the proxy hands over the form.
    const auto show = [this]<class T>(void (Tool::*setup)(T&)) {
        RegisterProxy<T>([this, setup](T& form) { (this->*setup)(form); })->Show("MainCanvas");
    };
    show(&Tool::SetupFormMain);
    show(&Tool::SetupFormPlayer);
    show(&Tool::SetupFormResources);
    show(&Tool::SetupFormTasksButton);
}

// The view model is made in the constructor, so it exists before the form does. It is subscribed
// to and filled before the form receives it.
void RuzozBaseTool::SetupFormMain(UIFormRuzozBaseMain& form) {
    Subscribe(_mainViewModel->OnHomeEvent, &Tool::OnHomeEventHandler);
    Subscribe(_mainViewModel->OnGrowUpEvent, &Tool::OnGrowUpEventHandler);
    _mainViewModel->SetupGrowUpButtonCounter(0, /*showNew=*/false, /*showExclamation=*/false);
    _mainViewModel->UpdateStaticData();
    form.SetViewModel(_mainViewModel);
}

void RuzozBaseTool::SetupFormPlayer(UIFormPlayer& form) {
    // The list holds pointers because a list of the events themselves would copy them, and the
    // subscriptions would then go to the copies.
    for (const auto* info : {&form.OnIconLvlClicked, &form.OnIconFameClicked, &form.OnIconTournamentScoreClicked})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    Subscribe(form.ViewProfileEvent, &Tool::AddProfileToolForUs);
    // The reset comes before the update, so that it cannot wipe the values just filled in.
    form.ResetForm();
    UpdateFormPlayer();
}

void RuzozBaseTool::SetupFormResources(UIFormResources& form) {
    Subscribe(form.OnBuySpiceEvent, &Tool::BuySpice);
    for (const auto* info :
         {&form.OnMineralsInfoEvent, &form.OnUraniumInfoEvent, &form.OnGoldOreInfoEvent, &form.OnGemsInfoEvent})
        Subscribe(*info, &Tool::ClickedForInfoPopupHandler);
    form.DronesSectionIsVisible = false;
    form.UpdateWidgets();
}

void RuzozBaseTool::SetupFormTasksButton(UIFormTasksButton& form) {
    Subscribe(form.TasksCallback, &Tool::OnTasksHandler);
    form.SetAchievementsCounter(-1);
    _tasksHelper.InitTasks(/*force=*/true, TasksHelper::FilterTypes::None);
    _tasksHelper.CheckUnrewardedQuestsInternal(this);
}

void RuzozBaseTool::BuySpice() {
    OpenShopCategoryInternal(ShopCategory::Supply, {});
}

// ---- Ways out

void RuzozBaseTool::OnHomeEventHandler() {
    BuilderMapView* home = Holder::AppViews->CityMapView();
    // Tested before the sound is played, so without a home view nothing is heard and the player
    // stays here.
    if (!home) return;
    MasterAudioHelper::Play2DSound("enter_zerg_base");
    home->BackToMainBuilderMode(); // It unloads the scene, too.
}

void RuzozBaseTool::OnGrowUpEventHandler() {
    if (BuilderMapView* home = Holder::AppViews->CityMapView()) home->EnterRuzozZigguratMode().Forget();
}

void RuzozBaseTool::MoveCameraToMilitaryBase() {
    View()->MoveCameraToZergMilitaryBase();
}

// ---- What is selected

void RuzozBaseTool::ZergObjectSelectedHandler(const ZergObjectSelectedSignal& signal) {
    // This Ref keeps the wrapper alive through the next line: the child removed there may be the
    // altar's selection, which holds a Ref to a wrapper too.
    const Ref<MapObjectWrapper> selected(signal.MapObjectWrapper);
    RemoveChildTool(/*stopAllJobs=*/false);
    // A wrapper with a map object gets the usual selection tool. The altar is recognised by its
    // type when it has none. For anything else the old selection is gone and no new one appears.
    if (selected->MapObject)
        AddChildTool(SelectObjectTool::Create(View(), *selected->MapObject)).Forget();
    else if (selected->ObjectType == ZergBaseObjectType::Altar)
        AddChildTool(ObjectSelectionTool::Create(View(), New<AltarSelectableObject>(selected))).Forget();
}

void RuzozBaseTool::ZergObjectsDeselectSignalHandler(const ZergObjectsDeselectSignal&) {
    RemoveChildTool(/*stopAllJobs=*/false);
}

void RuzozBaseTool::EvolutionChamberResearchCompletedHandler() {
    // Only the order tool is closed when research completes; another child, such as a selection or
    // the quests, stays open.
    if (As<OrderUnitsTool>(ChildTool())) RemoveChildTool(/*stopAllJobs=*/false);
}

// ---- The tick

bool RuzozBaseTool::HighlightMayRun() const {
    if (!ChildTool()) return true;
    // With a child open, the highlight may run only beside a plain selection that has no tool of
    // its own on top. If the selected object is of the class already highlighted, the answer is
    // false, since the player has found it.
    const auto selection = As<SelectObjectTool>(ChildTool());
    return selection && !selection->ChildTool() && selection->SelectedObject() &&
           selection->SelectedObject()->ClassId() != View()->HighlightClassId;
}

void RuzozBaseTool::BuilderTimerHandler() {
    // The limit is inclusive: level 999 still gets the highlight, level 1000 does not.
    constexpr int32_t lastLevelWithHelp = 999;
    if (HighlightMayRun() && Holder::LibModel->TutorialCompleted() && Holder::UserInfo->level <= lastLevelWithHelp)
        CheckBeginnersHelpHighlight();
    // Outside the condition above, so the effects are checked on every tick, even while a child
    // tool blocks the highlight.
    CheckResourcesReceivedEffectsToPlay();
}

// ---- Quests

void RuzozBaseTool::OpenQuestTool(QuestControlTool::LayoutType layout) {
    RemoveChildTool(/*stopAllJobs=*/false);
    AddChildTool(QuestControlTool::Create(View(), {.LayoutToOpen = layout})).Forget();
}

void RuzozBaseTool::OnQuestStarted(int32_t questCode) {
    // False ends the handler before any list is refreshed.
    if (!_tasksHelper.OnQuestStartedInternal(this, questCode)) return;
    _tasksHelper.CheckUnrewardedQuestsInternal(this);
    // The helper gets whatever child is open at the moment, and the pointer is null when there is
    // none.
    TasksHelper::RefreshTaskManagerTool(ChildTool().get());
    TasksHelper::UpdateEarnDeduvasTool(ChildTool().get());
    if (LibModel::IsVideoReward(questCode)) TasksHelper::ScrollToTopEarnDeduvasTool(ChildTool().get());
}

void RuzozBaseTool::OnQuestFinished(int32_t questCode) {
    // The answer is kept until the lists are updated, because the scroll to the top must act on
    // the new order.
    const bool isNewOnTop = _tasksHelper.OnQuestFinishedInternal(this, questCode);
    TasksHelper::UpdateTaskManagerTool(ChildTool().get());
    TasksHelper::UpdateEarnDeduvasTool(ChildTool().get());
    if (isNewOnTop) TasksHelper::ScrollToTopEarnDeduvasTool(ChildTool().get());
}

void RuzozBaseTool::OnQuestChecked(int32_t questId) {
    _tasksHelper.OnQuestChecked(questId);
}

} // namespace orvanta
