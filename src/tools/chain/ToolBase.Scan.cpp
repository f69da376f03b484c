/*
 * Starts a PvP scan and deals with what may stand in its way. A tap passes the battery warning and
 * FightStart, which stores the scan in _action; ExecuteScanAction tries it dry and then either
 * runs it or opens the box that fits the error. Agreeing to a shield box switches off the shield
 * check on that same action and sends it through ExecuteScanAction again, so _action must last
 * until the answer. The rest explains the shield's state to the player and plays an asteroid's
 * dialogs before a battle.
 */
#include "tools/chain/ToolBase.h"

#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppGlobalState.h"
#include "battle/asteroids/Asteroid.h"
#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/GuiButtons.h"
#include "config/texts/GuiHintsButtons.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "engine/ui/layout/Layout.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "platform/account/UserInfo.h"
#include "platform/statistics/StatSender.h"
#include "sync/commands/QuestActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/queue/ActionBase.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SyncData.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/FormUtility.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/hud/UIFormUnitsLimit.h"
#include "ui/text/ZoText.h"
#include "ui/widgets/ButtonsSetup.h"
#include "ui/widgets/UIDeckContentTextWidget.h"
#include "ui/widgets/UITextWidget.h"
#include "views/map/MapView.h"
#include "visuals/audio/MusicManager.h"

namespace orvanta {

using namespace GlobalConstants;

static int32_t OwnValue(std::string_view object, std::string_view key) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, object, key);
}

static Ref<ScanAction> NewScan() {
    // The price shown and the scan itself are made here with the same parameters. The shield check
    // is on at first; OnApproveScan turns it off.
    return New<ScanAction>(/*pvp=*/1, std::nullopt, /*check_shield=*/1, /*hijack_mode=*/false);
}

Ref<CostValueType> ToolBase::GetScanCost() {
    // A scan made just for its price: the dry run comes before the cost is read, and the object is
    // then dropped.
    const Ref<ScanAction> scan = NewScan();
    scan->DryRun();
    return scan->ScanCost();
}

void ToolBase::ScanClickedHandler(const UIEventArgs&) {
    if (!LowBatteryLevel()) return FightStart();
    // The cost is worked out once, before the box opens, and captured by value.
    const auto warn = [cost = GetScanCost()](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, DialogStrings::LowChargeTitle, DialogStrings::LowChargeTextBattle, {}, {},
                        UIFormMessageBox::WindowMode::Error, ResourceType::none, {}, /*redNoButtonStyle=*/true);
        form.SetupYesButtonCost(cost, /*iconFromRight=*/true, TextAnchor::MiddleCenter,
                                /*checkEnoughResourcesFontStyle=*/true);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = warn,
                       .Yes = Owned(this, [this](const UIEventArgs&) { FightStart(); }),
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void ToolBase::FightStart() {
    // The checks run from left to right, so a failed PvP check does not bring up the login. The
    // flag comes last and stops a second start.
    if (!CheckPVP() || !OpenLoginCheck() || _scanClicked) return;
    _scanClicked = true;
    _action = NewScan();
    ExecuteScanAction();
}

void ToolBase::ExecuteScanAction() {
    // A reference of its own keeps the scan alive for this call, whatever happens to _action
    // meanwhile.
    const Ref<ScanAction> scan = _action;
    if (!scan) return;
    ResetFlags();
    if (Holder::AppGlobalState->IsSyncInProgress()) return; // A second tap must not pay for a second scan.
    // What his squad has just given is an army, too.
    Holder::LibModel->RefreshOnlineInWorldFromManager(
        Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier(), Holder::LibModel->our_world.get());
    // An empty text means that the dry run found no obstacle, and only then is the scan run for
    // real here.
    const std::string error = scan->DryRun();
    if (error.empty()) {
        scan->RealRun();
        return ScanStarted({});
    }
    const std::string code = ActionBase::ErrorCode(scan->GetFirstError().get());
    if (code == GlobalConstants::ActionsErrorsCodes::ActiveShield) {
        // A revenge scan is not offered a cut of the shield time and goes to the other box, as
        // does a cut of 0.
        const int32_t cut = scan->Parameters->Contains("revenge") ? 0 : GetCutShieldTime();
        if (cut < 1) return ShowShieldResetMsgBox();
        return ShowScanShieldDialog(cut);
    }
    // The help for missing resources or a missing army needs an active tool. Without one, these
    // errors end at the highlight or the message below.
    const bool hasRoot = View() && View()->ActiveTool();
    if (code == GlobalConstants::ActionsErrorsCodes::InsufficientResource && hasRoot)
        return ExecuteActionWithChecksAndPrompts(
            scan, {.Done = Owned(this, [this](const Value& param) { ScanStarted(param); })});
    // The helper may be null, and then the error is treated like any other.
    if (ToolBase* helper =
            code == GlobalConstants::ActionsErrorsCodes::YouHaveNoArmy && hasRoot ? NoArmyHelper() : nullptr)
        return helper->NoArmyHelp(error);
    HighlightWithDialog(*scan, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    // If no highlight has come about, the player would see no reason for the refusal, so the error
    // is shown as a message.
    if (!View() || !View()->HighlightClassAndActionIsActive()) ShowMessage(error);
}

// Reached directly after the real run, or as the Done handler of a purchase; the value is not
// used.
void ToolBase::ScanStarted(const Value&) {
    Holder::StatSender->ScanStarted(Holder::LibProcessor->cc_level(/*ourWorld=*/true), Holder::LibProcessor->fame());
    // There may be no music manager, and the scan goes on in silence.
    if (MusicManager* music = MusicManager::instance()) music->StartScanMusic();
    Holder::BlurScreenManager->SetBlurScreen(LoadingTextStrings::Scanning, /*showButton=*/true, /*isScan=*/true);
}

// How many seconds of shield this scan would cost, or 0 if no cut can be offered.
int32_t ToolBase::GetCutShieldTime() {
    const auto& times = ConfigConstants::shield_cut_times;
    // The counter is the index into the table of cuts, so it is checked against the configured
    // limit and the table's length, too. An entry that is not a number counts as 0.
    const int32_t counter = OwnValue("other", "last_scan_shield_counter");
    if (counter < 0 || counter > ConfigConstants::max_shield_attacks || counter >= std::ssize(times)) return 0;
    const int32_t cut = Strings::ParseInt(times[counter]).value_or(0);
    // The shield is stored as its end in server time. With an end at 10000 and the time at 6400,
    // 3600 seconds are left: a cut of 1800 is offered, one of 3600 is not, as it would leave
    // nothing.
    return cut < OwnValue("other", "shield") - Holder::SyncQueue->ServerTimeSec() ? cut : 0;
}

void ToolBase::ShowScanShieldDialog(int32_t cutTime) {
    AddMessageBoxTool(
        {.Modal = true,
         .SetUp = Owned(this, [this, cutTime](UIFormMessageBox& form) { SetupScanShieldDialog(form, cutTime); }),
         .Yes = {this, &ToolBase::YesHandler},
         .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void ToolBase::SetupScanShieldDialog(UIFormMessageBox& form, int32_t cutTime) {
    const std::string cut =
        FormUtility::FormatSecondsWithoutZeros(cutTime, /*returnThree=*/false, /*shortTimeNames=*/true);
    form.SetMessage(ButtonsSetup::YesNoClose, DialogStrings::AreYouSure,
                    FormatOrAsIs(DialogStrings::ScanUnderShield.Text(), cut));
    form.ShowSubject(GlobalConstants::ShieldIconId);
}

void ToolBase::ShowShieldResetMsgBox() {
    AddMessageBoxTool({.Modal = true,
                       .SetUp = {this, &ToolBase::SetupResetShieldMsgBox},
                       .Yes = {this, &ToolBase::YesHandler},
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

void ToolBase::SetupResetShieldMsgBox(UIFormMessageBox& form) {
    // Any value but 0 in the configuration picks the text for a shield that survives the scan.
    const bool keepsShield = ConfigConstants::scan_without_losing_shield != 0;
    form.SetMessage(ButtonsSetup::YesNoClose, DialogStrings::AreYouSure,
                    keepsShield ? DialogStrings::ScanActiveShield : DialogStrings::LoseActiveShield);
    form.ShowSubject(GlobalConstants::ShieldIconId);
}

// Both shield boxes end here when the player agrees.
void ToolBase::YesHandler(const UIEventArgs&) {
    OnApproveScan();
}

void ToolBase::OnApproveScan() {
    // The exchange sets the flag and tells whether it was set before, so a second press is
    // ignored.
    if (std::exchange(_approveScanClicked, true)) return;
    if (!_action) return Destroy(false);
    // The same scan goes through the whole path again with the shield check at 0, so a lack of
    // resources or of an army can still turn up.
    _action->SetCheckShield(0);
    ExecuteScanAction();
}

// Runs on the tool that NoArmyHelper returned, so the box and the flag belong to that tool and not
// to the one that scanned.
void ToolBase::NoArmyHelp(std::string_view err) {
    // The error is copied, since the box may be set up after the caller's text is gone.
    const auto tell = [text = std::string(err)](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::Yes, L10N::GetLocalizedL10NInfo("sqmrlv_commander"), text);
    };
    const auto point = [this](const UIEventArgs&) {
        ShowReinforcementHelp = true;
        GetUIForm<UIFormUnitsLimit>([](UIFormUnitsLimit& form) { form.ShowReinforcementHelp(); });
    };
    AddMessageBoxTool({.Modal = true, .SetUp = tell, .Yes = Owned(this, point)}).Forget();
}

static Ref<TextWidgetData> ShieldText(int32_t serverTime) {
    const auto text = New<TextWidgetData>(ToolBase::GetShieldInfoMessage(serverTime));
    text->AlignmentMode = TextAnchor::MiddleCenter;
    text->TimeFormat = TimeFormatType::DHMSFirstTwoValuesNoZerosFullNameIncludeSeconds;
    return text;
}

// The form comes as a Ref because the task waits for a widget and must keep the form until then.
// Title and button are set before that wait, so the box is not bare in the meantime.
static Task<> FillShieldInfo(Ref<UIFormMessageBox> form, int32_t serverTime, CancellationToken token) {
    using Mode = UIFormMessageBox::WindowMode;
    // The button follows the shield: a plain Ok while it is active, otherwise an offer to activate
    // one, which ShieldInfoYesCallbackHandler answers with the shop.
    if (ToolBase::GetShieldSeconds() > 0) {
        form->SetMessage(ButtonsSetup::YesClose, DialogStrings::ShieldActiveText, "", {}, {},
                         Mode::OnlyInvariantContent);
        form->SetupYesButtonText(DialogStrings::Ok);
    } else {
        // A penalty above 0 changes the heading from an inactive shield to an overheated one.
        const bool isOverheated = OwnValue(WorldSections::Stats, "penalty_battle") > 0;
        form->SetMessage(ButtonsSetup::YesClose,
                         isOverheated ? DialogStrings::ShieldOverheatedText : DialogStrings::ShieldNotActiveText, "",
                         {}, {}, Mode::OnlyInvariantContentError);
        form->SetupYesButtonText(GuiButtons::ActivateShieldButtonText);
        form->SetupYesButtonIcon(GlobalConstants::ShieldIconId);
    }
    form->ShowSubject(GlobalConstants::ShieldIconId);
    const Handle<UIDeckContentTextWidget> widget =
        co_await form->GetInvariantContentWidget<UIDeckContentTextWidget>(/*aboveButtons=*/true, token);
    // The tool may have been cancelled during the wait, or no widget delivered; the box then keeps
    // its heading and button without the text.
    if (token.IsCancelled() || !widget) {
        zoLog::Warn("ToolBase",
                    Format("GetInvariantContentWidget<UIDeckContentTextWidget> -> token: {0}, widget == null: {1}",
                           token.IsCancelled(), !widget));
        co_return;
    }
    const Ref<TextWidgetData> text = ShieldText(serverTime);
    // When the time in the text has passed, the text is built anew, for the widget if it still
    // exists. The new data has no such callback, so the refresh does not set off another.
    text->TimeBecamePastCallback = [widget, serverTime](const UIEventArgs&) {
        if (widget) widget->Refresh(ShieldText(serverTime));
    };
    widget->Refresh(text);
}

void ToolBase::ShowShieldInfo() {
    // The server time is taken once on opening and kept for later refreshes. GetShieldInfoMessage
    // adds to it, and a newer time would push the moment of rest further away.
    const auto fill = [now = Holder::SyncQueue->ServerTimeSec(), token = ToolCancellationToken()](
                          UIFormMessageBox& form) { FillShieldInfo(&form, now, token).Forget(); };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = fill,
                       .Yes = {this, &ToolBase::ShieldInfoYesCallbackHandler},
                       .YesCallbackAfterToolDestroyed = true})
        .Forget();
}

std::string ToolBase::GetShieldInfoMessage(int32_t serverTime) {
    const int32_t penalty = OwnValue(WorldSections::Stats, "penalty_battle");
    std::string state = GetShieldSeconds() > 0 ? GuiHintsButtons::HintShieldBattle : GuiHintsButtons::HintShieldFree;
    // The penalty replaces the usual hint just while no shield is active.
    if (GetShieldSeconds() < 1 && penalty > 0)
        state = FormatOrAsIs(GuiHintsButtons::HintShieldOverheated.Text(), penalty);
    const Ref<SyncData>& response = Holder::AppGlobalState->LastResponse;
    // The moment when the player has been online too long. With a server time of 10000, a limit of
    // 3600 and 600 seconds online it is 13000: before that the text names this moment, from then
    // on it is the warning. Without a response the time online counts as 0.
    const int32_t restAt =
        serverTime + ConfigConstants::attack_after_long_online - (response ? response->online_time : 0);
    const std::string warning = Holder::SyncQueue->ServerTimeSec() < restAt
                                    ? FormatOrAsIs(DialogStrings::ShieldTimeToRest.Text(), restAt)
                                    : std::string(DialogStrings::AttentionAttackText.Text());
    return Format("{0}\n\n{1}\n\n{2}\n", GuiHintsButtons::HintShieldInfo.Text(), state, warning);
}

void ToolBase::ShieldInfoYesCallbackHandler(const UIEventArgs&) {
    // While a shield is active, the button does no more than close the box.
    if (GetShieldSeconds() < 1) OpenShopCategoryInternal(ShopCategory::Shield, {});
}

Task<> ToolBase::ShowDialogsBeforeBattle(Ref<MapObject> obj, CancellationToken token) {
    const auto asteroid = As<Asteroid>(obj);
    // Other objects, and asteroids already captured, have no dialogs here.
    if (!asteroid || asteroid->CapturedByPirates() || asteroid->IsAsteroidCaptured()) co_return;
    const int32_t mission = asteroid->GetMissionCode();
    // A mission code of -1 stands for no mission.
    if (mission == -1) co_return;
    // The quest action runs and is sent before the dialogs are fetched, so that lines it brings
    // about are there to be collected. The task then ends when the player has closed them.
    New<ExecuteQuestAction>(mission)->ExecuteAction();
    View()->SendActions(/*notifyNow=*/true);
    co_await ShowDialogsFromModifiers(token);
}

} // namespace orvanta
