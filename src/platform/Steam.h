#pragma once

namespace orvanta {

class Steam {
public:
    void Initialize();
    std::string SteamUserId() const; // "" without the service
};

} // namespace orvanta
