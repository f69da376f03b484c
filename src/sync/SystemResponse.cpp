/*
 * Gives the address of a configuration: full_url if it is set, otherwise the server's address with
 * config_url put directly behind it.
 */
#include "sync/SystemResponse.h"

#include "app/LaunchOptions.h"
#include "app/StaticDependenciesHolder.h"

namespace orvanta {

std::string ConfigData::URL() const {
    return full_url.empty() ? StaticDependenciesHolder::LaunchOptions->ServerUrl() + config_url : full_url;
}

} // namespace orvanta
