/*
 * Puts encrypted text where the platform keeps it and hands it back to a reader. The editor and
 * the player's program take different roads, and both saving and loading ask for the editor in the
 * same way, so that a text is looked for where it was put. The reader runs inside a guard: text
 * that it can't parse is logged and leaves the caller without data.
 */
#include "model/world/ZoStorage.h"

#include "core/io/EncryptedFile.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/scene/Application.h"
#include "engine/scene/Files.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

// A key must not name the data folder: the player may move it.
static std::string_view KeyOf(std::string_view path) {
    // The slash keeps a neighbour apart: with the folder /a/data, /a/data/x becomes x, but
    // /a/data2/x stays whole.
    const std::string folder = Application::DataFolder() + "/";
    return path.starts_with(folder) ? path.substr(folder.size()) : path;
}

void ZoStorage::Save(std::string_view path, std::string_view text) {
    if (PlatformHelper::IsEditor()) {
        _encryptedFile.SaveEncryptedData(std::string(path), text);
    } else {
        _playerPrefsManager.SetStringEncrypted(KeyOf(path), text, {});
        // Unsent commands have to outlive a killed program.
        _playerPrefsManager.Save();
    }
    zoLog::Debug("ZoStorage", "===DATA SAVED TO DISC===");
}

void ZoStorage::Load(std::string_view path, const std::function<void(std::string_view text)>& read) {
    std::optional<std::string> text;
    if (!PlatformHelper::IsEditor()) {
        // The callback fills a local variable, so it has to run before this call returns.
        _playerPrefsManager.GetStringEncrypted(KeyOf(path), [&](std::optional<std::string> stored) { text = stored; });
    } else if (Files::Exists(std::string(path))) {
        text = _encryptedFile.LoadEncryptedDataAndDecrypt(std::string(path));
    } else {
        return;
    }
    try {
        // Empty text counts as nothing stored, and the reader isn't called.
        if (text && !text->empty()) read(*text);
    } catch (...) { // as if nothing had been stored
        zoLog::Error(std::current_exception());
    }
    zoLog::Debug(PlatformHelper::IsEditor() ? "zoStorage -> DeserializaJSONFromStorage" : "DeserializaJSONFromStorage",
                 "===DATA LOADED FROM DISC===");
}

static const RegisteredService<ZoStorage> service;

} // namespace orvanta
