/*
 * Declares thin command types whose template argument is the name the command runs under and whose
 * constructor fixes the parameter keys. A caller makes one with plain values and then runs it
 * through the base class, which also holds the errors and changes afterwards. Names and keys
 * differ in style from command to command, and they have to stay exactly as spelled because the
 * rules and the server find things by them.
 */
#pragma once

#include "engine/base/OrderedMap.h"
#include "sync/commands/Command.h"

// Commands of the squad war, of reinforcements by the squad, and of the base layout editor.

namespace orvanta {

class SquadWarStartBattleAction : public GlobalCommand<"SquadWarStartBattle"> {
public:
    // The value goes out as opponent_uid although the argument is called a name, so callers must
    // pass whatever identifies the opponent there.
    SquadWarStartBattleAction(int32_t squadwarId, std::string_view opponentName)
        : GlobalCommand({{"squadwar_id", squadwarId}, {"opponent_uid", opponentName}}) {}
};

class SquadWarAttackAction : public GlobalCommand<"squadwar_attack"> {
public:
    // No war id is sent, and the key for the opponent is squadwar_opponent rather than the
    // opponent_uid of its neighbours.
    explicit SquadWarAttackAction(std::string_view opponent_uid)
        : GlobalCommand({{"squadwar_opponent", opponent_uid}}) {}
};

class SquadWarVisitAction : public GlobalCommand<"SquadWarVisit"> {
public:
    SquadWarVisitAction(int32_t squadwarId, std::string_view opponentName)
        : GlobalCommand({{"squadwar_id", squadwarId}, {"opponent_uid", opponentName}}) {}
};

class SquadwarV1StartBattleAction : public GlobalCommand<"squadwar_start_battle"> {}; // the caller adds "opponent_name"

class SquadWarParticipateAction : public GlobalCommand<"squad_war_participate"> {
public:
    // Both answers are sent: false is an explicit refusal to take part, not a missing parameter.
    explicit SquadWarParticipateAction(bool preferToParticipateInWar)
        : GlobalCommand({{"participate", preferToParticipateInWar}}) {}
};

// Layouts. The server works out the change itself.
using ObjCoords = OrderedMap<int32_t, OrderedMap<std::string, int32_t>>; // object id to its new place

class SquadWarBaseEditAction : public GlobalCommand<"SquadWarBaseEdit"> {
public:
    // The map is copied into dictionaries during construction, so the caller may change or drop it
    // afterwards.
    SquadWarBaseEditAction(int32_t squadWarId, const ObjCoords& objCoords, int32_t editStartedAt);
};

class ApplySquadWarBaseEditAction : public GlobalCommand<"apply_squad_war_base_edit"> {
public:
    ApplySquadWarBaseEditAction(const ObjCoords& objCoords, int32_t editStartedAt);
};

// Same parameters as the squad war variant above; the command name alone tells which layout is
// meant.
class ApplyBaseEditAction : public GlobalCommand<"apply_base_edit"> {
public:
    ApplyBaseEditAction(const ObjCoords& objCoords, int32_t editStartedAt);
};

// Reinforcements

class DonateUnitToSquadWarAction : public ObjectCommand<"donate_unit_to_squad_war"> { // of the donor's squad building
public:
    DonateUnitToSquadWarAction(int32_t squadWarId, int32_t code, int32_t state, int32_t objectId, int32_t unit_code,
                               std::string_view recipient_name, std::string_view donor_name, std::string_view token);
    int32_t Exp() const { return Gained("stats", "exp"); }
};

// Differs from ReceiveUnitAction only in the command name, so a change to the parameters of one
// probably concerns the other.
class ReceiveUnitToSquadWarAction : public GlobalCommand<"receive_unit_to_squad_war"> {
public:
    ReceiveUnitToSquadWarAction(int32_t unit_code, int32_t action_id)
        : GlobalCommand({{"unit_code", unit_code}, {"action_id", action_id}}) {}
};

class ReceiveUnitAction : public GlobalCommand<"receive_unit"> {
public:
    ReceiveUnitAction(int32_t unit_code, int32_t action_id)
        : GlobalCommand({{"unit_code", unit_code}, {"action_id", action_id}}) {}
};

class SendRequestAction : public ObjectCommand<"send_request"> { // asks the squad for units
public:
    SendRequestAction(int32_t code, int32_t state, int32_t objectId, std::string_view message, bool for_squad_war)
        : ObjectCommand(code, state, objectId, 0, {{"message", message}, {"for_squad_war", for_squad_war}}) {}
};

// Takes the constructors of ObjectCommand as they are, so any parameters have to come from the
// caller.
class RequestNowAction : public ObjectCommand<"request_now"> { // the same again, without waiting
public:
    using ObjectCommand::ObjectCommand;
    Ref<CostValueType> RequestCost() const;
};

} // namespace orvanta
