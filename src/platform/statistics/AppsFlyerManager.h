#pragma once

#include "engine/base/Log.h"
#include "engine/base/Ref.h"

namespace orvanta {

class AppsFlyerCallbackReceiver;
class AttributionService;
class PushManager;
struct RuntimeConfig;

class AppsFlyerManager { // tells the attribution service who plays; its answers come to AppsFlyerCallbackReceiver
public:
    AppsFlyerManager(RuntimeConfig& runtimeConfig, PushManager& pushManager, AttributionService& service,
                     LoggerOf<AppsFlyerManager>& logger);
    ~AppsFlyerManager();

    void InitializeSDK(std::string_view userId, std::string_view globalDevKey, std::string_view appleAppId); // once
    void OnPushTokenReceived(const std::string& token); // by it the service learns of an uninstall
    std::string AppsflyerId() const;                    // of this device; "" when it is unknown
    void GenerateAppsFlyerLink();

private:
    RuntimeConfig& _runtimeConfig;
    PushManager& _pushManager;
    AttributionService& _service;
    Logger& _logger;
    Handle<AppsFlyerCallbackReceiver> _appsFlyerCallbackReceiver;
};

} // namespace orvanta
