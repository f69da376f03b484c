#pragma once

#include "engine/base/OrderedMap.h"

namespace orvanta {

class FirebaseWrapper;
class PlayerPrefsManager;

// Whether the player belongs to a test group: the remote configuration has its key, or a tester said so on this device.
class AbTestHelper {
public:
    static constexpr std::string_view PREFS_KEY = "AB_TEST_DEBUG_KEYS";

    AbTestHelper(FirebaseWrapper& firebaseWrapper, PlayerPrefsManager& playerPrefsManager);

    bool HasKey(std::string_view key) const;
    const OrderedMap<std::string, bool>& DebugKeys() const { return _debugKeys; }
    void AddDebugKey(std::string_view key, bool isActive);
    void DeleteDebugKey(std::string_view key);
    void DeleteAllDebugKeys();
    void Save();

private:
    FirebaseWrapper& _firebaseWrapper;
    PlayerPrefsManager& _playerPrefsManager;
    OrderedMap<std::string, bool> _debugKeys;
};

} // namespace orvanta
