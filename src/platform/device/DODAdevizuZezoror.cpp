#include "platform/device/DODAdevizuZezoror.h"

#include "app/signals/AppSignals.h"
#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Error.h"
#include "engine/base/SignalBus.h"
#include "engine/outside/DeviceServices.h"
#include "engine/outside/HostPage.h"
#include "engine/outside/NativeBridge.h"
#include "engine/scene/Application.h"
#include "platform/account/ZoIdWebGLLib.h"

namespace orvanta {

static Value CallOf(const Value& object, std::string_view method, std::initializer_list<Value> arguments = {}) {
    auto* native = object.AsObject<NativeObject>();
    if (!native) throw InvalidOperationError("There is nothing to call " + std::string(method) + " of");
    return native->Call(method, std::span(arguments.begin(), arguments.size()));
}

void DODAdevizuZezoror::PlatformSpecificInitialize(ZoIdWebGLLib& webGLLib, SignalBus& signalBus) {
    _webGLLib = &webGLLib;
    if (!PlatformHelper::hostPage) return;
    PlatformHelper::hostPage->Listen("beforeunload",
                                     [&signalBus](std::string_view) { signalBus.Fire(OnBeforeUnloadSignal{}); });
}

static void TellPage(std::string_view function, std::initializer_list<Value> arguments = {}) {
    if (PlatformHelper::hostPage)
        PlatformHelper::hostPage->Tell(function, std::span(arguments.begin(), arguments.size()));
}

void DODAdevizuZezoror::ReloadPageWebGl() {
    TellPage("location.reload");
}

void DODAdevizuZezoror::PlayAudioClipWebGl(int32_t id, std::string_view address) {
    TellPage("PlayAudioClip", {id, address});
}

void DODAdevizuZezoror::StopAudioClipWebGl(int32_t id) {
    TellPage("StopAudioClip", {id});
}

void DODAdevizuZezoror::CallPlugin(std::string_view method, std::initializer_list<Value> arguments) {
    const std::string name = StartSettings::Text("platform_plugin_class");
    if (Application::Player() != PlayerKind::Android || name.empty()) return;
    if (!_plugin) {
        const Ref<NativeObject> plugin = _bridge.Class(name);
        const Value activity = _bridge.CurrentActivity();
        plugin->Call("init", std::span(&activity, 1));
        _plugin = plugin->Call("getInstance", {});
    }
    if (_plugin->AsObject<NativeObject>()) CallOf(*_plugin, method, arguments);
}

void DODAdevizuZezoror::DebugMode(bool debugMode) {
    CallPlugin("setDebugMode", {debugMode});
}

void DODAdevizuZezoror::ComposeEmail(std::string_view to, std::string_view subject, std::string_view body,
                                     std::string_view attachment, std::string_view activityTitle) {
    CallPlugin("composeEmail", {to, subject, body, attachment, activityTitle});
}

std::string DODAdevizuZezoror::GetOdin() const {
    if (Application::Player() != PlayerKind::Android) return {};
    const Value activity = _bridge.CurrentActivity();
    return _bridge.Class("org.odinmobile.android.ODIN")->Call("getODIN1", std::span(&activity, 1)).ToText();
}

std::string DODAdevizuZezoror::AndroidAdvertisingId() const {
    if (Application::Player() != PlayerKind::Android) return {};
    try {
        const Value activity = _bridge.CurrentActivity();
        const Value info = _bridge.Class("com.google.android.gms.ads.identifier.AdvertisingIdClient")
                               ->Call("getAdvertisingIdInfo", std::span(&activity, 1));
        if (!CallOf(info, "isLimitAdTrackingEnabled").ToBool()) return CallOf(info, "getId").ToText();
        _logger.Write(LogLevel::Warning, "Ad tracking is limited. Can't get Android Advertising ID");
    } catch (...) {
        _logger.Write(LogLevel::Error, "Failed to get Android Advertising ID", std::current_exception());
    }
    return {};
}

void DODAdevizuZezoror::OpenReview() {
    if (_review.IsPending()) return;
    _review = _webGLLib ? ReviewOnPortal() : Review();
}

Task<> DODAdevizuZezoror::ReviewOnPortal() {
    try {
        const bool allowed = (co_await _webGLLib->CanReview()).CanReview.Value;
        _logger.Write(LogLevel::Information, nullptr, "CanReview returned {0}", allowed);
        if (!allowed) co_return;
        const bool shown = (co_await _webGLLib->RequestReview()).Shown;
        _logger.Write(LogLevel::Information, nullptr, "RequestReview returned Shown={0}", shown);
    } catch (const Error& error) {
        _logger.Write(LogLevel::Error, "OpenReview error: " + error.Message());
    }
}

Task<> DODAdevizuZezoror::Review() {
    StoreAnswer answer = co_await _store.RequestReview();
    if (answer.Code == 0) answer = co_await _store.LaunchReview();
    if (answer.Code == 0) co_return;
    _logger.Write(LogLevel::Error, nullptr, "The store shows no review prompt: {0} - {1}", answer.Name,
                  answer.Description);
    if (Application::Player() == PlayerKind::Android && !PlatformHelper::IsRuStore()) OpenMarketPage();
}

void DODAdevizuZezoror::StartImmediateUpdateAndroid() {
    if (Application::Player() != PlayerKind::Android) return;
    _logger.Write(LogLevel::Debug, "Open store for update from popup");
    StartImmediateUpdate().Forget();
}

Task<> DODAdevizuZezoror::StartImmediateUpdate() {
    StoreAnswer answer = co_await _store.CheckForUpdate();
    if (answer.Code != 0) {
        _logger.Write(LogLevel::Error, nullptr, "Error checking for update: {0}", answer.Name);
        co_return _logger.Write(LogLevel::Error, "Check for update returned null. Skipping");
    }
    answer = co_await _store.StartImmediateUpdate(); // when all goes well, the game is not here to see its end
    _logger.Write(LogLevel::Error, nullptr, "Failed to update application: {0}", answer.Name);
}

void DODAdevizuZezoror::OpenMarketPage() {
    const std::string address = "market://details?id=" + Application::Identifier();
    _logger.Write(LogLevel::Information, "Link open - " + address);
    Application::OpenAddress(address);
}

} // namespace orvanta
