/*
 * Carries live watching of a battle: a user subscribes to another, the battle's start brings both
 * worlds and the battle so far, updates follow as JSON, and small messages carry emojis, hits and
 * units. Requests that go to several users hold a ToUsers list, while the variant for a single
 * user holds the battle data alone. InstantReplayIdent appears in the subscribe and start requests
 * and in the battle messages, and ties them to one replay.
 */
#pragma once

#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

enum class InstantReplayBattleType : int32_t { Normal = 0, SquadWar = 1 };
BOOST_DESCRIBE_ENUM(InstantReplayBattleType, Normal, SquadWar)
enum class ErrorCode : int32_t { UserOffline = 0, WorldNotFound = 1 };
BOOST_DESCRIBE_ENUM(ErrorCode, UserOffline, WorldNotFound)

struct WorldIdentifierWithCreatedDay {
    int32_t Id = 0;
    int32_t CreateDay = 0;
};
BOOST_DESCRIBE_STRUCT(WorldIdentifierWithCreatedDay, (), (Id, CreateDay))

struct PointInt2D {
    int32_t X = 0;
    int32_t Y = 0;
};
BOOST_DESCRIBE_STRUCT(PointInt2D, (), (X, Y))

struct InstantReplayBattleData {
    std::optional<std::string> BattleDataJson;
    InstantReplayBattleType Type{};
    int32_t FixedCollect = 0;
    int32_t Mission = 0;
};
BOOST_DESCRIBE_STRUCT(InstantReplayBattleData, (), (BattleDataJson, Type, FixedCollect, Mission))

struct InstantReplayErrorResponse {
    Halvex::ErrorCode ErrorCode{};
    // Element 0 stays nil and the code comes second: WorldNotFound is 92 c0 01. Without the gap
    // the code would stand where peers expect the free element.
    static constexpr uint32_t WireGaps[] = {0};
};
BOOST_DESCRIBE_STRUCT(InstantReplayErrorResponse, (), (ErrorCode))

struct InstantReplayBattleMessageData {
    UserName FromUser;
    InstantReplayIdent Ident;
    GameEmojiId Emoji;
    bool Disconnect = false;
    Halvex::SquadId SquadId;
    // Absent is nil, which differs from a hit at the origin, sent as 92 00 00.
    std::optional<PointInt2D> Hit;
    std::optional<Halvex::UnitCode> UnitCode;
};
BOOST_DESCRIBE_STRUCT(InstantReplayBattleMessageData, (), (FromUser, Ident, Emoji, Disconnect, SquadId, Hit, UnitCode))

struct InstantReplaySubscribeRequest {
    UserName SubscribeToUserName;
    InstantReplayIdent Ident;
};
BOOST_DESCRIBE_STRUCT(InstantReplaySubscribeRequest, (), (SubscribeToUserName, Ident))

struct InstantReplaySubscribeResponse {
    // UserOffline is 0, so the presence of a code marks the error and not its value: 91 c0 is
    // success, 91 00 is UserOffline.
    std::optional<Halvex::ErrorCode> ErrorCode;
    bool HasError() const { return ErrorCode.has_value(); }
};
BOOST_DESCRIBE_STRUCT(InstantReplaySubscribeResponse, (), (ErrorCode))

struct InstantReplaySubscribeFromUserRequest {
    UserName FromUser;
    // The layout equals that of InstantReplaySubscribeRequest, so the bytes cannot tell the two
    // apart; only the meaning of the name differs.
    InstantReplayIdent Ident;
};
BOOST_DESCRIBE_STRUCT(InstantReplaySubscribeFromUserRequest, (), (FromUser, Ident))

struct InstantReplayStartRequest {
    UserName ToUser;
    InstantReplayIdent Ident;
    std::optional<WorldIdentifierWithCreatedDay> OpponentWorldId;
    std::optional<InstantReplayBattleData> BattleData;
    int64_t ElapsedTime = 0;
    UserName AttackerName;
};
BOOST_DESCRIBE_STRUCT(InstantReplayStartRequest, (),
                      (ToUser, Ident, OpponentWorldId, BattleData, ElapsedTime, AttackerName))

struct InstantReplayStartResponse {
    // The error is a nested struct here, with its free element: UserOffline is 92 c0 00 inside
    // this array, not the bare 00 of the subscribe response.
    std::optional<InstantReplayErrorResponse> Error;
    std::optional<InstantReplayBattleData> BattleData;
    std::optional<std::string> OpponentWorldJson;
    std::optional<std::string> WorldJson;
};
BOOST_DESCRIBE_STRUCT(InstantReplayStartResponse, (), (Error, BattleData, OpponentWorldJson, WorldJson))

struct InstantReplayUpdateRequest {
    std::optional<std::vector<UserName>> ToUsers;
    std::optional<std::string> BattleDataJson;
};
BOOST_DESCRIBE_STRUCT(InstantReplayUpdateRequest, (), (ToUsers, BattleDataJson))

struct InstantReplayUpdateForUserRequest {
    std::optional<std::string> BattleDataJson;
};
BOOST_DESCRIBE_STRUCT(InstantReplayUpdateForUserRequest, (), (BattleDataJson))

struct InstantReplayBattleMessageRequest {
    std::optional<std::vector<UserName>> ToUsers;
    std::optional<InstantReplayBattleMessageData> BattleMessageData;
};
BOOST_DESCRIBE_STRUCT(InstantReplayBattleMessageRequest, (), (ToUsers, BattleMessageData))

} // namespace orvanta::Halvex
