#pragma once

#include "engine/base/Value.h"
#include "engine/ui/input/TouchKeyboard.h"

namespace orvanta {

class NativeBridge;

// The system's own keyboard on Android phones, reached through its plug-in.
class AndroidKeyboard {
public:
    static inline NativeBridge* bridge = nullptr; // none on other devices: then every call is an error
    static void Open(std::string_view text);
    static void Close();
    static bool IsDone();
    static bool IsCanceled(); // true when it can't be asked
    static bool IsVisible();
    static bool IsTextSet();
    static std::string Text();
    static void SetText(std::string_view text);
    static bool Active() { return IsVisible(); }
    static void SetActive(bool value);
    static std::string GetCurrentIME(); // "" when it can't be asked

private:
    static Value Call(std::string_view method, std::initializer_list<Value> arguments = {});
};

// One face for both keyboards: the engine's and the one above.
class MobileKeyboard {
public:
    static void Open(std::string_view text);
    static void OpenFallback(std::string_view text); // the engine's, with its own input line
    static bool Exists();
    static std::string Text();
    static void SetText(std::string_view text);
    static bool Done();
    static bool Canceled();
    static bool Visible();
    static bool Active();
    static void SetActive(bool value);
    static bool IsTextSet();
    static bool useEngineKeyboard();

private:
    static inline Ref<TouchKeyboard> _engineKeyboard;
};

} // namespace orvanta
