// The player chooses a kind of unit from his hive's army, and each tap on the ziggurat feeds one to the chosen zerg.
#include "tools/zerg/ZikkuratRuzozTool.h"
#include "app/signals/ZergBaseSignals.h"
#include "battle/buildings/GeneticLabBuilderMapObject.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/input/PointerData.h"
#include "features/zerg/RuzozBaseHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "sync/commands/ProductionActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "ui/zerg/RuzozInfoItemViewModel.h"
#include "ui/zerg/UIFormSelectRuzoz.h"
#include "ui/zerg/UIFormZergFeeding.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = ZikkuratRuzozTool;
using States = ItemToFeedZerg::States;
using Action = ZikkuratTutorial::EStateEvent;

static constexpr std::string_view DeployPlaneTagName = "ZikkuratDeployPlane";
// Stands for room without a limit: no item can need more than the largest int32_t, so none is
// locked for want of room.
static constexpr int32_t unlimited = std::numeric_limits<int32_t>::max();

void ZikkuratRuzozTool::SetupFormZergFeeding(UIFormZergFeeding& form) {
    Subscribe(ItemToFeedZergViewModel::OnClickedEvent, &Tool::OnItemToFeedZergClickedHandler);
    // The list is filled and then hidden at once, both before the form gets the view model, so the
    // form opens with the food out of sight.
    RefreshItemsScrollToFeedZerg(/*resetScroll=*/false);
    _zergFeedingViewModel->ShowHideItems(/*show=*/false, /*instantly=*/true);
    form.SetViewModel(_zergFeedingViewModel);
}

int32_t ZikkuratRuzozTool::GetSelectedZergAvailableHousingSpace() const {
    // Without a zerg on the card there is no limit to keep, so room locks nothing.
    return _zergUnitInfoViewModel->Model ? _zergUnitInfoViewModel->Model->CurrentAvailableHousing() : unlimited;
}

// What the zerg has no room for is locked, and the kind that was chosen before stays chosen.
static void ControlItemsState(const std::vector<Ref<ItemToFeedZerg>>& items, int32_t selectedZergAvailableHousingSpace,
                              int32_t selectedClassId) {
    // States are only tightened here and a lock is not taken back, so the items must come with
    // their own states already set. With room for 4, an item that needs 6 is locked, while one
    // that needs exactly 4 keeps its state or becomes the selected one.
    for (const Ref<ItemToFeedZerg>& item : items)
        if (selectedZergAvailableHousingSpace < item->HousingSpace)
            item->State = States::Locked;
        else if (item->State != States::Locked && item->class_id == selectedClassId)
            item->State = States::Selected;
}

std::vector<Ref<ItemToFeedZerg>> ZikkuratRuzozTool::ItemsToFeed(int32_t housing) const {
    // A running lesson brings its own items in place of those from the player's hive.
    const auto items =
        _tutorial->IsStarted() ? _tutorial->GetItemsToFeedRuzoz() : _ruzozBaseHelper.GetItemsToFeedRuzoz(View());
    // The choice is read from the list still on show, so this has to happen before the new items
    // go to the view model.
    const Ref<ItemToFeedZerg> selected = GetSelectedUnitFeedZerg();
    ControlItemsState(items, housing, selected ? selected->class_id : 0);
    return items;
}

void ZikkuratRuzozTool::RefreshItemsScrollToFeedZerg(bool resetScroll) {
    const auto items = ItemsToFeed(GetSelectedZergAvailableHousingSpace());
    // A reset hands over a whole new model; otherwise only the items of the present one are
    // updated, as after each feeding.
    if (resetScroll)
        _zergFeedingViewModel->SetModel({items});
    else
        _zergFeedingViewModel->UpdateItemsScroll(items);
}

void ZikkuratRuzozTool::UpdateZergFeedingForTutor() {
    // In a lesson the room of the zerg is left out of account, so its items are not locked for
    // want of room.
    _zergFeedingViewModel->SetModel({ItemsToFeed(unlimited)});
}

void ZikkuratRuzozTool::ShowHideItemsToFeedZergUnit(bool show, bool instantly, bool resetScrollOnShow) {
    if (show && _tutorial->IsStarted())
        UpdateZergFeedingForTutor();
    else if (show)
        RefreshItemsScrollToFeedZerg(resetScrollOnShow);
    // Comes after the refresh above, because it counts the items that the refresh has just set.
    const bool hasFood = _tutorial->IsStarted() || _zergFeedingViewModel->Items.Count() > 0; // A lesson brings some.
    // An empty list stays hidden even when it is asked for, and the player gets a message in its
    // place.
    _zergFeedingViewModel->ShowHideItems(show && hasFood, instantly);
    if (show && !hasFood) ShowMessage(GlobalConstants::FormBuildingUpgradeConstants::ZergHasNoFoodMessage);
}

Transform* ZikkuratRuzozTool::GetTransformUnits() const {
    return _zergFeedingViewModel->Transform.Get();
}

Transform* ZikkuratRuzozTool::GetTranformUnitByCode(int32_t code) const {
    for (const Ref<ItemToFeedZergViewModel>& item : _zergFeedingViewModel->Items)
        if (item->Model->code == code) return item->Transform.Get();
    // No item on show has this code, so callers must be ready for null.
    return nullptr;
}

Ref<ItemToFeedZerg> ZikkuratRuzozTool::GetSelectedUnitFeedZerg() const {
    const Ref<ItemToFeedZergViewModel> selected = _zergFeedingViewModel->SelectedViewModelItem();
    // Null while nothing is selected; ItemsToFeed and PerformDeploy both rely on that to tell that
    // there is no choice.
    return selected ? selected->Model : nullptr;
}

void ZikkuratRuzozTool::OnItemToFeedZergClickedHandler(ItemToFeedZergViewModel& item) {
    const Ref<ItemToFeedZerg> chosen = item.Model;
    // Only an item that is not locked can be chosen, and the choice is reported to the tutorial.
    if (chosen->State != States::Locked) {
        _zergFeedingViewModel->Select(chosen->class_id);
        _tutorial->SetState(Action::ZergFeeding);
    } else if (!_tutorial->IsStarted() && GetSelectedZergAvailableHousingSpace() < chosen->HousingSpace) {
        // An item can be locked for another reason than room. With room for 3, a locked item that
        // needs 5 brings this message; with room for 10 it brings none.
        ShowMessage(GlobalConstants::FormBuildingUpgradeConstants::ZergHousingLimitReachedMessage);
    }
}

// ---- Taps

// What a creature has gained by its food. Less time between two strikes is better.
static std::array<int32_t, 5> GainsOf(int32_t cellId) {
    const auto read = [cell = IntKey(cellId)](std::string_view buff) {
        return StaticDependenciesHolder::LibModel->Get(WorldSections::ZergCells, cell, buff);
    };
    // The last value is negated so that more is better in all five: if it falls from 5 to 3, the
    // result rises from -5 to -3. PerformDeploy can then compare them all in the same way.
    return {read("dmg"), read("hp"), read("wall_x"), read("ms"), -read("as")};
}

void ZikkuratRuzozTool::OnClickWithPointerEventDataEvent(UITrigger&, PointerData* data) {
    // Only presses that hit the deploy plane count. They are queued here and carried out later by
    // PerformTaps.
    if (data && data->PressHit && data->PressHit->Tag() == DeployPlaneTagName)
        _deployTaps.push_back(data->PressWorldPosition);
}

void ZikkuratRuzozTool::PerformTaps() {
    // The queue is emptied before the first tap is handled, so a tap that arrives meanwhile waits
    // for the next call and can't disturb this loop.
    for (const Vector3& tap : std::exchange(_deployTaps, {})) PerformDeploy(tap);
}

void ZikkuratRuzozTool::PerformDeploy(const Vector3& hit) {
    const Ref<ZergCellViewModel> cell = _formSelectZergViewModel->SelectedCell();
    const Ref<ItemToFeedZerg> unit = GetSelectedUnitFeedZerg();
    // A tap needs a busy cell with a zerg in it and a chosen unit; without them it is dropped
    // without a message.
    if (!cell || cell->Model->State != ZergCellData::States::Busy || !cell->Model->ZergItem || !unit) return;
    const auto& lab = View()->GeneticLabZergBuilding;
    if (!lab) return zoLog::Error(this, "SacrificeUnitAction -> genLab == null");

    const int32_t cellId = cell->Model->CellId;
    // Everything about this feeding is copied before the action and the refreshes, which may
    // change the selection. The same record goes to the tutorial or to the signal bus.
    const Ziggurat_ZergFeedSignal fed{{cell->Model->ZergItem->Code, unit->class_id, unit->code, hit}};
    // In a lesson no unit is sacrificed: the card shows parameters worked out with the tutorial's
    // buff, the tutorial hears of the feeding, and the world's data is left alone.
    if (_tutorial->IsStarted()) {
        ZergBuffData buff{
            .Tutor = _tutorial.get(), .ZergCode = fed.Info.ZergCode, .CellId = cellId, .UnitCode = fed.Info.UnitCode};
        _zergUnitInfoViewModel->RefreshParameters(/*setupZergBuffParamsInstantly=*/false, &buff);
        return _tutorial->SetState(Action::ZergFeed, fed);
    }
    // Must be read before the action, since the comparison below needs the old values.
    const auto before = GainsOf(cellId);
    if (!ExecuteAction(New<SacrificeUnitAction>(lab->Code(), lab->ObjectId(), cellId, fed.Info.UnitClassId),
                       /*showMessage=*/true))
        return;
    // Processes the request now, with its changes applied, so that the gains read next include
    // this feeding.
    StaticDependenciesHolder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    // True only if none of the five values has grown. From {5, 20, 0, 1, -3} to {5, 21, 0, 1, -3}
    // the second one grows and there is no message; with all five unchanged there is one.
    if (std::ranges::equal(GainsOf(cellId), before, std::less_equal())) // It is at its limits.
        ShowMessage(GlobalConstants::FormBuildingUpgradeConstants::ZergGainsNothingMessage);
    // From here on the view follows the changed data: the food first, then the card and the cells.
    // A refused action has returned before this and leaves the view as it was.
    RefreshItemsScrollToFeedZerg(/*resetScroll=*/false);
    _signalBus.Fire(fed);
    _zergUnitInfoViewModel->RefreshZergHousingInfo();
    _zergUnitInfoViewModel->RefreshParameters(/*setupZergBuffParamsInstantly=*/false, nullptr);
    _formSelectZergViewModel->RefreshCanFeedInfo();
}

} // namespace orvanta
