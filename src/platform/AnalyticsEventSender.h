#pragma once

namespace orvanta {

class AnalyticsEventSender {}; // sends counted events

} // namespace orvanta
