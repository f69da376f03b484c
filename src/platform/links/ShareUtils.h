#pragma once

namespace orvanta {

class ShareUtils {
public:
    static std::string GenerateReplayShareString(std::string_view attacker, std::string_view defender);
};

} // namespace orvanta
