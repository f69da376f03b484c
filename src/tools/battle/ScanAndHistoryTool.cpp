/*
 * Runs the window with the two sheets of past battles, those against us and those by us. Opening a
 * sheet stores its mode, marks its button and starts a coroutine that loads the records if needed,
 * waits for them and fills the list. The loading states live in LibModel and the mode is static,
 * so both outlast a single tool. The row events lead on to scans, revenges, replays, visits,
 * profiles, squads and sharing.
 */
#include "tools/battle/ScanAndHistoryTool.h"

#include "config/Names.h"
#include "config/texts/FormScanAndHistoryConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/SessionRecords.h"
#include "platform/friends/ShareReplayParams.h"
#include "tools/campaign/AsteroidsCampaignTool.h"
#include "tools/chain/ToolForms.h"
#include "tools/profile/UserProfileTool.h"
#include "tools/replay/ShareReplayTool.h"
#include "tools/squad/SquadInfoTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/replay/ReplayHelper.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormScanAndHistoryConstants;

// Names the opponent: in an attack by us that is the defender, otherwise the attacker.
static const std::string& OtherPlayerOf(const Attack& attack) {
    return attack.attacks_by_us ? attack.defender_name : attack.attacker_name;
}

ScanAndHistoryTool::ScanAndHistoryTool(MapView* view, bool openAttackSheet) : ToolBase(view) {
    // False does not force the defence sheet: the static mode then keeps the sheet that was open
    // last.
    if (openAttackSheet) _historyMode = AttackHistoryMode::Attack;
}

Ref<ScanAndHistoryTool> ScanAndHistoryTool::GetTool(MapView* view, const Value& data) {
    // Save gives true for the attack sheet. Other data leaves the remembered mode as it is.
    return Create(view, /*openAttackSheet=*/data == Value(true));
}

void ScanAndHistoryTool::AddAllForms() {
    ShowFormModal<UIFormScanAndHistory>([this](UIFormScanAndHistory& form) { SetupFormScanAndHistory(form); });
}

ToolBase* ScanAndHistoryTool::NoArmyHelper() {
    // Gives the topmost tool if it is the asteroids campaign, and null under any other root.
    return dynamic_cast<AsteroidsCampaignTool*>(GetFirstParentOrYourSelf().get());
}

void ScanAndHistoryTool::SetupFormScanAndHistory(UIFormScanAndHistory& form) {
    using Row = const Ref<Attack>&;
    Subscribe(form.CloseEvent, [this](const UIEventArgs&) { Destroy(false); });
    Subscribe(form.DefenceLogButtonClickEvent, [this](const UIEventArgs&) { OpenSheet(AttackHistoryMode::Defence); });
    Subscribe(form.AttackLogButtonClickEvent, [this](const UIEventArgs&) { OpenSheet(AttackHistoryMode::Attack); });
    Subscribe(form.ScanEvent, [this](const UIEventArgs&) { Scan(std::nullopt); });
    Subscribe(form.RevengeEvent, [this](Row attack) { Scan(RevengeT{attack->id, attack->replay_day}); });
    Subscribe(form.ShareReplayEvent, [this](Row attack) { ShareHandler(attack); });
    Subscribe(form.ViewSquadEvent, [this](Row attack) { ViewSquadHandler(attack); });
    Subscribe(form.ReplayEvent, [](Row attack) {
        ReplayHelper::instance().PlayReplay(attack->ident, /*squadWar=*/false, /*skipAiVersionCheck=*/false);
    });
    Subscribe(form.VisitEvent, [this](Row attack) {
        Visit(OtherPlayerOf(*attack), OtherPlayerOf(*attack), attack->is_bot, /*squadwarBase=*/false, /*squad_id=*/-1);
    });
    Subscribe(form.OnProfileEvent,
              [this](Row attack) { AddProfileTool(OtherPlayerOf(*attack), "", /*showViewSquadButton=*/true); });
    // Without a price the form shows a cost of 0.
    const Ref<CostValueType> price = GetScanCost();
    form.UpdateScanCost(price ? price->Value : 0);
    form.UpdateFame(Holder::LibModel->GetFromOurWorldNoDry(WorldSections::User, "stats", "fame"));
    form.SetupUnderShieldAttack(GetCutShieldTime());
    // The remembered sheet opens last, when the events are wired and the header values are set.
    OpenSheet(_historyMode);
}

void ScanAndHistoryTool::OpenSheet(AttackHistoryMode mode) {
    _historyMode = mode;
    GetForm<UIFormScanAndHistory>()->SetupHistoryModeButtons(mode);
    // Both sheets fill the same form through one slot, so a switch restarts the filling instead of
    // leaving two runs side by side. The tool's token is passed along, which ties the wait to the
    // tool's life.
    FillSheet(mode == AttackHistoryMode::Attack, _filling.Restart({ToolCancellationToken()})).Forget();
}

Task<> ScanAndHistoryTool::FillSheet(bool byUs, CancellationToken token) {
    LibModel& model = *Holder::LibModel;
    // A reference, not a copy: the wait below has to see the change that the load makes in the
    // model.
    LoadingStateEnum& state = byUs ? model.AttacksByUsLoadingState : model.AttacksLoadingState;
    const Handle<UIFormScanAndHistory> form = GetForm<UIFormScanAndHistory>();
    // Only the first opening starts a load. LOADING is set before the action runs, so switching
    // away and back during the wait does not request the records again.
    if (state == LoadingStateEnum::EMPTY) {
        state = LoadingStateEnum::LOADING;
        New<LoadReplaysAction>(byUs)->RealRun();
    }
    if (state != LoadingStateEnum::LOADED) form->SetInfo(Texts::LoadingText);
    co_await Frame::Until([&state] { return state == LoadingStateEnum::LOADED; }, token);
    // The list is read after the wait, since before it the model may hold no records or old ones.
    auto attacks = (byUs ? model.AttacksByUs() : model.Attacks()).value_or(std::vector<Ref<Attack>>());
    // The news of a new session also tell how an own battle ended that the player did not see through.
    std::erase_if(attacks, [byUs](const Ref<Attack>& attack) { return attack->attacks_by_us != byUs; });
    if (attacks.empty()) co_return form->SetInfo(byUs ? Texts::NoAttackByUsText : Texts::NoAttackText);
    form->RefreshAttacks(attacks);
}

void ScanAndHistoryTool::Scan(const std::optional<RevengeT>& revenge) {
    // A plain scan carries no revenge, while a revenge names the attack by its id and replay day.
    // ExecuteScanAction takes no argument, so _action has to be set before the call.
    _action = New<ScanAction>(/*pvp=*/1, revenge, /*check_shield=*/1, /*hijack_mode=*/false);
    ExecuteScanAction();
}

void ScanAndHistoryTool::ShareHandler(const Ref<Attack>& attack) {
    // The fame depends on the side: fame_for_attacker when the attack was ours, fame when we were
    // attacked.
    const ShareReplayParams replay{.attacker_name = attack->attacker_name,
                                   .defender_name = attack->defender_name,
                                   .attacker_user_params = attack->attacker_user_params,
                                   .defender_user_params = attack->defender_user_params,
                                   .replay_ident = attack->ident,
                                   .opponent_squad = attack->squad_name,
                                   .opponent_squad_badge = attack->squad_badge,
                                   .stars = attack->stars,
                                   .fame_count = attack->attacks_by_us ? attack->fame_for_attacker : attack->fame,
                                   .damage_percent = attack->damage_percent,
                                   .is_attack = attack->attacks_by_us};
    AddChildTool(ShareReplayTool::Create(View(), replay)).Forget();
}

void ScanAndHistoryTool::ViewSquadHandler(const Ref<Attack>& attack) {
    // The squad opens only when the login check passes.
    if (OpenLoginCheck()) AddChildTool(SquadInfoTool::Create(View(), attack->squad_id)).Forget();
}

Ref<ScanAndHistoryTool> ScanAndHistoryTool::Create(MapView* view, bool openAttackSheet) {
    return FactorySlot<ScanAndHistoryTool>().Create(view, openAttackSheet);
}

} // namespace orvanta
