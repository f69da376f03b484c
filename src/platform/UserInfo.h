/*
 * Gives out a player's identifier and name, each as a copy.
 */
#pragma once

namespace orvanta {

class UserInfo {
public:
    std::string uniqueIdentifier() const;
    std::string userName() const;
};

} // namespace orvanta
