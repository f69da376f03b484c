#pragma once

namespace orvanta {

class Steam {
public:
    std::string SteamUserId() const; // "" without the service
};

} // namespace orvanta
