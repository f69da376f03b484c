#pragma once

namespace orvanta {

class Steam {
public:
    void Initialize();
    std::string SteamUserId() const;                                        // "" without the service
    std::string SteamSessionTicket() const;                                 // never logged
    std::optional<std::string> GetLaunchParam(std::string_view name) const; // that the game was started with
};

} // namespace orvanta
