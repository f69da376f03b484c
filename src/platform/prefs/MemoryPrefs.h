// Preferences that stay in memory, for tests.
#pragma once

#include "core/io/ProtocolCipher.h"
#include "engine/base/Log.h"
#include "platform/account/MailRuHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "platform/social/Steam.h"

namespace orvanta {

// Keys are stored as given, without the owner that UserIdWithKey would add, so a test can look
// into the map by the plain key.
class MemoryPrefs : public PlayerPrefsBase { // texts alone; counts what reaches the disk
public:
    using PlayerPrefsBase::PlayerPrefsBase;
    void SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) override {
        SetString(key, value);
        cb();
    }
    void GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) override {
        // Set to false, this plays a store whose encrypted value can't be read; GetString is not
        // affected.
        if (isReadable)
            cb(GetString(key));
        else
            cb(std::nullopt);
    }
    void SetString(std::string_view key, std::string_view value) override { texts[std::string(key)] = value; }
    std::string GetString(std::string_view key) override { return texts[std::string(key)]; }
    void SetInt(std::string_view key, int32_t value) override { SetString(key, std::to_string(value)); }
    int32_t GetInt(std::string_view key, int32_t missing) override { return GetIntValue(key).value_or(missing); }
    std::optional<int32_t> GetIntValue(std::string_view key) override {
        // HasKey is asked first because stoi throws on the empty text that a missing key would
        // give.
        return HasKey(key) ? std::optional(std::stoi(GetString(key))) : std::nullopt;
    }
    // Floats are dropped: after setting one, a test still gets the missing value back.
    void SetFloat(std::string_view, float) override {}
    float GetFloat(std::string_view, float missing) override { return missing; }
    std::optional<float> GetFloatValue(std::string_view) override { return {}; }
    bool HasKey(std::string_view key) override { return texts.contains(std::string(key)); }
    void DeleteKey(std::string_view key) override { texts.erase(std::string(key)); }
    void Save() override { ++saves; }
    void DeleteAll() override { texts.clear(); }

    struct Manager; // a manager with all that it needs

    std::map<std::string, std::string> texts;
    bool isReadable = true;
    int32_t saves = 0;
};

// The order of the members counts: MailRu is built from Cipher, Store from MailRu and Steam, and
// Prefs from Log and Store.
struct MemoryPrefs::Manager {
    explicit Manager(LoggerFactory& loggers) : Log(loggers) {}
    ProtocolCipher Cipher;
    MailRuHelper MailRu{Cipher};
    orvanta::Steam Steam;
    LoggerOf<PlayerPrefsManager> Log;
    // Prefs takes ownership on the next line. This pointer stays for looking into the store and
    // must not be deleted.
    MemoryPrefs* Store = new MemoryPrefs(MailRu, Steam);
    PlayerPrefsManager Prefs{Log, std::unique_ptr<PlayerPrefsBase>(Store)};
};

} // namespace orvanta
