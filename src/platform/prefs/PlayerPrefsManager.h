#pragma once

#include "platform/prefs/PlayerPrefsBase.h"

namespace orvanta {

// The player's preferences: counters, switches, small texts. What is set is read back at once, but reaches the disk
// with Save only.
class PlayerPrefsManager {
public:
    PlayerPrefsManager(LoggerOf<PlayerPrefsManager>& logger, Container& container);
    PlayerPrefsManager(LoggerOf<PlayerPrefsManager>& logger, std::unique_ptr<PlayerPrefsBase>&& prefs);
    ~PlayerPrefsManager();

    std::string UserIdWithKey(std::string_view key, bool withUniqueOnMobile) {
        return _prefs->UserIdWithKey(key, withUniqueOnMobile);
    }
    bool HasKey(std::string_view key) { return _prefs->HasKey(key); }
    void DeleteKey(std::string_view key) { _prefs->DeleteKey(key); }
    std::string GetString(std::string_view key) { return _prefs->GetString(key); }
    void SetString(std::string_view key, std::string_view value) { _prefs->SetString(key, value); }
    int32_t GetInt(std::string_view key, int32_t defaultValue = 0) { return _prefs->GetInt(key, defaultValue); }
    std::optional<int32_t> GetIntValue(std::string_view key) { return _prefs->GetIntValue(key); }
    void SetInt(std::string_view key, int32_t value) { _prefs->SetInt(key, value); }
    float GetFloat(std::string_view key, float defaultValue = 0) { return _prefs->GetFloat(key, defaultValue); }
    std::optional<float> GetFloatValue(std::string_view key) { return _prefs->GetFloatValue(key); }
    void SetFloat(std::string_view key, float value) { _prefs->SetFloat(key, value); }

    // Unreadable at rest. The callbacks run before the call returns; none: it could not be read.
    void SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) {
        _prefs->SetStringEncrypted(key, value, std::move(cb));
    }
    void GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) {
        _prefs->GetStringEncrypted(key, std::move(cb));
    }

    void Save() { _prefs->Save(); }
    void DeleteAll() { _prefs->DeleteAll(); }
    void DeleteAllAndSave(); // never raises

private:
    LoggerOf<PlayerPrefsManager>& _logger;
    std::unique_ptr<PlayerPrefsBase> _prefs;
};

} // namespace orvanta
