#pragma once

#include "net/hub/HalvexGameDonateClient.h"

namespace orvanta {

// Gives units, cards or event resources to a squad mate who asked for them.
class HalvexGameDonate {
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
