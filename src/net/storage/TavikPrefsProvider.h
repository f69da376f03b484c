#pragma once

#include "net/storage/Tavik.h"

namespace orvanta {

class PlayerPrefsManager;

class TavikPrefsProvider { // local copies of the store's entries, in the player's preferences
public:
    TavikPrefsProvider(PlayerPrefsManager& playerPrefsManager, LoggerOf<TavikPrefsProvider>& logger)
        : _playerPrefsManager(playerPrefsManager)
        , _logger(logger) {}

    static std::string GetVersionKey(std::string_view key) { return std::string(key) + "_version"; }
    void Set(const std::string& key, const Value& value); // not on the disk before the version is set
    void SetKeyVersion(const std::string& key, int32_t version);
    std::optional<int32_t> GetKeyVersion(const std::string& key) const;
    template <class T> Tavik::Entry<T> GetKeyDataVersion(const std::string& key) const { // none for an empty key
        const std::optional<TavikEntry> entry = GetKeyDataVersion(key, TavikEntry::FormOf<T>());
        return entry ? Tavik::Entry<T>(entry->As<T>()) : std::nullopt;
    }
    std::optional<TavikEntry> GetKeyDataVersion(const std::string& key, TavikForm form) const;

private:
    PlayerPrefsManager& _playerPrefsManager;
    Logger& _logger;
};

} // namespace orvanta
