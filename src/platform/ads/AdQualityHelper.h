#pragma once

namespace orvanta {

class AdQuality;
class RewardedVideoOptions;
template <class T> class LoggerOf;

// Starts the service that reports adverts which should not be shown.
class AdQualityHelper {
public:
    AdQualityHelper(LoggerOf<AdQualityHelper>& logger, AdQuality& service) : _logger(logger), _service(service) {}
    void Initialize(const RewardedVideoOptions& options);

private:
    LoggerOf<AdQualityHelper>& _logger;
    AdQuality& _service;
};

} // namespace orvanta
