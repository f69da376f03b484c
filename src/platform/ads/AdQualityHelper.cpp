/*
 * Starts the ad-quality service with the key of the running platform and writes the outcome to the
 * log. An empty key ends the call before the service is touched, and an exception from the start
 * is caught, so the caller goes on with its own setup.
 */
#include "platform/ads/AdQualityHelper.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/outside/Ads.h"
#include "platform/ads/RewardedVideoOptions.h"

namespace orvanta {

void AdQualityHelper::Initialize(const RewardedVideoOptions& options) {
    const std::string key = options.IronSource.KeyOfPlatform();
    if (key.empty()) return _logger.Write(LogLevel::Warning, "IronSourceAdQuality -> appKey is null");
    AdQualityOptions settings;
    settings.LogLevel = 3;
    if (!options.IronSource.UserId.empty()) settings.UserId = options.IronSource.UserId;
    // The callbacks capture the logger and not this helper, so the logger has to live until the
    // service has answered.
    LoggerOf<AdQualityHelper>& logger = _logger;
    try {
        _service.Start(
            key, settings, [&logger] { logger.Write(LogLevel::Information, "The ad-quality service has started"); },
            [&logger](int32_t code, std::string_view text) {
                logger.Write(LogLevel::Information, nullptr, "The ad-quality service failed: {0}, {1}", code, text);
            });
    } catch (...) {
        _logger.Write(LogLevel::Error, ErrorMessage(std::current_exception()));
    }
}

} // namespace orvanta
