/*
 * Writes each value under one current name, UserIdWithKey(key, false), and looks for it under up
 * to three: that name, the one made with true, then the bare key. Numbers find their name through
 * StoredName, while texts try the values themselves in turn, so an empty text counts as absent.
 * Encrypted texts are kept as hexadecimal through SetString and GetString and so follow the same
 * search.
 */
#include "platform/prefs/Prefs.h"

#include "core/io/ProtocolCipher.h"
#include "core/log/zoLog.h"
#include "engine/base/Bytes.h"
#include "engine/base/Error.h"
#include "engine/scene/EnginePrefs.h"

namespace orvanta {

// The first name that exists wins, so a current value hides an older one. The bare key is returned
// unchecked, which is why callers pass a default or ask HasKey again.
std::string Prefs::StoredName(std::string_view key) {
    for (const bool unique : {false, true}) {
        if (std::string name = UserIdWithKey(key, unique); EnginePrefs::HasKey(name)) {
            return name;
        }
    }
    return std::string(key);
}

void Prefs::SetString(std::string_view key, std::string_view value) {
    EnginePrefs::SetString(UserIdWithKey(key, false), value);
}

std::string Prefs::GetString(std::string_view key) {
    for (const bool unique : {false, true}) {
        if (std::string value = EnginePrefs::GetString(UserIdWithKey(key, unique)); !value.empty()) {
            return value;
        }
    }
    return EnginePrefs::GetString(key);
}

void Prefs::SetInt(std::string_view key, int32_t value) {
    EnginePrefs::SetInt(UserIdWithKey(key, false), value);
}

int32_t Prefs::GetInt(std::string_view key, int32_t defaultValue) {
    return EnginePrefs::GetInt(StoredName(key), defaultValue);
}

std::optional<int32_t> Prefs::GetIntValue(std::string_view key) {
    const std::string name = StoredName(key);
    return EnginePrefs::HasKey(name) ? std::optional(EnginePrefs::GetInt(name)) : std::nullopt;
}

void Prefs::SetFloat(std::string_view key, float value) {
    EnginePrefs::SetFloat(UserIdWithKey(key, false), value);
}

float Prefs::GetFloat(std::string_view key, float defaultValue) {
    return EnginePrefs::GetFloat(StoredName(key), defaultValue);
}

std::optional<float> Prefs::GetFloatValue(std::string_view key) {
    const std::string name = StoredName(key);
    return EnginePrefs::HasKey(name) ? std::optional(EnginePrefs::GetFloat(name)) : std::nullopt;
}

bool Prefs::HasKey(std::string_view key) {
    return EnginePrefs::HasKey(UserIdWithKey(key, false)) || EnginePrefs::HasKey(UserIdWithKey(key, true));
}

// A value under the name made with true stays and shows again: with 4 under the current name and 3
// under that one, GetInt gives 4 before the deletion and 3 after it.
void Prefs::DeleteKey(std::string_view key) {
    EnginePrefs::DeleteKey(UserIdWithKey(key, false));
    EnginePrefs::DeleteKey(key);
}

void Prefs::Save() {
    EnginePrefs::Save();
}

void Prefs::DeleteAll() {
    EnginePrefs::DeleteAll();
}

void Prefs::SetStringEncrypted(std::string_view key, std::string_view value, Callback<void()> cb) {
    const BytesView plain(reinterpret_cast<const uint8_t*>(value.data()), value.size());
    // Otherwise the former value stays.
    if (const auto cipher = _protocolCipher.Encrypt(plain)) {
        SetString(key, ToHex(*cipher));
    }
    // Runs after a failed encryption too, so it tells that the call is over, not that the value
    // was stored.
    cb();
}

void Prefs::GetStringEncrypted(std::string_view key, Callback<void(std::optional<std::string>)> cb) {
    const std::string stored = GetString(key);
    if (stored.empty()) {
        return cb(std::nullopt);
    }
    const auto cipher = FromHex(stored);
    if (!cipher) {
        zoLog::Error("Prefs", "The value under " + std::string(key) + " is no hexadecimal text");
    }
    // A text that is no hexadecimal never reaches the cipher and is answered with none.
    cb(cipher ? _protocolCipher.Decrypt(*cipher) : std::nullopt);
}

} // namespace orvanta
