#pragma once

#include "engine/base/Task.h"
#include "platform/DeepLinkData.h"

namespace orvanta {

class DeepLinkProcessor {
public:
    Task<> Initialize();
    void Reset();               // forgets what was collected
    Ref<DeepLinkData> DeepLink; // of this start
};

} // namespace orvanta
