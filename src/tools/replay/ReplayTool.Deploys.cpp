// What the player may still do in a battle that is played back: he defends a campaign's base with perks, or sends one
// to the squad member whose invasion he watches.

#include "tools/replay/ReplayTool.h"
#include "app/managers/StreamingManager.h"
#include "app/root/AppGlobalState.h"
#include "battle/perks/Perk.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/ObjectsManipulationStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/values/Int2.h"
#include "features/zerg/RuzozHelper.h"
#include "model/world/LibModel.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/campaign/UIFormCampaignDefence.h"
#include "ui/deploy/UIFormDeployUnits.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraRaycastControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using namespace GlobalConstants;

// AddAllForms calls this when _hasDeploys is set. The second condition asks again for help in an
// invasion, because a campaign's defence alone sets that flag too.
void ReplayTool::AddDeployForms() {
    if (_libModel.CampaignDefence)
        RegisterProxy<UIFormCampaignDefence>([this](auto& form) {
            SetupFormCampaignDefence(form);
        })->Show("MainCanvas");
    if (InvationStreamingWithDeploy())
        RegisterProxy<UIFormDeployUnits>([this](auto& form) { SetupFormDeployUnits(form); })->Show("MainCanvas");
}

// Listen calls this under the same _hasDeploys both times, a flag the constructor takes once, so
// what was wired is also unwired even after the help has been spent.
void ReplayTool::ListenToDeploys(bool listen) {
    const Wiring wire(this, listen);
    wire(Holder::GameCamera->RaycastControl()->OnRaycastHitCallback, &ReplayTool::OnRaycastHit);
    wire(_battleMapView->PerkCooldownChanged, &ReplayTool::PerksCooldownChanged);
}

// One touch on the map serves both cases: whichever of the two forms exists gets the hit, and
// without either nothing happens.
void ReplayTool::OnRaycastHit(const Vector3& hit) {
    if (!CameraCallbacksCheck() || _guiBlocked) return;
    if (auto* form = GetForm<UIFormCampaignDefence>()) DropPerk(*form, hit);
    if (auto* bar = GetForm<UIFormDeployUnits>()) SendHelp(*bar, hit);
}

// ---- A campaign's defence

void ReplayTool::SetupFormCampaignDefence(UIFormCampaignDefence& form) {
    Subscribe(form.OnExitEvent, &ReplayTool::ExitClickedHandlerDefenceMode);
    form.ResetForm();
    const auto& items = _battleMapView->DefenceCampaignPerks;
    // Without perks the selection is -1, since begin() of an empty container must not be
    // dereferenced. Otherwise the first key is preselected, for example 40 when the keys start at
    // 40.
    form.Setup(items, items.empty() ? -1 : items.begin()->first);
}

void ReplayTool::DropPerk(UIFormCampaignDefence& form, const Vector3& hit) {
    const int32_t code = form.SelectedDefenceItemCode();
    // The view's cooldown and the availability of this one perk at the server time must both allow
    // the drop; if either refuses, the player gets the message and nothing is deployed.
    if (!_battleMapView->NewPerkCanBeDeployed() || !Perk::PerkIsAvailable(code, Holder::SyncQueue->ServerTime()))
        return ShowMessage(ObjectsManipulationStrings::PerkCooldownActive);
    // The form gets the view's perks only after the view has accepted the drop, so a refused spot
    // leaves the form as it was.
    if (_battleMapView->DeployDefencePerk(code, hit)) form.Deploy(_battleMapView->DefenceCampaignPerks);
}

void ReplayTool::PerksCooldownChanged(bool isActive) {
    GetUIForm<UIFormCampaignDefence>([isActive](auto& form) { form.UpdatePerksCooldown(isActive); });
}

void ReplayTool::RefreshCampaignDefence() {
    GetUIForm<UIFormCampaignDefence>([&view = *_battleMapView](auto& form) {
        form.Stars = view.Stars;
        form.DamageDone = view.TotalDamage;
        form.UpdateWidgets();
    });
}

void ReplayTool::ExitClickedHandlerDefenceMode() {
    if (_battleMapView->BattleEnded()) return;
    const auto setUp = [](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, DialogStrings::RetreatDefenceTitle, DialogStrings::RetreatDefenceQuestion);
    };
    const auto leave = [this](const UIEventArgs&) {
        // Only the battle ends here. _isLeaving stays false and the tool lives on, so
        // ShowPlayAgainInterface can still bring up the result form.
        ForceEndBattle();
        GetUIForm<UIFormCampaignDefence>(&UIFormCampaignDefence::HideReturnHomeButton);
    };
    const auto stay = [this](const UIEventArgs&) { _battleMapView->ResumeReplay(); };
    AddMessageBoxTool({.SetUp = setUp, .Yes = Owned(this, leave), .No = Owned(this, stay)}).Forget();
}

void ReplayTool::EndDeploys() {
    // A question that is still open goes.
    RemoveChildTool(/*stopAllJobs=*/false);
    GetUIForm<UIFormCampaignDefence>(&UIFormCampaignDefence::ResetCooldownFlag);
}

void ReplayTool::HideDeployForms() {
    HideUIForm<UIFormCampaignDefence>();
    HideUIForm<UIFormDeployUnits>();
}

// ---- Help in an invasion

void ReplayTool::SetupFormDeployUnits(UIFormDeployUnits& form) {
    Subscribe(form.ReturnHomeClickedEvent, &ReplayTool::ExitClickedHandler);
    const bool mayHelp = InvationStreamingWithDeploy();
    form.ResetForm();
    form.SetFormMode(UIFormDeployBase::Mode::Perks);
    // SetupFormPlayingReplay leaves out its own return button under the same condition, so while
    // help is possible the way home is on this bar.
    form.ShowHideReturnHomeButton(mayHelp);
    form.SetLarvaActive(!mayHelp &&
                        Holder::RuzozHelper->BuilderBlackHoleState() == BuilderBlackHoleStates::ZergBaseAvailable);
    constexpr int32_t focusPerk = 7960;
    DeployItems perks;
    for (const std::string& name : _battleMapView->GetPerks(_battleMapView->AttackerShip.get())) {
        const int32_t classId = Strings::ParseInt(name).value_or(0);
        if (classId != focusPerk) perks.push_back(New<DeployItemData>(classId, /*count=*/1));
    }
    form.SetUnits({});
    form.SetPerks(std::move(perks));
    form.ControlUnitPerksItemsVisibilityByItemsCount();
    form.DontShowCountAndEnergy = true;
    form.InitializePerksItems();
    // Applies the speed at setup; later changes arrive through SpeedChangedEventHandler, which
    // does nothing before the battle begins.
    form.ControlPerksInteractableByReplaySpeed(Holder::AppGlobalState->Speed());
    form.ShowHideOneFrameSkip();
}

// It goes to the attacker, whose game places the perk, so that everybody who watches sees it.
void ReplayTool::SendHelp(UIFormDeployUnits& bar, const Vector3& hit) {
    // Asked on each hit, because the first message sent uses up the right to help. Any speed but 1
    // is refused too.
    if (!InvationStreamingWithDeploy() || Holder::AppGlobalState->Speed() != 1) return;
    const Ref<DeployItemData> selected = bar.SelectedData();
    const int32_t code = _libModel.GetCodeFromUpgradesSectionByClass(selected ? selected->ClassId() : 0,
                                                                     /*ourWorld=*/false);
    // A missing selection was looked up as class 0 above and is turned down here, as is a class
    // without a positive code. Nothing is recorded on this path, so the player can try again.
    if (!selected || code <= 0 || !Holder::StreamingManager->IsToolActive()) return;
    Holder::StreamingManager->SendInBattleMessage(Int2::CreateFromFloat(hit.x, hit.z, /*specialRound=*/true), code);
    bar.HideUnitsPerks();
    // From now on InvationStreamingWithDeploy is false for this ident, which limits the player to
    // one perk per invasion, also if the form is set up again.
    if (const std::optional<std::string> ident = Holder::StreamingManager->Ident())
        _enteredInvasionStreamingReplayIdents.push_back(*ident);
}

void ReplayTool::ControlPerksInteractableByReplaySpeed(int32_t speed) {
    GetUIForm<UIFormDeployUnits>([speed](auto& bar) { bar.ControlPerksInteractableByReplaySpeed(speed); });
}

} // namespace orvanta
