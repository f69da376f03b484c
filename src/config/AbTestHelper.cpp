/*
 * Answers whether a test key is active, with debug keys taking precedence over the remote
 * configuration. The debug keys are read from the preferences once, on construction, and each
 * change writes the whole set back.
 */
#include "config/AbTestHelper.h"

#include "config/FirebaseWrapper.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/text/Json.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

AbTestHelper::AbTestHelper(FirebaseWrapper& firebaseWrapper, PlayerPrefsManager& playerPrefsManager)
    : _firebaseWrapper(firebaseWrapper)
    , _playerPrefsManager(playerPrefsManager) {
    Value stored;
    std::string error;
    const std::string json = _playerPrefsManager.GetString(PREFS_KEY);
    if (!json.empty() && !Json::TryRead(json, stored, &error)) zoLog::Error(this, error);
    if (stored.AsDictionary() == nullptr) return;
    // Anything that does not read as true is kept as false, which switches the key off instead of
    // leaving it to the remote configuration.
    for (const auto& [key, active] : *stored.AsDictionary()) _debugKeys.Set(key, active.AsBool() == true);
}

bool AbTestHelper::HasKey(std::string_view key) const {
    const bool* active = _debugKeys.Find(key);
    // A debug key set to false also decides the answer; only an absent one falls through.
    return active != nullptr ? *active : _firebaseWrapper.RemoteConfigContainsKey(key);
}

void AbTestHelper::AddDebugKey(std::string_view key, bool isActive) {
    _debugKeys.Set(std::string(key), isActive);
    Save();
}

void AbTestHelper::DeleteDebugKey(std::string_view key) {
    _debugKeys.Remove(key);
    Save();
}

void AbTestHelper::DeleteAllDebugKeys() {
    _debugKeys.Clear();
    Save();
}

void AbTestHelper::Save() {
    const auto keys = New<Dictionary>();
    for (const auto& [key, active] : _debugKeys) keys->Set(key, active);
    _playerPrefsManager.SetString(PREFS_KEY, Json::Write(keys));
}

static const RegisteredService<AbTestHelper> service;

} // namespace orvanta
