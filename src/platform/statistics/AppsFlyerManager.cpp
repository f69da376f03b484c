/*
 * Sets up the attribution service and keeps it supplied with the player's id and the push token.
 * InitializeSDK first creates the scene object that receives the service's callbacks, then
 * initializes, configures and starts the service. The push token may be there already or come
 * later through a static event, and both ways end in OnPushTokenReceived.
 */
#include "platform/statistics/AppsFlyerManager.h"

#include "core/settings/RuntimeConfig.h"
#include "engine/base/Container.h"
#include "engine/outside/Analytics.h"
#include "engine/scene/SceneObject.h"
#include "platform/pushes/PushManager.h"
#include "platform/statistics/AppsFlyerCallbackReceiver.h"

namespace orvanta {

AppsFlyerManager::AppsFlyerManager(RuntimeConfig& runtimeConfig, PushManager& pushManager, AttributionService& service,
                                   LoggerOf<AppsFlyerManager>& logger)
    : _runtimeConfig(runtimeConfig)
    , _pushManager(pushManager)
    , _service(service)
    , _logger(logger) {}

AppsFlyerManager::~AppsFlyerManager() {
    // The event is static and outlives this object, so a subscription left behind would call into
    // a destroyed manager.
    PushManager::PushTokenReceived.Remove(this, &AppsFlyerManager::OnPushTokenReceived);
}

// A second call would create another receiver that listens to the same service.
void AppsFlyerManager::InitializeSDK(std::string_view userId, std::string_view globalDevKey,
                                     std::string_view appleAppId) {
    _logger.Write(LogLevel::Information, "Initializing appsflyer");
    _appsFlyerCallbackReceiver = &SceneObject::Create("AppsFlyerObject").AddComponent<AppsFlyerCallbackReceiver>();
    // Listening begins before Initialize and Start, so that callbacks raised during them are not
    // missed.
    _appsFlyerCallbackReceiver->Listen(_service);
    _service.Initialize(globalDevKey, appleAppId);
    _logger.Write(LogLevel::Information, "Appflyer initialized with id " + AppsflyerId());
    _service.SetDebug(_runtimeConfig.ForDevelop);
    // Set before Start, so the service has the player's id when it begins.
    _service.SetCustomerUserId(userId);
    _service.Start();
    _service.HandlePushNotifications();
    // A token that is already known is handed over directly, and no subscription is made. Only an
    // empty one leads to waiting for the event.
    if (!_pushManager.Token.empty()) return OnPushTokenReceived(_pushManager.Token);
    PushManager::PushTokenReceived.Add(this, &AppsFlyerManager::OnPushTokenReceived);
}

void AppsFlyerManager::OnPushTokenReceived(const std::string& token) {
    _logger.Write(LogLevel::Debug, "Registering toke for appsflyer uninstall");
    _service.SetUninstallToken(token);
}

std::string AppsFlyerManager::AppsflyerId() const {
    return _service.DeviceId();
}

void AppsFlyerManager::GenerateAppsFlyerLink() {
    _service.GenerateInviteLink(*New<Dictionary>(
        std::initializer_list<std::pair<std::string_view, Value>>{{"channel", "some_channel"},
                                                                  {"campaign", "some_campaign"},
                                                                  {"additional_param1", "some_param1"},
                                                                  {"additional_param2", "some_param2"}}));
}

static const RegisteredService<AppsFlyerManager> service;

} // namespace orvanta
