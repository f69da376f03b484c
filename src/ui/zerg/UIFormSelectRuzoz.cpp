/*
 * Runs the form where a zerg is chosen for a cell of the ziggurat. It keeps two lists, cells and
 * units, each with one selection at most. A refresh rebuilds the view models from fresh data and
 * carries the selection over by cell id or class id, and the events go out only when the selection
 * really changes. The private state is written before an event is raised, so a listener reads the
 * new selection.
 */
#include "ui/zerg/UIFormSelectRuzoz.h"

#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "model/world/LibModel.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

using States = ZergCellData::States;

// These objects register their types by being constructed at program start.
static const Registered<UIFormSelectRuzozViewModelHolder> formHolder;
static const Registered<UIZergPlaceHolder> placeHolder;
static const Registered<UIZergPlaceWidget> place;
static const Registered<UIFormSelectRuzoz> form;
static const BindableViewModel<ZergCellViewModel> cellMembers;
static const BindableViewModel<FormSelectRuzozViewModel> formMembers;

// ---- A cell

ZergCellViewModel::ZergCellViewModel(Ref<ZergCellData> cell) {
    // The view calls this with its node, which GetZergPlaceTransform later gives out.
    TransformGetter.SetValue(Owned(this, [this](orvanta::Transform* node) { Transform = node; }));
    SetModel(std::move(cell));
}

ZergCellViewModel::~ZergCellViewModel() = default;

void ZergCellViewModel::UpdateStaticData() {
    constexpr Color lockedNumber{0.56f, 0.56f, 0.56f, 1};
    CellNumberProperty.SetValue(std::to_string(Model->CellId));
    SelectedProperty.SetValue(Model->Selected);
    // The state's name is the id of the group to show, so renaming an enumerator also changes the
    // id that the view receives.
    LogicalGroupIdProperty.SetValue(NameOf(Model->State));
    InteractableProperty.SetValue(Model->State != States::None);
    CellNumberBackgroundColorProperty.SetValue(Model->IsLocked() ? lockedNumber : Color{1, 1, 1, 1});
    // For an empty cell the icon and level keep their old values, as only the group changes with
    // the state.
    if (const auto& zerg = Model->ZergItem) {
        IconIdProperty.SetValue(std::to_string(zerg->ClassId));
        LevelProperty.SetValue({zerg->Level, LevelIndicatorData::Modes::DontShowLockedLevels});
    }
    const float progress = Maths::Clamp01(Model->UnlockProgress);
    ProgressProperty.SetValue(progress);
    // The cast cuts off the fraction: 0.756 reads 75%, and 100% appears only at full progress. A
    // progress of 1.3 is clamped to 1 beforehand.
    ProgressTextProperty.SetValue(Format("{0}%", int32_t(progress * 100)));
    RefreshCanFeedInfo();
}

void ZergCellViewModel::RefreshCanFeedInfo() {
    const auto canFeed = [this] {
        // Only an occupied cell can be fed.
        if (Model->State != States::Busy || !Model->ZergItem) return false;
        // What was eaten is read from the live model, and the limit from the unit's config. A
        // config without a limit counts as 0, so nothing can be fed then.
        const int32_t eaten = Holder::LibModel->Get(WorldSections::ZergCells, IntKey(Model->CellId), "housing");
        const Dictionary* zerg = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(Model->ZergItem->Code);
        return eaten < DictionaryUtils::GetIntOrDefault(zerg, "SacrificeHousingSpaceLimit", 0);
    };
    CanFeedProperty.SetValue(canFeed());
}

void ZergCellViewModel::AnimateIconOnBuildUnit(Image* flyFromIcon) {
    // The flight needs an icon to start from; without one the error is logged and no animation is
    // set.
    if (!flyFromIcon) return zoLog::Error(this, "AnimateIconOnBuildUnit -> flyFromImage == null");
    const auto flight = New<ZergPlaceIconData>();
    flight->FlyFromIcon = flyFromIcon;
    IconAnimation.SetValue(flight);
}

// ---- The form

FormSelectRuzozViewModel::FormSelectRuzozViewModel() {
    RuzozPlacesScrollTitleProperty.SetValue(GlobalConstants::FormBuildingUpgradeConstants::ZikkuratTitle);
    BackButtonTextProperty.SetValue(GlobalConstants::ShopStrings::BackText);
}

FormSelectRuzozViewModel::~FormSelectRuzozViewModel() = default;

// It marks the one among the others.
template <class T> static void Mark(const ScrollItemDataViewList<T>& items, const T* selected) {
    // Items are compared by address, so null clears the marks. Each one is redrawn, including
    // those whose mark did not change.
    for (const Ref<T>& item : items) {
        if constexpr (std::is_same_v<T, ZergCellViewModel>)
            item->Model->Selected = item == selected;
        else
            item->Model.Selected = item == selected;
        item->UpdateStaticData();
    }
}

void FormSelectRuzozViewModel::RefreshRuzozPlacesScroll(const std::vector<Ref<ZergCellData>>& cells) {
    std::vector<Ref<Cell>> items;
    Ref<Cell> selected;
    // Collected anew from the given cells.
    _hasLockedCells = false;
    for (const Ref<ZergCellData>& cell : cells) {
        items.push_back(New<Cell>(cell));
        _hasLockedCells |= cell->IsLocked();
        // The view models are new each time, so the selection is found again by its id.
        if (cell->CellId == _selectedCellId) selected = items.back();
    }
    RuzozPlacesScrollDataProperty.SetRange(std::move(items));
    // The list has to be set first, because the marking goes over it. If the selected cell is
    // gone, null is passed and the selection is cleared.
    SelectZergCellItem(selected);
}

static std::pair<int32_t, int32_t> ContentOf(const Ref<ZergCellViewModel>& cell) { // its number, and its zerg's code
    // No cell gives 0 and 0, and an empty cell gives its id and 0.
    if (!cell) return {};
    return {cell->Model->CellId, cell->Model->ZergItem ? cell->Model->ZergItem->Code : 0};
}

// The same cell with another zerg is another selection.
void FormSelectRuzozViewModel::SelectZergCellItem(Ref<Cell> item) {
    Mark(RuzozPlacesScrollDataProperty, item.get());
    // Compared before the exchange below replaces the old cell. Cell 3 going from empty to a zerg
    // counts as a change; a rebuilt view model of cell 3 with the same zerg does not.
    const bool hasChanged = ContentOf(item) != ContentOf(_selectedCell);
    // The object is swapped even when its content is the same, so that no replaced view model
    // stays selected.
    if (item != _selectedCell) _previousCell = std::exchange(_selectedCell, item);
    if (!hasChanged) return;
    _selectedCellId = item ? item->Model->CellId : 0;
    Raise(OnZergPlacesSelectedItemChangedEvent);
}

void FormSelectRuzozViewModel::RefreshRuzozUnitsScroll(std::vector<EvolutionWidgetData> units) {
    // Remembered by class, as the tiles may be replaced below.
    const int32_t selectedClass = _selectedUnit ? _selectedUnit->Model.ClassId : 0;
    for (EvolutionWidgetData& unit : units) {
        using enum EvolutionWidgetData::States;
        if (unit.State != IsLocked) unit.State = TextInsteadOfCost;
        // A locked unit can be pressed too, and shows the reason why it is locked.
        unit.InteractableIgnoreState = unit.LockedReasonTextIsVisible = true;
        unit.Selected = unit.ClassId == selectedClass;
    }
    const auto& shown = RuzozUnitsScrollDataProperty;
    const auto classOf = [](const Ref<Unit>& tile) { return tile->Model.ClassId; };
    // Compares the class ids in order. If they match, the tiles only get new data; an added,
    // missing or moved unit leads to a rebuild.
    if (std::ranges::equal(units, shown, {}, &EvolutionWidgetData::ClassId, classOf)) {
        for (int32_t i = 0; i < shown.Count(); ++i) shown[i]->SetModel(std::move(units[i]));
        return; // The tiles stay, since an arrow may point at one.
    }
    // Cleared first, since the selected class may be absent from the new list. No event is raised
    // for that, or for the tile that takes over.
    _selectedUnit = nullptr;
    std::vector<Ref<Unit>> items;
    for (EvolutionWidgetData& unit : units) {
        items.push_back(New<Unit>(std::move(unit)));
        if (items.back()->Model.Selected) _selectedUnit = items.back();
    }
    RuzozUnitsScrollDataProperty.SetRange(std::move(items));
}

void FormSelectRuzozViewModel::SelectZergUnitItem(Ref<Unit> item) {
    Mark(RuzozUnitsScrollDataProperty, item.get());
    // The exchange stores the new tile and yields the old one, so pressing the same tile twice
    // raises the event once. Passing null deselects.
    if (item != std::exchange(_selectedUnit, item)) Raise(OnZergUnitSelectedItemChangedEvent);
}

void FormSelectRuzozViewModel::ShowHideRuzozUnitsScroll(bool show, bool instantly) {
    // The list fades by its alpha and keeps its content and selection while hidden.
    ShowHideZergUnitsScrollProperty.SetValue(New<AlphaInstantly::element_type>(show ? 1.0f : 0.0f, instantly));
}

void FormSelectRuzozViewModel::RefreshCanFeedInfo() {
    // Renews only the feeding flags, without redrawing the cells or touching the selection.
    for (const Ref<Cell>& cell : RuzozPlacesScrollDataProperty) cell->RefreshCanFeedInfo();
}

Transform* FormSelectRuzozViewModel::GetZergPlaceTransform(int32_t index) const {
    // An index without a cell gives null, so callers have to check the result.
    const Ref<Cell> cell = ItemAt(RuzozPlacesScrollDataProperty, index);
    return cell ? cell->Transform.Get() : nullptr;
}

Transform* FormSelectRuzozViewModel::GetZergUnitTransform(int32_t index) const {
    // The index counts the tiles in their shown order, and a missing one gives null here too.
    const Ref<Unit> unit = ItemAt(RuzozUnitsScrollDataProperty, index);
    return unit ? unit->Transform.Get() : nullptr;
}

} // namespace orvanta
