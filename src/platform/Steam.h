#pragma once

namespace orvanta {

class Steam {
public:
    void Initialize();
    std::string SteamUserId() const;        // "" without the service
    std::string SteamSessionTicket() const; // never logged
};

} // namespace orvanta
