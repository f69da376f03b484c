#pragma once

#include "platform/prefs/PlayerPrefsBase.h"

namespace orvanta {

class ProtocolCipher;

// The preferences of phone builds, in the engine's store. Values that older builds left under other names are still
// found.
class Prefs : public PlayerPrefsBase {
public:
    Prefs(ProtocolCipher& protocolCipher, MailRuHelper& mailRuHelper, Steam& steam)
        : PlayerPrefsBase(mailRuHelper, steam)
        , _protocolCipher(protocolCipher) {}

    void SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) override;
    void GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) override;
    void SetString(std::string_view key, std::string_view value) override;
    std::string GetString(std::string_view key) override;
    void SetInt(std::string_view key, int32_t value) override;
    int32_t GetInt(std::string_view key, int32_t defaultValue = 0) override;
    std::optional<int32_t> GetIntValue(std::string_view key) override;
    void SetFloat(std::string_view key, float value) override;
    float GetFloat(std::string_view key, float defaultValue = 0) override;
    std::optional<float> GetFloatValue(std::string_view key) override;
    bool HasKey(std::string_view key) override; // a value left under the bare key does not count
    void DeleteKey(std::string_view key) override;
    void Save() override;
    void DeleteAll() override;

private:
    std::string StoredName(std::string_view key); // where the value is, the bare key when nowhere else

    ProtocolCipher& _protocolCipher;
};

} // namespace orvanta
