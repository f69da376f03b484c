/*
 * Declares the call that counts the sharing of a replay, given its ident.
 */
#pragma once

namespace orvanta {

class TvHelper {
public:
    void IncreaseSharingReplayCount(std::string_view ident);
};

} // namespace orvanta
