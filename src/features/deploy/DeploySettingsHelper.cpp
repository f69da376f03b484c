/*
 * Keeps each switch as an integer in the player's preferences and saves right after a change.
 */
#include "features/deploy/DeploySettingsHelper.h"

#include "engine/base/Container.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

static const RegisteredService<DeploySettingsHelper> service;

bool DeploySettingsHelper::IsSeparateDeployControlPrefsKey() const {
    return _prefs.HasKey(SeparateDeployControlPrefsKey);
}

bool DeploySettingsHelper::IsOn(std::string_view key, bool atFirst) const {
    // The default counts only while the key is missing; a stored value other than 1 reads as off.
    return _prefs.GetInt(key, atFirst ? 1 : 0) == 1;
}

void DeploySettingsHelper::Switch(std::string_view key, bool on) {
    _prefs.SetInt(key, on ? 1 : 0);
    _prefs.Save();
}

} // namespace orvanta
