/*
 * Adds the rows for squads, squad events and both versions of squad wars. Event commands are
 * mostly tried with a dry run first, while the first version of wars uses Force, which executes
 * straight away and logs a failure. That version lists its players from the local model as soon as
 * the menu is built. The second version asks the realtime server, so its rows appear later, once
 * the answer has come. Both refresh rows call Init.
 */
#include "debug/console/DebugTool.h"
#include "app/managers/BlurScreenManager.h"
#include "app/managers/MessagesManager.h"
#include "app/root/AppViews.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "config/ConfigQueryHelpers.h"
#include "config/texts/LoadingTextStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "debug/console/DebugHelper.h"
#include "debug/console/DebugMenu.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"
#include "net/hub/HalvexSafeHub.h"
#include "net/messages/SquadWarMessages.h"
#include "sync/commands/DonationActions.h"
#include "sync/commands/RaidActions.h"
#include "sync/commands/SquadActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/records/SquadInfo.h"
#include "sync/records/SquadWarMember.h"
#include "sync/records/SyncData.h"
#include "ui/replay/ReplayHelper.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

// Runs it for real, whatever a dry run would say. False: the log tells what went wrong.
static bool Force(const Ref<ActionBase>& command, std::string_view doing) {
    // An empty text means success. Callers stop on false, so nothing further is processed and the
    // form stays open with the error in the log.
    const std::string error =
        command->Execute(/*dry=*/false, /*sendAndCommit=*/true, /*doNotLogGets=*/true, /*clearDryWorld=*/true);
    if (error.empty()) return true;
    zoLog::Error("DebugTool", Format("Error {0}: {1}", doing, error));
    return false;
}

void DebugTool::AddSquadMenu() {
    constexpr std::string_view menu = DebugMenu::SquadMenu;
    AddButton(menu, "RESET REQUEST COOLDOWN", [this] {
        // The limit is read when the row is pressed, so it follows the BIG LIMIT switch below.
        ForceRun(New<ResetCardFragmentRequestAction>(BIG_LIMIT));
        CloseForm();
    });
    AddSwitch(menu, "DONATE TO SELF", DONATE_TO_SELF);
    AddSwitch(menu, "BIG LIMIT", BIG_LIMIT);
    AddSquadEventMenu();
}

void DebugTool::AddSquadEventMenu() {
    constexpr std::string_view menu = DebugMenu::SquadEventMenu;
    // Rows keep a copy of this lambda, since they outlive the call that builds them. It shows the
    // dry run's error instead of executing, and closes the form in both cases.
    const auto tryIt = [this](const Ref<ActionBase>& command) {
        const std::string error = command->DryRun();
        if (error.empty())
            command->ExecuteAction();
        else
            ShowMessage(error, MessageDetailsType::Critical);
        CloseForm();
    };
    AddButton(menu, "Start Event", [this] {
        // This command skips the dry run; being in a squad is the one condition tested here.
        if (Holder::LibModel->IsInSquad())
            New<SquadEventStartTest>()->ExecuteAction();
        else
            ShowMessage("Not in squad", MessageDetailsType::Critical);
        CloseForm();
    });
    // A new command is made at each press, so no state is carried over from an earlier try.
    AddButton(menu, "Decline Active Task", [tryIt] { tryIt(New<SquadEventDeclineTask>()); });
    AddButton(menu, "Complete Active Task", [tryIt] { tryIt(New<SquadEventCompleteTask>()); });

    const ConfigQueryHelpers& config = *Holder::ConfigQueryHelpers;
    const Dictionary* tasks = config.GetSquadTasks();
    // Without configured tasks the three rows above remain, and the task menu stays empty.
    if (!tasks) return;
    for (const auto& [key, value] : *tasks) {
        const Dictionary* task = config.GetSquadTaskByCode(key);
        const std::string title = L10N::GetLocalizedL10NInfo(DictionaryUtils::GetStringOrEmpty(task, "title"));
        // The number is copied into the row, so pressing it does not look at the configuration
        // again.
        const int32_t code = DictionaryUtils::GetIntOrDefault(task, "code", 0);
        AddButton(DebugMenu::StartTaskMenu,
                  Format("{0} - {1}", title, DictionaryUtils::GetIntOrDefault(task, "type", 0)),
                  [tryIt, code] { tryIt(New<SquadEventAcceptTask>(code)); });
    }
}

// ---- Squad wars, first version

static void VisitSquadWarPlayerHandler(DebugTool& tool, const SquadWarMember& member) {
    zoLog::Debug(&tool, "Trying to visit user " + member.name);
    // The order matters: the command is queued first, then the requests are processed, and the
    // form closes last.
    if (!Force(New<VisitAction>(member.name, "", /*is_bot=*/false, /*visit_squadbase=*/true, member.squad_id),
               "visiting user"))
        return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    tool.CloseForm();
    zoLog::Info(&tool, "Done visiting user");
}

static void AttackSquadWarPlayerHandler(DebugTool& tool, const SquadWarMember& member) {
    zoLog::Debug(&tool, "Trying to attack user " + member.name);
    if (!Force(New<SquadWarAttackAction>(member.name), "attacking user")) return;
    // Put up after the command has been accepted and before the requests are processed. A refused
    // attack therefore returns above without leaving a loading screen behind.
    Holder::BlurScreenManager->SetBlurScreen(GlobalConstants::LoadingTextStrings::Loading, /*showButton=*/true,
                                             /*isScan=*/false);
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    tool.CloseForm();
    zoLog::Info(&tool, "Done attacking user");
}

static void PlayReplaySquadWarPlayerHandler(DebugTool& tool, const SquadWarMember& member) {
    zoLog::Debug(&tool, "Trying to play replay for user " + member.name);
    // A member without a recorded best replay has an empty identifier. That is logged, and the
    // form stays open.
    if (member.best_replay_ident().empty()) return zoLog::Error(&tool, "No replay for player " + member.name);
    zoLog::Debug(&tool, "Playing replay " + member.best_replay_ident());
    ReplayHelper::instance().PlayReplay(member.best_replay_ident(), /*squadWar=*/true, /*skipAiVersionCheck=*/false);
    tool.CloseForm();
}

// Shared by starting and stopping a war. The command type must accept the squad building's code,
// state and object id, followed by the squad id, in this order.
template <class Command> static void ChangeSquadWar(std::string_view doing, std::string_view done) {
    const BuilderMapView* home = Holder::AppViews->CityMapView();
    if (!home) return;
    LibModel& model = *Holder::LibModel;
    const MapObject* squad = home->FindSquad();
    // The building supplies the command's arguments, so it must stand on the home map. Membership
    // and the building's level are tested as well, and one message covers the three cases.
    if (!squad || !model.IsInSquad() || !SquadBuilderMapObject::AtLeastSquadLevelOneBuilt())
        return zoLog::Error("DebugTool", "No squad found");
    if (!Force(New<Command>(squad->Code(), squad->State(), squad->ObjectId(), model.squadId), doing)) return;
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true);
    // Reset after the requests have been processed; a command that failed has already returned and
    // leaves the details alone.
    model.ResetOurSquadDetailedInfo();
    zoLog::Info("DebugTool", done);
}

void DebugTool::AddSquadWarsMenu() {
    constexpr std::string_view menu = DebugMenu::SquadWarsMenu;
    AddButton(menu, "Refresh all", {this, &DebugTool::Init});
    AddButton(menu, "Start Squad War",
              [] { ChangeSquadWar<SquadStartWarAction>("starting squad war", "Done starting war"); });
    AddButton(menu, "Stop Squad War (if still can)",
              [] { ChangeSquadWar<SquadStopWarAheadOfScheduleAction>("stopping squad war", "Done stopping war"); });
    AddButton(menu, "Edit Squad War base", [this] { zoLog::Info(this, "Editing squadwar base"); });
    ListSquadWarPlayers(DebugMenu::PlayersUsMenu, /*enemy=*/false);
    ListSquadWarPlayers(DebugMenu::PlayersEnemyMenu, /*enemy=*/true);
}

void DebugTool::ListSquadWarPlayers(std::string_view group, bool enemy) {
    zoLog::Debug(this, Format("Showing players for enemy?: {0}", enemy));
    // Outside a squad the pointer is null and no player rows are added.
    const Ref<SquadInfo> squad = Holder::LibModel->IsInSquad() ? Holder::LibModel->OurSquadInfo() : nullptr;
    if (!squad) return;
    const auto& members = enemy ? squad->squad_war_enemy : squad->squad_war;
    zoLog::Debug(this, Format("There is {0} players to show", members.size()));
    for (const Ref<SquadWarMember>& member : members) {
        // The group is part of the id, so a player called Bob under group X gets "X/Bob", and the
        // same name on the other side does not collide.
        const std::string id = Format("{0}/{1}", group, member->name);
        zoLog::Debug(this, Format("Adding user {0} at {1}", member->name, id));
        // The section is added before the rows that use its id.
        _debugHelper.AddSection(id, group, member->name);
        // The rows hold a counted reference to the member, so the record stays alive even if the
        // model replaces its list.
        AddButton(id, "Visit", [this, member] { VisitSquadWarPlayerHandler(*this, *member); });
        AddButton(id, "Attack", [this, member] { AttackSquadWarPlayerHandler(*this, *member); });
        AddButton(id, "Last replay", [this, member] { PlayReplaySquadWarPlayerHandler(*this, *member); });
        AddButton(id, "Donate marine", [] {}); // The game has no such command for a single member.
    }
}

// ---- Second version: the realtime server knows who fights

void DebugTool::AddSquadWarsV2Menu() {
    AddButton(DebugMenu::SquadWarsV2Menu, "Refresh", {this, &DebugTool::Init});
    // Not awaited: the menu is usable at once, and the member sections follow when the server has
    // answered.
    CreateSquadWarMembersMenu(this).Forget();
}

// Takes the tool as a counted reference by value, which the coroutine keeps, so the tool still
// exists when it resumes after the wait.
Task<> DebugTool::CreateSquadWarMembersMenu(Ref<DebugTool> self) {
    const LibModel& model = *Holder::LibModel;
    if (!model.SquadWar() || !model.SquadWar()->current) co_return;
    // The token is also tied to the tool's own one, so a request can end with the tool as well as
    // by a restart.
    const CancellationToken token = self->_squadWarMembers.Restart({self->ToolCancellationToken()});
    const auto result = co_await Holder::HalvexSafeHub->GetSquadWarInfo(
        Halvex::SquadWarId(model.SquadWar()->current->id), Halvex::SquadId(model.squadId), token);
    // Cancellation is tested before the error, so a cancelled request is a warning and adds no
    // rows to a menu that may have been rebuilt.
    if (token.IsCancelled()) co_return zoLog::Warn(self.get(), "DebugTool: HalvexSafeHub.GetSquadWarInfo canceled!");
    if (result.IsError())
        co_return zoLog::Error(self.get(), "DebugTool: error downloading SquadWarInfo", result.GetError());
    zoLog::Info(self.get(), "DebugTool: successfully downloaded SquadWarInfo");
    const Halvex::SquadWarResponse& war = result.GetValue();
    // In any other state no member rows are added.
    if (war.Status != Halvex::SquadWarSquadStatus::AtWar) co_return;
    self->FillSquadWarMembersMenu(DebugMenu::SW2OurMembersMenu, war.OurSquad);
    self->FillSquadWarMembersMenu(DebugMenu::SW2EnemyMembersMenu, war.EnemySquad);
}

void DebugTool::FillSquadWarMembersMenu(std::string_view group, const std::optional<Halvex::SquadWarSquad>& squad) {
    // Both the squad and its list are optional in the answer; either one missing leaves the group
    // empty.
    if (!squad || !squad->Members) return;
    for (const Halvex::SquadWarSquadMember& member : *squad->Members) {
        // The name is copied as text because the server's answer ends with the coroutine, while
        // the rows stay.
        const std::string name = member.Name.ToString(), id = Format("{0}/{1}", group, name);
        _debugHelper.AddSection(id, group, name);
        AddButton(id, "Visit", [this, name] {
            // The war is looked up again at the press, not taken from when the menu was built. If
            // it has ended since, nothing happens; if another is current, its id is used.
            const Ref<SquadWarResponse>& now = Holder::LibModel->SquadWar();
            if (!now || !now->current) return;
            zoLog::Debug(this, Format("Trying to visit user {0} in squad war v2", name));
            VisitByAction(New<SquadWarVisitAction>(now->current->id, name), /*squadwarBase=*/true);
        });
        AddButton(id, "Attack", [this, name] {
            zoLog::Debug(this, Format("Trying to attack user {0} in squad war v2", name));
            SquadWarAttackInternal(name, /*squadWarVersion=*/2);
        });
    }
}

} // namespace orvanta
