#pragma once

#include "engine/base/Log.h"
#include "engine/base/Ref.h"

namespace orvanta {

class AppsFlyerCallbackReceiver;
class AttributionService;
class PushManager;
struct RuntimeConfig;

// Tells the attribution service who plays. Its answers come to AppsFlyerCallbackReceiver.
class AppsFlyerManager {
public:
    AppsFlyerManager(RuntimeConfig& runtimeConfig, PushManager& pushManager, AttributionService& service,
                     LoggerOf<AppsFlyerManager>& logger);
    ~AppsFlyerManager();

    // Is called once.
    void InitializeSDK(std::string_view userId, std::string_view globalDevKey, std::string_view appleAppId);
    // By the token the service learns of an uninstall.
    void OnPushTokenReceived(const std::string& token);
    // Gives that of this device, and "" when it is unknown.
    std::string AppsflyerId() const;
    void GenerateAppsFlyerLink();

private:
    RuntimeConfig& _runtimeConfig;
    PushManager& _pushManager;
    AttributionService& _service;
    Logger& _logger;
    Handle<AppsFlyerCallbackReceiver> _appsFlyerCallbackReceiver;
};

} // namespace orvanta
