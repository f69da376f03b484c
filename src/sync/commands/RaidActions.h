/*
 * Declares commands that turn their constructor arguments into named parameters, with the
 * command's own name given as template argument. The types add no data members, so what a command
 * says stands wholly in its parameters. Most are complete once built; a scan can still be refined
 * through its setters before it is executed. Parameter keys are plain strings that the compiler
 * does not check, so a changed key still builds but means something else.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/commands/Command.h"

// Commands around battles: finding an opponent, visiting, starting, returning, replays. What a battle brought stands in
// BattleActions.

namespace orvanta {

// A declaration is enough because the cells are only passed by reference here; code that fills the
// map needs the full type.
struct Int2;

struct RevengeT { // the replay that is avenged
    // Both numbers go into the scan together, as replay_id and replay_day.
    int32_t replay_id = 0, replay_day = 0;
};

class ScanAction : public GlobalCommand<"scan"> { // looks for somebody to attack
public:
    ScanAction(int32_t pvp, const std::optional<RevengeT>& revenge, int32_t check_shield, bool hijack_mode);
    // The constructor calls this and SetUseOnlineScan itself, so both keys are in a scan from the
    // start.
    void SetCheckShield(int32_t check) { AddParameter("check_shield", check); } // 0: the player gives his up
    void SetUseOnlineScan(bool use) { AddParameter("use_online_scan", use); }
    // Optional, like the name below: a scan on which neither was called carries no forced
    // opponent.
    void SetForceOpponentUID(std::string_view uid) { AddParameter("force_uid", uid); }
    void SetForceOpponentNAME(std::string_view name) { AddParameter("force_name", name); }
    // Reads the price at the time of the call, in minerals, and builds a new value each time.
    Ref<CostValueType> ScanCost() const;
};

class VisitAction : public GlobalCommand<"visit"> {
public:
    // The defaults make a visit to a player's own base; visit_squad_id has an effect only when
    // visit_squadbase is true.
    VisitAction(std::string_view visit_uid, std::string_view visit_name, bool is_bot, bool visit_squadbase = false,
                int32_t visit_squad_id = 0);
};

class ReplayAction : public GlobalCommand<"replay"> {
public:
    ReplayAction(int32_t replayId, int32_t replayDay, bool attackedByUs)
        : GlobalCommand({{"replay_id", replayId}, {"replay_day", replayDay}, {"attack_by_us", attackedByUs}}) {}
};

class LoadReplaysAction : public GlobalCommand<"load_replays"> {
public:
    explicit LoadReplaysAction(bool replays_by_us) : GlobalCommand({{"replays_by_us", replays_by_us}}) {}
};

class IncReplaySharingCountAction : public GlobalCommand<"inc_replay_sharing_count"> {
public:
    // The replay is named by a text here, while ReplayAction names it by two numbers.
    explicit IncReplaySharingCountAction(std::string_view ident) : GlobalCommand({{"replay_ident", ident}}) {}
};

class SetDailyReplayShared : public GlobalCommand<"set_daily_replay_shared"> {
public:
    // The value is a constant 1, so this command can set the mark but not take it back.
    SetDailyReplayShared() : GlobalCommand({{"every_day_replay_shared", 1}}) {}
};

class SetDailyRevengeDone : public GlobalCommand<"set_daily_revenge_done"> { // with five stars
public:
    // Nothing here tests the stars; the caller has to know that the revenge earned them.
    SetDailyRevengeDone() : GlobalCommand({{"every_day_revenge_5_stars_done", 1}}) {}
};

class ReturnFromBattleAction : public GlobalCommand<"return_from_battle"> {
public:
    explicit ReturnFromBattleAction(bool pve);
};

class StartBattleAction : public GlobalCommand<"start_battle"> {
public:
    explicit StartBattleAction(int32_t missionCode) {
        // Zero and negative codes stand for no mission: 12 is sent as mission_code, while 0 or -1
        // leaves the parameter out.
        if (missionCode > 0) AddParameter("mission_code", missionCode);
    }
};

class ExecuteQuestInBattleAction : public GlobalCommand<"execute_quest_in_battle"> {
public:
    explicit ExecuteQuestInBattleAction(int32_t questId) : GlobalCommand({{"quest_id", questId}}) {}
};

class CollectGravesAction : public GlobalCommand<"collect_graves"> {
public:
    // The coordinates are copied into new dictionaries, so the vectors need not outlive the
    // constructor.
    explicit CollectGravesAction(const OrderedMap<std::string, std::vector<Int2>>& graves);
};

class CheckCCLvlAction : public GlobalCommand<"check_cc_lvl"> { // whether the command center allows attacks
public:
    // The level is the caller's; it is not looked up in the world here.
    explicit CheckCCLvlAction(int32_t level) : GlobalCommand({{"lvl_to_check", level}}) {}
};

class ClearModeAciton : public GlobalCommand<"clear_mode"> {
public:
    ClearModeAciton();
};

// It has no parameters and no confirmation step, so asking the player first is up to the caller.
class DestroyYourselfAction : public GlobalCommand<"destroy_yourself"> {}; // deletes the account

// Of the debug console
class ProducedErrorAction : public GlobalCommand<"__this_action_produce_error"> {};

class AddDarkMatterTestAction : public GlobalCommand<"_add_dark_matter_test"> {
public:
    explicit AddDarkMatterTestAction(int32_t amount) : GlobalCommand({{"amount", amount}}) {}
};

class AddOrnamentTestAction : public GlobalCommand<"_add_ornament"> {
public:
    explicit AddOrnamentTestAction(int32_t amount) : GlobalCommand({{"amount", amount}}) {}
};

} // namespace orvanta
