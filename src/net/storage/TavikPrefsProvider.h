#pragma once

#include "net/storage/Tavik.h"

namespace orvanta {

class PlayerPrefsManager;

// Keeps local copies of the store's entries in the player's preferences.
class TavikPrefsProvider {
public:
    TavikPrefsProvider(PlayerPrefsManager& playerPrefsManager, LoggerOf<TavikPrefsProvider>& logger)
        : _playerPrefsManager(playerPrefsManager)
        , _logger(logger) {}

    static std::string GetVersionKey(std::string_view key) { return std::string(key) + "_version"; }
    // The value is not on the disk before the version is set.
    void Set(const std::string& key, const Value& value);
    void SetKeyVersion(const std::string& key, int32_t version);
    std::optional<int32_t> GetKeyVersion(const std::string& key) const;
    // Gives none for an empty key.
    template <class T> Tavik::Entry<T> GetKeyDataVersion(const std::string& key) const {
        const std::optional<TavikEntry> entry = GetKeyDataVersion(key, TavikEntry::FormOf<T>());
        return entry ? Tavik::Entry<T>(entry->As<T>()) : std::nullopt;
    }
    std::optional<TavikEntry> GetKeyDataVersion(const std::string& key, TavikForm form) const;

private:
    PlayerPrefsManager& _playerPrefsManager;
    Logger& _logger;
};

} // namespace orvanta
