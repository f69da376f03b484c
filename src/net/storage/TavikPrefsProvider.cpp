/*
 * Keeps each value of a key in the player's preferences and, under a second key, the version it
 * belongs to. Set picks the preference type from the value itself, while GetKeyDataVersion reads
 * by the form it is given, so writer and reader must agree on a key's type. Only SetKeyVersion
 * saves, so write the value first and its version last.
 */
#include "net/storage/TavikPrefsProvider.h"

#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

void TavikPrefsProvider::Set(const std::string& key, const Value& value) {
    if (value.IsNone()) {
        _logger.Write(LogLevel::Error, nullptr, "Null value provided for key {0}, prefs set was aborted", key);
    } else if (const auto whole = value.AsInt()) {
        _playerPrefsManager.SetInt(key, *whole);
    } else if (const auto single = value.AsFloat()) {
        _playerPrefsManager.SetFloat(key, *single);
    } else {
        // Text is stored as it is. What is neither a number nor text becomes JSON, which the Json
        // form parses again.
        _playerPrefsManager.SetString(key, value.AsText() ? *value.AsText() : Json::Write(value));
    }
}

void TavikPrefsProvider::SetKeyVersion(const std::string& key, int32_t version) {
    _playerPrefsManager.SetInt(GetVersionKey(key), version);
    _playerPrefsManager.Save();
}

std::optional<int32_t> TavikPrefsProvider::GetKeyVersion(const std::string& key) const {
    return _playerPrefsManager.GetIntValue(GetVersionKey(key));
}

// Throws for an absent number, so that a missing key can't pass for a stored 0.
template <class T> static Value Stored(const std::optional<T>& value, const std::string& key) {
    if (!value) throw InvalidOperationError("No number is stored under the key " + key);
    return *value;
}

std::optional<TavikEntry> TavikPrefsProvider::GetKeyDataVersion(const std::string& key, TavikForm form) const {
    if (key.empty()) {
        _logger.Write(LogLevel::Error, "Null or empty key provided");
        return {};
    }
    const auto version = GetKeyVersion(key);
    // A missing version doesn't stop the read; the entry then carries -1.
    if (!version) _logger.Write(LogLevel::Error, nullptr, "No version found for key {0}", key);
    Value data;
    switch (form) {
    case TavikForm::Int:
        data = Stored(_playerPrefsManager.GetIntValue(key), key);
        break;
    case TavikForm::Float:
        data = Stored(_playerPrefsManager.GetFloatValue(key), key);
        break;
    case TavikForm::Text:
        data = _playerPrefsManager.GetString(key);
        break;
    case TavikForm::Json:
        if (const std::string text = _playerPrefsManager.GetString(key); !text.empty()) data = Json::Read(text);
        break;
    }
    return TavikEntry{key, data, version.value_or(-1)};
}

static const RegisteredService<TavikPrefsProvider> service;

} // namespace orvanta
