/*
 * Declares squad commands of two kinds: those addressed by code, state and object id, and global
 * ones that carry only parameters. Two templates serve as shared bases and add a squad id or a
 * member's uid, so many of the types differ in nothing but the command name. Where a price is
 * offered, it is read back from the command, so a dry run has to come first. Some commands are not
 * complete when built, and their caller adds a further parameter before executing them.
 */
#pragma once

#include "sync/commands/Command.h"

// Commands of the squad's life. Those for a map object act on the player's squad building.

namespace orvanta {

class Badge;
struct SquadBadge;
// The underlying type is fixed, so the enum can be passed by value here without its list of
// values.
enum class SquadType : int32_t;

class SquadCreateAction : public ObjectCommand<"squad_create"> {
public:
    SquadCreateAction(int32_t code, int32_t state, int32_t objectId, std::string_view name,
                      std::string_view description, int32_t min_fame, const SquadBadge& badge, SquadType type);
    Ref<CostValueType> CreateCost() const;
};

class SquadChangeSettingsAction : public ObjectCommand<"squad_change_settings"> {
public:
    // All four settings are sent each time, so a caller who changes one must pass the others as
    // they are.
    SquadChangeSettingsAction(int32_t code, int32_t state, int32_t objectId, std::string_view description,
                              int32_t min_fame, SquadType type, const Ref<Badge>& badge);
};

// For one squad
template <CommandName name> class SquadIdCommand : public ObjectCommand<name> {
public:
    // All four arguments are int32_t, so the compiler does not notice when two are swapped; the
    // squad id comes last.
    SquadIdCommand(int32_t code, int32_t state, int32_t objectId, int32_t squadId)
        : ObjectCommand<name>(code, state, objectId, 0, {{"squad_id", squadId}}) {}
};
// Inherits the constructor of SquadIdCommand with its order of arguments; the command name is the
// only difference.
class SquadsJoinOpenAction : public SquadIdCommand<"squad_join_open"> {
    using SquadIdCommand::SquadIdCommand;
};
class SquadsSendRequestAction : public SquadIdCommand<"squad_send_request"> { // to one that invites only
    using SquadIdCommand::SquadIdCommand;
};
class SquadStartWarAction : public SquadIdCommand<"squad_start_war"> { // the caller adds "selected_uids"
    using SquadIdCommand::SquadIdCommand;
};
// Like the start of a war it names the squad, but it needs no list of members.
class SquadStopWarAheadOfScheduleAction : public SquadIdCommand<"squad_stop_war_ahead_of_schedule"> {
    using SquadIdCommand::SquadIdCommand;
};

class SquadsGetInfoAction : public SquadIdCommand<"squad_get_info"> {
public:
    // The defaults ask for the squad alone. Each option adds its own parameter, and
    // tournament_place_all is sent under the name hall_of_fame.
    SquadsGetInfoAction(int32_t code, int32_t state, int32_t objectId, int32_t squadId,
                        std::optional<int32_t> squadTournamentId = {}, bool tournament_place_all = false);
    // Static, so it can be asked without building a request; the constructor uses it too, so two
    // requests with equal arguments can differ.
    static bool NeedsSquadWarWorld(); // while the war's bases are prepared
};

// For one member
template <CommandName name> class SquadMemberCommand : public ObjectCommand<name> {
public:
    // The member is named by a uid text, unlike the squad, which goes by number.
    SquadMemberCommand(int32_t code, int32_t state, int32_t objectId, std::string_view uid)
        : ObjectCommand<name>(code, state, objectId, 0, {{"uid", uid}}) {}
};
class SquadKickAction : public SquadMemberCommand<"squad_kick"> {
    using SquadMemberCommand::SquadMemberCommand;
};
// Each rank has a command of its own and none sends the rank as a parameter, so a new rank needs a
// new type here.
class SquadMakeCommanderAction : public SquadMemberCommand<"squad_make_commander"> {
    using SquadMemberCommand::SquadMemberCommand;
};
class SquadMakeGeneralAction : public SquadMemberCommand<"squad_make_general"> {
    using SquadMemberCommand::SquadMemberCommand;
};
class SquadMakeMajorAction : public SquadMemberCommand<"squad_make_major"> {
    using SquadMemberCommand::SquadMemberCommand;
};
class SquadMakeSergeantAction : public SquadMemberCommand<"squad_make_sergeant"> {
    using SquadMemberCommand::SquadMemberCommand;
};
class SquadMakeRecruitAction : public SquadMemberCommand<"squad_make_recruit"> {
    using SquadMemberCommand::SquadMemberCommand;
};

// For applicants
class SquadAcceptInviteAction : public ObjectCommand<"squad_accept_invite"> {
public:
    // Several applicants can be handled at once, and an empty vector still sends an empty list of
    // uids.
    SquadAcceptInviteAction(int32_t code, int32_t state, int32_t objectId, const std::vector<std::string>& uids);
};
class SquadRejectInviteAction : public ObjectCommand<"squad_reject_invite"> {
public:
    SquadRejectInviteAction(int32_t code, int32_t state, int32_t objectId, const std::vector<std::string>& uids);
};

// Adds no squad_id of its own, unlike the commands for joining.
class SquadLeaveAction : public ObjectCommand<"squad_leave"> {
    using ObjectCommand::ObjectCommand;
};

class SquadInviteFriend : public ObjectCommand<"squad_invite_friend"> {
public:
    // The friend is given by name, not by uid as in the member commands.
    SquadInviteFriend(int32_t code, int32_t state, int32_t objectId, std::string_view friend_name)
        : ObjectCommand(code, state, objectId, 0, {{"friend_name", friend_name}}) {}
};

class SquadsSearchAction : public ObjectCommand<"squad_search"> {
public:
    // The text is sent as it stands, even when empty.
    SquadsSearchAction(int32_t code, int32_t state, int32_t objectId, std::string_view name_search)
        : ObjectCommand(code, state, objectId, 0, {{"name_search", name_search}}) {}
};

// Sets no search text; a search by name is SquadsSearchAction.
class SquadsFindToJoinAction : public ObjectCommand<"squad_find_to_join"> {
    using ObjectCommand::ObjectCommand;
};

class SendMessageToSquadAction : public ObjectCommand<"send_message_to_squad"> { // of the commander
public:
    SendMessageToSquadAction(int32_t code, int32_t state, int32_t objectId, std::string_view name) // add "message"
        : ObjectCommand(code, state, objectId) {
        // An empty name adds no parameter, which is how a message to everybody differs from one to
        // a single player.
        if (!name.empty()) AddParameter("name", name);
    }
};

class RegisterSquadInTournament : public ObjectCommand<"squad_tournament_register"> {
public:
    // The state stands last here so that it can have a default. Three numbers in the usual order
    // of code, state and object id would compile, but swap the last two.
    RegisterSquadInTournament(int32_t code, int32_t objectId, int32_t state = AnyState)
        : ObjectCommand(code, state, objectId) {}
};

class RemoveUnitFromSquadAction : public ObjectCommand<"remove_unit_from_squad"> {
public:
    // unitsCount is how many units leave, not how many stay: unit code 7 with count 2 takes out
    // two of them. The state is left open with AnyState.
    RemoveUnitFromSquadAction(int32_t code, int32_t objectId, int32_t unitCode, int32_t unitsCount)
        : ObjectCommand(code, AnyState, objectId, 0, {{"unit_code", unitCode}, {"units_to_remove", unitsCount}}) {}
};

class RemoveUnitFromSquadSwAction : public ObjectCommand<"remove_unit_from_squad_sw"> { // of the squad war's base
public:
    // The parameters equal those of RemoveUnitFromSquadAction; only the command name tells which
    // base is meant.
    RemoveUnitFromSquadSwAction(int32_t code, int32_t objectId, int32_t unitCode, int32_t unitsCount)
        : ObjectCommand(code, AnyState, objectId, 0, {{"unit_code", unitCode}, {"units_to_remove", unitsCount}}) {}
};

class SquadEventJournal : public ObjectCommand<"squad_event_journal"> {
public:
    // Takes no state, since AnyState is fixed, and adds no parameters; the table below is built
    // the same way.
    SquadEventJournal(int32_t code, int32_t objectId) : ObjectCommand(code, AnyState, objectId) {}
};

class SquadEventTournamentTable : public ObjectCommand<"squad_event_tournament_table"> {
public:
    SquadEventTournamentTable(int32_t code, int32_t objectId) : ObjectCommand(code, AnyState, objectId) {}
};

// Without a map object

class AddFavouriteSquadAction : public GlobalCommand<"add_favourite_squad"> {
public:
    explicit AddFavouriteSquadAction(int32_t squad_id) : GlobalCommand({{"squad_id", squad_id}}) {}
};

class RemoveFavouriteSquadAction : public GlobalCommand<"remove_favourite_squad"> {
public:
    explicit RemoveFavouriteSquadAction(int32_t squad_id) : GlobalCommand({{"squad_id", squad_id}}) {}
};

class JoinSquadByLinkAction : public GlobalCommand<"squad_join_by_link"> {
public:
    // The squad id is a text here, while the favourites send a number under the same key.
    JoinSquadByLinkAction(std::string_view squad_id, std::string_view squad_invite)
        : GlobalCommand({{"squad_id", squad_id}, {"squad_invite", squad_invite}}) {}
};

class SetSquadLevelAction : public GlobalCommand<"set_squad_level"> { // in the player's world
public:
    explicit SetSquadLevelAction(int32_t level);
    // Builds and runs the command in one step and returns nothing, so the caller learns no result.
    static void ExecuteAction(int32_t level); // unless the world knows it
};

class SquadEventAcceptTask : public GlobalCommand<"squad_event_accept_task"> {
public:
    explicit SquadEventAcceptTask(int32_t taskId) : GlobalCommand({{"task_id", taskId}}) {}
    // Has a meaning only once _retry_cost has been written; the constructor sets just the task id.
    int32_t RetryCost() const { return Written("_retry_cost"); }
};

// Completing and declining name no task, although accepting does.
class SquadEventCompleteTask : public GlobalCommand<"squad_event_complete_task"> {};
class SquadEventDeclineTask : public GlobalCommand<"squad_event_decline_task"> {};

class ChangeTasksAction : public GlobalCommand<"change_tasks"> { // offers other squad tasks
public:
    explicit ChangeTasksAction(bool forSpice) : GlobalCommand({{"for_spice", forSpice}}) {}
    // Overridden to send along the tasks offered up to now, in the real run only.
    std::string Execute(bool dry, bool sendAndCommit, bool doNotLogGets, bool clearDryWorld) override;
    // A price shows up as a negative gain, so the sign is turned: a change of -30 spice gives 30.
    int32_t SpiceNeeded() const { return -Gained("resources", "spice"); }
};

class SquadEventStartTest : public GlobalCommand<"squad_event_start_test"> {};
class SquadEventFinishTest : public GlobalCommand<"squad_event_finish_test"> {};

} // namespace orvanta
