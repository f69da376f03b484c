#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"
#include "net/hub/HalvexSafeHubResult.h"

namespace orvanta {

class HalvexSafeHub;
class SignalBus;

class HalvexGameDonateClient { // donation calls to the realtime server
public:
    HalvexGameDonateClient(LoggerOf<HalvexGameDonateClient>& logger, HalvexSafeHub& hub, SignalBus& signalBus)
        : _logger(logger)
        , _hub(hub)
        , _signalBus(signalBus) {}
    // An answer, a refusal too, becomes a DonateUnitSignal; an error doesn't.
    Task<HalvexSafeHubResult<Halvex::DonateUnitResponse>> DonateUnitToSquad(Halvex::DonateUnitRequest request,
                                                                            CancellationToken token);

private:
    Logger& _logger;
    HalvexSafeHub& _hub;
    SignalBus& _signalBus;
};

} // namespace orvanta
