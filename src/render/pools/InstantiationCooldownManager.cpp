/*
 * Limits how often one context gets an object of one pool name, by the real time of its last
 * grant.
 */
#include "render/pools/InstantiationCooldownManager.h"

#include "engine/base/tasks/Time.h"

namespace orvanta {

bool InstantiationCooldownManager::CanSpawnUpdateLastSpawnTime(int32_t contextHash, const std::string& poolName,
                                                               float cooldown) {
    const auto last = _lastSpawnTime.find({contextHash, poolName});
    // A refusal leaves the stored time as it was, so asking again does not lengthen the wait.
    if (last != _lastSpawnTime.end() && Time::Real() - last->second < cooldown) return false;
    UpdateLastSpawnTime(contextHash, poolName);
    return true;
}

void InstantiationCooldownManager::UpdateLastSpawnTime(int32_t contextHash, const std::string& poolName) {
    _lastSpawnTime[{contextHash, poolName}] = Time::Real();
}

} // namespace orvanta
