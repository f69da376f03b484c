/*
 * Carries chat between client and realtime server: adding a line to a room, reading its history,
 * joins and leaves, translation. MessageEntry is the shared record, sent in the add request,
 * returned in its response and listed in a history. Each struct travels as an array in the order
 * of its BOOST_DESCRIBE_STRUCT list, so a member added or moved there changes what peers read.
 */
#pragma once

#include "net/messages/ChatMessageMode.h"
#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

struct MessageEntry {
    DateTime Timestamp;
    // The type is qualified because the member takes the same name and hides it inside the struct.
    Halvex::UserUid UserUid;
    std::optional<std::string> Message;
    std::optional<std::string> Payload;
    Halvex::Locale Locale;
    ChatMessageMode MessageType{};
    UserName Name;
};
BOOST_DESCRIBE_STRUCT(MessageEntry, (), (Timestamp, UserUid, Message, Payload, Locale, MessageType, Name))

struct ChatAddMessageRequest {
    std::optional<MessageEntry> Message;
    ChatRoomName RoomName;
    bool FixLocale = false;
    bool Censor = false;
    std::optional<std::string> Nonce;
};
BOOST_DESCRIBE_STRUCT(ChatAddMessageRequest, (), (Message, RoomName, FixLocale, Censor, Nonce))

struct ChatAddMessageResponse {
    std::optional<MessageEntry> Message;
    std::optional<std::string> Nonce;
    bool ChangedMessage = false;
};
BOOST_DESCRIBE_STRUCT(ChatAddMessageResponse, (), (Message, Nonce, ChangedMessage))

struct ChatHistoryRequest {
    ChatRoomName RoomName;
    // Absent goes out as nil and keeps its place: room "r", no From and 30 lines give 93 a172 c0
    // 1e.
    std::optional<DateTime> From;
    int32_t Amount = 0;
};
BOOST_DESCRIBE_STRUCT(ChatHistoryRequest, (), (RoomName, From, Amount))

struct ChatHistoryResponse {
    DateTime FromTimestamp;
    DateTime UntilTimestamp;
    int32_t Amount = 0;
    std::optional<std::vector<MessageEntry>> History;
};
BOOST_DESCRIBE_STRUCT(ChatHistoryResponse, (), (FromTimestamp, UntilTimestamp, Amount, History))

struct UserJoinedResponse {
    UserName Name;
};
BOOST_DESCRIBE_STRUCT(UserJoinedResponse, (), (Name))

struct UserLeftResponse {
    UserName Name;
};
BOOST_DESCRIBE_STRUCT(UserLeftResponse, (), (Name))

struct TranslateMessageRequest {
    std::optional<std::string> Message;
    Locale TargetLocale;
};
BOOST_DESCRIBE_STRUCT(TranslateMessageRequest, (), (Message, TargetLocale))

struct TranslateMessageResponse {
    std::optional<TranslateMessageRequest> Request;
    std::optional<std::string> Translation;
};
BOOST_DESCRIBE_STRUCT(TranslateMessageResponse, (), (Request, Translation))

} // namespace orvanta::Halvex
