#pragma once

#include "platform/IAnalyticsEventsSender.h"

namespace orvanta {

class AnalyticsEventSender : public IAnalyticsEventsSender {}; // over the realtime hub

} // namespace orvanta
