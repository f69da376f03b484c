/*
 * Carries a sign-in: the client describes its build, its locale and, where given, its platform and
 * device, and the answer returns a user id and a token with its expiration. Members travel in the
 * order of the describe lists, which AfterRead relies on when it judges an answer by its element
 * count.
 */
#pragma once

#include "core/settings/PlatformHelper.h"
#include "net/messages/AnalyticsUserPlatform.h"
#include "net/messages/Message.h"
#include "net/messages/ValueObjects.h"

namespace orvanta::Halvex {

enum class BuildType : int32_t { Development = 0, Production = 1 };
BOOST_DESCRIBE_ENUM(BuildType, Development, Production)

struct SignInRequest {
    Halvex::BuildVersion BuildVersion;
    Halvex::BuildNumber BuildNumber;
    Halvex::AiVersion AiVersion;
    Halvex::BuildType BuildType{};
    Halvex::Locale Locale;
    std::optional<Bytes> EncryptedUid; // AesThenHmac; never logged
    std::optional<Platforms> Platform;
    std::optional<orvanta::AnalyticsUserPlatform> AnalyticsUserPlatform;
    std::optional<std::string> DeviceUniqueIdentifier;
    // Places counted from zero that no member fills; the first lies before BuildVersion.
    static constexpr uint32_t WireGaps[] = {0, 3};
};
BOOST_DESCRIBE_STRUCT(SignInRequest, (),
                      (BuildVersion, BuildNumber, AiVersion, BuildType, Locale, EncryptedUid, Platform,
                       AnalyticsUserPlatform, DeviceUniqueIdentifier))

struct SignInResponse {
    UserUid UserId;
    std::optional<std::string> Name;
    AuthToken Token; // of the hub stream; never logged
    DateTimeOffset Expiration;
    bool Success = false;

    void AfterRead(uint32_t elements) { // an answer without the last member is a success
        // Four elements cover UserId, Name, Token and Expiration, so Success was not sent; with
        // five, the value read stands, even if it is false.
        if (elements <= 4) Success = true;
    }
};
BOOST_DESCRIBE_STRUCT(SignInResponse, (), (UserId, Name, Token, Expiration, Success))

} // namespace orvanta::Halvex
