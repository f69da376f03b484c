#pragma once

namespace orvanta {

// Links carry secrets: a long one the key of the link service, an invitation the right to join a squad, "data" and
// "uid" a player's id. All that is logged of links goes through here.
class LinkSecrets {
public:
    static std::string Masked(std::string_view text);
};

} // namespace orvanta
