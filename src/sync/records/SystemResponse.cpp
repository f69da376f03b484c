/*
 * Chooses where a download is fetched from: full_url as it stands, or, when that is empty, the
 * server's address with config_url appended.
 */
#include "sync/records/SystemResponse.h"

#include "core/services/StaticDependenciesHolder.h"
#include "platform/links/LaunchOptions.h"

namespace orvanta {

std::string ConfigData::URL() const {
    // Nothing is put between the two parts, so a needed slash must already be in one of them.
    return full_url.empty() ? StaticDependenciesHolder::LaunchOptions->ServerUrl() + config_url : full_url;
}

} // namespace orvanta
