#pragma once

namespace orvanta {

class AdQuality;
class RewardedVideoOptions;
template <class T> class LoggerOf;

class AdQualityHelper { // starts the service that reports adverts which should not be shown
public:
    AdQualityHelper(LoggerOf<AdQualityHelper>& logger, AdQuality& service) : _logger(logger), _service(service) {}
    void Initialize(const RewardedVideoOptions& options);

private:
    LoggerOf<AdQualityHelper>& _logger;
    AdQuality& _service;
};

} // namespace orvanta
