#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/base/text/Json.h"

namespace orvanta {

class EncryptedFile;
class PlayerPrefsManager;

// Keeps one object under a path, as JSON and always encrypted: in the preferences, or in a file when the program runs
// in the editor. T: a described record, a Value, or a dictionary.
class ZoStorage {
public:
    ZoStorage(EncryptedFile& encryptedFile, PlayerPrefsManager& playerPrefsManager)
        : _encryptedFile(encryptedFile)
        , _playerPrefsManager(playerPrefsManager) {}

    template <class T>
    void SerializeJsonToStorage(std::string_view path, const T& data, const Callback<void()>& done = {}) {
        if constexpr (std::is_convertible_v<const T&, Value>)
            Save(path, Json::Write(data, {.SkipNone = true}));
        else
            Save(path, Json::WriteRecord(data, {.SkipNone = true}));
        done();
    }
    template <class T> Task<> SerializeJsonToStorageAsync(std::string path, T data) {
        SerializeJsonToStorage(path, data);
        co_return;
    }

    // None when nothing is stored, or nothing that can be read.
    template <class T> std::optional<T> DeserializeJsonFromStorage(std::string_view path) {
        std::optional<T> data;
        Load(path, [&](std::string_view text) {
            if constexpr (std::is_same_v<T, Value>)
                data = Json::Read(text);
            else
                data = Json::ReadRecord<T>(text);
        });
        return data;
    }
    template <class T> Task<std::optional<T>> DeserializeJsonFromStorageAsync(std::string path) {
        co_return DeserializeJsonFromStorage<T>(path);
    }

private:
    void Save(std::string_view path, std::string_view text);
    void Load(std::string_view path, const std::function<void(std::string_view text)>& read); // logs its errors

    EncryptedFile& _encryptedFile;
    PlayerPrefsManager& _playerPrefsManager;
};

} // namespace orvanta
