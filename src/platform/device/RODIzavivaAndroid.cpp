/*
 * Reaches Java classes through the native bridge and the store through StoreServices. Init loads
 * an optional plug-in once, and CallPlugin forwards to it or does nothing while there is none. The
 * device queries call their Java classes directly and do not depend on Init. The store flows are
 * coroutines that read Code 0 as success and log other answers; the RuStore variant adds its own
 * review flow and a log line after the shared start.
 */
#include "platform/device/RODIzavivaAndroid.h"

#include "core/log/zoLog.h"
#include "core/settings/StartSettings.h"
#include "engine/base/text/Format.h"
#include "engine/outside/DeviceServices.h"
#include "engine/outside/NativeBridge.h"
#include "engine/scene/Application.h"

namespace orvanta {

// Calls a method on a value that should hold a native object, and throws if it holds something
// else. This lets calls be chained, as each result is checked before the next call uses it. The
// arguments are passed as a view of the caller's list, which lives until the call returns.
static Value CallOf(const Value& object, std::string_view method, std::initializer_list<Value> arguments = {}) {
    auto* native = object.AsObject<NativeObject>();
    if (!native) throw InvalidOperationError("There is nothing to call " + std::string(method) + " of");
    return native->Call(method, std::span(arguments.begin(), arguments.size()));
}

// The maker's own plug-in

void RODIzavivaAndroid::Init() {
    // The flag is set before the work, so a start that failed is not tried again by a later Init.
    if (std::exchange(_initialized, true)) return;
    try {
        InitializeInternal();
    } catch (const std::exception& error) {
        zoLog::Error(this, Format("The platform's plug-in has not started: {0}", error.what()));
    }
}

void RODIzavivaAndroid::InitializeInternal() {
    const std::string name = StartSettings::Text("platform_plugin_class");
    // Without a configured class the instance stays none, and later plug-in calls do nothing.
    if (name.empty()) return;
    const Value plugin = _bridge.Class(name);
    // The plug-in gets the activity first, and only then is its instance fetched and kept.
    CallOf(plugin, "init", {_bridge.CurrentActivity()});
    _rodIzavivaInstance = CallOf(plugin, "getInstance");
}

void RODIzavivaAndroid::CallPlugin(std::string_view method, std::initializer_list<Value> arguments) {
    // Calls made before Init, or after a failed start, are dropped without an error or a log line.
    if (!_rodIzavivaInstance.IsNone()) CallOf(_rodIzavivaInstance, method, arguments);
}

void RODIzavivaAndroid::DebugMode(bool debugMode) {
    CallPlugin("setDebugMode", {debugMode});
}

void RODIzavivaAndroid::ComposeEmail(std::string_view to, std::string_view subject, std::string_view body,
                                     std::string_view attachment, std::string_view activityTitle) {
    CallPlugin("composeEmail", {to, subject, body, attachment, activityTitle});
}

// The device

std::string RODIzavivaAndroid::GetOdin() {
    // Nothing is caught here, unlike in the next two methods: an exception from the bridge reaches
    // the caller.
    return CallOf(_bridge.Class("org.odinmobile.android.ODIN"), "getODIN1", {_bridge.CurrentActivity()}).ToText();
}

std::string RODIzavivaAndroid::AndroidAdvertisingId() {
    try {
        const Value info = CallOf(_bridge.Class("com.google.android.gms.ads.identifier.AdvertisingIdClient"),
                                  "getAdvertisingIdInfo", {_bridge.CurrentActivity()});
        // The id is read only when tracking is not limited. A limited device and a failed call
        // both end in the empty string below, and differ only in the log.
        if (!CallOf(info, "isLimitAdTrackingEnabled").ToBool()) return CallOf(info, "getId").ToText();
        zoLog::Warn(this, "Ad tracking is limited. Can't get Android Advertising ID");
    } catch (...) {
        zoLog::Error(this, "Failed to get Android Advertising ID", std::current_exception());
    }
    return {};
}

std::string RODIzavivaAndroid::SystemLanguage() {
    try {
        return CallOf(CallOf(_bridge.Class("java.util.Locale"), "getDefault"), "getLanguage").ToText();
    } catch (const std::exception& error) {
        zoLog::Error(this, error.what());
    }
    return {};
}

// The store

Task<> RODIzavivaAndroid::ReviewOrMarketPage() {
    zoLog::Info(this, "Opening google app review");
    StoreAnswer answer = co_await _store.RequestReview();
    // This text follows the step in progress: it is replaced once the launch has been tried, so
    // the one error line below names the step that failed.
    std::string_view failed = "Error requesting google review flow: ";
    if (answer.Code == 0) {
        answer = co_await _store.LaunchReview();
        failed = "Error launching google review flow: ";
    }
    // Either failure leads to the store page. If the request fails, the launch is skipped and its
    // answer is the one logged.
    if (answer.Code == 0) co_return;
    zoLog::Error(this, std::string(failed) + answer.Name);
    OpenMarketPage();
}

void RODIzavivaAndroid::OpenMarketPage() {
    // Android hands the market scheme to an installed store app, which looks the game up by its
    // package identifier.
    const std::string address = "market://details?id=" + Application::Identifier();
    zoLog::Info(this, "Link open - " + address);
    Application::OpenAddress(address);
}

Task<bool> RODIzavivaAndroid::CheckForUpdate() {
    const StoreAnswer answer = co_await _store.CheckForUpdate();
    if (answer.Code != 0) zoLog::Error(this, Format("Error checking for update: {0}", answer.Name));
    co_return answer.Code == 0;
}

Task<bool> RODIzavivaAndroid::StartImmediateUpdate() {
    // The update is started only after a successful check.
    if (co_await CheckForUpdate()) {
        const StoreAnswer answer = co_await _store.StartImmediateUpdate();
        // An update that succeeds restarts the app, so an answer that arrives here is treated as a
        // failure, and the task's result is false on both paths.
        zoLog::Error(this, Format("Failed to update application: {0}", answer.Name));
    } else {
        zoLog::Error(this, "Check for update returned null. Skipping");
    }
    co_return false;
}

void RODIzavivaRuStore::InitializeInternal() {
    // Init calls this override inside its try block. If the base version throws, the line below is
    // not written and Init logs the error.
    RODIzavivaAndroid::InitializeInternal();
    zoLog::Info(this, "RODIzavivaRuStore Initialized.");
}

Task<> RODIzavivaRuStore::Review() {
    StoreAnswer answer = co_await _store.RequestReview();
    // A failed request ends the flow before the launch, with the store's name and description of
    // the error in the log.
    if (answer.Code != 0)
        co_return zoLog::Error(
            this, Format("Error requesting RuStore review flow: {0} - {1}", answer.Name, answer.Description));
    answer = co_await _store.LaunchReview();
    if (answer.Code != 0)
        co_return zoLog::Error(
            this, Format("Error launching RuStore review flow: {0} - {1}", answer.Name, answer.Description));
    zoLog::Info(this, "RuStore review flow completed successfully.");
}

} // namespace orvanta
