/*
 * Prepares a player's name for display. Each path passes the name through ContainedText first, and
 * a golden pass puts #& before and ## behind it.
 */
#include "sync/records/UserParams.h"

#include "engine/base/text/ContainedText.h"

namespace orvanta {

std::string UserParams::GetNameWidthGoldenPassTag(std::string_view name) const {
    return hasGoldenPass ? "#&" + std::string(ContainedText(name)) + "##" : std::string(ContainedText(name));
}

// Unset parameters count as no golden pass, so callers need no check of their own.
std::string UserParams::NameWithTag(const Ref<UserParams>& params, std::string_view name) {
    return params ? params->GetNameWidthGoldenPassTag(name) : std::string(ContainedText(name));
}

} // namespace orvanta
