#pragma once

namespace orvanta {

class Texture2D;

class Steam { // the Steam client; this program runs without one
public:
    void Initialize() {}
    bool Initialized() const { return false; }
    std::string SteamUserId() const { return {}; }
    std::string SteamName() const { return {}; }
    std::string SteamSessionTicket() const { return {}; }                            // never logged
    std::optional<std::string> GetLaunchParam(std::string_view) const { return {}; } // that the game was started with
    Handle<Texture2D> GetSteamImageAsTexture2D(int32_t id) const;                    // top row first
    std::string GetCountry() const { return {}; }
};

} // namespace orvanta
