/*
 * Follows a battle from its setup to its results: it fills the opponent's panel, the timer and the
 * loot and fame counters, and reacts when the fight begins and ends. The battle view stays the
 * source of the figures, and ShowResources copies them into the form on each update.
 * BattleEndHandler settles figures and buttons first and then starts ShowResults, which waits,
 * hides the forms and goes on to either a cutscene or a result tool. _lastVictoryFlag holds the
 * last known state of victory, so that a question asked under the other state can be withdrawn.
 */
#include "tools/deploy/DeployTool.h"

#include "battle/results/BattleResultHelper.h"
#include "config/ConfigConstants.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBattleResultConstants.h"
#include "config/texts/QuestsTitles.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "debug/console/DebugTool.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "platform/account/ZoIdStatus.h"
#include "sync/records/DeployedUnits.h"
#include "sync/records/SquadTournament.h"
#include "tools/battle/OtherPlayerPanel.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/results/BattleResultInfoTool.h"
#include "tools/results/BattleResultTool.h"
#include "tools/squadwar/SquadWarDamageDoneTool.h"
#include "ui/battle/UIFormAttackTimer.h"
#include "ui/battle/UIFormResourcesInBattle.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/Shown.h"
#include "ui/hud/UIFormPlayer.h"
#include "ui/hud/UIFormWebSettingsButtons.h"
#include "ui/motion/UIMaskableGraphicAnimator.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/battle/BattleMapView.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

using namespace GlobalConstants;
using Figures = UIFormResourcesInBattle;

void DeployTool::UpdateBattleTrophies() {
    const LibModel::Numbers trophies = _libModel.battle_trophies.value_or(LibModel::Numbers());
    const int32_t *win = trophies.Find("win_5"), *loss = trophies.Find("on_lose_attacker_lose");
    _fameToWin = win ? *win : 0;
    // The loss is stored as a negative change and shown as a positive amount: -20 becomes 20. A
    // missing key counts as 0.
    _fameToLose = loss ? -*loss : 0;
    if (win && loss) return;
    std::string entries;
    for (const auto& [key, fame] : trophies) entries += Format("{0}={1} ", key, fame);
    // A missing key doesn't stop the battle. The log lists the entries that were there, which
    // tells an empty set from one with other keys.
    zoLog::Warn(this, Format("No battle trophies or battle_trophies doesn't contain win/lose keys!: {0}", entries));
}

void DeployTool::SetupFormResourcesInBattle(UIFormResourcesInBattle& form) {
    form.OneStarBattle = _battleMapView->IsOneStar();
    form.PVP = _battleMapView->PVP;
    form.ChestChance = _battleMapView->IsSquadWarOpponent() ? SquadWarHelper::GetSquadWarChestChanceLoot(View()) : 0;
    // Stays hidden until SetDamageGroup shows it in the running fight.
    SetShown(form.DamageAndLootGroup, false);
    form.StarsAnimator->ReInit();
    // Smoothing is off during setup, so the first figures stand at once; BattleBeginHandler turns
    // it on for the loot of the fight.
    form.SetEnableSmoothForCounters(false);
    form.RefreshDefenceBonuses(_battleMapView->BattleBegan());
}

void DeployTool::ResourcesUpdateHandler() {
    const bool isWon = _battleMapView->Victory();
    // The exchange stores the new state and yields the old one, so the block runs only on the
    // update in which victory is gained or lost.
    if (std::exchange(_lastVictoryFlag, isWon) != isWon) {
        CloseMessageBox(); // Its question no longer fits.
        UpdateEndBattleButtonAndResourcesWidgets();
    }
    SetupUIForm<Figures>([this](Figures& form) { ShowResources(form); });
    // Before a victory the box shows zeros whatever has been earned, so there is nothing to
    // refresh in it.
    if (isWon) UpdateFormMessageBox();
}

void DeployTool::ShowResources(UIFormResourcesInBattle& form) {
    const BattleMapView& view = *_battleMapView;
    form.MineralsLeft = view.MineralsAvailable;
    form.UraniumLeft = view.UraniumAvailable;
    form.GoldOreLeft = view.GoldOreAvailable;
    form.MineralsEarned = view.MineralsEarned;
    form.UraniumEarned = view.UraniumEarned;
    form.GoldOreEarned = view.GoldOreEarned;
    form.Stars = view.Stars;
    form.DamageDone = view.TotalDamage;
    form.PVP = view.PVP;
    form.Squadwar = view.IsSquadWarOpponent();
    form.Crystal = view.Crystal;
    form.HasLootBuff = view.LootBuff != 0;
    form.HasMineralsLootBuff = view.BuffMinerals2 != 0;
    form.HasUraniumLootBuff = view.BuffUranium2 != 0;
    form.HasGoldOreLootBuff = view.BuffGoldOre2 != 0;
    form.HasCrystalBuff = view.HasCrystalBuff;
    // In PVP the crystal drops by chance. Elsewhere a crystal that is set is certain, giving 100,
    // and none gives 0.
    form.CrystalChance = view.PVP ? view.DropChance : view.Crystal == CrystalType::none ? 0 : 100;
    form.Fame = _fameToWin;
    form.FameLoss = _fameToLose;
    const Ref<SquadsTournamentTrophies>& tournament = _libModel.TournamentTrophies;
    // An empty value tells the form that there is no tournament, which a score of 0 could not.
    form.TournamentScore = tournament ? std::optional(tournament->win_5) : std::nullopt;
    form.TournamentScoreLoss = tournament ? std::optional(tournament->on_lose_attacker_lose) : std::nullopt;
    // On a mobile platform the loot group gives way to the navigation help on the asteroids that
    // have it; elsewhere both can be shown.
    form.IsLootGroupEnabled = !PlatformHelper::IsMobilePlatform() || !IsShowNavigationHelp();
    form.UpdateWidgets();
}

void DeployTool::SetDamageGroup() {
    // With no fight running, the group stays hidden.
    if (!_battleMapView->BattleIsRunning()) return;
    SetupUIForm<Figures>([this](Figures& form) {
        SetShown(form.DamageAndLootGroup, true);
        ShowResources(form);
    });
}

void DeployTool::SetEnableSmoothForResourcesCounters(bool value) {
    SetupUIForm<Figures>([value](Figures& form) { form.SetEnableSmoothForCounters(value); });
}

void DeployTool::ShowHideLootReasonText(bool show) {
    SetupUIForm<Figures>([show](Figures& form) { form.SetEnableToShowLootText(show); });
}

void DeployTool::SetupFormPlayer(UIFormPlayer& form) {
    const UserInfo& user = *Holder::UserInfo;
    const bool isPlayer = _battleMapView->PVP;
    UIFormPlayer::Values values = OtherPlayerValues(_libModel.opponent);
    values.mode = isPlayer ? UIFormPlayer::Mode::BattlePVP : UIFormPlayer::Mode::CampaignBattle;
    // Opponents in PVP are people with names of their own. In a campaign the stored name is a key
    // that has to be localised first.
    values.userName = isPlayer ? user.GetDisplayVisitUserName(/*checkUserParams=*/true)
                               : L10N::GetLocalizedL10NInfo(user.visitUserName);
    if (values.userName.empty()) values.userName = QuestsTitles::NoName.Text();
    values.badge = user.visitSquadBadge;
    values.squadName = user.visitSquadName;
    values.squadLevel = user.visitSquadLevel;
    // current_view_cc_level takes no world as an argument, so it has to be asked while the
    // opponent's world is the current one.
    _libModel.ExecuteOnWorld(_libModel.opponent,
                             [&] { values.ccLevel = Holder::LibProcessor->current_view_cc_level(); });
    // The form is reset before it takes the new values, so nothing of an earlier opponent stays
    // where this one has no value.
    form.ResetForm();
    form.SetupFormValues(std::move(values));
    form.UpdateWidgets();
}

bool DeployTool::ShouldShowFormAttackTimer() const {
    return !_libModel.CampaignDefence && _libModel.TutorialCompleted() && _battleMapView->TimeLimitedBattle();
}

void DeployTool::BattleTimerHandler() {
    // Runs before the check below, so the arrow helps also work in battles that show no timer.
    CheckCursorMarkerHelp();
    if (!ShouldShowFormAttackTimer()) return;
    SetupUIForm<UIFormAttackTimer>([this](UIFormAttackTimer& form) {
        const BattleMapView& view = *_battleMapView;
        form.ShowTime(view.SecondsOnTimer(), view.BattleBegan(), view.Retreating());
    });
    // Renews the text of an open connection popup with each tick, which lets it switch over once
    // the time of the retry has come.
    CheckConnectionLostPopup();
}

void DeployTool::SetupFormWebSettingsButtons(UIFormWebSettingsButtons& form) {
    ControlWebSettingsButtonBattleMode();
    form.LockUnlockNestedButtons(true);
}

void DeployTool::ControlWebSettingsButtonBattleMode() {
    SetupUIForm<UIFormWebSettingsButtons>([this](UIFormWebSettingsButtons& form) {
        // Before the fight the upper mode is always on. Once the fight has begun, it stays only
        // where the perks take two rows.
        form.SetBattleStateUpperMode(_twoRowsPerksInDeploy || !_battleMapView->BattleBegan());
    });
}

// Closes what could be done only before the fight and opens what belongs to it. The view must
// already count as begun, since SetButtons and ControlWebSettingsButtonBattleMode both read that
// state.
void DeployTool::BattleBeginHandler() {
    Holder::GameCamera->DragControl()->OnMouseMoveRayCallback.Remove(this, &ToolBase::ControlHighlightOnMouseMove);
    // No later move of the mouse would end the highlight.
    CheckHighlight(nullptr);
    CloseMessageBox(); // The army can no longer be boosted.
    SetButtons();
    SetupUIForm<Figures>([](Figures& form) { form.RefreshDefenceBonuses(/*battleStarted=*/true); });
    // The group gets its first figures while smoothing is still off, so they don't count up from
    // nothing; the next call turns it on.
    SetDamageGroup();
    SetEnableSmoothForResourcesCounters(true);
    ControlWebSettingsButtonBattleMode();
    ShowNavigationHelp();
    SetupFormDeploy([](UIFormDeployBase& form) { form.SetChooseHeroSkinIsAvailable(false); });
    // Passing false empties the list of ship skins, which also takes away the widget for choosing
    // one.
    SetControlShipSkin(false);
    // A popup opened before the fight would otherwise outlive the choice that it offers.
    HideChooseHeroSkinPopupIfShown();
    ShowUnderShieldScanBubbleIfNeeded();
}

void DeployTool::ShowUnderShieldScanBubbleIfNeeded() {
    const int32_t cut = GetCutShieldTime();
    // Only an ordinary PVP attack gets the notice: revenge and squad war are left out, and so is a
    // cut below 1, where there is nothing to tell.
    if (_libModel.RevengeId != 0 || !_battleMapView->PVP || _battleMapView->IsSquadWarOpponent() || cut < 1) return;
    SetupUIForm<UIFormAttackTimer>([cut](UIFormAttackTimer& form) { form.ShowUnderShieldScanBubble(cut); });
}

void DeployTool::BattleEndHandler() {
    // Any status other than Error closes the connection popup, and Waiting serves for that here;
    // the popup must not stay over the results.
    OnResponseReceived(EQueueState::Waiting);
    // Takes over the final figures and stars before the buttons are set for the last time.
    ResourcesUpdateHandler();
    ResetCooldownInForm();
    SetButtons();
    CloseFormCursorMarker();
    if (_battleMapView->Victory()) Holder::ZoIdStatus->SetStatusVictoryInBattle();
    // Not awaited: the handler returns while the results wait for their delay.
    ShowResults().Forget();
}

// The counts must come as minerals, uranium, gold ore, the order of the loop below. The index
// moves on for skipped goods too, so {500, 0, 20} gives 500 minerals and 20 gold ore. If no count
// is above 0, the text is empty and the caller leaves out its line.
static std::string TellGoods(const std::array<int32_t, 3>& counts) {
    std::vector<std::string> goods;
    for (size_t i = 0;
         const ResourceType good : {ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore})
        if (const int32_t count = counts[i++]; count > 0)
            goods.push_back(CostValueType(count, good)
                                .GetCostWithTag(/*checkEnoughResources=*/false,
                                                /*iconFromRight=*/true, /*showPlus=*/false));
    return Strings::Join(", ", goods);
}

// For who watches a scene in place of the results. The loot counts with the bonuses of buffs.
static MessageBoxOptions TellResults(const BattleMapView& view) {
    using Texts = FormBattleResultConstants;
    const std::string got = TellGoods({view.MineralsEarned + view.MineralsBuff, view.UraniumEarned + view.UraniumBuff,
                                       view.GoldOreEarned + view.GoldOreBuff});
    const std::string left = TellGoods(BattleResultHelper::LeftBehind(view));
    int32_t lost = 0;
    for (const auto& units : view.GetLostUnitsInfo()) lost += units->UnitsLost;

    std::vector<std::string> lines;
    if (!got.empty()) lines.push_back(Format("{0}: {1}", Texts::YouGotLabelText, got));
    if (!left.empty()) lines.push_back(FormatOrAsIs(Texts::LeftBehindFormat.Text(), left));
    // Stands for the case without losses and is overwritten as soon as a unit was lost, so the
    // last line is always about units.
    lines.emplace_back(Texts::NoUnitsExpendedLabelText);
    if (lost > 0) lines.back() = Format("{0}: {1}", Texts::UnitsExpendedLabelText, lost);
    // The text is moved into the callback, which therefore needs nothing of the battle view when
    // the form appears.
    const auto setUp = [text = Strings::Join("\n", lines)](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesClose, Texts::VictoryTitleText, text);
        form.SetupYesButtonText(DialogStrings::Ok.Text());
    };
    return {.Modal = true, .SetUp = setUp};
}

Task<> DeployTool::ShowResults() {
    BattleMapView& view = *_battleMapView;
    // Read before the first wait, so that the choice of path rests on the state at the end of the
    // battle.
    const bool hasCutscene = view.HasVictoryScene();
    // The view gives milliseconds: 2500 becomes 2.5 seconds. With all buildings destroyed there is
    // no delay.
    const float delay = view.AllBuildingsDestroyed() ? 0 : float(view.DelayBeforeFormWithResultsAppeared) / 1000;
    co_await Frame::Next(
        ToolCancellationToken()); // The view has yet to finish the frame in which the battle has ended.
    co_await Frame::Delay(delay, TimeKind::Real, ToolCancellationToken());
    GetUIForm<Figures>([](Figures& form) { SetShown(form.DamageAndLootGroup, false); });
    HideUIForms();
    if (hasCutscene) {
        const auto results = TellResults(view);
        // Sent before the box opens, so that the result of the battle doesn't wait until the
        // player has closed it.
        view.SendBattleAction(/*dry=*/false);
        // The box speaks of a victory, so after a defeat the scene follows directly.
        const Ref<MessageBoxTool> box = view.Victory() ? co_await AddMessageBoxTool(results) : nullptr;
        if (box && !box->IsDestroying()) co_await box->WaitDestroy(ToolCancellationToken());
        // The wait can also end because this tool was cancelled, and then the scene must not
        // start.
        if (ToolCancellationToken().IsCancelled()) co_return;
        view.PlayMissionCutscene(view.DestroyToken()).Forget(); // It clears the view, which ends the own token.
    } else {
        AddChildTool(CreateResultTool()).Forget();
    }
    // Reached after the scene or the result tool has been started, but not after the cancelled
    // wait above.
    _recordButtons.StopRecordHandler();
}

// The order decides: the debug switch or a 0 in the config brings the old result screen whatever
// the battle was. Next comes the squad war screen, which needs version 2 and damage to show, and
// all else gets the standard one.
Ref<ToolBase> DeployTool::CreateResultTool() const {
    if (DebugTool::OldBattleResult || ConfigConstants::new_battle_result_ui == 0)
        return FactorySlot<BattleResultTool>().Create(View());
    if (ConfigConstants::squad_war_version == 2 && SquadWarHelper::HasSquadWarDamageDoneInfo(_battleMapView.get()))
        return Holder::SquadWarDamageDoneToolFactory.Create(View());
    return Holder::BattleResultInfoToolFactory.Create(View());
}

} // namespace orvanta
