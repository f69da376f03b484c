// One scene shows the base, the campaign maps, the editor and the zerg base. Each mode has its own root tool.
#include "views/base/BuilderMapView.h"
#include "engine/draw/Texture.h"

#include "app/root/AppGlobalState.h"
#include "battle/objects/MapObject.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/layouts/BaseEditorHelper.h"
#include "features/layouts/SaveData.h"
#include "features/squadwar/SquadWarHelper.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/RuzozZigguratHelper.h"
#include "model/world/LibModel.h"
#include "render/quality/GraphicSettingsMgr.h"
#include "sync/queue/SyncQueue.h"
#include "tools/battle/VisitTool.h"
#include "tools/campaign/ChangeAsteroidTool.h"
#include "tools/chain/Tools.h"
#include "tools/chat/FullScreenChatTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/quests/RecommendedAchDialogsTool.h"
#include "tools/zerg/RuzozBaseTool.h"
#include "tools/zerg/RuzozResourcesTool.h"
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "ui/forms/UIFormManager.h"
#include "views/base/LandTerrain.h"
#include "views/base/VisitMapView.h"
#include "visuals/buildings/SceneChessViewController.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/FlyBy.h"

namespace orvanta {

template <class Tool, class... Args> static Ref<Tool> MakeTool(MapView* view, Args... args) {
    // The arguments are taken by value and moved on, so the tool gets its own copies of what the
    // caller passed.
    return FactorySlot<Tool>().Create(view, std::move(args)...);
}

// ---- Entering

void BuilderMapView::BackToMainBuilderMode() {
    zoLog::Debug(this, "ENTERING NORMAL MODE");
    ChangeMode({this, &BuilderMapView::GoToBaseMode}, CancellationToken).Forget();
}

Task<> BuilderMapView::EnterCampaignMode(MapObject* asteroidToFocus) {
    SendEmptyArmyOnMainAndZergBaseSiznal();
    // The asteroid travels in a field, because the step given to ChangeMode takes only a token.
    ChooseAsteroidToFocus(asteroidToFocus);
    zoLog::Debug(this, "ENTERING CAMPAIGN MODE");
    return ChangeMode({this, &BuilderMapView::GoToCampaignMode}, CancellationToken);
}

void BuilderMapView::EnterCampaignModeAndShowGalacticPort() {
    // Outside the base the call is ignored and the flag stays as it was. The flag is raised before
    // the change starts, so it is already set when the campaign tool is made.
    if (Mode != BuilderMode::builder) return;
    ShowGalacticPort = true;
    EnterCampaignMode().Forget();
}

void BuilderMapView::EnterRuzozCampaignMode(MapObject* asteroidToFocus) {
    ChooseAsteroidToFocus(asteroidToFocus);
    SendEmptyArmyOnMainAndZergBaseSiznal();
    zoLog::Debug(this, "ENTERING RUZOZ CAMPAIGN MODE");
    ChangeMode({this, &BuilderMapView::GoToRuzozCampaignMode}, CancellationToken).Forget();
}

Task<> BuilderMapView::EnterRuzozBaseMode() {
    zoLog::Debug(this, "ENTERING RUZOZ BASE MODE");
    return ChangeMode({this, &BuilderMapView::GoToRuzozBaseMode}, CancellationToken);
}

Task<> BuilderMapView::EnterRuzozZigguratMode() {
    zoLog::Debug(this, "ENTERING RUZOZ ZIGGURAT MODE");
    return ChangeMode({this, &BuilderMapView::GoToRuzozZigguratMode}, CancellationToken);
}

void BuilderMapView::EnterSquadWarMode(std::optional<int32_t> squadWarId) {
    zoLog::Debug(this, "ENTERING SQUAD WAR MODE");
    // The other modes pass a bare method, but this one has an id to carry, hence the lambda. An
    // empty id is handed on as it is to the helper that makes the tool.
    ChangeMode(Owned(this, [this, squadWarId](Token token) { return GoToSquadWarMode(squadWarId, token); }),
               CancellationToken)
        .Forget();
}

Task<> BuilderMapView::EnterChangeAsteroidMode() {
    zoLog::Debug(this, "ENTERING CHANGE ASTEROID MODE");
    ChangeMode({this, &BuilderMapView::GoToChangeAsteroidMode}, CancellationToken).Forget();
    // The task given back is not that of the change, so awaiting it tells nothing about when the
    // new mode is in place.
    return {};
}

void BuilderMapView::ChooseAsteroidToFocus(MapObject* asteroidToFocus) {
    // An asteroid named by the caller wins and leaves the recommendation waiting. Otherwise the
    // recommended code is used once the tutorial is over, and the exchange sets it back to 0, so
    // the next entry doesn't jump there again. With neither, the field becomes null and forgets
    // the asteroid of the last visit.
    int32_t& recommended = RecommendedAchDialogsTool::ForceAsteroidCode;
    _asteroidToFocus = asteroidToFocus;
    if (asteroidToFocus || recommended == 0 || !_libModel->TutorialCompleted()) return;
    _asteroidToFocus = GetAsteroidByCode(std::exchange(recommended, 0));
}

// A blurred picture hides the change, and goes however the change ends.
Task<> BuilderMapView::ChangeMode(Callback<Task<>(Token)> changeModeProcess, Token token) {
    UIFormManager& forms = *StaticDependenciesHolder::UIFormManager;
    // This is a counter and not a flag, since a second change may begin before the first has
    // ended; WaitModeChangeComplete waits until it is back to 0.
    ++_modeChangeInProgress;
    // The error is kept aside so that the picture is released and the counter lowered on each way
    // out. A cancelled change is no error: it ends here as if it had finished, and the caller
    // isn't told.
    std::exception_ptr failure;
    try {
        co_await forms.MakeTopCanvasScreenshotAsync(/*blur=*/true, token);
        // If the view was cancelled while the picture was being taken, the change doesn't begin at
        // all.
        token.ThrowIfCancelled();
        // A camera switch left over from the former mode must not go on while the new one sets up
        // its own.
        _cameraModeChangeHelper->StopSwitchGameCameraMode();
        co_await changeModeProcess(token);
    } catch (const CancelledError&) {
    } catch (...) {
        failure = std::current_exception();
    }
    forms.ReleaseTopCanvasScreenshoter();
    --_modeChangeInProgress;
    // The error is logged when nobody waits.
    if (failure) std::rethrow_exception(failure);
}

Task<> BuilderMapView::WaitModeChangeComplete(Token token) {
    co_await Frame::Until([this] { return _modeChangeInProgress == 0; }, token).Quietly();
}

// ---- The changes. ChangeMode keeps the view alive meanwhile.

Task<> BuilderMapView::GoToBaseMode(Token token) {
    // Both unloads are asked for whatever mode is being left, as the way home may start from the
    // hive or from the ziggurat.
    co_await _ruzozBaseHelper->UnloadRuzozBaseAsync();
    co_await _ruzozZigguratHelper->UnloadZergZigguratAsync();
    token.ThrowIfCancelled();
    SendFullArmyOnMainBaseSignal();
    co_await ApplyEntrySceneLighting(token);
    token.ThrowIfCancelled();

    // A change cancelled before this point leaves Mode and the root tool as they were. After it
    // the old tool is destroyed and a frame passes before the next one is made.
    Mode = BuilderMode::builder;
    if (ActiveTool()) ActiveTool()->Destroy(/*stopAllJobs=*/false);
    DestroyZergResourcesTool();
    co_await Frame::Next(token);
    StopWatcher();
    // On a visit, home is the other player's base, so the visiting tool becomes the root and the
    // flight to the command center is left out. Both the state and the kind of view have to agree.
    if (_appGlobalState->AppState == AppState::Visit && As<VisitMapView>(this)) {
        co_return co_await ToolsRoot->ChangeRootTool(MakeTool<VisitTool>(this), token);
    }
    co_await ToolsRoot->ChangeRootTool(MakeTool<MainBuilderTool>(this), token);
    token.ThrowIfCancelled(); // The game may have ended on the way home, and the camera with it.
    FocusCommandCenter(/*smooth=*/true).Forget();
}

Task<> BuilderMapView::GoToCampaignMode(Token token) {
    // As in the other modes, Mode is set before the root tool is replaced, so whoever asks during
    // the replacement is told the new mode.
    Mode = BuilderMode::asteroids;
    DestroyZergResourcesTool();
    return ToolsRoot->ChangeRootTool(CreateAsteroidsTool(), token);
}

Task<> BuilderMapView::GoToRuzozCampaignMode(Token token) {
    zoLog::Debug(this, "SwitchingToRuzozCampaignRoutine");
    Mode = BuilderMode::ruzoz_asteroids;
    DestroyZergResourcesTool();
    return ToolsRoot->ChangeRootTool(CreateRuzozAsteroidsTool(), token);
}

Task<> BuilderMapView::GoToRuzozBaseMode(Token token) {
    zoLog::Debug(this, "SwitchingToRuzozBaseRoutine");
    Mode = BuilderMode::ruzoz_base;
    // The resource panel isn't destroyed here, nor in the ziggurat mode, because it serves both;
    // the ways to the base, the campaigns, the squad war and the editor remove it.
    co_await ToolsRoot->ChangeRootTool(MakeTool<RuzozBaseTool>(this), token);
    co_await _ruzozZigguratHelper->UnloadZergZigguratAsync(); // It stands in the middle of the hive.
}

Task<> BuilderMapView::GoToRuzozZigguratMode(Token token) {
    zoLog::Debug(this, "SwitchingToRuzozZigguratRoutine");
    Mode = BuilderMode::ruzoz_ziggurat;
    return ToolsRoot->ChangeRootTool(MakeTool<ZikkuratRuzozTool>(this), token);
}

Task<> BuilderMapView::GoToChangeAsteroidMode(Token token) {
    zoLog::Debug(this, "SwitchingToChangeAsteroidSkinRoutine");
    Mode = BuilderMode::change_asteroid;
    return ToolsRoot->ChangeRootTool(ChangeAsteroidTool::GetTool(this, {}), token);
}

Task<> BuilderMapView::GoToSquadWarMode(std::optional<int32_t> squadWarId, Token token) {
    SendEmptyArmyOnMainAndZergBaseSiznal();
    // The picture of the base is taken before Mode and the root tool change.
    SaveLastBuilderScreenshot();
    Mode = BuilderMode::squad_war;
    DestroyZergResourcesTool();
    return ToolsRoot->ChangeRootTool(_squadWarHelper->CreateSquadWarTool(this, squadWarId), token);
}

void BuilderMapView::SaveLastBuilderScreenshot() {
    SaveData layout;
    // The helper also makes an object, which isn't needed here and is destroyed at once; only the
    // picture written into the layout is kept.
    DestroyObject(BaseEditorHelper::MakeBaseScreenshot(&layout, *this).Get());
    LastMainBuilderBaseScreeenshot = layout.Screenshot;
}

// ---- The editor. It is left by loading the base anew.

Task<> BuilderMapView::EnterEditMode(bool forSquadWar, Ref<SaveData> layoutData, Token token) {
    // The layout must not be null, as its key is read at once. This method doesn't go through
    // ChangeMode itself, so it neither blurs the screen nor raises the counter of changes.
    zoLog::Debug(this, Format("ENTERING EDIT MODE. ForSquad = {0} StateSuffix = {1}", forSquadWar, layoutData->Key));
    Mode = BuilderMode::base_edit;
    // What the player did so far is sent before the state turns to the editor and the base is
    // stopped.
    SendActions(/*notifyNow=*/false);
    _syncQueue->SendAllRequestsImmediately();
    if (ChatTool) ChatTool->SetChatFormActivity(false);
    _appGlobalState->AppState = AppState::BaseEditor;
    StopLifeOfBase(forSquadWar);
    if (ActiveTool()) ActiveTool()->Destroy(/*stopAllJobs=*/false);
    DestroyZergResourcesTool();

    SetMapBorderState(VISUAL_STATE::SHOW);
    SetStartPointMarker(/*shown=*/true);
    co_await ToolsRoot->ChangeRootTool(MakeTool<BaseEditorTool>(this, forSquadWar, layoutData), token);
    if (SceneChessViewController* grid = SceneRenderMgr::GetChessViewController()) grid->ShowChess(/*smooth=*/true);
    zoLog::Info(this, "Shadow: disable on EnterEditMode");
    _graphicSettingsMgr->DisableShadows();
}

void BuilderMapView::StopLifeOfBase(bool forSquadWar) {
    // Jobs, timers and moving figures are stopped before the editor's tool is made. The view also
    // stops listening to the model, so that later changes there don't redraw a base whose layout
    // is being edited.
    StopWatcher();
    KillAllTimersAndFinishBuildingAnimation(forSquadWar);
    ResetHighlightClassAndAction();
    KillAddUnitsJob();
    KillHeroAppearingJob();
    KillSpaceportJobs();
    ClearDronesAndBots();
    ClearHeroes(DefenderHeroes);
    ClearAllObjectsBubbles();
    UnsubscribeToModelChangedAndResyncEvents();
}

void BuilderMapView::SetStartPointMarker(bool shown) {
    if (TerrainViewController* terrain = FindLandTerrain()) terrain->SetupMarkerStartPoint(shown);
}

void BuilderMapView::SetEditModeZoom() {
    if (Mode == BuilderMode::base_edit) _flyBy->CameraZoomIn(CommandCenterPoint(), GetFlyByPercent()).Forget();
}

// ---- The zerg base and its ziggurat share one panel of resources

void BuilderMapView::CreateZergResourcesTool() {
    // An open panel is only refreshed, so this may be called on each entry.
    if (RuzozResourcesTool) return RuzozResourcesTool->RefreshResources();
    // The namespace is needed: inside the class the plain name means the field, which hides the
    // type.
    RuzozResourcesTool = MakeTool<orvanta::RuzozResourcesTool>(this);
    RuzozResourcesTool->SetupTool(DestroyToken()).Forget();
}

void BuilderMapView::DestroyZergResourcesTool() {
    // The field is emptied before the panel is destroyed, so code called from Destroy finds no
    // panel, and a second call does nothing.
    if (RuzozResourcesTool) std::exchange(RuzozResourcesTool, nullptr)->Destroy(/*stopAllJobs=*/false);
}

} // namespace orvanta
