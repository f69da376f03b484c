#pragma once

namespace orvanta {

class Texture2D;

// Is the Steam client, without which this program runs.
class Steam {
public:
    void Initialize() {}
    bool Initialized() const { return false; }
    std::string SteamUserId() const { return {}; }
    std::string SteamName() const { return {}; }
    // Is never logged.
    std::string SteamSessionTicket() const { return {}; }
    // Gives a parameter that the game was started with.
    std::optional<std::string> GetLaunchParam(std::string_view) const { return {}; }
    // The top row comes first.
    Handle<Texture2D> GetSteamImageAsTexture2D(int32_t id) const;
    std::string GetCountry() const { return {}; }
};

} // namespace orvanta
