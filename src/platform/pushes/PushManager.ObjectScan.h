#pragma once

#include "platform/pushes/PushManager.h"

namespace orvanta {

struct PushManager::ObjectScan { // what one walk over the base's objects finds
    explicit ObjectScan(Pushes& pushes) : pushes(pushes) {}
    Pushes& pushes;
    Pushes heroesReadyPushes;
    int32_t lastFactoryEndTime = 0, lastHeroEndTime = 0; // seconds from now
    std::optional<int32_t> collectTime;                  // the first collector that is worth it decides
};

} // namespace orvanta
