#include "model/world/ZoStorage.h"

#include "core/io/EncryptedFile.h"
#include "core/log/zoLog.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Container.h"
#include "engine/scene/Files.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

void ZoStorage::Save(std::string_view path, std::string_view text) {
    if (PlatformHelper::IsEditor()) {
        _encryptedFile.SaveEncryptedData(std::string(path), text);
    } else {
        _playerPrefsManager.SetStringEncrypted(path, text, {});
        _playerPrefsManager.Save(); // unsent commands have to outlive a killed program
    }
    zoLog::Debug("ZoStorage", "===DATA SAVED TO DISC===");
}

void ZoStorage::Load(std::string_view path, const std::function<void(std::string_view text)>& read) {
    std::optional<std::string> text;
    if (!PlatformHelper::IsEditor()) {
        _playerPrefsManager.GetStringEncrypted(path, [&](std::optional<std::string> stored) { text = stored; });
    } else if (Files::Exists(std::string(path))) {
        text = _encryptedFile.LoadEncryptedDataAndDecrypt(std::string(path));
    } else {
        return;
    }
    try {
        if (text && !text->empty()) read(*text);
    } catch (...) { // as if nothing had been stored
        zoLog::Error(std::current_exception());
    }
    zoLog::Debug(PlatformHelper::IsEditor() ? "zoStorage -> DeserializaJSONFromStorage" : "DeserializaJSONFromStorage",
                 "===DATA LOADED FROM DISC===");
}

static const RegisteredService<ZoStorage> service;

} // namespace orvanta
