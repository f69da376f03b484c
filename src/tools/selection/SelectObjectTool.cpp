/*
 * Runs the life of a selection, from marking the object to putting everything back. SetupTool
 * marks the object, subscribes to touches and object events, works out the actions and then shows
 * the bar. Later events from the object, the view and child tools lead back to
 * UpdateAvailableActions or to single buttons, while a press travels through OnButtonClicked to
 * ActionClickedHandler. _mode decides how much is listened to, and _isMoving decides how the marks
 * look and what closing has to undo. Destroy runs ClearTool before the base class takes the tool
 * down.
 */
#include "tools/selection/SelectObjectTool.h"

#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "app/signals/BaseSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "core/values/Int2.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/Ref.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "model/world/ChangeValue.h"
#include "model/world/CrystalCost.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "render/managers/PlateRenderMgr.h"
#include "sync/commands/DefenceActions.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/layouts/BaseEditorTool.h"
#include "tools/rewards/OpenObjectEffectTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "tools/story/DialogsTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "ui/selection/UISelectedObjectWidget.h"
#include "views/base/BuilderMapView.h"
#include "views/base/HomeMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/selection/MapObjectSelectionHelper.h"

namespace orvanta {

using Tool = SelectObjectTool;

Ref<Tool> SelectObjectTool::Create(MapView* view, MapObject& selectedObject, bool isMoving, Int2 hitPos,
                                   SelectMode mode) {
    return FactorySlot<Tool>().Create(view, Ref(&selectedObject), isMoving, hitPos, mode);
}

// IsEditing() in the initializer list reads _mode, so _mode must stay declared before
// _firstRaycastInMovingState.
SelectObjectTool::SelectObjectTool(MapView* view, Ref<MapObject> selectedObject, bool isMoving, Int2 hitPos,
                                   SelectMode mode)
    : ToolBase(view)
    , _object(std::move(selectedObject))
    , _mode(mode)
    , _isMovingParam(isMoving)
    , _hitPosParam(hitPos)
    , _firstRaycastInMovingState(!IsEditing()) {
    _supportOwnBackHandler = true;
    ResetSelectedObject();
    Holder::MessagesManager->StopCurrentInboxNotification();
    if (DebugTool::ReleaseMapObjectByClassIdMode && Feature::TestServer())
        DebugTool::ReleaseMapObjectByClassId(*_object);
}

SelectObjectTool::~SelectObjectTool() = default;

void SelectObjectTool::LogToolCreated() {
    zoLog::Debug(this, Format("Tool SelectObjectTool Created, SelectedObject: {0}, Code: {1}, MapId: {2}",
                              NameOf(_object->GetObjectType()), _object->Code(), _object->ObjectId()));
}

// The state kept here is the one that StateChangedHandler compares with at the next change.
void SelectObjectTool::ResetSelectedObject() {
    _object->SetSelected(false);
    _previousState = _object->ObjState();
}

// A view that is not a BuilderMapView never counts as going.
bool SelectObjectTool::IsViewGoing() const {
    const auto* base = dynamic_cast<BuilderMapView*>(View());
    return base && base->Destroying;
}

Ref<BaseEditorTool> SelectObjectTool::Editor() const {
    return As<BaseEditorTool>(View()->ActiveTool());
}

// A military base answers with the factory it holds, which may be null; another object answers
// with itself if it is a factory, else with null.
FactoryBuilderMapObject* SelectObjectTool::FactoryOfObject() const {
    const auto* yard = ObjectAs<MilitaryBaseBuilderMapObject>();
    return yard ? yard->Factory.Get() : ObjectAs<FactoryBuilderMapObject>();
}

MapObject& SelectObjectTool::WorkingObject() const {
    const auto* factory = ObjectAs<FactoryBuilderMapObject>();
    return factory && factory->ResearchCenter() ? *factory->ResearchCenter() : *_object;
}

Ref<RepairAction> SelectObjectTool::RepairCommand() const {
    return New<RepairAction>(_object->Code(), _object->State(), _object->ObjectId(), _object->ItemInt("UpgradeTo"));
}

bool SelectObjectTool::SendNow() {
    View()->SendActions(/*notifyNow=*/true);
    return !IsDestroying();
}

// ---- Its life

void SelectObjectTool::AddAllForms() {
    CreateFormProxy<UIFormSelectedObject>();
}

// The work is spread over frames, and a true result from SkipFrame ends it early. What comes after
// a skip must therefore not be taken for granted by code that can run in between.
Task<> SelectObjectTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    if (_object->ClassId() != View()->HighlightClassId) View()->ResetHighlightClassAndAction();
    if (co_await SkipFrame()) co_return;
    MarkObject();
    if (co_await SkipFrame()) co_return;
    ListenToObject(true);
    // View events are wired apart from this method, so the handlers for resources, online status
    // and applied changes test this flag before they touch the buttons.
    _initialized = true;
    if (!GetFormProxy<UIFormSelectedObject>()) co_return Destroy(false);

    UpdateAvailableActions();
    // A story dialog may have been attached during the skipped frames; DetachDialog then brings
    // the bar later.
    if (!_hidden) ShowBar();
    // In the layout editor a selection always starts out moving; elsewhere it must be asked for
    // and CanMove() must agree.
    SetIsMoving(IsEditing() || (_isMovingParam && CanMove()));
    if (_isMoving && _hitPosParam.Inited) {
        // The offset from the pressed point to the object: an object at x = 10 pressed at x = 8
        // keeps 2.
        _distanceToCenterOfObject = _object->GetFixedPosition() - _hitPosParam.ToVector3_XZ();
        _firstHitInsideObject = true;
    }
    BuilderTimerHandler();
}

void SelectObjectTool::MarkObject() {
    _object->ShowBubbleSelected = false; // Its name will stand over the bar, if it gets one.
    _object->SetSelected(true);
    CreateSelection();
    if (_object->ShowRadius()) ShowRadiusView();
    if (_object->IsDroneBay()) {
        SelectRepairPlateRenderMgr::instance().Show();
        SelectRepairPlateRenderMgr::instance().UpdateWaveCenterPos(*_object, /*in_resetPhase=*/true);
    }
    ShowVodedAuraEffect();
}

void SelectObjectTool::ListenToView(bool listen) {
    auto* home = dynamic_cast<HomeMapView*>(View());
    // The app state matters only when subscribing. Unsubscribing ignores it, so handlers still
    // come off if the state has changed since.
    if (!home || (listen && Holder::AppGlobalState->AppState != AppState::Builder)) return;
    const Wiring<Tool> wire(this, listen);
    wire(home->BuilderTimer, &Tool::BuilderTimerHandler);
    wire(home->ResourcesChanged, &Tool::ResourcesChangedHandlerInternal);
    wire(home->OnlineUpdatedForUid, &Tool::OnlineUpdatedHandler);
    wire(home->OnApplyChanges, &Tool::ChangesAppliedHandler);
    wire.Signal<ModulesChangedSignal>(*Holder::Signals, &Tool::ModulesChangedSignalHandler);
}

// One path both adds and removes, so the two cannot drift apart. InfoOnly wires nothing, EditBase
// wires the touches alone, and Normal adds the object's own events. This relies on _mode staying
// the same for the tool's whole life.
void SelectObjectTool::ListenToObject(bool listen) {
    if (_mode == SelectMode::InfoOnly) return;
    const Wiring wire(this, listen);
    CameraRaycastControl& touches = *Holder::GameCamera->RaycastControl();
    wire(touches.OnRaycastHitCallback, &Tool::OnRaycastHit);
    wire(touches.OnDragCallback, &Tool::OnDragHandler);
    wire(touches.OnStationaryCallback, &Tool::OnStationaryHandler);
    wire(touches.OnTouchDownCallback, &Tool::OnTouchDownHandler);
    if (_mode != SelectMode::Normal) return;
    wire(_object->BuildsiteStateChanged, &Tool::UpdateAvailableActions);
    if (auto* squad = ObjectAs<SquadBuilderMapObject>())
        wire(squad->RequestExpiredCallback, &Tool::RequestExpiredHandler);
    wire(_object->StateChanged, &Tool::StateChangedHandler);
    wire(_object->GOChanged, &Tool::UpdateSelectionForFactoryOrSpaceport);
    wire(_object->AtChanged, &Tool::BuilderTimerHandler);
}

void SelectObjectTool::UnsubscribeToEvents() {
    ListenToObject(false);
    ListenToView(false);
}

void SelectObjectTool::Destroy(bool stopAllJobs) {
    // A second call, or one while the app quits, skips the clean-up and goes straight to the base
    // class.
    if (IsDestroying() || Holder::AppGlobalState->Quitting) return ToolBase::Destroy(stopAllJobs);
    ClearTool(stopAllJobs);
    OnSelectObjectTollDestoryEvent();
    // A bar still waiting to return after a dialog must not appear for a closed tool.
    _showWithDelay.Cancel();
    // The caller's stopAllJobs reaches only ClearTool; the base class gets false here.
    ToolBase::Destroy(false);
}

void SelectObjectTool::BackHandler() {
    if (IsEditing())
        RefuseMoving();
    else
        Destroy(false);
}

void SelectObjectTool::ClearTool(bool stopAllJobs) {
    // The layout editor keeps its grid when one selection closes.
    if (!IsEditing()) Placing::ShowGrid(false);
    Placing::HidePlates();
    Placing::AllowCameraDrag(true);
    _object->ShowBubbleSelected = true;
    // With stopAllJobs the object keeps its selected flag.
    if (!stopAllJobs) _object->SetSelected(false);
    RemoveBuyForSpiceTool();
    _object->SetDefaultLayer();
    // This clears the object's flag, not the tool's own _isMoving, so the next test still sees a
    // move under way.
    if (_isMoving) _object->SetIsMoving(false);
    if (_isMoving && !IsEditing()) {
        // The model may hover away from the object's recorded position, so it is put back there
        // before it is set down.
        _object->SyncModelPositionWithPosition();
        _object->LiftDownWithSound();
    }
    DestroySelection();
    HideRadiusView();
}

void SelectObjectTool::RemoveBuyForSpiceTool() {
    if (As<BuyForSpiceTool>(ChildTool())) RemoveChildTool(false);
}

void SelectObjectTool::OnChildRemoved() {
    // Set ahead of the early return, so it is right even while the tool or the view is closing.
    CameraCallbacksHere = _isMoving;
    if (IsDestroying() || IsViewGoing()) return;
    if (ObjectAs<SquadBuilderMapObject>()) UpdateAction("request");
    if (ObjectAs<FactoryBuilderMapObject>()) UpdateAvailableActions();
}

// ---- What changes while the object is selected

void SelectObjectTool::StateChangedHandler() {
    if (IsViewGoing()) return;
    // An open question was asked about the former state, so it goes.
    if (As<MessageBoxTool>(ChildTool())) RemoveChildTool(false);
    // Leaves _previousState alone on purpose of the next comparison: going from process to cancel
    // to another state, the last change still sees process as the previous state and takes the
    // branch below.
    if (_object->ObjStateIs<BuildingCancelState>()) return;
    // True both on entering construction and on leaving it, which is why _previousState may be
    // replaced only after this test.
    if (_object->ObjStateIs<BuildingProcessState>() || As<BuildingProcessState>(_previousState)) {
        if (!As<OpenObjectEffectTool>(ChildTool())) RemoveChildTool(false); // New buildings are not about the object.
        if (ObjectOffers("move"))
            RefuseMoving();
        else
            UpdateSelectionForFactoryOrSpaceport();
    }
    _previousState = _object->ObjState();
    // A change of state ends a move in progress; if the branch above has already ended it, this
    // does nothing.
    if (_isMoving) RefuseMoving();
    UpdateAvailableActions();
    BuilderTimerHandler();
}

void SelectObjectTool::ResourcesChangedHandlerInternal() {
    if (_initialized) UpdateButtonsInfos();
}

void SelectObjectTool::OnlineUpdatedHandler(const std::string& name) {
    // Other players' names are ignored; only the user's own status touches the request button.
    if (_initialized && name == Holder::UserInfo->userName()) UpdateAction("request");
}

void SelectObjectTool::ModulesChangedSignalHandler(const ModulesChangedSignal& signal) {
    if (signal.MapIds.contains(_object->ObjectId())) UpdateAvailableActions();
}

// ---- The bar

void SelectObjectTool::ShowBar() {
    ShowUIForm<UIFormSelectedObject>("MainCanvas");
}

void SelectObjectTool::SetupFormSelectedObject(UIFormSelectedObject& form) {
    Subscribe(form.ButtonClickEvent, &Tool::OnButtonClicked);
    form.Refresh(_selectedObjectButtonsData);
    form.SetSelectedObjectInfo(_selectedObjectTitle);
    // Fired last, so that listeners find the form subscribed and filled.
    Holder::Signals->Fire(SelectObjectToolActionsShownSignal{.Tool = this});
}

void SelectObjectTool::OnButtonClicked(const UIEventArgs& args) {
    std::string action;
    // Arguments without an action name are dropped. A disabled button explains itself instead of
    // acting, while a name that has no button data still goes through to the action.
    if (!UIEventArgsWithObj::GetParamString(args, action)) return;
    const Ref<Button> button = GetSelectedObjectButtonData(action);
    if (button && button->disabled) return ShowMessage(button->WhyDisabled);
    ActionClickedHandler(action);
}

void SelectObjectTool::SetupFormYPosition(float y) {
    SetupUIForm<UIFormSelectedObject>([y](UIFormSelectedObject& form) { form.SetupFormYPosition(y); });
}

Task<> SelectObjectTool::AttachDialog(Ref<ToolBase> dialog) {
    co_await ToolBase::AttachDialog(dialog);
    const auto story = As<DialogsTool>(dialog);
    if (!story || !story->HasBottomDialogs()) co_return;
    // Without this, a bar waiting from an earlier dialog would come back over the new one.
    _showWithDelay.Cancel();
    HideUIForm<UIFormSelectedObject>();
    _hidden = true;
}

void SelectObjectTool::DetachDialog() {
    ToolBase::DetachDialog();
    _hidden = false;
    // The delay starts anew at each detach, so when one bottom dialog follows another within half
    // a second the bar stays away between them.
    if (!IsDestroying()) ShowWithDelay(_showWithDelay.Restart({ToolCancellationToken()})).Forget();
}

Task<> SelectObjectTool::ShowWithDelay(CancellationToken token) {
    // The bar returns only if the wait ran to its end; a cancelled wait shows nothing.
    if (!co_await Frame::Delay(0.5f, TimeKind::Game, token).Quietly()) ShowBar();
}

// ---- The arrow that helps beginners

void SelectObjectTool::CheckHighlight(UIFormSelectedObject& form, bool checkActions) {
    // While the object moves the arrow is hidden outright; the tests below merely leave it as it
    // is.
    if (_isMoving) return CursorMarkerTool::Instance().Hide();
    MapView& view = *View();
    if (ChildTool() || !Holder::LibModel->TutorialCompleted() ||
        Holder::UserInfo->level > MapView::MAX_LEVEL_BEGINNERS_HELP || !view.RecommendedArrowData.empty())
        return;
    if (_object->ClassId() != view.HighlightClassId || view.HighlightAction.empty() ||
        (checkActions && !Offers(view.HighlightAction)))
        return;
    UISelectedObjectWidget* button = form.GetButton(view.HighlightAction);
    if (!button) return;
    // HighlightAction comes without the check against the offered actions, so its button may be
    // inactive and is switched on before the arrow points at it.
    if (!checkActions) button->GetSceneObject().SetActive(true);
    view.Highlight(&button->rectTransform(), /*doNotSearchObj=*/true);
    CursorMarkerTool::Instance().Check();
}

void SelectObjectTool::HighlightAction(std::string_view action) {
    if (!ObjectOffers(action)) return;
    // The action is copied into a string because the form is set up after a skipped frame, when
    // the caller's view of the text may have ended. The class and action are stored in the view
    // first, since CheckHighlight reads them from there.
    const auto point = [this, name = std::string(action)](UIFormSelectedObject& form) {
        View()->ResetHighlightClassAndAction();
        View()->SetHighlightClassAndAction(_object->ClassId(), name);
        View()->MoveCameraToObj(_object.get(), /*persistent=*/false);
        CheckHighlight(form, /*checkActions=*/false);
    };
    SetupUIForm<UIFormSelectedObject>(point, /*setupSkipFrame=*/true);
}

// ---- The marks on the ground

static Vector3 OnPlate(Vector3 position, Int2 cell) {
    // Only the height of a special cell is used; a cell without an entry adds 0. A ground height
    // of 2 raises the plate by 2 on top of the usual lift.
    const Vector3* ground = MapView::SpecialHeightCoords().Find(cell);
    return position + Placing::PlateLift + Vector3{0, ground ? ground->y : 0, 0};
}

void SelectObjectTool::CreateSelection() {
    // The old plane goes first, so an object that can have no selection ends up with none rather
    // than with a stale one.
    DestroySelection();
    if (!_object->CanHaveSelection()) return;
    _objectSelectionPlane = MapObjectSelectionHelper::Instance().CreateSelection(
        OnPlate(_object->GetFixedPosition(), _object->Position()), _object->SelectionWidthHeight(), _object->Width(),
        _object->Height(), _object->Code(), _object->ClassId());
    MapObjectSelectionHelper::SetupColorForSelectionGridPrefab(_objectSelectionPlane, /*red=*/false);
    SetSelectionActive();
}

void SelectObjectTool::SetSelectionActive() {
    // A plane exists for a standing object too, but it shows only during a move or for a wall.
    if (_objectSelectionPlane) _objectSelectionPlane->SetVisible(_isMoving || _object->IsWall());
}

void SelectObjectTool::UpdateSelectionForFactoryOrSpaceport() {
    if (ObjectAs<MilitaryBaseBuilderMapObject>() || ObjectAs<FactoryBuilderMapObject>()) CreateSelection();
}

void SelectObjectTool::PlaceMarks(const Vector3& position, Int2 cell) {
    // The ring follows even when there is no plane. In that case the placement test is skipped and
    // the accept button keeps its state.
    if (_radiusGameObj) _radiusGameObj->GetTransform().SetPosition(position + Placing::RingLift);
    if (!_objectSelectionPlane) return;
    // One answer drives both the red colour and the accept button, so they cannot disagree. The
    // cell decides it, while the position only says where the marks are drawn.
    const bool isBlocked = ObjectCanNotBePlacedOnPosition(*_object, cell);
    _objectSelectionPlane->MoveImmediate(OnPlate(position, cell));
    _objectSelectionPlane->SetupColorForSelectionGridPrefab(isBlocked);
    UpdateAcceptButton(!isBlocked);
    SetSelectionActive();
}

void SelectObjectTool::DestroySelection() {
    // The member is emptied in the same expression, so one plane is not freed twice when
    // CreateSelection and ClearTool both come here.
    MapObjectSelectionHelper::Instance().FreeSelection(std::exchange(_objectSelectionPlane, nullptr));
}

void SelectObjectTool::ShowRadiusView() {
    // Kept for HideRadiusView: the ring must go back under the code it was requested with, even if
    // the object answers with another one by then.
    _radiusPrefabCode = _object->GetRadiusPrefabCode();
    _radiusGameObj = RequestRadius(*_object);
    _animateRadiusJob = SetupRadiusSelect(*_object, _radiusGameObj.Get());
}

void SelectObjectTool::HideRadiusView() {
    // Emptying the member first makes a second call do nothing, so a ring is released and counted
    // down once.
    if (SceneObject* ring = std::exchange(_radiusGameObj, nullptr).Get())
        SetupRadiusScaleDeselect(_animateRadiusJob, _radiusPrefabCode, ring, /*doNotAnimate=*/false);
}

void SelectObjectTool::RenewRadiusView() {
    // The old ring shrinks in its own job; while it is still counted, the new one waits for it.
    HideRadiusView();
    if (_object->ShowRadius()) ShowRadiusView();
}

void SelectObjectTool::ChangesAppliedHandler(const Changes& changes) {
    const std::string id = std::to_string(_object->ObjectId());
    // Any change to this object renews the ring, whereas the actions are worked out again only
    // when its code changes. Changes name objects by text, so id 42 is compared as "42".
    if (changes.FindChange([&](const ChangeValue& change) { return change.Object == id; })) RenewRadiusView();
    if (_initialized && changes.FindChange(WorldSections::Map, id, "code"))
        UpdateAvailableActions(); // a ruin was repaired
}

void SelectObjectTool::ShowVodedAuraEffect() {
    if (!_object->IsVoded()) return;
    IncreaseDamagePlateRenderMgr& plates = IncreaseDamagePlateRenderMgr::instance();
    // Hidden without a fade and shown again, so that the wave starts afresh around this object
    // instead of carrying on from an earlier one.
    plates.Hide(/*in_smooth=*/false);
    plates.Show();
    plates.UpdateWaveCenterPos(*_object, /*in_resetPhase=*/true);
}

} // namespace orvanta
