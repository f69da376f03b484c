/*
 * Stamps analytics events with build, platform and time, and passes them to the statistics
 * transport. BuildEvent fills these common fields, and SendEvent moves the event into the
 * transport and returns at once, without waiting for delivery.
 */
#include "platform/statistics/AnalyticsEventSender.h"

#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "platform/links/LaunchOptions.h"
#include "platform/statistics/StatSenderTransport.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

IAnalyticsEventsSender::~IAnalyticsEventsSender() = default;

AnalyticsEventSender::AnalyticsEventSender(LaunchOptions& launchOptions, StatSenderTransport& statSenderTransport)
    : _launchOptions(launchOptions)
    , _statSenderTransport(statSenderTransport) {}
AnalyticsEventSender::~AnalyticsEventSender() = default;

// The server's clock, unless it is far from the device's: before the first answer it counts from the program's start.
DateTime AnalyticsEventSender::CreationTime() const {
    const DateTime now = DateTime::UtcNow();
    const SyncQueue* queue = StaticDependenciesHolder::SyncQueue.Get();
    // Without a queue there is no server time to compare, so the device's clock decides.
    if (!queue) return now;
    // The factor turns milliseconds into the 100-nanosecond ticks that TimeSpan counts in.
    const DateTime server = DateTime::FromUnixSeconds(0) + TimeSpan(queue->ServerTime() * 10'000);
    const TimeSpan difference = server > now ? server - now : now - server;
    // The limit holds both ways: a server 10 minutes ahead or behind is used, one 20 minutes off
    // is not, and exactly 15 minutes still counts as near.
    return difference <= _maximumServerTimeDifference ? server : now;
}

IAnalyticsEvent AnalyticsEventSender::BuildEvent() {
    IAnalyticsEvent event;
    event.Build = static_cast<uint32_t>(_launchOptions.BuildSettings->versionNumber);
    event.CreatedAt = CreationTime();
    event.Platform = static_cast<uint32_t>(PlatformHelper::currentPlatform());
    return event;
}

Task<> AnalyticsEventSender::SendEvent(IAnalyticsEvent event) {
    _statSenderTransport.AddGenericEvent(std::move(event));
    return {};
}

} // namespace orvanta
