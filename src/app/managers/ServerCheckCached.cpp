/*
 * Compares the address with the stored prefixes once and keeps the outcome, a false one too, for
 * later calls.
 */
#include "app/managers/ServerCheckCached.h"

namespace orvanta {

bool ServerCheckCached::Satisfied(std::string_view serverUrl) {
    if (!_result) {
        _result = std::any_of(_urls.begin(), _urls.end(),
                              [serverUrl](const std::string& url) { return serverUrl.starts_with(url); });
    }
    return *_result;
}

} // namespace orvanta
