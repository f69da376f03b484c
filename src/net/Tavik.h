#pragma once

#include "engine/base/Task.h"

namespace orvanta {

struct TavikEntry {
    std::string Key, Data;
    int64_t Version = 0;
};

class Tavik { // the player's remote key-value store, typed
public:
    Task<std::vector<TavikEntry>> ListKeys(std::string filter, bool withData, bool withPublic, CancellationToken token);
    Task<> CreateOrUpdateKey(std::string key, std::string data, int64_t version, CancellationToken token); // -1: any
};

} // namespace orvanta
