#pragma once

namespace orvanta {

// Knows when somebody last got an object of a pool name.
class InstantiationCooldownManager {
public:
    // The cooldown counts seconds.
    bool CanSpawnUpdateLastSpawnTime(int32_t contextHash, const std::string& poolName, float cooldown);
    void UpdateLastSpawnTime(int32_t contextHash, const std::string& poolName);
    void Dispose() { _lastSpawnTime.clear(); }

private:
    // Counts real time.
    std::map<std::pair<int32_t, std::string>, float> _lastSpawnTime;
};

} // namespace orvanta
