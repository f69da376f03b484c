/*
 * Logs the donation and moves request and token into the donate client, whose task it returns
 * unchanged, errors included.
 */
#include "net/hub/HalvexGameDonate.h"

#include "net/messages/DonationMessages.h"

namespace orvanta {

Task<HalvexSafeHubResult<Halvex::DonateUnitResponse>> HalvexGameDonate::DonateUnit(Halvex::DonateUnitRequest request,
                                                                                   CancellationToken token) {
    _logger.Write(LogLevel::Debug, "Donating unit");
    return _client.DonateUnitToSquad(std::move(request), std::move(token));
}

} // namespace orvanta
