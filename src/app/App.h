/*
 * Lets others ask the app for its analytics platform.
 */
#pragma once

namespace orvanta {

enum class AnalyticsUserPlatform : int32_t;

class App {
public:
    orvanta::AnalyticsUserPlatform AnalyticsPlatform() const;
};

} // namespace orvanta
