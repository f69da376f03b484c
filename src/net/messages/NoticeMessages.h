/*
 * Carries what the server tells a player unasked: that he is disconnected, has to reload, or
 * should read a notice. Texts go as L10NString, a key with parameters, which the disconnect and
 * the notice wrap in an optional.
 */
#pragma once

#include "net/messages/Message.h"

namespace orvanta::Halvex {

enum class ForceDisconnectReason : int32_t { Other = 0, LoggedInFromAnotherDevice = 1 };
BOOST_DESCRIBE_ENUM(ForceDisconnectReason, Other, LoggedInFromAnotherDevice)
enum class ForceReloadType : int32_t { Full = 0, Inbox = 1 };
BOOST_DESCRIBE_ENUM(ForceReloadType, Full, Inbox)
enum class InGameNoticePriority : int32_t { Normal = 0, Critical = 1 };
BOOST_DESCRIBE_ENUM(InGameNoticePriority, Normal, Critical)

struct L10NString { // a text as its key, so that everybody reads it in his own language
    std::optional<std::string> Text;
    // Starts as an empty list, so a text without parameters sends 90 and not nil: key "k" alone is
    // 92 a16b 90.
    std::optional<std::vector<std::string>> Params = std::vector<std::string>();

    // Replaces the list and does not append; an empty argument leaves the earlier parameters in
    // place.
    void AddParams(std::vector<std::string> params) {
        if (!params.empty()) Params = std::move(params);
    }
};
BOOST_DESCRIBE_STRUCT(L10NString, (), (Text, Params))

struct ForceDisconnectResponse {
    Halvex::ForceDisconnectReason ForceDisconnectReason{};
    std::optional<L10NString> Text;
};
BOOST_DESCRIBE_STRUCT(ForceDisconnectResponse, (), (ForceDisconnectReason, Text))

struct ForceReloadResponse {
    Halvex::ForceReloadType ForceReloadType{};
};
BOOST_DESCRIBE_STRUCT(ForceReloadResponse, (), (ForceReloadType))

struct InGameNoticeResponse {
    std::optional<L10NString> Message;
    InGameNoticePriority Priority{};
};
BOOST_DESCRIBE_STRUCT(InGameNoticeResponse, (), (Message, Priority))

} // namespace orvanta::Halvex
