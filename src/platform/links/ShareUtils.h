/*
 * Makes the ident and the descriptive text for sharing a replay.
 */
#pragma once

namespace orvanta {

class ShareUtils {
public:
    static std::string GenerateReplayIdent(int32_t at, std::string_view userId);
    static std::string GenerateReplayShareString(std::string_view attacker, std::string_view defender);
};

} // namespace orvanta
