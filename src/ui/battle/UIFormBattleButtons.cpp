/*
 * Controls the buttons of a battle: retreat, end, scan with its price, and the army boost from the
 * inventory. SetupInventoryButtons decides whether the boost is offered, then ShowBoostTill writes
 * its end time and hands it to CheckAnimation, which compares it with the last one seen and shows
 * the time gained. That last end time lives in _cachedBoostTill, and OnTimeBecameInThePast clears
 * it when the boost runs out.
 */
#include "ui/battle/UIFormBattleButtons.h"

#include "app/root/AppGlobalState.h"
#include "app/root/AppViews.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "config/texts/FormBattleButtonsConstants.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/Layout.h"
#include "features/inventory/InventoryHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/queue/SyncQueue.h"
#include "ui/controls/UIIconValueCostCounter.h"
#include "ui/controls/ZOBtnStyle.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/Shown.h"
#include "ui/text/ZoFontStyle.h"
#include "ui/text/ZoText.h"
#include "views/battle/BattleMapView.h"
#include "views/battle/BattleViewHelperBase.h"
#include "visuals/animation/AnimationScaleUp.h"

namespace orvanta {

using Texts = GlobalConstants::FormBattleButtonsConstants;
using GlobalConstants::FormInventoryConstants;

static const Registered<UIFormBattleButtons> registered;

void UIFormBattleButtons::OnEnable() {
    UIForm::OnEnable();
    RetreatButton->SetText(Texts::RetreatText);
    EndBattleButton->SetText(Texts::EndBattleText);
    ScanButton->SetText(Texts::ScanText);
    // The event is shared by all texts, so it is subscribed only while the form is enabled;
    // OnDisable has to remove the same pair.
    ZoText::TimeBecameInThePast.Add(this, &UIFormBattleButtons::OnTimeBecameInThePast);
}

void UIFormBattleButtons::OnDisable() {
    UIForm::OnDisable();
    ZoText::TimeBecameInThePast.Remove(this, &UIFormBattleButtons::OnTimeBecameInThePast);
}

// An empty text keeps the caption the button already has.
void UIFormBattleButtons::SetButtonState(const Handle<ZO_Btn>& button, bool state, std::string_view customButtonText) {
    SetShown(button, state);
    if (!customButtonText.empty()) button->SetText(customButtonText);
}

void UIFormBattleButtons::SetScanButtonUpperMode(bool value) {
    ScanButton->rectTransform().SetAnchoredPosition(value ? ScanButtonUpPosition : ScanButtonNormalPosition);
}

void UIFormBattleButtons::HideButtons() {
    for (const Handle<ZO_Btn>& button : {ScanButton, EndBattleButton, RetreatButton}) SetShown(button, false);
    SwitchOffInventoryButtons();
}

void UIFormBattleButtons::SwitchOffInventoryButtons() {
    SetShown(InventoryButtonsLayout, false);
    SetShown(InventoryArmyButton, false);
}

void UIFormBattleButtons::UpdateWidgets() {
    // The counter is optional; without it there is no price to draw.
    if (!ScanCostCounter) return;
    // The counter shows the price of this scan alone. Scan debt affects only the style, so the
    // price can look too high even when the minerals cover the number shown.
    ScanCostCounter->SetupCost(New<CostValueType>(ScanCost, ResourceType::minerals),
                               ScanCostEnough() ? NormalCostStyle : NotEnoughCostStyle, /*iconFromRight=*/true,
                               TextAnchor::MiddleCenter);
}

// Debt from scans counts as already spent: with a cost of 100 and a debt of 50, at least 150
// minerals are needed.
bool UIFormBattleButtons::ScanCostEnough() const {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "resources", "minerals") >=
           ScanCost + Holder::LibModel->GetScanDebt();
}

void UIFormBattleButtons::SetupInventoryButtons(const DeployUnitsInfo::List& data) {
    auto* view = As<BattleMapView>(Holder::AppViews->GetCurrentMapView());
    // The boost is not offered without a battle view, with the feature off, with no units to
    // deploy, with a mission's own army or in a replay. Leaving here does not touch the cached end
    // time.
    if (!view || !Feature::InventoryItems() || data.empty() || view->HasMissionArmy ||
        Holder::AppGlobalState->AppState == AppState::Replay)
        return SwitchOffInventoryButtons();
    bool isBoosted = false;
    BattleViewHelperBase::HasInventoryArmyBoost(isBoosted);
    const InventoryHelper::InventoryItem item = InventoryHelper::GetInventoryItem(InventoryAction::boost_army);
    if (item.code == 0) return SwitchOffInventoryButtons(); // The configuration has no such item.
    InventoryHelper::UnavailabilityReason reason;
    const bool isAvailable =
        !InventoryHelper::IsInventoryActionUnavailable(view, InventoryAction::boost_army, reason, nullptr);
    // A boost helps only a unit that is not a hero and is below its top level. One such unit in
    // the list is enough.
    const bool wouldHelp =
        isAvailable && std::ranges::any_of(data, [](const auto& unit) { return !unit->Hero && !unit->LevelMaxed; });
    // An active boost keeps the button in sight even when another one would not help, so that its
    // remaining time can be seen.
    SetShown(InventoryArmyButton, isBoosted || wouldHelp);
    SetShown(InventoryButtonsLayout, isBoosted || wouldHelp);
    const std::optional<int32_t> boostTill = ShowBoostTill(item.code);
    FormUtility::SetImageFromAtlas(ArmyMainIcon.Get(), item.main_icon);
    FormUtility::SetImageFromAtlas(ArmyActionIcon.Get(), item.action_icon);
    InventoryArmyButton->SetText(isAvailable ? FormInventoryConstants::ArmyButtonText
                                             : FormInventoryConstants::ArmyForcedButtonText);
    // The button can be visible and still not react, which happens when a boost is running but the
    // action is unavailable.
    InventoryArmyButton->SetInteractable(isAvailable);
    // Needs the end time from ShowBoostTill; no value is treated there as no boost.
    CheckAnimation(boostTill);
}

std::optional<int32_t> UIFormBattleButtons::ShowBoostTill(int32_t itemCode) {
    // Cleared first, so that each early return below leaves no time from an earlier boost.
    BoostTillText->SetText("");
    if (ConfigConstants::can_use_inventory_lua == 0) return std::nullopt;
    BoostTillText->SetEmptyTimeFormatStrings();
    const auto boost = InventoryHelper::GetRarityBoostTill(itemCode);
    if (!boost || !boost->BoostData) return std::nullopt;
    BoostTillText->SetText(boost->BoostData->BoostDeployCounterText.Text());
    return boost->BoostData->BoostTill;
}

// Finds how much the boost has grown since the last call. If the end moves from 5000 to 8600, 3600
// seconds were added and the animation shows them with a plus.
void UIFormBattleButtons::CheckAnimation(std::optional<int32_t> boostTill) {
    const int32_t till = boostTill.value_or(0);
    // On the first call nothing is cached, so the end is compared with itself and a boost that was
    // already running is not announced as new.
    int32_t before = _cachedBoostTill.value_or(till);
    // With no boost before, the gain counts from now: an end of 5000 at server time 1400 gives
    // 3600, not 5000.
    if (before == 0 && till > 0) before = Holder::SyncQueue->ServerTimeSec();
    _cachedBoostTill = till;
    // An end that moved back or went to 0 gives no gain, and the animation is hidden.
    const int32_t added = std::max(till - before, 0);
    SetShown(BoostAnimation, added > 0);
    if (added == 0) return BoostAnimationText->SetText("");
    BoostAnimationText->SetEmptyTimeFormatStrings();
    BoostAnimationText->SetText(
        Format("+{0}", FormUtility::FormatSecondsTwoMaxNoZeros(added, /*fullName=*/false, /*includeSeconds=*/true)));
    if (BoostAnimation) BoostAnimation->StartAnimation(Owned(this, [this] { SetShown(BoostAnimation, false); }));
}

void UIFormBattleButtons::OnTimeBecameInThePast(ZoText& text) {
    // The event comes for any text whose time has passed, so the others are ignored.
    if (&text != BoostTillText.Get()) return;
    text.SetText("");
    // 0 rather than an empty value: it means that no boost is known to be running, so the next one
    // is measured from server time and does get its animation.
    _cachedBoostTill = 0;
}

} // namespace orvanta
