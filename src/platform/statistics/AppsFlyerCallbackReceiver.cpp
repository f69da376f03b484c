/*
 * Receives the attribution service's callbacks as a name and a text and turns them into typed
 * events. Listen subscribes OnCallback, which finds the method for the name, logs the call and
 * runs it. Conversion and attribution data go through Take, which parses, stores and announces
 * them; errors and links are passed on as plain text. The stored data and the events are static,
 * so others can use them without the component.
 */
#include "platform/statistics/AppsFlyerCallbackReceiver.h"

#include "engine/outside/Analytics.h"
#include "engine/scene/Fields.h"

namespace orvanta {

AppsFlyerCallbackReceiver::~AppsFlyerCallbackReceiver() = default;

// Must come before any callback is handled: OnCallback and Take use _service without a check.
void AppsFlyerCallbackReceiver::Listen(AttributionService& service) {
    _service = &service;
    service.CallbackReceived.Add(this, &AppsFlyerCallbackReceiver::OnCallback);
}

void AppsFlyerCallbackReceiver::OnCallback(std::string name, std::string text) {
    using Receiver = AppsFlyerCallbackReceiver;
    // The names must match the service's callback names exactly. A name that is not in this table
    // is dropped without a log entry.
    static constexpr std::pair<std::string_view, void (Receiver::*)(const std::string&)> callbacks[] = {
        {"onConversionDataSuccess", &Receiver::onConversionDataSuccess},
        {"onConversionDataFail", &Receiver::onConversionDataFail},
        {"onAppOpenAttribution", &Receiver::onAppOpenAttribution},
        {"onAppOpenAttributionFailure", &Receiver::onAppOpenAttributionFailure},
        {"onInviteLinkGenerated", &Receiver::onInviteLinkGenerated},
        {"onInviteLinkGeneratedFailure", &Receiver::onInviteLinkGeneratedFailure},
        {"onOpenStoreLinkGenerated", &Receiver::onOpenStoreLinkGenerated}};
    for (const auto& [known, method] : callbacks) {
        if (known != name) continue;
        _service->Log(name, text);
        (this->*method)(text);
    }
}

void AppsFlyerCallbackReceiver::Take(const std::string& text, Data& last, Event<const Data&>& arrived) {
    const Data data = _service->ParseCallback(text);
    // Listeners count on a record, and the service has logged the text.
    if (!data) return;
    // Stored before the event is raised, so a listener that reads the last data already finds the
    // new record. A text that gives no record leaves the earlier one in place.
    last = data;
    arrived(data);
}

void AppsFlyerCallbackReceiver::onConversionDataSuccess(const std::string& conversionData) {
    Take(conversionData, LastConversionData, ConversionDataSuccess);
}

void AppsFlyerCallbackReceiver::onConversionDataFail(const std::string& error) {
    ConversionDataFail(error);
}

void AppsFlyerCallbackReceiver::onAppOpenAttribution(const std::string& attributionData) {
    Take(attributionData, LastAppAttributionData, AppOpenAttribution);
}

void AppsFlyerCallbackReceiver::onAppOpenAttributionFailure(const std::string& error) {
    AppOpenAttributionFailure(error);
}

void AppsFlyerCallbackReceiver::onInviteLinkGenerated(const std::string& link) {
    InviteLinkGenerated(link);
}

void AppsFlyerCallbackReceiver::onInviteLinkGeneratedFailure(const std::string& error) {
    InviteLinkGeneratedFailure(error);
}

void AppsFlyerCallbackReceiver::onOpenStoreLinkGenerated(const std::string& link) {
    OpenStoreLinkGenerated(link);
}

static const Registered<AppsFlyerCallbackReceiver> registered;

} // namespace orvanta
