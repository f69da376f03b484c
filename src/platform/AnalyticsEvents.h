#pragma once

namespace orvanta {

class AnalyticsEvents {}; // one method for each event that is counted

} // namespace orvanta
