/*
 * Runs the ziggurat screen: loads the scene, binds the forms to their view models and turns the
 * player's choices into cards, lists and tutorial events. Clicks on a cell or a unit only change
 * the selection in the view model; the change comes back as an event, and its handler opens or
 * hides the card and then informs the tutorial. Finished research and changed resources refresh
 * the lists by a separate path, wired in Listen. The view models are made in the constructor, so
 * they exist before the forms are set up.
 */
#include "tools/zerg/ZikkuratRuzozTool.h"

#include "app/root/AppViews.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "features/zerg/RuzozZigguratHelper.h"
#include "render/pools/MasterAudioHelper.h"
#include "tools/army/ReinforcementTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "ui/controls/UITrigger.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "ui/zerg/UIFormZergFeeding.h"
#include "ui/zerg/UIFormZergUnitInfo.h"
#include "views/base/BuilderMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraModeChangeHelper.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using Tool = ZikkuratRuzozTool;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using Action = ZikkuratTutorial::EStateEvent;
using CellState = ZergCellData::States;

// The tutorials and the card details receive this tool while it is still being constructed.
// ZikkuratTutorial just stores the reference at that point; it must not call the tool from its
// constructor.
ZikkuratRuzozTool::ZikkuratRuzozTool(MapView* view, RuzozBaseHelper& ruzozBaseHelper,
                                     RuzozZigguratHelper& zigguratHelper, CameraModeChangeHelper& cameraModes,
                                     SignalBus& signalBus)
    : ToolBase(view)
    , _ruzozBaseHelper(ruzozBaseHelper)
    , _zigguratHelper(zigguratHelper)
    , _cameraModes(cameraModes)
    , _signalBus(signalBus)
    , _formSelectZergViewModel(New<FormSelectRuzozViewModel>())
    , _formZergUnitInfoPanelViewModel(New<FormZergUnitInfoPanelViewModel>())
    , _zergUnitInfoViewModel(New<RuzozInfoItemViewModel>())
    , _zergFeedingViewModel(New<ZergFeedingViewModel>())
    , _tutorial(New<ZikkuratTutorial>(*this))
    , _zergDeathTutorial(*this)
    , _cardDetails(*this, *_zergUnitInfoViewModel, InfoPopup::ArrowPosition::right) {
    _supportOwnBackHandler = true;
}

// Defined here, where the headers of the types that the class header merely declares are included,
// as releasing the Ref members may need the whole types.
ZikkuratRuzozTool::~ZikkuratRuzozTool() = default;

CameraMode ZikkuratRuzozTool::GetToolCameraMode() const {
    return CameraMode::RuzozZiggurat;
}

// The zerg base goes only when the ziggurat is there.
Task<> ZikkuratRuzozTool::SetupTool(CancellationToken cancellationToken) {
    co_await ToolBase::SetupTool(cancellationToken);
    co_await _zigguratHelper.LoadZergZigguratAsync(cancellationToken);
    // A cancel noticed here leaves the zerg base loaded. The unload below takes no token, so this
    // is the last point at which it can be held back.
    if (cancellationToken.IsCancelled()) co_return;
    co_await _ruzozBaseHelper.UnloadRuzozBaseAsync();
    co_await SwitchCameraToBaseMode(cancellationToken);
    // Checked once more after the waits, so that a cancelled setup neither places the camera nor
    // creates the resources tool.
    if (cancellationToken.IsCancelled()) co_return;
    _cameraModes.SetCameraTargetHeightScale(1);
    GameCamera& camera = *StaticDependenciesHolder::GameCamera;
    // This is near the middle of the terrace.
    camera.DragControl()->SetPosition({-1, 0, 1});
    camera.HeightControl()->SetPercent(0.1f);
    // The cast is to a reference and throws std::bad_cast for another kind of view, so this tool
    // has to be opened on a BuilderMapView.
    dynamic_cast<BuilderMapView&>(*View()).CreateZergResourcesTool();
}

void ZikkuratRuzozTool::Initialize() {
    Listen(true);
    MasterAudioHelper::Play2DSound("enter_ziggurat");
}

// Stopping a running tutorial does not save it as finished, so it may start by itself again the
// next time the ziggurat is opened.
void ZikkuratRuzozTool::UnsubscribeToEvents() {
    Listen(false);
    _tutorial->Stop();
}

// One list serves both to attach and to detach, so a handler added here is removed again as well.
// That matters for the click events of ZergCellViewModel and UITrigger, which are static and
// outlive this tool.
void ZikkuratRuzozTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(ZergCellViewModel::OnClickedEvent, &Tool::OnZergPlaceWidgetClickedEventHandler);
    wire(View()->EvolutionChamberResearchCompleted, &Tool::ReSetupForms);
    wire(View()->ResearchCompleted, &Tool::UnitToFeedResearchCompletedHandler);
    wire(View()->ResourcesChanged, &Tool::OnResourcesChangedHandler);
    wire(UITrigger::OnClickWithPointerEventDataEvent, &Tool::OnClickWithPointerEventDataEvent);
    _cardDetails.Listen(listen);
}

// ---- Forms

void ZikkuratRuzozTool::AddAllForms() {
    // T is deduced from the setup method: &Tool::SetupFormPanel makes it UIFormZergUnitInfoPanel,
    // so that form is registered and shown. The method pointer is captured by value, because the
    // proxy may call it after this lambda has returned.
    const auto show = [this]<class T>(void (Tool::*setup)(T&)) {
        RegisterProxy<T>([this, setup](T& form) { (this->*setup)(form); })->Show("MainCanvas");
    };
    show(&Tool::SetupFormSelectRuzoz);
    show(&Tool::SetupFormPanel);
    show(&Tool::SetupFormZergFeeding);
}

// The handlers are attached before the lists are filled, so that a populated event raised by the
// filling still reaches CheckZikkuratTutorialStart. The form gets the model last, with the lists
// ready and the units hidden.
void ZikkuratRuzozTool::SetupFormSelectRuzoz(UIFormSelectRuzoz& form) {
    FormSelectRuzozViewModel& model = *_formSelectZergViewModel;
    Subscribe(model.OnBackEvent, &Tool::OnBackEventHandler);
    Subscribe(model.OnTutorEvent, &Tool::OnTutorEventHandler);
    Subscribe(model.OnZergPlacesSelectedItemChangedEvent, &Tool::OnZergPlacesSelectedItemChangedEventHandler);
    Subscribe(model.OnZergUnitSelectedItemChangedEvent, &Tool::OnZergUnitSelectedItemChangedEventHandler);
    Subscribe(model.OnRuzozPlacesScrollPopulatedEvent, &Tool::CheckZikkuratTutorialStart);
    Subscribe(EvolutionWidgetViewModel::OnClickedEvent, &Tool::OnEvolutionWidgetClickedHandler);
    RefreshRuzozPlacesScroll();
    model.ShowHideRuzozUnitsScroll(/*show=*/false, /*instantly=*/true);
    RefreshRuzozUnitsScroll();
    form.SetViewModel(_formSelectZergViewModel);
}

void ZikkuratRuzozTool::SetupFormPanel(UIFormZergUnitInfoPanel& form) {
    RuzozInfoItemViewModel& card = *_zergUnitInfoViewModel;
    Subscribe(card.OnBuildUnitEvent, &Tool::OnBuildUnitEventHandler);
    Subscribe(card.OnDeleteUnitEvent, &Tool::OnDeleteUnitEventHandler);
    Subscribe(card.OnInfoEvent, &Tool::OnUnitInfoEventHandler);
    Subscribe(card.OnConsumeInBattleInfoEvent, &Tool::OnConsumeInBattleInfoEventHandler);
    // Hidden before the form receives its models, so that no empty card appears. On the first
    // setup _selectedZerg is still {0, 0}, so the clearing inside fires no signal.
    ShowHideZergUnitInfoPanel(/*show=*/false, /*instantly=*/true);
    form.SetFormViewModel(_formZergUnitInfoPanelViewModel);
    form.SetZergUnitInfoViewModel(_zergUnitInfoViewModel);
}

// ---- Cells

void ZikkuratRuzozTool::RefreshRuzozPlacesScroll() {
    _formSelectZergViewModel->RefreshRuzozPlacesScroll(_ruzozBaseHelper.GetRuzozPlacesScrollData());
}

void ZikkuratRuzozTool::RefreshRuzozUnitsScroll() {
    _formSelectZergViewModel->RefreshRuzozUnitsScroll(_ruzozBaseHelper.GetEvolutionItemsData(
        /*checkLockedAtThisUnitLevel=*/true, /*fullLockedReason=*/false));
}

// Selects a cell, not a unit. Cell ids count from 1 and the items from 0, so cell 3 is item 2.
void ZikkuratRuzozTool::SelectZergUnitItem(int32_t cellId) {
    _formSelectZergViewModel->SelectZergCellItem(cellId - 1);
}

// Runs when the cells are populated, but acts on the first time alone, whether or not the tutorial
// then starts. The start is not forced, so a finished tutorial stays finished.
void ZikkuratRuzozTool::CheckZikkuratTutorialStart() {
    if (!std::exchange(_checkedZikkuratTutorialStart, true)) _tutorial->Start(/*force=*/false);
}

// A locked cell just explains itself, and the selection stays as it was. A cell whose unlocking is
// in progress explains itself too but can still be selected; for the other states an open popup is
// hidden.
void ZikkuratRuzozTool::OnZergPlaceWidgetClickedEventHandler(ZergCellViewModel& cell, const Value& button) {
    FormSelectRuzozViewModel& model = *_formSelectZergViewModel;
    const auto explain = [&](std::string_view text) {
        model.ShowHideInfoPopup.Toggle(std::string(text), InfoPopup::TargetOf(button),
                                       {.Arrow = InfoPopup::ArrowPosition::left});
    };
    if (cell.Model->State == CellState::Locked) return explain(Texts::ZikkuratUnlockPreviousCellBubbleText);
    if (cell.Model->State == CellState::LockedWithProgress)
        explain(Texts::ZikkuratOpeningProcessCellBubbleText);
    else
        model.ShowHideInfoPopup.Hide();
    // A click on the cell that is already selected passes null and so deselects it.
    model.SelectZergCellItem(&cell == model.SelectedCell() ? nullptr : Ref(&cell));
}

// The tutorial is told in both cases, so SelectCell also arrives when the selection has been
// cleared; a step has to look at Cells() to tell the two apart.
void ZikkuratRuzozTool::OnZergPlacesSelectedItemChangedEventHandler() {
    if (const Ref<ZergCellViewModel> cell = _formSelectZergViewModel->SelectedCell()) {
        ShowSelectedCell(*cell);
    } else {
        _formSelectZergViewModel->ShowHideRuzozUnitsScroll(/*show=*/false, /*instantly=*/true);
        DeselectSelectedUnitInfoPanel();
    }
    _tutorial->SetState(Action::SelectCell);
}

// An empty cell offers the list of units, another one shows its card. Going from an occupied cell
// to an empty one drops the old card, while going from empty to empty keeps the chosen unit. A
// cell without a zerg that is still being unlocked passes code 0, which hides the card; a locked
// one leaves it alone.
void ZikkuratRuzozTool::ShowSelectedCell(const ZergCellViewModel& cell) {
    const bool isEmpty = cell.Model->State == CellState::Empty;
    _formSelectZergViewModel->ShowHideRuzozUnitsScroll(/*show=*/isEmpty, /*instantly=*/false);
    if (isEmpty) { // The next empty cell keeps the zerg that was chosen for this one.
        const auto& before = _formSelectZergViewModel->ZergCellSelectedItemPrevious();
        if (!before || before->Model->State != CellState::Empty) DeselectSelectedUnitInfoPanel();
    } else if (cell.Model->State != CellState::Locked) {
        RefreshZergUnitInfoAndShow(cell.Model->ZergItem ? cell.Model->ZergItem->Code : 0, cell.Model->CellId,
                                   /*resetScrollOnShow=*/false);
    }
}

void ZikkuratRuzozTool::DeselectSelectedUnitInfoPanel() {
    // With a unit selected, clearing that selection is enough: its changed event leads to
    // OnZergUnitSelectedItemChangedEventHandler, which hides the card. The direct call below is
    // for a card that was opened from a cell, where no such event would come.
    if (_formSelectZergViewModel->SelectedUnit()) return _formSelectZergViewModel->SelectZergUnitItem(nullptr);
    ShowHideZergUnitInfoPanel(/*show=*/false, /*instantly=*/false);
}

// ---- Zergs for an empty cell

void ZikkuratRuzozTool::OnEvolutionWidgetClickedHandler(EvolutionWidgetViewModel& unit) {
    // Clicks are ignored while a child tool is open. A second click on the selected unit deselects
    // it.
    if (!ChildTool()) _formSelectZergViewModel->SelectZergUnitItem(unit.Model.Selected ? nullptr : Ref(&unit));
}

// Shows the card of the unit that the player considers for the selected cell, or hides it when the
// unit was deselected. The tutorial hears of both.
void ZikkuratRuzozTool::OnZergUnitSelectedItemChangedEventHandler() {
    if (const auto& unit = _formSelectZergViewModel->SelectedUnit())
        RefreshZergUnitInfoAndShow(unit->Model.Code(), _formSelectZergViewModel->SelectedCellId(),
                                   /*resetScrollOnShow=*/false);
    else
        ShowHideZergUnitInfoPanel(/*show=*/false, /*instantly=*/false);
    _tutorial->SetState(Action::SelectZerg);
}

// ---- Other changes

void ZikkuratRuzozTool::OnBackEventHandler() {
    if (BuilderMapView* home = StaticDependenciesHolder::AppViews->CityMapView()) home->EnterRuzozBaseMode().Forget();
}

// The tutorial is started before the cell is deselected, so the event raised by the deselection
// finds it already running, and its first step sees the cleared selection.
void ZikkuratRuzozTool::OnTutorEventHandler() {
    if (_tutorial->IsStarted()) return;
    _tutorial->Start(/*force=*/true);
    _formSelectZergViewModel->SelectZergCellItem(nullptr);
}

// After research in the evolution chamber the screen returns to no selected cell and no unit, with
// both lists read anew. The card is dropped before the cells are replaced; the food list keeps its
// scroll position.
void ZikkuratRuzozTool::ReSetupForms() {
    RefreshItemsScrollToFeedZerg(/*resetScroll=*/false);
    DeselectSelectedUnitInfoPanel();
    RefreshRuzozPlacesScroll();
    _formSelectZergViewModel->ShowHideRuzozUnitsScroll(/*show=*/false, /*instantly=*/true);
    _formSelectZergViewModel->SelectZergCellItem(nullptr);
    RefreshRuzozUnitsScroll();
}

// Units finish their training while the player looks on. Without any food its list is hidden.
void ZikkuratRuzozTool::ShowNewFood() {
    // The count is taken before the refresh, because only the change from none to some has to open
    // the list. From 0 to 2 items it is shown; from 2 to 3 it is open already and just gets its
    // new contents.
    const bool wasHidden = _zergFeedingViewModel->Items.Count() == 0;
    RefreshItemsScrollToFeedZerg(/*resetScroll=*/false);
    if (wasHidden && _zergFeedingViewModel->Items.Count() > 0)
        ShowHideItemsToFeedZergUnit(/*show=*/true, /*instantly=*/false);
}

// With the reinforcement tool open, the food list is refreshed and scrolled back. Otherwise new
// food is shown just for a zerg that stands in its cell, and not during the tutorial, whose food
// comes from a list of its own.
void ZikkuratRuzozTool::OnResourcesChangedHandler() {
    if (FindToolInHierarchy<ReinforcementTool>())
        RefreshItemsScrollToFeedZerg(/*resetScroll=*/true);
    else if (!_tutorial->IsStarted() && _selectedZerg.Code != 0 &&
             InfoItemData::IsPlacedInCell(_selectedZerg.Code, _selectedZerg.CellId))
        ShowNewFood();
    if (_formSelectZergViewModel->HasLockedCells()) RefreshRuzozPlacesScroll();
    RefreshRuzozUnitsScroll(); // What has locked one may be there now.
    _zergUnitInfoViewModel->RefreshBuildUnitButton();
}

} // namespace orvanta
