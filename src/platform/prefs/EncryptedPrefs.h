#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Value.h"
#include "platform/prefs/PlayerPrefsBase.h"

namespace orvanta {

class ProtocolCipher;

// The preferences of desktops: one table in memory, one encrypted file on the disk. The file's key and start vector are
// the settings "prefs_key" and "prefs_iv" of the installation; without them it lies under a key of this device.
class EncryptedPrefs : public PlayerPrefsBase {
public:
    EncryptedPrefs(ProtocolCipher& protocolCipher, MailRuHelper& mailRuHelper, Steam& steam,
                   LoggerOf<EncryptedPrefs>& logger);
    ~EncryptedPrefs() override;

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
    bool HasKey(std::string_view key) override;
    void DeleteKey(std::string_view key) override;
    void Save() override;
    void DeleteAll() override;

    static std::string FilePath();

private:
    void LoadPrefs();
    void KeepUnreadable(const std::string& path);
    std::optional<Bytes> Decrypt(BytesView data);
    const Value* Find(std::string_view key);
    std::optional<float> GetFloatByKey(const std::string& key);

    ProtocolCipher& _protocolCipher;
    LoggerOf<EncryptedPrefs>& _logger;
    Ref<Dictionary> _prefs;
    Bytes _key, _iv;
};

} // namespace orvanta
