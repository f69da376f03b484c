#pragma once

#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"

namespace orvanta {

// Its numbered places mean what config/events.txt says.
using IAnalyticsEvent = Halvex::GenericEvent;

class IAnalyticsEventsSender {
public:
    virtual ~IAnalyticsEventsSender();
    // The event is stamped, and all places are empty.
    virtual IAnalyticsEvent BuildEvent() = 0;
    virtual Task<> SendEvent(IAnalyticsEvent event) = 0;
};

} // namespace orvanta
