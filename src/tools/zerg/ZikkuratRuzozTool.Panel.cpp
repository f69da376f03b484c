// The card of the zerg that stands in the chosen cell, or that the player may build there.
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "app/signals/ZergBaseSignals.h"
#include "battle/buildings/EvolutionChamberBuilderMapObject.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/ui/Image.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/ProductionActions.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "ui/widgets/UIPopupInfoTextWidget.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "ui/zerg/UIFormZergFeeding.h"
#include "ui/zerg/UIFormZergUnitInfo.h"
#include "views/map/MapView.h"

namespace orvanta {

using GlobalConstants::DialogStrings;

// Opens the card for a unit in a cell, or hides it at once when the code is 0, as for a cell
// without a zerg. A unit that already stands in the cell gets the feeding card and the list of
// food; one that is only chosen for the cell gets the default card without that list.
void ZikkuratRuzozTool::RefreshZergUnitInfoAndShow(int32_t unitCode, int32_t cellId, bool resetScrollOnShow) {
    if (unitCode == 0) return ShowHideZergUnitInfoPanel(/*show=*/false, /*instantly=*/true);
    UIInfoUpgradeLineScaleView::ForgetBars();
    const bool isFeeding = InfoItemData::IsPlacedInCell(unitCode, cellId);
    // The model carries the code and the cell, which ReRefreshZergUnitInfoAndShow and
    // OnDeleteUnitEventHandler later read back from it. While the tutorial runs, the card leaves
    // out the housing info.
    _zergUnitInfoViewModel->SetModel(New<InfoItemData>(
        InfoItemData::Options{.Code = unitCode,
                              .SelectedObject = View()->EvolutionChamber,
                              .CellId = cellId,
                              .InfoParamsMode = isFeeding ? InfoParamsModes::Feeding : InfoParamsModes::Default,
                              .DontShowHousingInfo = _tutorial->IsStarted()}));
    // The food list is opened from the panel's callback, not right here. The callback holds a
    // handle and checks it, because the tool may be gone by the time it runs.
    const auto onShown = [self = Handle(this), isFeeding, resetScrollOnShow] {
        if (self && isFeeding) self->ShowHideItemsToFeedZergUnit(/*show=*/true, /*instantly=*/false, resetScrollOnShow);
    };
    ShowHideZergUnitInfoPanel(/*show=*/true, /*instantly=*/false, onShown);
    if (!isFeeding) ShowHideItemsToFeedZergUnit(/*show=*/false, /*instantly=*/false);
    SetSelectedZerg({unitCode, cellId});
}

// Rebuilds the open card for the same unit and cell, and does nothing without a card. The food
// list is first hidden without animation, so that it comes back with its new contents and its
// scroll reset.
void ZikkuratRuzozTool::ReRefreshZergUnitInfoAndShow() {
    const Ref<InfoItemData> shown = _zergUnitInfoViewModel->Model;
    if (!shown) return;
    ShowHideItemsToFeedZergUnit(/*show=*/false, /*instantly=*/true);
    RefreshZergUnitInfoAndShow(shown->Code, shown->CellId, /*resetScrollOnShow=*/true);
}

// Hiding the card also hides the food list and clears the selected zerg, so callers need not do
// that themselves. Showing it leaves both to the caller, as RefreshZergUnitInfoAndShow does.
void ZikkuratRuzozTool::ShowHideZergUnitInfoPanel(bool show, bool instantly, Callback<void()> callback) {
    _formZergUnitInfoPanelViewModel->ShowHide(show, instantly, std::move(callback));
    if (show) return;
    ShowHideItemsToFeedZergUnit(/*show=*/false, instantly);
    SetSelectedZerg({});
}

Transform* ZikkuratRuzozTool::GetTransformBuildButton() const {
    return _zergUnitInfoViewModel->TransformBuildButton.Get();
}

void ZikkuratRuzozTool::SetSelectedZerg(SelectedZergData zerg) {
    // The old value is swapped out and compared with the new one, so the signal is fired on a
    // change alone. From {7, 3} to {7, 3} nothing happens; {7, 4} fires again, though the code is
    // the same, and {} fires with a zerg code of 0.
    if (std::exchange(_selectedZerg, zerg) == zerg) return;
    const Dictionary* config = zerg.Code > 0 ? Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(zerg.Code) : nullptr;
    _signalBus.Fire(Ziggurat_ZergSelectedSignal{{DictionaryUtils::GetIntOrDefault(config, "class_id", 0), zerg.Code}});
}

void ZikkuratRuzozTool::OnUnitInfoEventHandler(RectTransform* button) {
    if (!_zergUnitInfoViewModel->Model) return;
    const auto widen = [](UIPopupInfoTextWidget* content) {
        content->SetPreferredWidth(400);
        content->SetWordWrap(true);
    };
    _zergUnitInfoViewModel->ShowHideInfoPopup.Toggle(_zergUnitInfoViewModel->Model->LocalizedDescription(), button,
                                                     {0.8f, InfoPopup::ArrowPosition::top, widen});
}

// ---- Building, and clearing the cell

void ZikkuratRuzozTool::OnBuildUnitEventHandler() {
    const int32_t cellId = _formSelectZergViewModel->SelectedCellId();
    const Ref<EvolutionWidgetViewModel> unit = _formSelectZergViewModel->SelectedUnit();
    // A cell id of 0 means that no cell is selected. Both this and a missing unit are logged and
    // stop here, before any command is made.
    if (cellId == 0) return zoLog::Error(this, "OnBuildUnitEventHandler -> cellId == 0");
    if (!unit || unit->Model.ClassId == 0) return zoLog::Error(this, "OnBuildUnitEventHandler -> classId == 0");
    BuildZergUnitAndSetToCell(cellId, unit->Model.ClassId);
}

// Reads the selected unit without a check, so the caller must make sure that there is one, as
// OnBuildUnitEventHandler does. Without the genetic lab nothing is built.
void ZikkuratRuzozTool::BuildZergUnitAndSetToCell(int32_t cellId, int32_t unitClassId) {
    const auto& lab = View()->GeneticLabZergBuilding;
    if (!lab) return;
    // The icon is taken before the command runs, because the selected unit may be another one, or
    // none, once onBuilt is called.
    const auto onBuilt = [self = Handle(this), cellId,
                          icon = _formSelectZergViewModel->SelectedUnit()->Icon](const Value&) {
        if (self) self->OnZergBuilt(cellId, icon.Get());
    };
    ExecuteActionWithChecksAndPrompts(New<BuildZergUnitAction>(lab->Code(), lab->ObjectId(), cellId, unitClassId),
                                      {.Done = onBuilt});
}

// The steps build on each other: the pending requests are applied first, so that the refreshed
// cells show the new zerg; then its cell is selected, since the animation plays on the selected
// cell. The tutorial hears of it last, when the screen is up to date.
void ZikkuratRuzozTool::OnZergBuilt(int32_t cellId, Image* icon) {
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    RefreshRuzozPlacesScroll();
    SelectZergUnitItem(cellId);
    if (const auto& cell = _formSelectZergViewModel->SelectedCell()) cell->AnimateIconOnBuildUnit(icon);
    _tutorial->SetState(ZikkuratTutorial::EStateEvent::BuildZerg);
}

void ZikkuratRuzozTool::OnDeleteUnitEventHandler() {
    const int32_t cellId = _zergUnitInfoViewModel->Model ? _zergUnitInfoViewModel->Model->CellId : 0;
    if (cellId <= 0 || !View()->GeneticLabZergBuilding)
        return zoLog::Error(this, Format("OnDeleteUnitEventHandler  sender.Model.CellId: {0}", cellId));
    const auto ask = [](UIFormMessageBox& box) {
        box.SetMessage(ButtonsSetup::YesNo, DialogStrings::AreYouSure,
                       GlobalConstants::FormBuildingUpgradeConstants::ClearCellQuestion);
        box.SetupYesButtonText(DialogStrings::Ok);
        box.MarkYesAsDestructive();
    };
    // The cell id is captured by value, so a Yes clears the cell that the question was asked
    // about, even if another card has been opened since.
    AddMessageBoxTool(
        {.Modal = true, .SetUp = ask, .Yes = Owned(this, [this, cellId](const UIEventArgs&) { ClearCell(cellId); })})
        .Forget();
}

void ZikkuratRuzozTool::ClearCell(int32_t cellId) {
    // The lab is looked up again, because the answer to the question comes some time after
    // OnDeleteUnitEventHandler checked for it. If the command fails, the cells are left as they
    // are.
    const auto& lab = View()->GeneticLabZergBuilding;
    if (!lab || !ExecuteAction(New<ClearCellAction>(lab->Code(), lab->ObjectId(), cellId), /*showMessage=*/false))
        return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    RefreshRuzozPlacesScroll();
}

} // namespace orvanta
