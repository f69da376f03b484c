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

void Form::RefreshScrollItems() {
    if (!Setup || unitUpgradingMode()) return;
    SetShown(LoadingText, false);
    SetShown(AvailableTechnologyScroll, false);
    SetShown(LabUnitsAndPerksScroll, false);
    DisableLogicalGroup(ScrollsUnlockActiveGroupId);
    if (Setup->ScrollType == Scroll::None) return DisableLogicalGroup(AvailableTechnologyGroupID);
    EnableLogicalGroup(AvailableTechnologyGroupID);
    ScrollLabelText->SetText(Setup->GetScrollLabelText());

    switch (Setup->ScrollType) {
    case Scroll::UnitsAndTechnologies:
        for (const auto& item : AvailableTechnologyData)
            item->RemoveMode = cards::IsAtHome() && Setup->RemoveAvailableTechnologyItemsMode;
        return FillScroll(*AvailableTechnologyScroll, {AvailableTechnologyData.begin(), AvailableTechnologyData.end()});
    case Scroll::ShipInfo:
        ShipInfo->RefreshPerksInfo(CreateUnitDetailsScrollData(Scroll::ShipInfo));
        [[fallthrough]];
    case Scroll::HeroSkins:
        return RefreshHeroSkinsScroll();
    case Scroll::BarrierPerks:
        if (!BarrierPerksScrollViewModel && SelectedObject())
            BarrierPerksScrollViewModel = New<orvanta::BarrierPerksScrollViewModel>(
                SelectedObject()->ObjectId(), _shown.Info, InfoBorderDescriptionCenterText);
        SetShown(BarrierPerksHolder, true);
        return BarrierPerksHolder->SetViewModel(BarrierPerksScrollViewModel);
    default:
        return FillScroll(*LabUnitsAndPerksScroll, CreateUnitDetailsScrollData(Setup->ScrollType));
    }
}

static bool BelongsTo(Scroll list, const UnitDetails& unit) {
    switch (list) {
    case Scroll::AuroraPerks:
        return unit.AuroraPerk && unit.UnlockerCode < 1;
    case Scroll::LabUnits:
        return unit.LabUnit && unit.UnlockerCode < 1;
    case Scroll::DronesLaboratory:
        return Holds(GlobalConstants::HeroDronesClassIds::IdsList, unit.ClassId);
    default:
        return true;
    }
}

// An info card lists everything, an upgrade card what its level brings. The ship lists all its perks on both.
ScrollItems Form::CreateUnitDetailsScrollData(Scroll list) const {
    const bool isOfDrones = list == Scroll::DronesLaboratory,
               isOfShip = list == Scroll::Perks || list == Scroll::ShipInfo;
    const Dictionary *current = CurrentObjectData.get(), *next = cards::ItemAt(current, "UpgradeTo");
    const std::vector<std::string> buildableNext =
        DictionaryUtils::GetListOrEmpty(next ? next : current, "CanBuildClasses");
    const std::vector<std::string> owned =
        isOfDrones ? DictionaryUtils::GetListOrEmpty(current, "CanBuildClasses") : AvailablePerksOrLabUnits;
    ScrollItems items;
    for (const Ref<UnitDetails>& unit :
         AllUnits::GetAllUnitsByType(isOfShip || list == Scroll::AuroraPerks ? "perks" : "units")) {
        if (!BelongsTo(list, *unit)) continue;
        const std::string classId = std::to_string(unit->ClassId);
        const bool isAvailable = Holds(owned, classId);
        unit->IsNew = !isAvailable && !_shown.Info && Holds(buildableNext, classId);
        if (!_shown.Info && !unit->IsNew && list != Scroll::ShipInfo) continue;
        unit->Available = isAvailable;
        if (isOfShip)
            unit->Checked = !_shown.IsWatchingProfile && cards::IsAtHome() &&
                            _playerPrefsManager->GetInt("use_in_battle_" + classId, 1) == 1;
        if (isOfDrones)
            unit->LockedText =
                isAvailable
                    ? ""
                    : FormatOrAsIs(L10N::GetLocalizedL10NInfo(DictionaryUtils::GetStringOrEmpty(current, "LockedText")),
                                   unit->RequiredFactoryLevel);
        items.push_back(unit);
    }
    return items;
}

// The buttons beside the list decide how wide it is.
static void LayOutRow(const UIScrollList& scroll) {
    if (RectTransform* row = RectTransform::Of(scroll.GetTransform().Parent()->Parent())) Layout::RebuildNow(*row);
}

void Form::FillScroll(UIScrollList& scroll, ScrollItems items) {
    if (items.empty()) return;
    SetShown(LoadingText, true);
    scroll.GetSceneObject().SetActive(true);
    scroll.ScrollPopulated.Remove(this, &Form::ScrollPopulated);
    scroll.ScrollPopulated.Add(this, &Form::ScrollPopulated);
    scroll.Clear();
    LayOutRow(scroll);
    scroll.Refresh(std::move(items));
}

void Form::ScrollPopulated(UIScrollList& scroll) {
    scroll.ScrollPopulated.Remove(this, &Form::ScrollPopulated);
    SetShown(LoadingText, false);
    UnlockIfLong(scroll);
}

void Form::UnlockIfLong(UIScrollList& scroll) {
    if (scroll.ContentSizeLessThenScrollSize()) return scroll.Lock();
    scroll.Unlock();
    EnableLogicalGroup(ScrollsUnlockActiveGroupId);
}

void Form::SwitchOnOffCancelYesButtonsGroup(bool active) {
    SetShown(CancelYesButtonsGroup, active);
    if (!active || !AvailableTechnologyScroll->GetSceneObject().ActiveSelf()) return;
    LayOutRow(*AvailableTechnologyScroll);
    UnlockIfLong(*AvailableTechnologyScroll);
}

void Form::ResetItemsToRemoveAndOffCancelYesButtonsGroup() {
    for (const auto& item : AvailableTechnologyData) item->SetItemsToRemoveCount(0);
    RefreshScrollItems();
    SwitchOnOffCancelYesButtonsGroup(/*active=*/false);
}

// ---- Taps on its items

void Form::ItemInfoClicked(const Value& sender) {
    const Component* pressed = sender.AsObject<Component>();
    int32_t code = 0;
    if (const auto* unit = FormUtility::FindParentObject<UIUnitOrderItemWidgetNormal>(pressed))
        code = unit->Data() ? unit->Data()->Code : 0;
    else if (const auto* item = FormUtility::FindParentObject<UIAvailableTechnologyWidget>(pressed))
        code = item->Data() ? item->Data()->code : 0;
    if (code > 0) Tell(OnScrollItemEvent, code);
}

void Form::SelectShipPerkItem(int32_t classId) {
    if (UIUnitOrderItemWidgetNormal* item = ShipInfo->GetItem(classId)) OnShipPerkItemClicked(Ref(item));
}

void Form::OnShipPerkItemClicked(const Value& sender) {
    if (auto* item = FormUtility::FindParentObject<UIUnitOrderItemWidgetNormal>(sender.AsObject<Component>()))
        Tell(OnShipInfoPerkItemClickedEvent, Ref(item));
}

void Form::OnBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel) {
    Tell(BarrierPerkItemWidgetClickedEvent, viewModel.Model.Code);
}

void Form::OnInfoBarrierPerkClickedHandler(BarrierPerkItemViewModel& viewModel) {
    Tell(BarrierPerkInfoClickedEvent, viewModel.Model.Code);
}

void Form::OnBuildingInfoButtonEventHandler(UIAvailableTechnologyWidget& item) {
    if (!IsCommandCenter) return ItemInfoClicked(Ref(&item));
    showInfoBubbleCts.Cancel();
    showInfoBubbleCts = CancellationSource::Create();
    ShowInfoBubbleAsync(&item, showInfoBubbleCts.Token()).Forget();
}

Task<> Form::ShowInfoBubbleAsync(Handle<UIAvailableTechnologyWidget> item, CancellationToken token) {
    const Ref self(this);
    const Ref<AvailableTechnologyItem> data = item->Data();
    if (InfoPopup->IsShown() || !data) co_return InfoPopup->Hide();
    SetShown(InfoPopup, false);
    const auto content = co_await InfoPopup->GetInvariantContentObject<UIPopupPassItemInfoTextWidget>(token);
    if (!content || !item || token.IsCancelled()) co_return;
    content->Refresh(data->Description.empty() ? L10N::GetLocalizedL10NInfo(std::to_string(data->class_id))
                                               : data->Description);
    const float across =
        StaticDependenciesHolder::UICamera->CameraComponent->WorldToViewport(item->GetTransform().Position()).x;
    InfoPopup->Show(UIPopupWidget::ArrowPosition::bottom, item->InfoButton->Rectangle(), across > 0.6f ? 0.85f : 0.5f,
                    [](UIUniversalPopupWidget* popup) {
                        popup->RemoveContent<UIPopupPassItemInfoTextWidget>(/*destroy=*/true, nullptr);
                    });
}

void Form::HideInfoPopupInstantly() {
    if (InfoPopup) InfoPopup->HideInstantly();
}

} // namespace orvanta
