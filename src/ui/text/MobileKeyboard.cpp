/*
 * Gives its callers one keyboard, whichever the device uses. For nearly every call
 * useEngineKeyboard chooses the side: the plug-in, reached by method names over the native bridge,
 * or the engine's keyboard object. Open makes that object and a static keeps it. Until then the
 * engine's side has an empty text, is neither done, cancelled nor active, and ignores what is set.
 */
#include "ui/text/MobileKeyboard.h"

#include "core/settings/PlatformHelper.h"
#include "core/settings/StartSettings.h"
#include "engine/base/Error.h"
#include "engine/outside/NativeBridge.h"
#include "render/quality/DeviceFeatures.h"

namespace orvanta {

Value AndroidKeyboard::Call(std::string_view method, std::initializer_list<Value> arguments) {
    if (bridge == nullptr) {
        // Callers have to expect this error from each request here except IsCanceled and
        // GetCurrentIME, which catch it.
        throw InvalidOperationError("this device has no keyboard plug-in");
    }
    return bridge->Class(StartSettings::Text("android_keyboard_class"))
        ->Call(method, {arguments.begin(), arguments.size()});
}

void AndroidKeyboard::Open(std::string_view text) {
    Call("open", {text});
}

void AndroidKeyboard::Close() {
    Call("close");
}

bool AndroidKeyboard::IsDone() {
    return Call("isDone").ToBool();
}

bool AndroidKeyboard::IsCanceled() {
    try {
        return Call("isCanceled").ToBool();
    } catch (...) {
        // With false, a caller who waits for the end of the input could wait for ever on a
        // keyboard that no longer answers.
        return true;
    }
}

bool AndroidKeyboard::IsVisible() {
    return Call("isVisible").ToBool();
}

bool AndroidKeyboard::IsTextSet() {
    return Call("textSet").ToBool();
}

std::string AndroidKeyboard::Text() {
    return Call("getText").ToText();
}

void AndroidKeyboard::SetText(std::string_view text) {
    Call("setText", {text});
}

void AndroidKeyboard::SetActive(bool value) {
    if (value) {
        // Switching on is a new Open with an empty text; whoever wants the former words back sets
        // them afterwards.
        Open("");
    } else {
        Close();
    }
}

std::string AndroidKeyboard::GetCurrentIME() {
    try {
        return Call("getCurrentIME").ToText();
    } catch (...) {
        return {};
    }
}

bool MobileKeyboard::useEngineKeyboard() {
    // Outside Android this is true whatever the device feature says; on Android the feature
    // decides.
    return !PlatformHelper::IsAnyAndroid() || DeviceFeatures::EngineKeyboard;
}

void MobileKeyboard::Open(std::string_view text) {
    if (DeviceFeatures::EngineKeyboard) {
        OpenFallback(text);
    } else if (PlatformHelper::IsAnyAndroid()) {
        AndroidKeyboard::Open(text);
    } else {
        // The setting is static and outlasts a keyboard, so both ways of opening set it first:
        // hidden here, shown in OpenFallback.
        TouchKeyboard::SetHideInput(true);
        _engineKeyboard = TouchKeyboard::Open(text);
    }
}

void MobileKeyboard::OpenFallback(std::string_view text) {
    TouchKeyboard::SetHideInput(false);
    _engineKeyboard = TouchKeyboard::Open(text);
}

bool MobileKeyboard::Exists() {
    // The plug-in has no object to hold, so it counts as existing even before Open.
    return !useEngineKeyboard() || _engineKeyboard;
}

std::string MobileKeyboard::Text() {
    if (!useEngineKeyboard()) {
        return AndroidKeyboard::Text();
    }
    return _engineKeyboard ? _engineKeyboard->GetText() : "";
}

void MobileKeyboard::SetText(std::string_view text) {
    if (!useEngineKeyboard()) {
        // The plug-in is written to only when its text differs, at the price of one more call to
        // read it.
        if (AndroidKeyboard::Text() != text) {
            AndroidKeyboard::SetText(text);
        }
    } else if (_engineKeyboard) {
        _engineKeyboard->SetText(text);
    }
}

bool MobileKeyboard::Done() {
    return useEngineKeyboard() ? _engineKeyboard && _engineKeyboard->Done() : AndroidKeyboard::IsDone();
}

bool MobileKeyboard::Canceled() {
    return useEngineKeyboard() ? _engineKeyboard && _engineKeyboard->WasCanceled() : AndroidKeyboard::IsCanceled();
}

bool MobileKeyboard::Visible() {
    return useEngineKeyboard() ? TouchKeyboard::Visible() : AndroidKeyboard::IsVisible();
}

bool MobileKeyboard::Active() {
    return useEngineKeyboard() ? _engineKeyboard && _engineKeyboard->Active() : AndroidKeyboard::Active();
}

void MobileKeyboard::SetActive(bool value) {
    if (!useEngineKeyboard()) {
        AndroidKeyboard::SetActive(value);
    } else if (_engineKeyboard) {
        _engineKeyboard->SetActive(value);
    }
}

bool MobileKeyboard::IsTextSet() {
    // Only the plug-in is asked; with the engine's keyboard the text counts as set at once.
    return useEngineKeyboard() || AndroidKeyboard::IsTextSet();
}

} // namespace orvanta
