#pragma once

#include "net/hub/HalvexGameDonateClient.h"

namespace orvanta {

class HalvexGameDonate { // gives units, cards or event resources to a squad mate who asked for them
public:
    HalvexGameDonate(LoggerOf<HalvexGameDonate>& logger, HalvexGameDonateClient& client)
        : _logger(logger)
        , _client(client) {}
    Task<HalvexSafeHubResult<Halvex::DonateUnitResponse>> DonateUnit(Halvex::DonateUnitRequest request,
                                                                     CancellationToken token);

private:
    Logger& _logger;
    HalvexGameDonateClient& _client;
};

} // namespace orvanta
