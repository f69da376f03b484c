#pragma once

#include "engine/base/Log.h"
#include "engine/base/Value.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class NativeBridge;
class SignalBus;
class StoreServices;
class ZoIdWebGLLib;

// What only the platform can give: its ids for the device, its review prompt. On a phone the ids come from there; a
// desktop has none.
class DODAdevizuZezoror {
public:
    DODAdevizuZezoror(StoreServices& store, NativeBridge& bridge, LoggerOf<DODAdevizuZezoror>& logger)
        : _store(store)
        , _bridge(bridge)
        , _logger(logger) {}

    void PlatformSpecificInitialize(ZoIdWebGLLib& webGLLib, SignalBus& signalBus); // on the web: its page serves
    void DebugMode(bool debugMode);                                                // of the maker's own plug-in
    void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body, std::string_view attachment,
                      std::string_view activityTitle); // in the phone's mail program
    void OpenReview();
    void StartImmediateUpdateAndroid();                            // by the store, over the game
    void ReloadPageWebGl();                                        // this and the next ones: on the web build alone
    void PlayAudioClipWebGl(int32_t id, std::string_view address); // The page plays it.
    void StopAudioClipWebGl(int32_t id);
    std::string GetOdin() const; // the device's id; "" where there is none
    std::string AndroidAdvertisingId() const;

private:
    void CallPlugin(std::string_view method, std::initializer_list<Value> arguments);
    Task<> Review();
    Task<> ReviewOnPortal();
    Task<> StartImmediateUpdate();
    void OpenMarketPage();

    StoreServices& _store;
    NativeBridge& _bridge;
    LoggerOf<DODAdevizuZezoror>& _logger;
    ZoIdWebGLLib* _webGLLib = nullptr;
    Task<> _review;               // the last one
    std::optional<Value> _plugin; // the maker's own, once it was started; an empty value when it gave none
};

} // namespace orvanta
