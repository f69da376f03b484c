/*
 * Fills the result form from the battle view, the user and the world model, and sends the battle
 * when the player leaves or when a countdown ends. SetupTool starts the countdown after the base
 * class has set the tool up; until the battle is sent, the player may still switch the use of a
 * rest point. The countdown sends the battle but leaves the form open, whereas ExitBattleHandler
 * also goes home and destroys the tool.
 */
#include "tools/results/BattleResultTool.h"

#include "battle/results/BattleResultHelper.h"
#include "config/ConfigConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "tools/chain/ToolForms.h"
#include "ui/forms/FormUtility.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/results/UIFormBattleResult.h"
#include "views/battle/BattleMapView.h"

namespace orvanta {

using Form = UIFormBattleResult;

BattleResultTool::BattleResultTool(MapView* view) : BattleResultToolBase(view) {}

Task<> BattleResultTool::SetupTool(CancellationToken token) {
    co_await BattleResultToolBase::SetupTool(token);
    // The tool may have been destroyed during the wait, and then the countdown must not start.
    if (!IsDestroying()) AutoSendBattleRoutine(ToolCancellationToken()).Forget();
}

void BattleResultTool::AddAllForms() {
    ShowFormModal<Form>([this](Form& form) { SetupBattleResult(form); });
}

void BattleResultTool::SetupBattleResult(Form& form) {
    Subscribe(form.CloseEvent, &BattleResultTool::ExitBattleHandler);
    Subscribe(form.ShareEvent, &BattleResultTool::ShareReplayHandler);
    Subscribe(form.OnRestPointsUsageChangedEvent, &BattleResultTool::OnRestPointsUsageChangedEventHandler);
    Subscribe(form.ShowNoRestPointsMessageEvent, &BattleResultTool::ShowNoRestPointsMessageEventHandler);
    // Has to precede PlayMusic, which reads the victory from the form.
    RefreshFormBattleResult(form);
    PlayMusic(form.Victory);
    form.CreateRestPointsToggleItems(_battleMapView->Victory());
}

void BattleResultTool::RefreshFormBattleResult(Form& form) {
    BattleMapView& view = *_battleMapView;
    UserInfo& user = *Holder::UserInfo;
    LibModel& model = *Holder::LibModel;
    form.OneStarBattle = view.IsOneStar();
    form.StreamingReplayMode = model.StreamingReplay;
    form.CampaignDefenceMode = model.CampaignDefence;
    form.AttackerOriginalFame = view.OriginalFame;
    form.Victory = view.Victory();
    form.OverallDamage = view.TotalDamage;
    form.MineralsEarned = view.MineralsEarned;
    form.UraniumEarned = view.UraniumEarned;
    form.GoldOreEarned = view.GoldOreEarned;
    form.LeftBehind = BattleResultHelper::LeftBehind(view);
    form.CrystalEarned = view.Crystal;
    form.HasLootBuff = view.LootBuff != 0;
    form.MineralsLootBuff = view.MineralsBuff;
    form.UraniumLootBuff = view.UraniumBuff;
    form.GoldOreLootBuff = view.GoldOreBuff;
    form.HasCrystalBuff = view.HasCrystalBuff;
    // True if at least one resource is not full or something was left behind: with all three full,
    // {0, 0, 0} gives false and {0, 5, 0} gives true.
    form.GotResourcesInBatle = !view.MineralsFull() || !view.UraniumFull() || !view.GoldOreFull() ||
                               form.LeftBehind != std::array<int32_t, 3>();
    form.AttackerName = user.GetDisplayUserName();
    form.AttackerLevel = std::to_string(user.level);
    form.Fame = view.Fame;
    form.TournamentScore = view.TournamentScore;
    form.Stars = view.Stars;
    form.PVP = view.PVP;
    form.Squadwar = view.IsSquadWarOpponent();
    // The defender's values are read inside the opponent's world, so that Get takes the fame from
    // there.
    model.ExecuteOnWorld(model.opponent, [&] {
        form.DefenderName = user.GetDisplayVisitUserName(view.PVP);
        form.DefenderLevel = std::to_string(user.visitUserLevel);
        form.DefenderFame = model.Get(WorldSections::User, "stats", "fame");
    });
    form.ShowShareReplayButton(view.PVP);
    form.StarsAnimator()->ReInit();
    form.LostUnits = view.GetLostUnitsInfo();
    const bool isRuzozCampaign = view.IsRuzozCampaign();
    if (isRuzozCampaign)
        form.UpdateWidget_RuzozMissionReward(view.GetRuzozCampaignReward());
    else
        form.UpdateWidget_Normal();
    form.UpdateResourcesGroup(form.Victory, form.PVP, isRuzozCampaign);
}

void BattleResultTool::OnRestPointsUsageChangedEventHandler(int32_t code) {
    if (BattleSent()) return;
    using Usage = BattleResultHelper::RestPointUsageType;
    UseRestPoint(code);
    // Both parts are set on each change, so the earlier choice is switched off as the new one
    // comes on; a code that is neither switches both off.
    SetupUIForm<Form>([usage = Usage(code)](Form& form) {
        form.ShowHideResourcesMultiplier(usage == Usage::ResourcesX2);
        form.ShowHideNoLostUnitsAndLostUnitsScroll(usage == Usage::ReturnLostUnits);
    });
}

void BattleResultTool::ExitBattleHandler() {
    SendBattle();
    ReturnHome();
    Destroy(false);
}

// Adds one so that a second that has begun still counts: 3 whole seconds left are shown as 4, and
// the last partial second, 0, as 1.
std::string BattleResultTool::GetTimeFormatString(int32_t seconds) {
    return "<sprite name=time> " +
           FormUtility::FormatSecondsTwoMaxNoZeros(seconds + 1, /*fullName=*/false, /*includeSeconds=*/true);
}

Task<> BattleResultTool::AutoSendBattleRoutine(CancellationToken token) {
    // Without automatic sending the battle waits for the player, who gets a plain continue text
    // and no timer.
    if (!_battleMapView->CanAutoSendBattle()) {
        SetTimerText("");
        co_return SetContinueButtonText(GlobalConstants::DialogStrings::Continue);
    }
    const int32_t delay = ConfigConstants::auto_send_battle_delay_sec;
    const float end = Time::Real() + float(delay);
    SetTimerText(GetTimeFormatString(delay));
    // Looks at the clock in each frame but rewrites the text only when the whole seconds change.
    // With 4.6 seconds left, left is 4 and the text says 5; it is next written when less than 4
    // seconds remain and left becomes 3.
    for (int32_t last = 0; Time::Real() < end; co_await Frame::Next(token)) {
        const int32_t left = int32_t(end - Time::Real());
        if (std::exchange(last, left) != left) SetTimerText(GetTimeFormatString(left));
    }
    SendBattle();
    // Asks the queue to send at once, since the player may do nothing more that would make it
    // send.
    Holder::SyncQueue->SendAllRequestsImmediately();
}

void BattleResultTool::SetContinueButtonText(std::string text) {
    // The text is captured by value, so the lambda does not depend on how long the argument lives.
    SetupUIForm<Form>([text](Form& form) { form.SetContinueButtonText(text); });
}

void BattleResultTool::SetTimerText(std::string text) {
    SetupUIForm<Form>([text](Form& form) { form.SetTimerText(text); });
}

void BattleResultTool::SetRestPointsButtonInteractable(bool value) {
    SetupUIForm<Form>([value](Form& form) { form.SetInteractableRestPointsButton(value); });
}

} // namespace orvanta
