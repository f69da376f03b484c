#pragma once

#include "engine/base/Task.h"
#include "platform/DeepLinkData.h"

namespace orvanta {

class GameDeepLinkPoller { // carries out what links ask for
public:
    void ProcessDeepLinkFlags(const Ref<DeepLinkData>& deepLink);
    Task<> ProcessDeepLinkAdminUidAndServer(Ref<DeepLinkData> deepLink);
    Task<> StartDeepLinkPoller();
};

} // namespace orvanta
