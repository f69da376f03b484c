/*
 * Writes a failed send as one line of text, each value after its field's name.
 */
#include "app/signals/SyncSignals.h"

#include "engine/base/text/Format.h"

namespace orvanta {

std::string QueueFailedSignal::ToText() const {
    return Format("{0}: {1}, {2}: {3}, {4}: {5}", "FailedAttempts", FailedAttempts, "WaitingForWorld", WaitingForWorld,
                  "Maintenance", Maintenance);
}

} // namespace orvanta
