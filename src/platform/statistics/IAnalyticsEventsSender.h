#pragma once

#include "engine/base/tasks/Task.h"
#include "net/Fwd.h"

namespace orvanta {

using IAnalyticsEvent = Halvex::GenericEvent; // its numbered places mean what config/events.txt says

class IAnalyticsEventsSender {
public:
    virtual ~IAnalyticsEventsSender();
    virtual IAnalyticsEvent BuildEvent() = 0; // stamped; all places are empty
    virtual Task<> SendEvent(IAnalyticsEvent event) = 0;
};

} // namespace orvanta
