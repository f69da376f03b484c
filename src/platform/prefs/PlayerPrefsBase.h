#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class MailRuHelper;
class Steam;

class PlayerPrefsBase { // a store of preferences; nothing reaches the disk until Save
public:
    PlayerPrefsBase(MailRuHelper& mailRuHelper, Steam& steam) : _mailRuHelper(mailRuHelper), _steam(steam) {}
    virtual ~PlayerPrefsBase() = default;

    // The name under which a key is stored. On phones "fix_" and the key, or the device's own name when asked;
    // elsewhere it begins with the account's id in both cases.
    virtual std::string UserIdWithKey(std::string_view key, bool withUniqueOnMobile);
    virtual void SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) = 0;
    virtual void GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    virtual std::string GetString(std::string_view key) = 0;
    virtual void SetInt(std::string_view key, int32_t value) = 0;
    virtual int32_t GetInt(std::string_view key, int32_t defaultValue = 0) = 0;
    virtual std::optional<int32_t> GetIntValue(std::string_view key) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;
    virtual float GetFloat(std::string_view key, float defaultValue = 0) = 0;
    virtual std::optional<float> GetFloatValue(std::string_view key) = 0;
    virtual bool HasKey(std::string_view key) = 0;
    virtual void DeleteKey(std::string_view key) = 0;
    virtual void Save() = 0;
    virtual void DeleteAll() = 0;

private:
    MailRuHelper& _mailRuHelper;
    Steam& _steam;
};

} // namespace orvanta
