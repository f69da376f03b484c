/*
 * Describes a squad war as a tree of plain records: a response holds two squads, a squad its
 * members, a member the attacks, and an attack its rewards and replay. Smaller messages ask for a
 * war by id, report one battle or announce a war state. Optional parts keep "not sent" apart from
 * "empty" or "zero", so a reader must test for presence at those levels before going further down.
 */
#pragma once

#include "net/messages/DroppedItem.h"
#include "net/messages/OnlineRecord.h"
#include "net/messages/SquadBadge.h"
#include "net/messages/SquadMessages.h"
#include "net/messages/SquadWarResultStatus.h"

namespace orvanta::Halvex {

enum class SquadWarState : int32_t { None = 0, Searching = 1, Preparing = 2, Active = 3, Results = 4 };
BOOST_DESCRIBE_ENUM(SquadWarState, None, Searching, Preparing, Active, Results)
enum class SquadWarSquadStatus : int32_t { AtWar = 0, NotAtWar = 1, NoEnemy = 2 };
BOOST_DESCRIBE_ENUM(SquadWarSquadStatus, AtWar, NotAtWar, NoEnemy)

struct SquadWarRequest {
    // The Halvex:: prefix is needed because the member has the same name as its type; unqualified,
    // the name would change its meaning inside the struct.
    Halvex::SquadWarId SquadWarId;
    Halvex::SquadId SquadId;
};
BOOST_DESCRIBE_STRUCT(SquadWarRequest, (), (SquadWarId, SquadId))

struct SquadWarAttackRewards {
    std::optional<std::vector<DroppedItem>> Battle;
    std::optional<std::vector<DroppedItem>> War;
};
BOOST_DESCRIBE_STRUCT(SquadWarAttackRewards, (), (Battle, War))

struct SquadWarAttack {
    std::optional<SquadWarAttackRewards> Rewards;
    UserName DefenderName;
    DateTime StartAt;
    // StartAt has no absent state but the end may be missing, so a duration can be computed only
    // once this is set.
    std::optional<DateTime> EndAt;
    Halvex::Stars Stars;
    Halvex::Damage Damage;
    Halvex::DamagePercent DamagePercent;
    std::optional<InstantReplayIdent> ReplayIdent;
    std::optional<DateTime> ReplayCreatedAt;
};
BOOST_DESCRIBE_STRUCT(SquadWarAttack, (),
                      (Rewards, DefenderName, StartAt, EndAt, Stars, Damage, DamagePercent, ReplayIdent,
                       ReplayCreatedAt))

struct SquadWarSquadMember {
    std::optional<std::vector<SquadWarAttack>> Attacks;
    std::optional<std::vector<DroppedItem>> Rewards;
    UserName Name;
    Halvex::CCLevel CCLevel;
    // Kept apart from the size of Attacks, which may be absent; nothing here makes the two agree.
    int32_t AttacksCount = 0;
    Halvex::Health Health;
    Halvex::Damage Damage;
    bool InSquad = false;
    UserLevel Level;
    Halvex::Fame Fame;
    // Zero-initialised, so a role that was not set reads as Commander.
    SquadRole Role{};
    int32_t SortId = 0;
    // Three states, unlike the plain bool in SquadWarResponse: absent, false and true.
    std::optional<bool> ResultsProcessed;
    Halvex::Stars Stars;
    bool GoldenPass = false;
    std::optional<OnlineRecordData> OnlineData;
    std::optional<int32_t> OnlineVersion;
};
BOOST_DESCRIBE_STRUCT(SquadWarSquadMember, (),
                      (Attacks, Rewards, Name, CCLevel, AttacksCount, Health, Damage, InSquad, Level, Fame, Role,
                       SortId, ResultsProcessed, Stars, GoldenPass, OnlineData, OnlineVersion))

struct SquadWarSquad {
    std::optional<std::vector<SquadWarSquadMember>> Members;
    SquadId Id;
    SquadName Name;
    // Starts as a present badge with zero colours and no picture names, so it can be filled in
    // place; it can still be reset to absent.
    std::optional<SquadBadge> Badge = SquadBadge();
    SquadLevel Level;
    SquadExp Exp;
    Halvex::Fame Fame;
    Halvex::Health Health;
    Halvex::Damage Damage;
    SquadExp ExpWar;
    Halvex::Stars Stars;
    // Test for presence first: LOST is 0, so falling back to a zero value would turn a war without
    // a result into a loss.
    std::optional<SquadWarResultStatus> Status;
    std::optional<bool> ResultsProcessed;
};
BOOST_DESCRIBE_STRUCT(SquadWarSquad, (),
                      (Members, Id, Name, Badge, Level, Exp, Fame, Health, Damage, ExpWar, Stars, Status,
                       ResultsProcessed))

struct SquadWarResponse {
    // Starts as AtWar, the zero value, while both squads start absent, so the status alone does
    // not prove that a squad is there.
    SquadWarSquadStatus Status{};
    std::optional<SquadWarSquad> OurSquad;
    std::optional<SquadWarSquad> EnemySquad;
    bool ResultsProcessed = false;
};
BOOST_DESCRIBE_STRUCT(SquadWarResponse, (), (Status, OurSquad, EnemySquad, ResultsProcessed))

struct SquadWarBattleResponse {
    UserName AttackerName;
    SquadName AttackerSquadName;
    UserName DefenderName;
    SquadName DefenderSquadName;
    bool CanShowLiveReplay = false;
    DateTime DefenderLockedTill;
    bool BattleOver = false;
};
BOOST_DESCRIBE_STRUCT(SquadWarBattleResponse, (),
                      (AttackerName, AttackerSquadName, DefenderName, DefenderSquadName, CanShowLiveReplay,
                       DefenderLockedTill, BattleOver))

struct SquadWarStateChangedResponse {
    Halvex::SquadWarState SquadWarState{};
};
BOOST_DESCRIBE_STRUCT(SquadWarStateChangedResponse, (), (SquadWarState))

} // namespace orvanta::Halvex
