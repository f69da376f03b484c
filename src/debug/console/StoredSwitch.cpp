/*
 * Keeps a switch as an integer in the player preferences, where 1 means on.
 */
#include "debug/console/StoredSwitch.h"

#include "config/Feature.h"
#include "core/services/StaticDependenciesHolder.h"
#include "platform/prefs/PlayerPrefsManager.h"

namespace orvanta {

StoredSwitch::operator bool() const {
    PlayerPrefsManager* prefs = StaticDependenciesHolder::StoredPrefsManager.Get();
    // Reads as off while there is no preferences manager; a Test switch also needs a test server,
    // whatever is stored.
    return prefs && prefs->GetInt(_key) == 1 && (_servers == Servers::All || Feature::TestServer());
}

void StoredSwitch::Set(bool isOn) const {
    PlayerPrefsManager& prefs = *StaticDependenciesHolder::StoredPrefsManager;
    prefs.SetInt(_key, isOn ? 1 : 0);
    prefs.Save();
}

} // namespace orvanta
