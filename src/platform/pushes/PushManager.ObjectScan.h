#pragma once

#include "platform/pushes/PushManager.h"

namespace orvanta {

struct PushManager::ObjectScan {
    explicit ObjectScan(Pushes& pushes) : pushes(pushes) {}
    Pushes& pushes;
    Pushes heroesReadyPushes;
    // Both count seconds from now.
    int32_t lastFactoryEndTime = 0, lastHeroEndTime = 0;
    // The first collector that is worth it decides.
    std::optional<int32_t> collectTime;
};

} // namespace orvanta
