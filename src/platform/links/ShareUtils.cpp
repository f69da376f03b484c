#include "platform/links/ShareUtils.h"

#include "config/texts/ShareStrings.h"
#include "engine/base/text/Format.h"

namespace orvanta {

std::string ShareUtils::GenerateReplayShareString(std::string_view attacker, std::string_view defender) {
    return Format(GlobalConstants::ShareStrings::ReplayShareFormat, attacker, defender);
}

} // namespace orvanta
