#pragma once

namespace orvanta {

class IAnalyticsEventsSender {}; // makes counted events and sends them

} // namespace orvanta
