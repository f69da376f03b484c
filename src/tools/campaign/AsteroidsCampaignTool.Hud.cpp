/*
 * Puts the button bar, unit limits and shield forms over the asteroid map and keeps them current.
 * AddAllForms registers a proxy per form with a setup function bound to the tool; that function
 * subscribes the tool's handlers and fills the form for the first time. Later refreshes come from
 * model changes, the builder timer, a removed child tool and finished star animations. The star,
 * battle log and shield counter refreshers look their form up anew and return quietly when it is
 * absent, so they may run before it exists.
 */
#include "tools/campaign/AsteroidsCampaignTool.h"

#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "model/world/LibModel.h"
#include "sync/queue/ActionBase.h"
#include "sync/records/Attack.h"
#include "tools/chain/ToolForms.h"
#include "tools/rewards/StarBonusRewardTool.h"
#include "ui/campaign/UIFormCampaignAsteroidsButtons.h"
#include "ui/forms/FormUtility.h"
#include "ui/hud/UIFormShield.h"
#include "ui/hud/UIFormUnitsLimit.h"
#include "ui/hud/UIFormWebSettingsButtons.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Buttons = UIFormCampaignAsteroidsButtons;
using Tool = AsteroidsCampaignTool;

void AsteroidsCampaignTool::AddAllForms() {
    for (const char* name : {"UIFormCampaignAsteroidsButtons", "UIFormUnitsLimit", "UIFormShield"}) AddForm(name);
}

// Maps a form name to its proxy and shows it on the main canvas. A name that matches no branch
// leaves the proxy null and nothing is shown. The web settings form is accepted here too, though
// AddAllForms does not ask for it, and it needs no setup from the tool.
void AsteroidsCampaignTool::AddForm(std::string_view name) {
    Ref<UIFormProxy> proxy;
    if (name == "UIFormCampaignAsteroidsButtons")
        proxy = RegisterProxy<Buttons>(std::bind_front(&Tool::SetupFormCampaignAsteroidsButtons, this));
    if (name == "UIFormUnitsLimit")
        proxy = RegisterProxy<UIFormUnitsLimit>(std::bind_front(&Tool::SetupFormUnitsLimit, this));
    if (name == "UIFormShield") proxy = RegisterProxy<UIFormShield>(std::bind_front(&Tool::SetupFormShield, this));
    if (name == "UIFormWebSettingsButtons") proxy = RegisterProxy<UIFormWebSettingsButtons>();
    if (proxy) proxy->Show("MainCanvas");
}

void AsteroidsCampaignTool::SetupFormCampaignAsteroidsButtons(Buttons& form) {
    Subscribe(form.HomeClickedCallback, &Tool::ReturnHomeHandler);
    Subscribe(form.BattleLogClickedCallback, &Tool::BattleLogClickedHandler);
    Subscribe(form.FightClickedCallback, &Tool::ScanClickedHandler);
    Subscribe(form.GetBonusButtonClickedEvent, &Tool::GetBonusButtonClickedEventHandler);
    Subscribe(form.AllStarsAnimationsCompleted, &Tool::UpdateStarBonus);
    Subscribe(form.RestPointsClickedEvent, &Tool::RestPointsClickedEventHandler);
    UpdateStarBonus();
    UpdateBattleLogAndScanButton();
    const auto& attacks = Holder::LibModel->Attacks();
    // The attack list may be null, which counts as no new attacks.
    form.SetNumberOfNewAttacks(attacks ? static_cast<int32_t>(std::ranges::count_if(
                                             *attacks, [](const auto& attack) { return !attack->seen; }))
                                       : 0);
    form.RefreshRestPoints();
    UpdateUnderShieldScanCounter();
}

void AsteroidsCampaignTool::SetupFormUnitsLimit(UIFormUnitsLimit& form) {
    Subscribe(form.ShipInfoEvent, &Tool::OnShipForPopupHandler);
    Subscribe(form.ArmyInfoEvent, &Tool::OnArmyForPopupHandler);
    Subscribe(form.ArmyManagementEvent, &Tool::ArmyManahemenyHandler);
    UpdateFormUnitsLimit();
    ControlUnitslLimitsForm();
}

void AsteroidsCampaignTool::OnShipForPopupHandler() {
    OnClickedForPopupHandler(UIFormUnitsLimit::GetShipParamsWithOkButton().get());
}
void AsteroidsCampaignTool::OnArmyForPopupHandler() {
    OnClickedForPopupHandler(UIFormUnitsLimit::GetUnitsParamsWithOkButton().get());
}

void AsteroidsCampaignTool::SetupFormShield(UIFormShield& form) {
    form.StandAlone(true);
    Subscribe(form.OpenShieldEvent, &Tool::OpenShieldHandler);
    Subscribe(form.OnShieldInfoEvent, &Tool::ShowShieldInfo);
    CheckShieldTime();
}

// ---- Refreshes

void AsteroidsCampaignTool::UpdateStarBonus() {
    using enum Buttons::GetBonusState;
    // The flag is read and cleared in one step, ahead of the form lookup, so exactly one call per
    // tool sees it set.
    const bool isFirst = std::exchange(_firstTimeOpened, false);
    auto* form = GetForm<Buttons>();
    if (!form) return;
    BuilderMapView* view = Base();
    const bool runs = view && view->StarBonusQuestStarted(), isWon = view && view->StarBonusQuestCompleted();
    // A running quest wins over a completed one if both are reported.
    form->SetBonusVisualState(runs ? BonusProgress : isWon ? GetBonusButton : Empty);
    // Past this point the view cannot be null, because either flag being true requires one.
    if (!runs && !isWon) return;
    int32_t current = 0, total = 0;
    // Stars just gained are held back from the counter so that they can fly in. With current 7,
    // total 10 and gained 2, a later call shows 5 of 10 and hands 2 to the animation, while the
    // first call shows 7 of 10 at once with none flying. When the animations end, the form's event
    // calls this method again.
    const int32_t gained = view->GetStarsCurrentBonusProgress(current, total), flying = isFirst ? 0 : gained;
    form->SetBonusProgressCounterValue(current - flying, total);
    form->SetNewStars(flying);
    form->CurrentStarsBonusProgress = current - flying;
    form->TotalStarsBonusProgress = total;
}

void AsteroidsCampaignTool::UpdateBattleLogAndScanButton() {
    auto* form = GetForm<Buttons>();
    if (!form) return;
    // An empty Result means that PvP is open. A lock grays both buttons, while a low battery grays
    // the scan button alone.
    const bool isLocked = !CheckPVPAvailable()->Result.empty();
    UpdateScanCost<Buttons>(/*gray=*/isLocked || LowBatteryLevel());
    form->SetBattleLogButtonGray(isLocked);
}

void AsteroidsCampaignTool::RefreshRestPoints() {
    GetUIForm<Buttons>(&Buttons::RefreshRestPoints);
}

// A new level brings rest points, and the last star of the bonus may count after the map has opened.
void AsteroidsCampaignTool::OnModelChanged(const Changes& changes) {
    if (changes.HasChange(WorldSections::User, "rest_points")) RefreshRestPoints();
    if (changes.HasChange(WorldSections::Quests, IntKey(BuilderMapView::STAR_BONUS_QUEST_CODE))) UpdateStarBonus();
}

void AsteroidsCampaignTool::UpdateUnderShieldScanCounter() {
    if (auto* form = GetForm<Buttons>()) form->SetupUnderShieldAttack(GetCutShieldTime());
}

void AsteroidsCampaignTool::BuilderTimerHandler() {
    CheckShieldTime();
    UpdateUnderShieldScanCounter();
}

void AsteroidsCampaignTool::OnChildRemoved() {
    // A child tool also goes away while the map or this tool is being torn down, and then the
    // forms must not be touched.
    if (!Base() || Base()->Destroying || IsDestroying()) return;
    UpdateStarBonus();
    UpdateUnderShieldScanCounter();
}

// ---- Buttons

void AsteroidsCampaignTool::BattleLogClickedHandler() {
    // The order matters: when the PvP check refuses, the login check is not run, so the player
    // gets one refusal at most.
    if (!CheckPVP() || !OpenLoginCheck()) return;
    GetUIForm<Buttons>(&Buttons::DisableBattleLogCounter);
    Holder::LibModel->SetLastAttacksSeen();
    OpenBattleLog(/*openAttackSheet=*/false);
}

void AsteroidsCampaignTool::GetBonusButtonClickedEventHandler() {
    AddChildTool(FactorySlot<StarBonusRewardTool>().Create(View())).Forget();
}

Ref<Dictionary> AsteroidsCampaignTool::RestPointsHelpParams() {
    using Texts = GlobalConstants::DialogStrings;
    // The interval is configured in seconds and is turned into words before it goes into the help
    // text next to the maximum.
    const std::string interval = FormUtility::FormatSecondsTwoMaxNoZeros(ConfigConstants::rest_point_interval,
                                                                         /*fullName=*/true, /*includeSeconds=*/true);
    auto params = New<Dictionary>();
    params->Set("title", Texts::RestPointsHelpTitle.Text());
    params->Set("message", FormatOrAsIs(Texts::RestPointsHelp, interval, ConfigConstants::max_rest_points));
    params->Set("buttonText", Texts::Ok.Text());
    params->Set("localized", true);
    return params;
}

} // namespace orvanta
