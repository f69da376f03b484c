/*
 * Builds the ident of a replay and the line that presents it from the values passed in, keeping no
 * state.
 */
#include "platform/links/ShareUtils.h"

#include "config/texts/ShareStrings.h"
#include "core/values/CryptoUtils.h"
#include "engine/base/text/FormatOrAsIs.h"

namespace orvanta {

std::string ShareUtils::GenerateReplayIdent(int32_t at, std::string_view userId) {
    // The number's digits come straight before the user id: 12 and "a" are hashed as "12a".
    return CryptoUtils::ServerLikeShortMd5(std::to_string(at).append(userId));
}

std::string ShareUtils::GenerateReplayShareString(std::string_view attacker, std::string_view defender) {
    return FormatOrAsIs(GlobalConstants::ShareStrings::ReplayShareFormat, attacker, defender);
}

} // namespace orvanta
