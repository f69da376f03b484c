#include "sync/records/UserParams.h"

namespace orvanta {

std::string UserParams::GetNameWidthGoldenPassTag(std::string_view name) const {
    return hasGoldenPass ? "#&" + std::string(name) + "##" : std::string(name);
}

std::string UserParams::NameWithTag(const Ref<UserParams>& params, std::string_view name) {
    return params ? params->GetNameWidthGoldenPassTag(name) : std::string(name);
}

} // namespace orvanta
