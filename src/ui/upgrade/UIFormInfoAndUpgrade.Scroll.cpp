// This file fills the list under a card: what the object holds, makes or unlocks.

#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "config/ClassIds.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/draw/Camera.h"
#include "engine/ui/layout/Layout.h"
#include "features/army/AllUnits.h"
#include "features/army/UnitDetails.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/army/ShipInfoWidget.h"
#include "ui/army/UIAvailableTechnologyWidget.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/pass/UIPopupPassItemInfoTextWidget.h"
#include "ui/profile/BarrierPerksScrollViewModel.h"
#include "ui/scroll/UIScrollList.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/UIPopupWidget.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using cards::Holds;
using Form = UIFormInfoAndUpgrade;
using Scroll = Info::InfoScroll;

template <class List> static ScrollItems ItemsOf(const List& list) {
    return {list.begin(), list.end()};
}

void UIFormInfoAndUpgrade::RefreshScrollItems() {
    if (Setup) UpdateScroll();
}

// Everything is first put back to the hidden state, then ScrollType picks what to fill. Both lists
// start switched off because FillScroll returns early on an empty list and relies on it being
// hidden already. Setup must be present; RefreshScrollItems checks that.
void UIFormInfoAndUpgrade::UpdateScroll() {
    if (unitUpgradingMode()) return;
    HideLoadingScrollMessage();
    SetShown(AvailableTechnologyScroll, false);
    SetShown(LabUnitsAndPerksScroll, false);
    // Stays off until UnlockIfLong finds a list that is longer than its view.
    DisableLogicalGroup(ScrollsUnlockActiveGroupId);
    if (Setup->ScrollType == Scroll::None) return DisableLogicalGroup(AvailableTechnologyGroupID);
    EnableLogicalGroup(AvailableTechnologyGroupID);
    ScrollLabelText->SetText(Setup->GetScrollLabelText());

    switch (Setup->ScrollType) {
    // None has already returned above; the case is here so that the switch names each type.
    case Scroll::None:
        return;
    case Scroll::Perks:
        return UpdateLabUnitsPerksScroll(CreatePerksUnitDetailsScrollData(/*allItemsInUpgradeMode=*/false));
    case Scroll::AuroraPerks:
        return UpdateLabUnitsPerksScroll(CreateAuroraScrollData());
    case Scroll::LabUnits:
        return UpdateLabUnitsPerksScroll(CreateLabUnitsScrollData());
    case Scroll::DronesLaboratory:
        return UpdateLabUnitsPerksScroll(CreateDronesLaboratoryScrollData());
    case Scroll::UnitsAndTechnologies:
        return UpdateAvailableTechnologyScroll();
    case Scroll::ShipInfo:
        // The ship shows its perks in its own widget and then falls through, because it has a list
        // of skins too. It passes true so that an upgrade card also lists the perks that are not
        // new.
        ShipInfo->RefreshPerksInfo(ItemsOf(CreatePerksUnitDetailsScrollData(/*allItemsInUpgradeMode=*/true)));
        [[fallthrough]];
    case Scroll::HeroSkins:
        return RefreshHeroSkinsScroll();
    case Scroll::BarrierPerks:
        return UpdateBarrierPerksScroll();
    }
}

// ---- Units and perks

// An info card lists everything, an upgrade card what its level brings.
UIFormInfoAndUpgrade::Units UIFormInfoAndUpgrade::ListUnits(std::string_view type,
                                                            const std::vector<std::string>& available,
                                                            bool (*belongs)(const UnitDetails&),
                                                            bool allItemsInUpgradeMode) const {
    // At the last level there is no UpgradeTo, and the classes of the current level are used in
    // its place.
    const Dictionary *current = CurrentObjectData.get(), *next = cards::ItemAt(current, "UpgradeTo");
    const std::vector<std::string> buildableNext =
        DictionaryUtils::GetListOrEmpty(next ? next : current, "CanBuildClasses");
    Units units;
    for (const Ref<UnitDetails>& unit : AllUnits::GetAllUnitsByType(type)) {
        if (!belongs(*unit)) continue;
        const std::string classId = std::to_string(unit->ClassId);
        const bool isAvailable = Holds(available, classId);
        // Written before the filter below, so a unit that is left out also loses a mark from an
        // earlier card. The marks go onto the unit behind the Ref, not onto a copy.
        unit->IsNew = !isAvailable && !_shown.Info && Holds(buildableNext, classId);
        // Say this level allows class 5 and the next allows 5 and 6. An upgrade card lists only 6,
        // marked as new; with allItemsInUpgradeMode it lists 5 too, and also units that neither
        // level allows. An info card lists all that belong, and marks none as new.
        if (!_shown.Info && !unit->IsNew && !allItemsInUpgradeMode) continue;
        unit->Available = isAvailable;
        units.push_back(unit);
    }
    return units;
}

UIFormInfoAndUpgrade::Units UIFormInfoAndUpgrade::CreatePerksUnitDetailsScrollData(bool allItemsInUpgradeMode) const {
    const auto any = [](const UnitDetails&) { return true; };
    Units perks = ListUnits("perks", AvailablePerksOrLabUnits, any, allItemsInUpgradeMode);
    // A perk can be checked only at home and outside a watched profile; elsewhere the saved choice
    // is not even read. The default of 1 makes a perk without a saved choice count as checked.
    for (const Ref<UnitDetails>& perk : perks)
        perk->Checked = !_shown.IsWatchingProfile && cards::IsAtHome() &&
                        _playerPrefsManager->GetInt(Format("use_in_battle_{0}", perk->ClassId), 1) == 1;
    return perks;
}

UIFormInfoAndUpgrade::Units UIFormInfoAndUpgrade::CreateAuroraScrollData() const {
    // A perk with an unlocker code of 1 or more is left out, even if it is among the available
    // ones.
    return ListUnits("perks", AvailablePerksOrLabUnits,
                     [](const UnitDetails& perk) { return perk.AuroraPerk && perk.UnlockerCode < 1; });
}

UIFormInfoAndUpgrade::Units UIFormInfoAndUpgrade::CreateLabUnitsScrollData() const {
    return ListUnits("units", AvailablePerksOrLabUnits,
                     [](const UnitDetails& unit) { return unit.LabUnit && unit.UnlockerCode < 1; });
}

UIFormInfoAndUpgrade::Units UIFormInfoAndUpgrade::CreateDronesLaboratoryScrollData() const {
    const auto isDrone = [](const UnitDetails& unit) { // The list lacks the last two.
        using Drones = GlobalConstants::HeroDronesClassIds;
        return Holds(Drones::IdsList, unit.ClassId) || unit.ClassId == Drones::Epsilon ||
               unit.ClassId == Drones::Micron;
    };
    const Dictionary* laboratory = CurrentObjectData.get();
    // Availability comes from the laboratory's own CanBuildClasses here, not from
    // AvailablePerksOrLabUnits as in the other lists. On an upgrade card this leaves just the
    // drones that the next level adds.
    Units drones = ListUnits("units", DictionaryUtils::GetListOrEmpty(laboratory, "CanBuildClasses"), isDrone);
    const std::string locked = L10N::GetLocalizedL10NInfo(DictionaryUtils::GetStringOrEmpty(laboratory, "LockedText"));
    // The localised text is a template that takes the factory level the drone needs. An available
    // drone gets an empty text, which also wipes one written for an earlier card.
    for (const Ref<UnitDetails>& drone : drones)
        drone->LockedText = drone->Available ? "" : FormatOrAsIs(locked, drone->RequiredFactoryLevel);
    return drones;
}

void UIFormInfoAndUpgrade::UpdateLabUnitsPerksScroll(const Units& units) {
    FillScroll(*LabUnitsAndPerksScroll, ItemsOf(units));
}

// ---- Technologies, and the perks of a barrier

void UIFormInfoAndUpgrade::ControlRemoveModeForAvailableTechnologyData() {
    // Runs before the list is filled, so that the items already carry the mode when they are
    // handed over. Items can be removed only at home.
    for (const auto& item : AvailableTechnologyData)
        item->RemoveMode = cards::IsAtHome() && Setup->RemoveAvailableTechnologyItemsMode;
}

void UIFormInfoAndUpgrade::UpdateAvailableTechnologyScroll() {
    ControlRemoveModeForAvailableTechnologyData();
    FillScroll(*AvailableTechnologyScroll, ItemsOf(AvailableTechnologyData));
}

void UIFormInfoAndUpgrade::UpdateBarrierPerksScroll() {
    // Made on the first call that has a selected object and reused afterwards, so a refresh does
    // not replace the view model.
    if (!BarrierPerksScrollViewModel && SelectedObject())
        BarrierPerksScrollViewModel = New<orvanta::BarrierPerksScrollViewModel>(
            SelectedObject()->ObjectId(), _shown.Info, InfoBorderDescriptionCenterText);
    SetShown(BarrierPerksHolder, true);
    BarrierPerksHolder->SetViewModel(BarrierPerksScrollViewModel);
}

// ---- Filling a list

// The buttons beside the list decide how wide it is.
static void LayOutRow(const UIScrollList& scroll) {
    // The row is two levels above the list. It is rebuilt at once, because the list is filled or
    // measured right after this and needs its final width.
    if (RectTransform* row = RectTransform::Of(scroll.GetTransform().Parent()->Parent())) Layout::RebuildNow(*row);
}

void UIFormInfoAndUpgrade::ShowLoadingScrollMessage() {
    SetShown(LoadingText, true);
}

void UIFormInfoAndUpgrade::HideLoadingScrollMessage() {
    SetShown(LoadingText, false);
}

// Starts a fill that ends in ScrollPopulated. Until then the loading message stays on. An empty
// list returns before anything is switched on, so no message is left waiting for an event.
void UIFormInfoAndUpgrade::FillScroll(UIScrollList& scroll, ScrollItems items) {
    if (items.empty()) return;
    ShowLoadingScrollMessage();
    scroll.GetSceneObject().SetActive(true);
    // Removing first keeps a single subscription. If the list is filled again before the earlier
    // fill has reported, a plain Add would make the handler run twice.
    scroll.ScrollPopulated.Remove(this, &Form::ScrollPopulated);
    scroll.ScrollPopulated.Add(this, &Form::ScrollPopulated);
    scroll.Clear();
    // The list is switched on and emptied by now, so the row is laid out with it in place, before
    // the new items arrive.
    LayOutRow(scroll);
    scroll.Refresh(std::move(items));
}

void UIFormInfoAndUpgrade::ScrollPopulated(UIScrollList& scroll) {
    // The handler serves one fill and then unsubscribes; FillScroll adds it again. The length is
    // judged here because the items are in place only now.
    scroll.ScrollPopulated.Remove(this, &Form::ScrollPopulated);
    HideLoadingScrollMessage();
    UnlockIfLong(scroll);
}

void UIFormInfoAndUpgrade::UnlockIfLong(UIScrollList& scroll) {
    // When the content fits, the list is locked and the group is left alone; UpdateScroll has
    // already switched that group off.
    if (scroll.ContentSizeLessThenScrollSize()) return scroll.Lock();
    scroll.Unlock();
    EnableLogicalGroup(ScrollsUnlockActiveGroupId);
}

void UIFormInfoAndUpgrade::SwitchOnOffCancelYesButtonsGroup(bool active) {
    SetShown(CancelYesButtonsGroup, active);
    // Showing the buttons changes the width of the list, and a list that fitted before may now be
    // too long. So the row is laid out first and the list measured again. A hidden list needs
    // neither.
    if (!active || !AvailableTechnologyScroll->GetSceneObject().ActiveSelf()) return;
    LayOutRow(*AvailableTechnologyScroll);
    UnlockIfLong(*AvailableTechnologyScroll);
}

void UIFormInfoAndUpgrade::ResetItemsToRemoveAndOffCancelYesButtonsGroup() {
    // The counts go to zero before the refresh, so the list is filled from items with nothing
    // marked for removal.
    for (const auto& item : AvailableTechnologyData) item->SetItemsToRemoveCount(0);
    RefreshScrollItems();
    SwitchOnOffCancelYesButtonsGroup(/*active=*/false);
}

// ---- Taps on its items

static int32_t GetItemInfoClickedCode(const Component* pressed) {
    // The pressed component may lie deep inside an item, so its parents are searched, first for a
    // unit and then for a technology. An item without data gives 0, which ItemInfoClicked does not
    // pass on.
    if (const auto* unit = FormUtility::FindParentObject<UIUnitOrderItemWidgetNormal>(pressed))
        return unit->Data() ? unit->Data()->Code : 0;
    const auto* item = FormUtility::FindParentObject<UIAvailableTechnologyWidget>(pressed);
    return item && item->Data() ? item->Data()->code : 0;
}

void UIFormInfoAndUpgrade::ItemInfoClicked(const Value& sender) {
    const int32_t code = GetItemInfoClickedCode(sender.AsObject<Component>());
    if (code > 0) Tell(OnScrollItemEvent, code);
}

void UIFormInfoAndUpgrade::SelectShipPerkItem(int32_t classId) {
    // Selecting from code takes the same path as a tap, so listeners get the same event. A class
    // without an item does nothing.
    if (UIUnitOrderItemWidgetNormal* item = ShipInfo->GetItem(classId)) OnShipPerkItemClicked(Ref(item));
}

void UIFormInfoAndUpgrade::OnShipPerkItemClicked(const Value& sender) {
    if (auto* item = FormUtility::FindParentObject<UIUnitOrderItemWidgetNormal>(sender.AsObject<Component>()))
        Tell(OnShipInfoPerkItemClickedEvent, Ref(item));
}

void UIFormInfoAndUpgrade::OnBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel) {
    Tell(BarrierPerkItemWidgetClickedEvent, viewModel.Model.Code);
}

void UIFormInfoAndUpgrade::OnInfoBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel) {
    Tell(BarrierPerkInfoClickedEvent, viewModel.Model.Code);
}

void UIFormInfoAndUpgrade::OnBuildingInfoButtonEventHandler(UIAvailableTechnologyWidget& item) {
    if (IsCommandCenter)
        ShowInfoBubble(item);
    else
        ItemInfoClicked(Ref(&item));
}

void UIFormInfoAndUpgrade::ShowInfoBubble(UIAvailableTechnologyWidget& item) {
    // Cancelling the earlier request keeps a bubble that is still waiting for its content from
    // opening after this one.
    showInfoBubbleCts.Cancel();
    showInfoBubbleCts = CancellationSource::Create();
    ShowInfoBubbleAsync(&item, showInfoBubbleCts.Token()).Forget();
}

// Near the right edge the bubble reaches to the left.
static float GetBuildingInfoBubblePivot(const UIAvailableTechnologyWidget& item) {
    const Vector3 position = item.GetTransform().Position();
    // The x runs from 0 at the left edge of the view to 1 at the right. An item at 0.7 gets a
    // pivot of 0.85; one at 0.4 gets the centred 0.5, and so does one at exactly 0.6.
    return StaticDependenciesHolder::UICamera->CameraComponent->WorldToViewport(position).x > 0.6f ? 0.85f : 0.5f;
}

Task<> UIFormInfoAndUpgrade::ShowInfoBubbleAsync(Handle<UIAvailableTechnologyWidget> item, CancellationToken token) {
    // Taken before the wait and held by a Ref, so the text is still there if the item widget is
    // given other data meanwhile.
    const Ref<AvailableTechnologyItem> data = item->Data();
    // A tap while the bubble is shown closes it, whichever item was tapped; a second tap is needed
    // to open another.
    if (InfoPopup->IsShown() || !data) co_return InfoPopup->Hide();
    SetShown(InfoPopup, false);
    const auto content = co_await InfoPopup->GetInvariantContentObject<UIPopupPassItemInfoTextWidget>(token);
    // During the wait the item may have been destroyed or a newer tap may have cancelled this one,
    // so all three are tested before the item is used.
    if (!content || !item || token.IsCancelled()) co_return;
    // An item without a description of its own is described by the localised text for its class
    // id.
    content->Refresh(data->Description.empty() ? L10N::GetLocalizedL10NInfo(std::to_string(data->class_id))
                                               : data->Description);
    InfoPopup->Show(UIPopupWidget::ArrowPosition::bottom, item->InfoButton->Rectangle(),
                    GetBuildingInfoBubblePivot(*item), [](UIUniversalPopupWidget* popup) {
                        popup->RemoveContent<UIPopupPassItemInfoTextWidget>(/*destroy=*/true, nullptr);
                    });
}

void UIFormInfoAndUpgrade::HideInfoPopupInstantly() {
    if (InfoPopup) InfoPopup->HideInstantly();
}

} // namespace orvanta
