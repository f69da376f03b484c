/*
 * Holds what others see of a player while he is online: donation states, counts, the squad event
 * and live battles. OnlineRecordData gathers the parts, and two responses deliver it,
 * OnlineUpdateResponse for a named user and ReserveLimitResponse with a status. Each struct has
 * two forms to keep in step: the description sets the order on the wire, while DataNames, where
 * present, gives the short names for JSON.
 */
#pragma once

#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

using Counts = OrderedMap<std::string, int32_t>;

// The state of ordinary donations. It has one member more than OnlineRecordDataDonateBase,
// RequestTill at the end, so it takes eight elements on the wire where the other takes seven.
struct DonateState {
    int32_t SquadId = 0;
    int32_t Limit = 0;
    int32_t LimitLeft = 0;
    int32_t PendingTill = 0;
    int32_t PendingLimit = 0;
    int32_t CardCode = 0;
    int32_t UserLimit = 0;
    int32_t RequestTill = 0;
    // The short names count only within their struct; a rename changes what the screens read,
    // though not the bytes on the wire.
    static constexpr DataName DataNames[] = {{"SquadId", "sid"},    {"Limit", "l"},         {"LimitLeft", "ll"},
                                             {"PendingTill", "pt"}, {"PendingLimit", "pl"}, {"CardCode", "cc"},
                                             {"UserLimit", "ul"},   {"RequestTill", "rt"}};
};
BOOST_DESCRIBE_STRUCT(DonateState, (),
                      (SquadId, Limit, LimitLeft, PendingTill, PendingLimit, CardCode, UserLimit, RequestTill))

struct OnlineRecordDataDonateBase {
    int32_t SquadId = 0;
    int32_t Limit = 0;
    int32_t LimitLeft = 0;
    int32_t PendingTill = 0;
    int32_t PendingLimit = 0;
    int32_t CardCode = 0;
    int32_t UserLimit = 0;
    // Same short names as in DonateState, so a reader of JSON can treat both alike but finds no
    // "rt" here.
    static constexpr DataName DataNames[] = {{"SquadId", "sid"},    {"Limit", "l"},         {"LimitLeft", "ll"},
                                             {"PendingTill", "pt"}, {"PendingLimit", "pl"}, {"CardCode", "cc"},
                                             {"UserLimit", "ul"}};
};
BOOST_DESCRIBE_STRUCT(OnlineRecordDataDonateBase, (),
                      (SquadId, Limit, LimitLeft, PendingTill, PendingLimit, CardCode, UserLimit))

struct OnlineRecordScanCost {
    // A struct of one number, so it is an object with "sd" in JSON and an array of one on the
    // wire, not a bare number.
    int32_t ScanDebt = 0;
    static constexpr DataName DataNames[] = {{"ScanDebt", "sd"}};
};
BOOST_DESCRIBE_STRUCT(OnlineRecordScanCost, (), (ScanDebt))

struct OnlineRecordSquadEvent {
    // The squad and At are always sent, the other six members may be absent. An absent number is
    // nil and must not be read as 0.
    int32_t SquadId = 0;
    int32_t At = 0;
    std::optional<std::string> Id;
    std::optional<int32_t> AAt;
    std::optional<int32_t> AId;
    std::optional<int32_t> Tc;
    std::optional<int32_t> D;
    std::optional<int32_t> C;
    // The squad is "s_id" here but "sid" in the donation structs.
    static constexpr DataName DataNames[] = {{"SquadId", "s_id"}, {"At", "at"}, {"Id", "id"}, {"AAt", "a_at"},
                                             {"AId", "a_id"},     {"Tc", "tc"}, {"D", "d"},   {"C", "c"}};
};
BOOST_DESCRIBE_STRUCT(OnlineRecordSquadEvent, (), (SquadId, At, Id, AAt, AId, Tc, D, C))

struct OnlineRecordLiveBattleSection {
    // One live battle. The record holds up to five of these, told apart by the member they stand
    // in and not by anything inside them.
    std::optional<std::string> Name;
    std::optional<std::string> ReplayIdent;
    int32_t BattleEndTimestamp = 0;
    static constexpr DataName DataNames[] = {{"Name", "n"}, {"ReplayIdent", "i"}, {"BattleEndTimestamp", "t"}};
};
BOOST_DESCRIBE_STRUCT(OnlineRecordLiveBattleSection, (), (Name, ReplayIdent, BattleEndTimestamp))

// What a player's squad sees of him at once: his open requests for units, his live battles. Screens read it as JSON, so
// each member has a short name there; mind that "cdntu" holds users where "dntu" holds units.
struct OnlineRecordData {
    // Qualified because the member hides the type of the same name. Absent means that no state was
    // given, which differs from a state full of zeros.
    std::optional<Halvex::DonateState> DonateState;
    std::optional<Counts> DonatedUnits;
    std::optional<Counts> DonatedUsers;
    // Uses the shorter struct, so a war donation has no RequestTill.
    std::optional<OnlineRecordDataDonateBase> DonateWarState;
    std::optional<Counts> DonatedWarUnits;
    std::optional<Counts> DailyDonateLimit;
    std::optional<Counts> FragmentState;
    std::optional<Counts> FragmentDonated;
    std::optional<Counts> FragmentUsers;
    std::optional<Counts> SpecialEventState;
    std::optional<Counts> SpecialEventDonated;
    std::optional<Counts> SpecialEventUsers;
    std::optional<OnlineRecordScanCost> ScanCost;
    std::optional<OnlineRecordSquadEvent> SquadEvent;
    std::optional<Counts> SquadEventTs;
    // The only member that is not optional. A record with nothing else set is still 23 elements
    // long: dc0017, then 22 nils and a 00 in the sixteenth place, 26 bytes in all.
    int32_t Version = 0;
    std::optional<OnlineRecordLiveBattleSection> LiveBattleSectionAttacker;
    std::optional<OnlineRecordLiveBattleSection> LiveBattleSectionDefender;
    std::optional<OnlineRecordLiveBattleSection> LiveBattleSectionAttackerSquadWar;
    std::optional<OnlineRecordLiveBattleSection> LiveBattleSectionDefenderSquadWar;
    std::optional<OnlineRecordLiveBattleSection> LiveBattleSectionInvasionCampaign;
    std::optional<Counts> InvasionStars;
    std::optional<Counts> BattleStats;
    // The special event swaps its names as the fragments do: "sedntu" holds the users and
    // "sedntus" what was donated. Copying the pattern of "dntu" and "dntus" would exchange the two
    // without an error, since both are Counts.
    static constexpr DataName DataNames[] = {{"DonateState", "dnts"},
                                             {"DonatedUnits", "dntu"},
                                             {"DonatedUsers", "dntus"},
                                             {"DonateWarState", "dntws"},
                                             {"DonatedWarUnits", "dntwu"},
                                             {"DailyDonateLimit", "ddl"},
                                             {"FragmentState", "cdnts"},
                                             {"FragmentDonated", "cdntus"},
                                             {"FragmentUsers", "cdntu"},
                                             {"SpecialEventState", "sednts"},
                                             {"SpecialEventDonated", "sedntus"},
                                             {"SpecialEventUsers", "sedntu"},
                                             {"ScanCost", "sc"},
                                             {"SquadEvent", "ev"},
                                             {"SquadEventTs", "ev_ts"},
                                             {"Version", "version"},
                                             {"LiveBattleSectionAttacker", "w"},
                                             {"LiveBattleSectionDefender", "dw"},
                                             {"LiveBattleSectionAttackerSquadWar", "sw"},
                                             {"LiveBattleSectionDefenderSquadWar", "sdw"},
                                             {"LiveBattleSectionInvasionCampaign", "cl"},
                                             {"InvasionStars", "c"},
                                             {"BattleStats", "b_s"}};
};
// The order here is the order on the wire and need not match anything in JSON. A new member
// belongs at the end, where an older peer skips it; in the middle it would shift all that follow.
BOOST_DESCRIBE_STRUCT(OnlineRecordData, (),
                      (DonateState, DonatedUnits, DonatedUsers, DonateWarState, DonatedWarUnits, DailyDonateLimit,
                       FragmentState, FragmentDonated, FragmentUsers, SpecialEventState, SpecialEventDonated,
                       SpecialEventUsers, ScanCost, SquadEvent, SquadEventTs, Version, LiveBattleSectionAttacker,
                       LiveBattleSectionDefender, LiveBattleSectionAttackerSquadWar, LiveBattleSectionDefenderSquadWar,
                       LiveBattleSectionInvasionCampaign, InvasionStars, BattleStats))

struct OnlineUpdateResponse {
    Halvex::UserName UserName;
    std::optional<OnlineRecordData> OnlineData;
    // Stands outside the data, so it arrives even when OnlineData is absent. The record has a
    // Version of its own, and nothing here keeps the two equal.
    int32_t Version = 0;
    OnlineToken Token;
    // Shifts the members by one: user "ab" without data, version 3 and token "t" give 95 c0 a26162
    // c0 03 a174, where the first c0 is the gap and the second the absent data.
    static constexpr uint32_t WireGaps[] = {0};
};
BOOST_DESCRIBE_STRUCT(OnlineUpdateResponse, (), (UserName, OnlineData, Version, Token))

struct ReserveLimitResponse {
    std::optional<std::string> Status;
    std::optional<std::string> Type;
    // Absent when the answer brings no record, so check it before use whatever the status says.
    std::optional<OnlineRecordData> Data;
    int32_t Version = 0;
    int32_t Now = 0;
    // Full words at this level, while the record under "data" keeps its short names.
    static constexpr DataName DataNames[] = {
        {"Status", "status"}, {"Type", "type"}, {"Data", "data"}, {"Version", "version"}, {"Now", "now"}};
};
BOOST_DESCRIBE_STRUCT(ReserveLimitResponse, (), (Status, Type, Data, Version, Now))

} // namespace orvanta::Halvex
