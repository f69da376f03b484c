#pragma once

namespace orvanta {

class InstantiationCooldownManager { // when somebody last got an object of a pool name
public:
    bool CanSpawnUpdateLastSpawnTime(int32_t contextHash, const std::string& poolName, float cooldown); // seconds
    void UpdateLastSpawnTime(int32_t contextHash, const std::string& poolName);
    void Dispose() { _lastSpawnTime.clear(); }

private:
    std::map<std::pair<int32_t, std::string>, float> _lastSpawnTime; // real time
};

} // namespace orvanta
