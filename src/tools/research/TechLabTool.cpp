/*
 * Runs the screen of a laboratory that makes statues, and then the placing of a finished statue on
 * the map. The state of _techLab decides what the form shows: a countdown, a finished statue to
 * deploy or reclaim, or the list to choose from; a state change resets the cached data and sets
 * the form up again. Deploying closes the form and turns to a preview object, which drags and taps
 * move from cell to cell until the player accepts or refuses. The deploy command is dry run before
 * the preview starts and again on its final cell, and Destroy clears whatever preview is left.
 */
#include "tools/research/TechLabTool.h"

#include "app/managers/MessagesManager.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/paths/MapGeometry.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/layout/Layout.h"
#include "features/army/AllStatues.h"
#include "features/army/StatueItemData.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/CrystalType.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "tools/chain/CommandOn.h"
#include "tools/chain/Placing.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/research/UIFormTechLab.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;
using Tool = TechLabTool;
using State = UIFormTechLab::State;

Ref<Tool> TechLabTool::Create(MapView* view, TechLabBuilderMapObject& techLab) {
    return FactorySlot<Tool>().Create(view, Ref(&techLab));
}

TechLabTool::TechLabTool(MapView* view, Ref<TechLabBuilderMapObject> techLab)
    : ToolBase(view)
    , _techLab(std::move(techLab)) {}

TechLabTool::~TechLabTool() = default;

// The preview is ended before the base class tears the tool down, as EndPreviewObject needs
// View(). The guard keeps a nested call from running the cleanup again.
void TechLabTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    EndPreviewObject();
    ToolBase::Destroy(stopAllJobs);
}

void TechLabTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(_techLab->StateChanged, &Tool::StateChangedHandler);
    wire(_techLab->AtChanged, &Tool::TimerHandler); // The end of the work may be known later than its state.
    // Without a BuilderMapView the countdown is refreshed only when the end time changes or the
    // form is set up.
    if (auto* base = dynamic_cast<BuilderMapView*>(View())) wire(base->BuilderTimer, &Tool::TimerHandler);
    CameraRaycastControl& touches = *Holder::GameCamera->RaycastControl();
    wire(touches.OnRaycastHitCallback, &Tool::OnRaycastHit);
    wire(touches.OnDragCallback, &Tool::OnDragHandler);
    wire(touches.OnTouchDownCallback, &Tool::OnTouchDownHandler);
}

void TechLabTool::AddAllForms() {
    ShowFormModal<UIFormTechLab>([this](UIFormTechLab& form) { SetupFormTechLab(form); });
    RegisterProxy<UIFormSelectedObject>(
        [this](UIFormSelectedObject& bar) { Subscribe(bar.ButtonClickEvent, &Tool::OnSelectedObjectButtonClicked); });
}

// ---- The form

void TechLabTool::SetupFormTechLab(UIFormTechLab& form) {
    Subscribe(form.OnCloseEvent, &Tool::Close);
    Subscribe(form.OnStatueItemClickedEvent, &Tool::StatueItemClickedHandler);
    Subscribe(form.OnStartStateContentTypeChangedEvent, &Tool::ContentChangedHandler);
    Subscribe(form.CreateStatueButtonClickedEvent, &Tool::CreateStatueHandler);
    Subscribe(form.FinishStatueButtonClickedEvent, &Tool::FinishStatueHandler);
    Subscribe(form.DeployStatueButtonClickedEvent, &Tool::DeployStatueHandler);
    Subscribe(form.ReclaimStatueButtonClickedEvent, &Tool::ReclaimHandler);
    AllStatues::Reset(); // The locks of an earlier visit do not know the crystals that have come since.
    InitForm();
}

// Sets the form up from the laboratory's present state, so it can be called again after each
// change. The deploy button is enabled first, so that a ban set for an earlier finished statue
// does not carry over into the other states.
void TechLabTool::InitForm() {
    auto* form = GetForm<UIFormTechLab>();
    if (!form) return;
    form->SetEnableToDeployButton(true);
    form->SelectedStatueItem = _techLab->GetCurrentStatue();
    if (_techLab->ObjStateIs<WorkingProcessState>()) {
        form->SetFormState(State::InProcess);
        TimerHandler();
    } else {
        if (_techLab->ObjStateIs<FullState>())
            ShowFinishedStatue(*form);
        else
            ShowChoice(*form);
    }
    form->UpdateStatuePlacedCounters(TechLabBuilderMapObject::GetStatuesCount(), _techLab->GetMaxStatues());
}

void TechLabTool::ShowFinishedStatue(UIFormTechLab& form) {
    const Ref<StatueItemData> statue = form.SelectedStatueItem;
    form.SetFormState(State::Finished);
    form.UpdateReclaimToReceiveBonusCounter(statue ? statue->ReclaimCrystal : New<CrystalCost>(0, CrystalType::none));
    form.UpdateDeployToGetBonusCounter(statue ? statue->BuffText : "");
    // The button is off if the dry run reports an error or the buff is at its cap.
    // DeployStatueHandler tests both again, with a message for each.
    form.SetEnableToDeployButton(DryDeploy().empty() && !CapReached());
}

void TechLabTool::ShowChoice(UIFormTechLab& form) {
    form.SetFormState(State::Start);
    // Finds the lowest type with at least one unlocked statue: if types 3 and 1 qualify in that
    // order, lowest goes from 3 to min(1, 3) = 1. For the first hit, value_or compares the type
    // with itself.
    std::optional<StatueType> lowest;
    for (const auto& [type, statues] : AllStatues::GetAllStatues(_techLab.get()))
        if (std::ranges::any_of(statues, [](const auto& statue) { return !statue->Locked; }))
            lowest = std::min(type, lowest.value_or(type));
    // With nothing unlocked, the list is filled for the type that the form already has.
    if (lowest && IsDefined(*lowest))
        form.SetSelectedContentType(*lowest);
    else
        ContentChangedHandler();
}

void TechLabTool::ContentChangedHandler() {
    if (auto* form = GetForm<UIFormTechLab>())
        form->UpdateStatueScroll(AllStatues::GetAllStatuesByType(form->SelectedContentType(), _techLab.get()));
}

void TechLabTool::TimerHandler() {
    auto* form = GetForm<UIFormTechLab>();
    if (!form || !_techLab->ObjStateIs<WorkingProcessState>()) return;
    // The server clock may be past the end before the state changes: At() 100 at time 103 gives
    // -3, which is shown as 0.
    form->UpdateStatueBuildingTimeCounter(std::max(_techLab->At() - ServerTimeSec(), 0));
    form->UpdateFinishNowButton(
        New<CostValueType>(TriedOn<FinishNowAction>(*_techLab)->SpiceNeeded(), ResourceType::spice));
}

// An open child, such as the reclaim question, belongs to the old state and is removed. The resets
// must come before InitForm, which reads the statues and their locks again.
void TechLabTool::StateChangedHandler() {
    RemoveChildTool(/*stopAllJobs=*/false);
    _techLab->ResetCanBuildValue();
    AllStatues::Reset();
    InitForm();
}

void TechLabTool::StatueItemClickedHandler(StatueItemData* statue) {
    auto* form = GetForm<UIFormTechLab>();
    if (!form || !statue) return;
    form->UpdateStatueBuildingTimeCounter(statue->BuildTime);
    form->UpdateCreateFinishButton(statue->Cost, /*grayScales=*/statue->Locked);
}

// The queue is sent only if the command ran; otherwise ExecuteAction has been asked to show the
// message.
void TechLabTool::Send(const Ref<ActionBase>& action) {
    if (ExecuteAction(action, /*showMessage=*/true)) View()->SendActions(/*notifyNow=*/true);
}

void TechLabTool::CreateStatueHandler(StatueItemData* statue) {
    if (statue) Send(CommandOn<CreateAction>(*_techLab, statue->ItemCode));
}

void TechLabTool::FinishStatueHandler() {
    ExecuteFinishNowWithPrompt(CommandOn<FinishNowAction>(*_techLab));
    View()->SendActions(/*notifyNow=*/true);
}

void TechLabTool::ReclaimHandler() {
    const Ref<StatueItemData> statue = _techLab->GetCurrentStatue();
    if (!statue) return;
    // The reward is captured now for the question, while the command is built only on Yes, from
    // the laboratory as it is then.
    const auto setUp = [back = statue->ReclaimCrystal](UIFormMessageBox& box) {
        const std::string crystals = L10N::GetPluralOfCrystalTypeEnum(
            back->Value, back->Type, /*withoutDigitalValue=*/false, /*genetive=*/false);
        box.SetMessage(ButtonsSetup::YesNo, DialogStrings::ReclaimTitle,
                       FormatOrAsIs(DialogStrings::ReclaimMessageFormat, crystals));
        box.SetupYesButtonCost(back, /*iconFromRight=*/true, TextAnchor::MiddleCenter,
                               /*checkEnoughResourcesFontStyle=*/false);
        box.MarkYesAsDestructive();
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = Owned(this, [this](const UIEventArgs&) { Send(CommandOn<ReclaimAction>(*_techLab)); })})
        .Forget();
}

// Takes the buff's value without boost and before capping. Reaching the cap is enough: with a cap
// of 30, a value of 30 counts and 29 does not.
bool TechLabTool::CapReached() const {
    const IntKey buff(_techLab->GetBuffCode());
    return Holder::LibProcessor->GetBuffValueNoBoostNoCap(buff) >= Holder::LibProcessor->GetBuffCap(buff);
}

// The new object gets the id after the last one: with a last id of 41 the command carries 42.
// Accept has to raise the counter to match.
Ref<DeployAction> TechLabTool::DeployAt(Int2 cell) const {
    return CommandOn<DeployAction>(*_techLab, cell.x, cell.y, View()->LastObjectId() + 1);
}

// No cell has been picked yet when this is asked, so it passes (0, 0); Accept repeats the dry run
// with the real cell.
std::string TechLabTool::DryDeploy() const {
    return DeployAt({0, 0})->DryRun();
}

void TechLabTool::DeployStatueHandler() {
    if (const std::string error = DryDeploy(); !error.empty()) return ShowMessage(error);
    if (!CapReached()) return BeginPreviewStatue().Forget();
    ShowMessage(L10N::GetPluralized(ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::BuffCapReached), {}),
                MessageDetailsType::Critical);
}

// ---- Placing the statue

Task<> TechLabTool::BeginPreviewStatue() {
    const Ref<StatueItemData> statue = _techLab->GetCurrentStatue();
    UIFormProxy* form = GetFormProxy<UIFormTechLab>();
    // The form is closed as soon as placing begins, so a second press of the button ends here.
    if (!statue || !form || form->IsClosed()) co_return;
    form->Close().Forget();
    // The form is already closing at this point, so if no preview can be made the tool has nothing
    // left to show and closes itself.
    if (!co_await PreviewObject(statue->ItemCode, /*setupPreviewObject=*/true)) co_return Close();

    MapObject& preview = *View()->PreviewObject;
    View()->MoveCameraToObj(&preview, /*persistent=*/false);
    ShowUIForm<UIFormSelectedObject>("MainCanvas");
    if (auto* selection = FindParentToolInHierarchy<SelectObjectTool>()) selection->HideUIForms();
    _objectSelectionPlane = MapObjectSelectionHelper::Instance().CreateSelection(
        preview.DestinationXZ() + Placing::PlateLift, nullptr, preview.Width(), preview.Height(), preview.Code(),
        preview.ClassId());
    UpdateObjectPlaneSelection(preview.DestinationXZ(), preview.Position());
    // Set last, so that Preview() gives the touch handlers nothing until the model, the plane and
    // the bar have been set up.
    _preview = CameraCallbacksHere = true;
}

MapObject* TechLabTool::Preview() const {
    MapObject* preview = _preview ? View()->PreviewObject.get() : nullptr;
    return preview && preview->GameObject() ? preview : nullptr;
}

bool TechLabTool::IsFree(Int2 cell) const {
    const Footprint cells(cell, View()->PreviewObject->Width(), View()->PreviewObject->Height());
    return View()->FindObjectsForRect(cells.low, cells.high).empty();
}

// Keeps the plane, its colour and the accept button in step with a single test of the cell.
// Without a plane nothing is updated, the button included.
void TechLabTool::UpdateObjectPlaneSelection(const Vector3& position, Int2 cell) {
    if (!_objectSelectionPlane) return;
    const bool isFree = IsFree(cell);
    _objectSelectionPlane->SetVisible(true);
    _objectSelectionPlane->MoveImmediate(position + Placing::PlateLift);
    _objectSelectionPlane->SetupColorForSelectionGridPrefab(/*isRed=*/!isFree);
    UpdateAcceptButton(isFree);
}

// Needs a live preview. Bounds are tested before anything moves, but an occupied cell is allowed:
// the preview goes there, the plane turns red and the accept button is updated to match.
bool TechLabTool::MovePreview(Int2 cell) {
    MapObject& preview = *Preview();
    if (!CheckBounds(cell, preview)) return false;
    const Vector3 position = MapObject::GetFixedPosition(cell, preview.Width(), preview.Height());
    preview.SetDestinationXZ(position);
    UpdateObjectPlaneSelection(position, cell);
    return true;
}

void TechLabTool::OnTouchDownHandler(const Vector3& hit) {
    if (const MapObject* preview = Preview()) _drag.Touch(*preview, hit);
}

void TechLabTool::OnDragHandler(const Vector3& hit) {
    if (!CameraCallbacksCheck()) return;
    if (const std::optional<Int2> target = _drag.Move(Preview(), hit)) MovePreview(*target);
}

// Moves the preview to where the player taps. A tap on the cell that it already has is ignored,
// and so is a tap on its model as long as no drag has moved it.
void TechLabTool::OnRaycastHit(const Vector3& hit) {
    MapObject* preview = Preview();
    if (!CameraCallbacksCheck() || !preview) return;
    const Int2 tapped = Placing::CellOf(hit);
    if (tapped == Placing::CellOf(preview->DestinationXZ())) return;
    if (!_drag.HasMoved() && Placing::IsOnModel(*preview, hit)) return;
    // After a drag, the offset kept by _drag is added to the tapped cell; otherwise the tapped
    // cell itself is the target.
    const Int2 target = _drag.HasMoved() ? Placing::CellOf(tapped.ToVector3_XZ() + _drag.Offset()) : tapped;
    if (!CheckBounds(tapped, *preview) || !MovePreview(target)) ShowMessage(ObjectsManipulationStrings::OutOfBounds);
}

void TechLabTool::OnSelectedObjectButtonClicked(const UIEventArgs& args) {
    std::string action;
    if (!Preview() || !UIEventArgsWithObj::GetParamString(args, action)) return;
    if (action == ActionNames::Accept) Accept();
    if (action == ActionNames::Refuse) View()->ActiveTool()->RemoveChildTool(/*stopAllJobs=*/false);
}

// Tests the bounds, then the cells, then the command itself. A failure leaves the preview
// standing, so the player can move it and try again.
void TechLabTool::Accept() {
    // Held locally because removing the child tool below may end this tool, while the view is
    // still needed to send the actions.
    const Ref<MapView> view = View();
    const Int2 cell = Placing::CellOf(Preview()->DestinationXZ());
    if (!CheckBounds(cell, *Preview())) return ShowMessage(ObjectsManipulationStrings::OutOfBounds);
    if (!IsFree(cell)) return ShowMessage(ObjectsManipulationStrings::CanNotBuildHere);
    const Ref<DeployAction> deploy = DeployAt(cell);
    if (const std::string error = deploy->DryRun(); !error.empty()) return ShowMessage(error);
    // From here on nothing turns back. The preview goes before the real statue is put on its
    // cells, and the counter rises to the id that the command, built earlier, already carries.
    EndPreviewObject();
    view->SetLastObjectId(view->LastObjectId() + 1);
    deploy->RealRun();
    view->ActiveTool()->RemoveChildTool(/*stopAllJobs=*/false);
    view->SendActions(/*notifyNow=*/true);
}

// Destroy calls this even if no statue was being placed, and it may run again after Accept. The
// exchange leaves the plane null, so it is given back just once.
void TechLabTool::EndPreviewObject() {
    Placing::ShowGrid(false);
    Placing::HidePlates();
    if (_objectSelectionPlane)
        MapObjectSelectionHelper::Instance().FreeSelection(std::exchange(_objectSelectionPlane, nullptr));
    View()->EndPreview();
    _preview = CameraCallbacksHere = false;
    Placing::AllowCameraDrag(true);
}

} // namespace orvanta
