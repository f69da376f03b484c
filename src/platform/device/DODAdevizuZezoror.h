/*
 * Gives the game one class for the services of the platform. Common requests go straight to
 * _instance, while those of a single platform first check its actual type. Both references are
 * borrowed, so their objects have to outlive this one.
 */
#pragma once

#include "platform/device/RODIzaviva.h"

namespace orvanta {

class SignalBus;

class DODAdevizuZezoror { // what the game asks of the platform, whichever it is
public:
    DODAdevizuZezoror(RODIzaviva& instance, SignalBus& signalBus);
    ~DODAdevizuZezoror();

    void DebugMode(bool debugMode) { _instance.DebugMode(debugMode); }
    std::string GetOdin() const { return _instance.GetOdin(); }
    std::string AndroidAdvertisingId() const { return _instance.AndroidAdvertisingId(); }
    std::string SystemLanguage() const { return _instance.SystemLanguage(); }
    void ComposeEmail(std::string_view to, std::string_view subject, std::string_view body, std::string_view attachment,
                      std::string_view activityTitle) { // in the phone's mail program
        _instance.ComposeEmail(to, subject, body, attachment, activityTitle);
    }
    void OpenReview() { _instance.OpenReview(); }

    // Elsewhere these do nothing.
    void StartImmediateUpdateAndroid();
    void ReloadPageWebGl();
    void StopAudioClipWebGl(int32_t id);

private:
    // Handles a static event from the constructor to the destructor, so it can run while the
    // constructor is still in Init.
    void RODIzavivaWebGLOnOnBeforeUnloadEvent();

    RODIzaviva& _instance;
    SignalBus& _signalBus;
};

} // namespace orvanta
