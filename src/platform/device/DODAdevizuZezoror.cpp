/*
 * Passes the game's requests to the platform object it was given, and turns the web page's unload
 * event into a signal on the bus. What only one platform can do is reached by a dynamic_cast to
 * its class.
 */
#include "platform/device/DODAdevizuZezoror.h"

#include "app/signals/AppSignals.h"
#include "core/log/zoLog.h"
#include "engine/base/SignalBus.h"
#include "platform/device/RODIzavivaAndroid.h"
#include "platform/device/RODIzavivaWebGL.h"

namespace orvanta {

DODAdevizuZezoror::DODAdevizuZezoror(RODIzaviva& instance, SignalBus& signalBus)
    : _instance(instance)
    , _signalBus(signalBus) {
    // Added before Init, so an unload during Init is passed on too. The event is static and
    // outlives this object, hence the removal in the destructor.
    RODIzavivaWebGL::OnBeforeUnloadEvent.Add(this, &DODAdevizuZezoror::RODIzavivaWebGLOnOnBeforeUnloadEvent);
    _instance.Init();
}

DODAdevizuZezoror::~DODAdevizuZezoror() {
    RODIzavivaWebGL::OnBeforeUnloadEvent.Remove(this, &DODAdevizuZezoror::RODIzavivaWebGLOnOnBeforeUnloadEvent);
}

void DODAdevizuZezoror::RODIzavivaWebGLOnOnBeforeUnloadEvent() {
    _signalBus.Fire(OnBeforeUnloadSignal{});
}

void DODAdevizuZezoror::StartImmediateUpdateAndroid() {
    auto* android = dynamic_cast<RODIzavivaAndroid*>(&_instance);
    if (!android) return;
    zoLog::Debug(this, "Open store for update from popup");
    // The update is started and not waited for, so the caller learns nothing of its outcome.
    android->StartImmediateUpdate().Forget();
}

void DODAdevizuZezoror::ReloadPageWebGl() {
    if (auto* web = dynamic_cast<RODIzavivaWebGL*>(&_instance)) web->ReloadPage();
}

void DODAdevizuZezoror::StopAudioClipWebGl(int32_t id) {
    if (auto* web = dynamic_cast<RODIzavivaWebGL*>(&_instance)) web->StopAudioClip(id);
}

} // namespace orvanta
