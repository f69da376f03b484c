/*
 * Runs the plain bar from its hidden start to a picked card. UpdateWidgets hands the records to
 * the scroll; when the scroll reports that it is populated, padding, lock and mask are set and a
 * delayed reveal begins, which freezes the perk grid and makes the bar opaque. The
 * _showDeployScroll slot holds that one reveal, and a refill or OnDisable cancels it. The
 * remaining code turns items into records, merging zergs into one slot in container mode, and
 * turns clicks and keys into a selection.
 */
#include "ui/deploy/UIFormDeployUnits.h"

#include "config/texts/DialogStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/layout/GridLayoutGroup.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/layout/LayoutElement.h"
#include "features/deploy/DeployItemData.h"
#include "features/deploy/DeploySettingsHelper.h"
#include "features/deploy/ZergDeployHelper.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/deploy/UIDeployUnitWidget.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/motion/UISmoothTextCounter.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupWidget.h"

namespace orvanta {

// Statics of one source file are initialised in the order they are written, so the base form is
// registered before the form derived from it.
static const Registered<UIFormDeployBase> registeredBase;
static const Registered<UIFormDeployUnits> registered;

void UIFormDeployUnits::OnCreate() {
    UIFormDeployBase::OnCreate();
    RootGroup->SetAlpha(0); // The bar stays unseen until its layout has settled.
}

void UIFormDeployUnits::OnEnable() {
    UIFormDeployBase::OnEnable();
    // Subscribed before the refill below, so that the event which starts the reveal cannot be
    // missed.
    UnitsScroll->ScrollPopulated.Add(this, &UIFormDeployUnits::OnScrollPopulated);
    // OnDisable cancels a reveal in progress, which leaves the bar unseen. Filling it again leads
    // to a new reveal; a bar already visible needs none.
    if (!IsVisible() && !_showDeployScroll.IsRunning()) UpdateWidgets(ScrollUpdateMode::Both);
}

void UIFormDeployUnits::OnDisable() {
    UIFormDeployBase::OnDisable();
    if (UnitsScroll) UnitsScroll->ScrollPopulated.Remove(this, &UIFormDeployUnits::OnScrollPopulated);
    _showDeployScroll.Cancel();
}

void UIFormDeployUnits::OnLateFrame() {
    // The stored size starts at 0, so the first real size counts as a change. Each change refills
    // the scroll and cancels a waiting reveal, so a bar not yet shown stays hidden while its size
    // keeps changing.
    if (UnitsScroll->Initialized() && UnitsScroll->scrollSize() != _lastScrollSize) {
        _lastScrollSize = UnitsScroll->scrollSize();
        UnitsScroll->Clear();
        UpdateWidgets(ScrollUpdateMode::Both);
    }
    UIFormDeployBase::OnLateFrame();
}

void UIFormDeployUnits::ResetForm() {
    for (const Handle<UIDeployUnitWidget>& widget : _perksList) widget->Clear();
    UIFormDeployBase::ResetForm();
}

// All groups go off first, so two modes never have theirs on together. None and Units stop there
// and leave the alignment and padding of the last perk mode in place.
void UIFormDeployUnits::ControlFormMode(Mode mode) {
    DisableAllLogicalGroups();
    if (mode != Mode::Perks && mode != Mode::UnitsAndPerks) return;
    const bool onlyPerks = mode == Mode::Perks;
    EnableLogicalGroup(onlyPerks ? PerksGroupId : UnitsAndPerksGroupId);
    PerksOuterLayout->SetChildAlignment(onlyPerks ? TextAnchor::UpperLeft : TextAnchor::UpperRight);
    PerksOuterLayout->SetPadding(onlyPerks ? PerksPaddings : UnitsAndPerksPaddings);
}

// Larva equal to the cost is enough: 3 in stock pay for a cell that needs 3. Without a helper the
// stock is unknown, so the item passes and an error is logged.
bool UIFormDeployUnits::AllowedZergByCustomFilter(const DeployItemData& item) const {
    if (ZergDeployHelper)
        return item.Count != 0 && ZergDeployHelper->ResourceHave() >= ZergDeployHelper->ResourceRequired(item.CellId);
    zoLog::Error(this, "ZergUnitEnoughLarvaForDeploy -> ZergDeployHelper == null !!!");
    return true;
}

// In container mode zergs are skipped in the loop, because AddZergsHolder has already put them
// into a single slot; otherwise each zerg gets a record like any other unit.
void UIFormDeployUnits::RefreshUnitsDataList() {
    _unitsInfo.clear();
    const bool hasHolder = Holder::DeploySettingsHelper->IsRuzozContainerMode();
    if (hasHolder) AddZergsHolder();
    for (const Ref<DeployItemData>& item : Units())
        if (!hasHolder || item->UnitType() != UnitsTypes::ZergUnits) AddUnitRecord(*item, SelectedData().get());
}

// Each zerg record points to the list of all zergs, as the slot does, so the whole choice can be
// reached from whichever of them the bar shows. Without zergs no slot is added.
void UIFormDeployUnits::AddZergsHolder() {
    _zergs = std::make_shared<DeployUnitsInfo::List>();
    for (const Ref<DeployItemData>& item : Units()) {
        if (item->UnitType() != UnitsTypes::ZergUnits) continue;
        _zergs->push_back(GetRefreshedDeployUnitsInfoData(item->ClassId(), item->Count, item->CellId));
        _zergs->back()->ZergUnitsInfo = _zergs;
    }
    if (_zergs->empty()) return;
    // The holder stands for no single class, hence the class -1, and its count is the number of
    // zerg records, not of units to deploy.
    auto slot = New<DeployUnitsInfo>(-1, int32_t(_zergs->size()), /*level=*/0);
    slot->UnitType = UnitsTypes::ZergUnits;
    slot->ZergUnitsInfo = _zergs;
    // With just one zerg available there is nothing to choose, so its own record takes the slot.
    // Of three zergs with two available, or none, the holder stays with a count of 3. The search
    // relies on the count and the predicate judging availability alike.
    if (slot->NumberOfAvailableRuzoz() == 1)
        slot = *std::ranges::find_if(*_zergs, [](const auto& zerg) { return zerg->IsZergAvailableForDeploy(); });
    _unitsInfo.push_back(slot);
}

// Shows the records already in _unitsInfo and does not call RefreshUnitsDataList, so changed items
// need that first. Sorting precedes the refill, as the scroll takes the list in its current order.
// The reveal is cancelled so that a half-filled bar does not appear.
void UIFormDeployUnits::UpdateWidgets(ScrollUpdateMode) {
    RefreshEnergyCounter();
    RefreshPerksItemWidgets();
    SortUnitsHeroesFirst();
    _showDeployScroll.Cancel();
    UnitsScroll->Refresh({_unitsInfo.begin(), _unitsInfo.end()});
}

// Content that fits is locked in place and gets neither frames nor a mask; only longer content
// scrolls. The bar may be revealed from here on, since its records are now on cards.
void UIFormDeployUnits::OnScrollPopulated(UIScrollList& scroll) {
    SetShown(AllPerksGridLayout, HasPerkItems());
    const bool scrolls = !scroll.ContentSizeLessThenScrollSize();
    ScrollAndPerksGroup->SetPadding(scrolls ? WithFramesPadding : NoFramesPadding);
    if (scrolls)
        scroll.Unlock();
    else
        scroll.Lock();
    SetShown(ScrollFrames, scrolls);
    SwitchScrollMask(&scroll, scrolls);
    ShowHideDeployScrollWithDelay(/*skipOnlyOneFrame=*/false);
}

// Both conditions must hold, so the debug tool can turn the mask off but cannot force it on for
// content that fits.
void UIFormDeployUnits::SwitchScrollMask(UIScrollList*, bool active) {
    ScrollMask->SetEnabled(active && _scrollMaskSwitchedFormDebugTool);
}

void UIFormDeployUnits::AfterFormOpened() {
    UIFormDeployBase::AfterFormOpened();
    if (FormMode() == Mode::Perks) ShowHideOneFrameSkip(); // No scroll of units will do it.
}

void UIFormDeployUnits::ShowHideOneFrameSkip() {
    Layout::RebuildNow(AllPerksGridLayout->Rectangle());
    ShowHideDeployScrollWithDelay(/*skipOnlyOneFrame=*/true);
}

// Despite its name it never hides the bar: a visible bar gets no new reveal. The destroy token
// ties the wait to the life of the object, which matters because nobody awaits the task.
void UIFormDeployUnits::ShowHideDeployScrollWithDelay(bool skipOnlyOneFrame) {
    _showDeployScroll.Cancel();
    if (!IsVisible())
        ShowDeployScroll(skipOnlyOneFrame, _showDeployScroll.Restart({GetSceneObject().DestroyToken()})).Forget();
}

// The frame of waiting gives the layout a pass before the perk grid is measured and frozen. Alpha
// changes last, so the cards are not seen moving.
Task<> UIFormDeployUnits::ShowDeployScroll(bool skipOnlyOneFrame, CancellationToken token) {
    co_await Frame::Next(token);
    SwitchOffPerksLayouts();
    // Real time keeps this wait the same when game time is paused or sped up.
    if (!skipOnlyOneFrame) co_await Frame::Delay(DEPLOY_SHOW_DELAY, TimeKind::Real, token);
    RootGroup->SetAlpha(1);
    _showDeployScroll.End(token);
}

void UIFormDeployUnits::HideUnitsPerks() {
    UIFormDeployBase::HideUnitsPerks();
    SetShown(AllPerksGridLayout, false);
    DisableAllLogicalGroups();
}

// The former record is reset first, so picking the same card again still ends as Selected. Units
// are searched by class and cell, then perks by class. A miss is an error unless the card holds
// several zergs; after an error no record is left selected.
void UIFormDeployUnits::OnDeployUnitWidgetSelected(UIDeployUnitWidget& widget) {
    if (const auto before = std::exchange(SelectedDeployUnitsInfo, nullptr)) before->State = DeployWidgetState::Normal;
    const Ref<DeployItemData> unit = FindDeployItem(Units(), widget.UnitClass, widget.CellId);
    SetSelectedData(unit ? unit : FindDeployItem(Perks(), widget.UnitClass));
    const Ref<DeployUnitsInfo> record = widget.DeployUnitInfo;
    if (!SelectedData() && !(record && record->IsZegsHolder()))
        return zoLog::Error(this, "OnDeployUnitWidgetSelected -> SelectedData not found");
    if (!record) return;
    // Listeners run before the new record is stored and marked, so they should read the card they
    // are given and not SelectedDeployUnitsInfo.
    InvokeUIAction(SelectedItemChangedEvent, &widget);
    SelectedDeployUnitsInfo = record;
    record->State = DeployWidgetState::Selected;
}

void UIFormDeployUnits::DeployUnitWidgetChangeButtonClicked(Component* sender) {
    const auto* widget = FormUtility::FindParentObject<UIDeployUnitWidget>(sender);
    if (widget && widget->UnitType == UnitsTypes::ZergUnits) return ChangeZergItemClicked(sender);
    ChangeHeroSkinItemClicked(sender);
}

// The popup for hero skins guards this too: while it is shown, a second click does nothing. The
// dialog is requested before the card is selected.
void UIFormDeployUnits::ChangeZergItemClicked(Component* sender) {
    auto* widget = FormUtility::FindParentObject<UIDeployUnitWidget>(sender);
    if (!widget || !ChooseHeroSkinPopup || ChooseHeroSkinPopup->IsShown()) return;
    InvokeUIAction(ShowChooseZergDialogEvent, widget);
    TrySelectWidget(*widget);
}

// With Alt held the position means a perk card, counted in grid order and not in that of Perks().
// Both bounds matter: with 3 perks and a pool of 5, position 3 is a spare card and gives null.
UIDeployUnitWidget* UIFormDeployUnits::WidgetOfKey(int32_t position) {
    if (!Input::Key(KeyCode::LeftAlt) && !Input::Key(KeyCode::RightAlt)) return ScrollToUnit(position);
    return position < std::ssize(Perks()) && position < std::ssize(_perksList) ? _perksList[position].Get() : nullptr;
}

std::string UIFormDeployUnits::EnergyText(int32_t energy) const {
    return FormatOrAsIs(GlobalConstants::DialogStrings::EnergyCount.Text(), energy);
}

void UIFormDeployUnits::SetLarvaActive(bool active) {
    _larvaCounterIsActive = active;
    SetShown(LarvaCounter, active);
}

// An amount that arrives while the counter is off is dropped, not kept, so switch it on before
// sending the value it should show.
void UIFormDeployUnits::UpdateLarva(int32_t larva) {
    if (_larvaCounterIsActive) UIFormDeployBase::UpdateLarva(larva);
}

} // namespace orvanta
