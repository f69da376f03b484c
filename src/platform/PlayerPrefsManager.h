#pragma once

#include "platform/PlayerPrefsBase.h"

namespace orvanta {

class PlayerPrefsManager { // the player's preferences, in whatever store this platform has
public:
    bool HasKey(std::string_view key);
    std::string GetString(std::string_view key);
    void SetString(std::string_view key, std::string_view value);
    int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
    void SetInt(std::string_view key, int32_t value);
    void Save();
};

} // namespace orvanta
