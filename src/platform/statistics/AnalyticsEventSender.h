/*
 * Declares the sender that prepares analytics events and gives them to the statistics transport.
 */
#pragma once

#include "engine/base/DateTime.h"
#include "platform/statistics/IAnalyticsEventsSender.h"

namespace orvanta {

class LaunchOptions;
class StatSenderTransport;

class AnalyticsEventSender : public IAnalyticsEventsSender { // with the statistics to the realtime hub
public:
    AnalyticsEventSender(LaunchOptions& launchOptions, StatSenderTransport& statSenderTransport);
    ~AnalyticsEventSender() override;

    IAnalyticsEvent BuildEvent() override;
    Task<> SendEvent(IAnalyticsEvent event) override;

private:
    DateTime CreationTime() const;

    // Both are held by reference and must outlive the sender.
    LaunchOptions& _launchOptions;
    StatSenderTransport& _statSenderTransport;
    // How far the server's clock may be from the device's, in either direction, before
    // CreationTime uses the device's.
    const TimeSpan _maximumServerTimeDifference = TimeSpan::FromSeconds(15 * 60);
};

} // namespace orvanta
