/*
 * Holds the answers for rankings of players and squads, along with the status of a squad
 * challenge. A player's entry names a squad only by id; squad details sit in a map beside the
 * list, so a reader joins the two through that id. Player and squad entries carry both a current
 * and an earlier place, which lets a reader show movement from one answer. The lists start present
 * and empty, and each ranking answer has its own cache expiry.
 */
#pragma once

#include "net/messages/SquadBadge.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

struct TopUser {
    Halvex::TopPlace TopPlace;
    Halvex::TopPlace OldTopPlace;
    UserName Name;
    Halvex::Fame Fame;
    Halvex::Fame OldFame;
    // May be absent; test it before looking it up in TopUsersSquads, and handle an id that the map
    // does not hold.
    std::optional<Halvex::SquadId> SquadId;
    std::optional<std::string> ProfilePicUri;
    std::optional<std::string> SocialName;
    std::optional<std::string> DisplayName;
    bool HasGoldenPass = false;
    Halvex::UserLevel UserLevel;
};
BOOST_DESCRIBE_STRUCT(TopUser, (),
                      (TopPlace, OldTopPlace, Name, Fame, OldFame, SquadId, ProfilePicUri, SocialName, DisplayName,
                       HasGoldenPass, UserLevel))

struct TopUserSquad {
    Halvex::SquadId SquadId;
    // Written with orvanta:: because the member has the same name as its type. The default is a
    // present badge with zero colours and no pictures.
    std::optional<orvanta::SquadBadge> SquadBadge = orvanta::SquadBadge();
    Halvex::SquadName SquadName;
    Halvex::SquadLevel SquadLevel;
    Halvex::SquadExp SquadExp;
    Halvex::SquadLeagueLevel SquadLeagueLevel;
};
BOOST_DESCRIBE_STRUCT(TopUserSquad, (), (SquadId, SquadBadge, SquadName, SquadLevel, SquadExp, SquadLeagueLevel))

struct TopUserPoint {
    Halvex::TopPlace TopPlace;
    Halvex::Fame Fame;
};
BOOST_DESCRIBE_STRUCT(TopUserPoint, (), (TopPlace, Fame))

struct TopUsersResponse {
    std::optional<std::vector<TopUser>> TopUsers = std::vector<TopUser>();
    std::optional<std::vector<TopUser>> EpsilonUsers = std::vector<TopUser>();
    // std::in_place builds an empty map inside the optional, so this starts present like the
    // lists; empty braces would leave it absent.
    std::optional<OrderedMap<Halvex::SquadId, TopUserSquad>> TopUsersSquads{std::in_place};
    std::optional<std::vector<TopUserPoint>> TopUserPoints = std::vector<TopUserPoint>();
    DateTime CacheExpireAt;
};
BOOST_DESCRIBE_STRUCT(TopUsersResponse, (), (TopUsers, EpsilonUsers, TopUsersSquads, TopUserPoints, CacheExpireAt))

struct TopSquad {
    TopPlace Place;
    TopPlace OldPlace;
    Halvex::SquadName SquadName;
    Halvex::SquadId SquadId;
    Fame TotalFame;
    int32_t MembersCount = 0;
    std::optional<orvanta::SquadBadge> SquadBadge = orvanta::SquadBadge();
    Halvex::SquadLevel SquadLevel;
    Halvex::SquadExp SquadExp;
    Halvex::SquadLeagueLevel SquadLeagueLevel;
};
BOOST_DESCRIBE_STRUCT(TopSquad, (),
                      (Place, OldPlace, SquadName, SquadId, TotalFame, MembersCount, SquadBadge, SquadLevel, SquadExp,
                       SquadLeagueLevel))

struct TopSquadsResponse {
    std::optional<std::vector<TopSquad>> TopSquads = std::vector<TopSquad>();
    DateTime CacheExpireAt;
};
BOOST_DESCRIBE_STRUCT(TopSquadsResponse, (), (TopSquads, CacheExpireAt))

struct TopSquadsForMicroPassRequest {
    MicroPassId PassId;
    SquadId TargetSquadId;
};
BOOST_DESCRIBE_STRUCT(TopSquadsForMicroPassRequest, (), (PassId, TargetSquadId))

struct TopSquadsForMicropassItem {
    TopPlace RankPosition;
    TopPlace LastRankPosition;
    Halvex::SquadId SquadId;
    Halvex::SquadName SquadName;
    std::optional<orvanta::SquadBadge> SquadBadge = orvanta::SquadBadge();
    MicropassPoints SquadTotalPoints;
    // Starts as a present text, so an entry that was not filled in says unknown instead of being
    // absent.
    std::optional<std::string> ResultPosition = "unknown"; // the block of the ranking
    bool IsTargetSquad = false;
};
BOOST_DESCRIBE_STRUCT(TopSquadsForMicropassItem, (),
                      (RankPosition, LastRankPosition, SquadId, SquadName, SquadBadge, SquadTotalPoints, ResultPosition,
                       IsTargetSquad))

struct TopSquadsForMicropassResponse {
    std::optional<std::vector<TopSquadsForMicropassItem>> TopSquads = std::vector<TopSquadsForMicropassItem>();
    DateTime CacheExpireAt;
    DateTime UpdatedAt;
};
BOOST_DESCRIBE_STRUCT(TopSquadsForMicropassResponse, (), (TopSquads, CacheExpireAt, UpdatedAt))

struct SquadChallengeStatusResponse {
    DateTime StartedAt;
    // No end time is sent: it is StartedAt plus this, so a start at 12:00 with 90 minutes ends at
    // 13:30.
    TimeSpan TotalTime;
    // Each of the two ids can be missing on its own, and a missing id is not the same as 0.
    std::optional<int32_t> TournamentId;
    std::optional<int32_t> PreviousTournamentId;
};
BOOST_DESCRIBE_STRUCT(SquadChallengeStatusResponse, (), (StartedAt, TotalTime, TournamentId, PreviousTournamentId))

} // namespace orvanta::Halvex
