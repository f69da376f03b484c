/*
 * Runs a deploy bar that holds one scroll list for units and one for perks and shows at most one
 * of them at a time. Two display modes decide what is seen, and a change of either picks the bar's
 * selection again from a map that remembers an item for each kind. The Refresh...DataList methods
 * rebuild the records, and UpdateWidgets hands them to the scrolls. The scrolls answer through
 * OnScrollPopulated, which fits padding, lock, frames and mask to the content. OnLateFrame watches
 * the scroll sizes and refills both lists when something else has resized them.
 */
#include "ui/deploy/UIFormDeployUnitsSwitchable.h"

#include "config/ClassIds.h"
#include "core/collections/IScrollItemData.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "features/skins/SkinsHelper.h"
#include "localisation/TextHelper.h"
#include "tools/deploy/DeployTool.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIManagedScrollRect.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

using Bar = UIFormDeployUnitsSwitchable;

static const Registered<UIFormDeployUnitsSwitchable> registered;

void UIFormDeployUnitsSwitchable::OnCreate() {
    UIFormDeployBase::OnCreate();
    // As long as the display mode is None, this hides both groups; ControlFormMode picks the first
    // mode later.
    SwitchScrollGroups();
}

void UIFormDeployUnitsSwitchable::OnEnable() {
    UIFormDeployBase::OnEnable();
    // The handlers are attached before the refresh below, so that a ScrollPopulated raised by it
    // is heard.
    ListenToScrolls(true);
    if (IsVisible()) UpdateWidgets(ScrollUpdateMode::Both);
}

void UIFormDeployUnitsSwitchable::OnDisable() {
    UIFormDeployBase::OnDisable();
    ListenToScrolls(false);
}

// One lambda serves both directions, so whatever is added on enabling is also removed on
// disabling. ControlOnSelectedEvent belongs to the widget class and not to one widget, so a
// handler left behind would still be called for a disabled bar.
void UIFormDeployUnitsSwitchable::ListenToScrolls(bool listen) {
    const auto link = [&](auto& event, auto handler) {
        if (listen)
            event.Add(this, handler);
        else
            event.Remove(this, handler);
    };
    link(UIDeployUnitWidget::ControlOnSelectedEvent, &Bar::ControlOnSelected);
    for (const Handle<UIScrollList>& scroll : {UnitsScroll, PerksScroll}) {
        if (!scroll) continue;
        link(scroll->ScrollPopulated, &Bar::OnScrollPopulated);
        link(scroll->ScrollMoved, &Bar::OnScrollMoved);
    }
}

// While the mode is None this gives the units' scroll, so callers get a list even before a mode is
// chosen.
UIScrollList* UIFormDeployUnitsSwitchable::GetScroll() const {
    return ShowsPerks() ? PerksScroll.Get() : UnitsScroll.Get();
}

void UIFormDeployUnitsSwitchable::OnLateFrame() {
    // The flag is taken on every late frame, whether or not a size has changed, so it excuses one
    // frame at most.
    const bool isOwnChange = std::exchange(_ignoreOneFrameResetScrollOnSizeChanged, false);
    const float units = UnitsScroll->scrollSize(), perks = PerksScroll->scrollSize();
    // Both changes are added up, so either list alone can trigger a refill. From the initial 0 and
    // 0, sizes of 600 and 600 give 1200, which counts as a change; differences up to 0.01 are
    // ignored.
    const bool hasChanged = std::abs(units - _lastUnitsScrollSize) + std::abs(perks - _lastPerksScrollSize) > 0.01f;
    // Until the shown scroll is initialized the new sizes are not stored, so the change stays
    // pending for a later frame.
    if (GetScroll()->Initialized() && hasChanged) {
        // The sizes are stored for the bar's own change too, or the next frame would take it for
        // an outside one.
        _lastUnitsScrollSize = units;
        _lastPerksScrollSize = perks;
        if (!isOwnChange) {
            UnitsScroll->Clear();
            PerksScroll->Clear();
            UpdateWidgets(ScrollUpdateMode::Both);
        }
    }
    UIFormDeployBase::OnLateFrame();
}

void UIFormDeployUnitsSwitchable::ResetForm() {
    ClearWidgets(*PerksScroll);
    UIFormDeployBase::ResetForm();
}

// It searches with find, so asking for a kind that was never chosen gives null and adds no entry
// to the map.
Ref<DeployItemData> UIFormDeployUnitsSwitchable::Remembered(UnitsTypes kind) const {
    const auto found = _selectedDataSwitchable.find(kind);
    return found == _selectedDataSwitchable.end() ? nullptr : found->second;
}

void UIFormDeployUnitsSwitchable::OnSelectedItemDataChangedHandler(const Ref<DeployItemData>& item) {
    // A null item leaves the map alone, so clearing the bar's selection does not make a kind
    // forget its choice.
    if (!item) return;
    // The squad's units have no record in the configuration, and so no kind; their card stands among the units.
    _selectedDataSwitchable[item->UnitType() == UnitsTypes::None ? UnitsTypes::Units : item->UnitType()] = item;
}

// Class and cell must both match. If the remembered item has class 7 in cell 2, a card of class 7
// in cell 3 is still Normal.
DeployWidgetState UIFormDeployUnitsSwitchable::GetDataItemState(int32_t classId, int32_t cellId,
                                                                UnitsTypes type) const {
    const Ref<DeployItemData> item = Remembered(type);
    return item && item->ClassId() == classId && item->CellId == cellId ? DeployWidgetState::Selected
                                                                        : DeployWidgetState::Normal;
}

// Takes the remembered item of the shown kind as the bar's selection, then looks for its record in
// the list that is shown. With units shown but their type still None, the present selection is
// kept.
void UIFormDeployUnitsSwitchable::ControlSelectedItemData() {
    if (!ShowsUnits())
        _selectedData = Remembered(UnitsTypes::Perks);
    else if (_unitsTypesDisplayMode != UnitsTypesDisplayModes::None)
        _selectedData = Remembered(ShowsNormalUnits() ? UnitsTypes::Units : UnitsTypes::ZergUnits);
    // Cleared before the search, so that an item without a record does not leave the record of the
    // previous kind selected.
    SelectedDeployUnitsInfo = nullptr;
    if (!_selectedData) return;
    for (const Ref<DeployUnitsInfo>& record : ShowsUnits() ? _unitsInfo : _perksInfo)
        if (record->ClassId == _selectedData->ClassId() && record->CellId == _selectedData->CellId)
            SelectedDeployUnitsInfo = record;
}

// Sets both groups on each call, so a change of mode needs no knowledge of the former one.
void UIFormDeployUnitsSwitchable::SwitchScrollGroups() {
    UnitsScrollGroup->SetAlpha(ShowsUnits() ? 1 : 0);
    UnitsScrollGroup->SetUsable(ShowsUnits());
    PerksScrollGroup->SetAlpha(ShowsPerks() ? 1 : 0);
    PerksScrollGroup->SetUsable(ShowsPerks());
}

void UIFormDeployUnitsSwitchable::SetUnitsPerksDisplayMode(UnitsPerksDisplayModes mode) {
    // The exchange stores the new mode before the calls below, which read it, and returns early
    // when nothing changes. The event comes last, so listeners find the selection already
    // switched.
    if (std::exchange(_unitsPerksDisplayMode, mode) == mode) return;
    SwitchScrollGroups();
    ControlSelectedItemData();
    InvokeUIAction(OnDisplayModeChangedEvent);
}

void UIFormDeployUnitsSwitchable::SetUnitsTypesDisplayMode(UnitsTypesDisplayModes mode) {
    if (std::exchange(_unitsTypesDisplayMode, mode) == mode) return;
    if (mode == UnitsTypesDisplayModes::None) {
        DisableAllLogicalGroups();
    } else {
        // The group of the other kind is switched off before the shown kind's group is switched
        // on.
        DisableLogicalGroup(ShowsNormalUnits() ? "ZergUnits" : "NormalUnits");
        EnableLogicalGroup(ShowsNormalUnits() ? "NormalUnits" : "ZergUnits");
    }
    ControlSelectedItemData();
    FormUtility::SetImageFromAtlas(UnitsTypeIcon.Get(),
                                   ShowsNormalUnits() ? unitsTypeScrollIconId : zergUnitsTypeScrollIconId);
    SetShown(UnitsArrow, ShowsNormalUnits());
    SetShown(ZergUnitsArrow, !ShowsNormalUnits());
    // Only the units' scroll is refilled, as the perk records do not depend on this mode.
    UpdateWidgets(ScrollUpdateMode::Units);
    InvokeUIAction(OnUnitsButtonModeChangedEvent);
}

// From the perks, the first press only brings back the units, in the type they had before. A press
// while units are shown changes between normal units and zergs, provided that the other type has
// items.
void UIFormDeployUnitsSwitchable::OnUnitsButtonClickedHandler() {
    if (!ShowsUnits()) return SetUnitsPerksDisplayMode(UnitsPerksDisplayModes::UnitsItems);
    if (_unitsTypesDisplayMode == UnitsTypesDisplayModes::ZergUnits && HasNormalUnitItems())
        return SetUnitsTypesDisplayMode(UnitsTypesDisplayModes::NormalUnits);
    if (ShowsNormalUnits() && HasZergUnitItems()) SetUnitsTypesDisplayMode(UnitsTypesDisplayModes::ZergUnits);
}

void UIFormDeployUnitsSwitchable::OnPerksButtonClickedHandler() {
    if (HasPerkItems()) SetUnitsPerksDisplayMode(UnitsPerksDisplayModes::PerksItems);
}

// Mode::None changes nothing. With perks alone, their layout moves to the offset for a bar without
// units, and the type of units is left as it was.
void UIFormDeployUnitsSwitchable::ControlFormMode(Mode mode) {
    if (mode == Mode::None) return;
    if (mode == Mode::Perks) {
        DisableLogicalGroup("UnitsAndPerks");
        EnableLogicalGroup("Perks");
        SetUnitsPerksDisplayMode(UnitsPerksDisplayModes::PerksItems);
        return RectTransformExtensions::SetLeftOffset(*PerksOuterLayout, float(onlyPerksScrollLeftOffset));
    }
    EnableLogicalGroup(mode == Mode::Units ? "Units" : "UnitsAndPerks");
    if (mode == Mode::Units)
        DisableLogicalGroup("Perks");
    else
        EnableLogicalGroup("Perks");
    // Only an unset mode gets a default here, so calling this again keeps the list and the type
    // that the player has chosen.
    if (_unitsPerksDisplayMode == UnitsPerksDisplayModes::None)
        SetUnitsPerksDisplayMode(UnitsPerksDisplayModes::UnitsItems);
    if (_unitsTypesDisplayMode == UnitsTypesDisplayModes::None)
        SetUnitsTypesDisplayMode(UnitsTypesDisplayModes::NormalUnits);
    RectTransformExtensions::SetLeftOffset(*PerksOuterLayout, float(defaultUnitsPerksScrollLeftOffset));
}

// The form's mode has chosen units before the items were known, so a choice that has no items is made again here.
void UIFormDeployUnitsSwitchable::ControlUnitPerksItemsVisibilityByItemsCount() {
    if (!HasPerkItems()) DisableLogicalGroup("Perks");
    if (!HasUnitItems()) DisableLogicalGroup("Units");
    // Units are preferred when both exist, but a bar that already shows perks stays on them.
    if (!ShowsPerks() && (HasUnitItems() || HasPerkItems()))
        SetUnitsPerksDisplayMode(HasUnitItems() ? UnitsPerksDisplayModes::UnitsItems
                                                : UnitsPerksDisplayModes::PerksItems);
    // A bar on zergs stays there. Otherwise normal units win, and zergs are taken only if there
    // are no normal ones.
    if (_unitsTypesDisplayMode != UnitsTypesDisplayModes::ZergUnits && HasUnitItems())
        SetUnitsTypesDisplayMode(HasNormalUnitItems() ? UnitsTypesDisplayModes::NormalUnits
                                                      : UnitsTypesDisplayModes::ZergUnits);
    const bool hasBoth = HasUnitItems() && HasPerkItems();
    // A button works only where it has something to switch to. With normal units and zergs but no
    // perks, the units' button is active and the perks' button is not.
    UnitsButton->SetInteractable(hasBoth || (HasNormalUnitItems() && HasZergUnitItems()));
    PerksButton->SetInteractable(hasBoth);
}

void UIFormDeployUnitsSwitchable::RefreshUnitsDataList() {
    _unitsInfo.clear();
    // This reference keeps the item alive while the loop passes it on as a raw pointer. While
    // units are not shown, null is passed instead.
    const Ref<DeployItemData> selected = Remembered(ShowsNormalUnits() ? UnitsTypes::Units : UnitsTypes::ZergUnits);
    for (const Ref<DeployItemData>& item : Units()) AddUnitRecord(*item, ShowsUnits() ? selected.get() : nullptr);
}

void UIFormDeployUnitsSwitchable::RefreshPerksDataList() {
    _perksInfo.clear();
    for (const Ref<DeployItemData>& item : Perks()) {
        _perksInfo.push_back(GetRefreshedDeployUnitsInfoData(item->ClassId(), item->Count, item->CellId));
        // The list has just been rebuilt, so the selected record must be taken from it again;
        // otherwise the bar would go on holding the one from before.
        if (ShowsPerks() && item == _selectedData) SelectedDeployUnitsInfo = _perksInfo.back();
    }
}

void UIFormDeployUnitsSwitchable::RefreshPerksItemWidgets() {
    if (!HasPerkItems()) return;
    RefreshPerksDataList();
    // The cooldown values go into the records before the scroll receives them.
    for (const Ref<DeployUnitsInfo>& record : _perksInfo) ControlPerkCooldownValues(*record);
    PerksScroll->Refresh({_perksInfo.begin(), _perksInfo.end()});
}

void UIFormDeployUnitsSwitchable::UpdateWidgets(ScrollUpdateMode mode) {
    RefreshEnergyCounter();
    // This comes before the records are copied below, because the scroll gets them in the order
    // they have at that moment.
    SortUnitsHeroesFirst();
    RefreshPerksButtonIcon();
    if (mode != ScrollUpdateMode::Perks) {
        ScrollItems shown;
        // Keeps the records of the shown type. With normal units shown the right side is true, so
        // a zerg (true) is dropped and a normal unit (false) is kept; with zergs shown it is the
        // other way round.
        for (const Ref<DeployUnitsInfo>& record : _unitsInfo)
            if (record->IsZerg() != ShowsNormalUnits()) shown.push_back(record);
        UnitsScroll->Refresh(std::move(shown));
    }
    if (mode != ScrollUpdateMode::Units) PerksScroll->Refresh({_perksInfo.begin(), _perksInfo.end()});
}

void UIFormDeployUnitsSwitchable::RefreshPerksButtonIcon() {
    const int32_t skin = DeployTool::GetActiveShipSkinClassId();
    // A skin's class id is itself the name of the icon; without a skin the name is built from the
    // ship's class id.
    FormUtility::SetImageFromAtlas(ShipIcon.Get(),
                                   skin > 0 ? std::to_string(skin)
                                            : Format("ship_skins_{0}", GlobalConstants::ObjectsClassIds::Ship));
    SkinsHelper::CardRarityBorderSetup(
        ShipIconBorder.Get(), SkinsHelper::GetSkinCode(skin, /*returnFirstLevelIfZero=*/false, /*checkVisit=*/true));
}

// Content that fits gets the padding without frames and a locked scroll, with frames and mask off.
// Longer content gets the opposite.
void UIFormDeployUnitsSwitchable::OnScrollPopulated(UIScrollList& scroll) {
    const bool scrolls = !scroll.ContentSizeLessThenScrollSize();
    const Padding& edge = scrolls ? WithFramesPadding : NoFramesPadding;
    RectTransformExtensions::SetOffsets(scroll.Rectangle(), float(edge.Left), float(edge.Top), float(edge.Right),
                                        float(edge.Bottom));
    // The list jumps to its start on each filling until the player has dragged it; after that a
    // refill leaves the position alone. A scroll not yet in the map reads as not dragged.
    if (scrolls && !_scrollWasDragged[&scroll]) scroll.ScrollTo(0, /*smooth=*/false);
    if (scrolls)
        scroll.Unlock();
    else
        scroll.Lock();
    SetShown(&scroll == PerksScroll.Get() ? PerksScrollFrames : UnitsScrollFrames, scrolls);
    SwitchScrollMask(&scroll, scrolls);
    // The new offsets can change the scroll's size. Without this flag OnLateFrame would take that
    // for an outside resize, then clear and refill both lists.
    _ignoreOneFrameResetScrollOnSizeChanged = true;
}

void UIFormDeployUnitsSwitchable::OnScrollMoved(UIScrollList& scroll) {
    // Movement caused by code, such as ScrollTo, does not count as dragging. Nothing sets the
    // entry back to false.
    if (scroll.Dragging()) _scrollWasDragged[&scroll] = true;
}

void UIFormDeployUnitsSwitchable::SwitchScrollMask(UIScrollList* scroll, bool active) {
    // A null scroll stands for the one that is shown.
    const bool ofPerks = (scroll ? scroll : GetScroll()) == PerksScroll.Get();
    (ofPerks ? PerksScrollMask : UnitsScrollMask)->SetEnabled(active && _scrollMaskSwitchedFormDebugTool);
}

// Removes the highlight from another widget only if it is of the same type, so selecting a perk
// does not clear the selected unit.
void UIFormDeployUnitsSwitchable::ControlOnSelected(UIDeployUnitWidget& selected, UIDeployUnitWidget& other) {
    if (&other != &selected && other.UnitType == selected.UnitType && other.State() == DeployWidgetState::Selected)
        other.SetState(DeployWidgetState::Normal);
}

void UIFormDeployUnitsSwitchable::OnDeployUnitWidgetSelected(UIDeployUnitWidget& widget) {
    const bool isPerk = widget.UnitType == UnitsTypes::Perks;
    // A widget of the list that is not shown cannot change the selection.
    if ((ShowsUnits() && isPerk) || (ShowsPerks() && !isPerk)) return;
    // Only a record of the widget's own type goes back to Normal. One of another type keeps its
    // state, since each type has its own selection.
    if (SelectedDeployUnitsInfo && SelectedDeployUnitsInfo->UnitType == widget.UnitType)
        std::exchange(SelectedDeployUnitsInfo, nullptr)->State = DeployWidgetState::Normal;
    if (!ShowsUnits() && !ShowsPerks()) return;
    // A perk is found by its class alone, while a unit also needs its cell, as the same class may
    // stand in several cells.
    SetSelectedData(isPerk ? FindDeployItem(Perks(), widget.UnitClass)
                           : FindDeployItem(Units(), widget.UnitClass, widget.CellId));
    const Ref<DeployUnitsInfo> record = _selectedData ? widget.DeployUnitInfo : nullptr;
    // The event is raised before the new record is stored, so a listener still finds the former
    // SelectedDeployUnitsInfo, or null.
    if (record && record != SelectedDeployUnitsInfo) InvokeUIAction(SelectedItemChangedEvent, &widget);
    SelectedDeployUnitsInfo = record;
    if (record) record->State = DeployWidgetState::Selected;
}

// For perks the position is an index into _perksInfo, and one past the end gives null.
UIDeployUnitWidget* UIFormDeployUnitsSwitchable::WidgetOfKey(int32_t position) {
    if (ShowsUnits()) return ScrollToUnit(position);
    return ShowsPerks() && position < std::ssize(_perksInfo) ? WidgetOf(*PerksScroll, _perksInfo[position].get())
                                                             : nullptr;
}

void UIFormDeployUnitsSwitchable::Redraw(const Ref<DeployUnitsInfo>& record) {
    // The perks' scroll is asked first; a record that has no widget there goes to the base class.
    if (UIDeployUnitWidget* widget = WidgetOf(*PerksScroll, record.get())) return widget->RefreshBase(record);
    UIFormDeployBase::Redraw(record);
}

void UIFormDeployUnitsSwitchable::LockHeroPerkIfDied(int32_t heroClassId) {
    // A hero that is not among this bar's units is ignored.
    if (FindDeployItem(Units(), heroClassId)) UIFormDeployBase::LockHeroPerkIfDied(heroClassId);
}

std::string UIFormDeployUnitsSwitchable::EnergyText(int32_t energy) const {
    return TextHelper::ToDigitNumber(energy);
}

void UIFormDeployUnitsSwitchable::UpdateDeployedUnitsHousingSpaceInfo(int32_t left, int32_t total) {
    // With 12 left of 40 the counter reads "12/40".
    OnlineUnitsCounter->Counter->SetText(Format("{0}/{1}", left, total));
}

} // namespace orvanta
