/*
 * Sends a donation to the hub, then fires a DonateUnitSignal for an answer or logs an error.
 * Requests are logged through ForLog.
 */
#include "net/hub/HalvexGameDonateClient.h"

#include "app/signals/DonationSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/base/text/Json.h"
#include "net/hub/HalvexSafeHub.h"

namespace orvanta {

// Takes the request by value, so clearing the token leaves the one sent to the hub untouched.
static std::string ForLog(Halvex::DonateUnitRequest request) {
    // Who has the token may donate in the player's name.
    request.Token = {};
    return Json::WriteRecord(request, {.SkipNone = true});
}

Task<HalvexSafeHubResult<Halvex::DonateUnitResponse>>
HalvexGameDonateClient::DonateUnitToSquad(Halvex::DonateUnitRequest request, CancellationToken token) {
    _logger.Write(LogLevel::Debug, nullptr, "Sending donate request: {0}", ForLog(request));
    // Not moved, because the error log below still needs the request.
    const auto result = co_await _hub.DonateUnitToSquad(request, std::move(token));
    if (result.IsError()) {
        _logger.Write(LogLevel::Error, result.GetError(), "Error while sending donate {0}", ForLog(request));
    } else {
        _signalBus.Fire(DonateUnitSignal{result.GetValue()});
    }
    co_return result;
}

} // namespace orvanta
