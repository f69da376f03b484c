#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Texture;

enum class TouchPhase : int32_t { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

struct Touch {
    int32_t FingerId = 0; // the same for the whole contact
    TouchPhase Phase = TouchPhase::Began;
    Vector2 Position; // pixels
    float Pressure = 1;
    float MaxPressure = 1;
};

// clang-format off
enum class KeyCode : int32_t {
    None, Escape, Enter, Space, LeftShift, LeftAlt, RightAlt, Up, Down, Left, Right, LeftBracket, RightBracket,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, F1, F2, F3, F4, F5, F6,
    Backspace, Delete, Home, End, Control // typing alone
};
// clang-format on

class Input {
public:
    static std::span<const Touch> Touches();
    static bool TouchPressureSupported();
    static Vector2 MousePosition();                // pixels; may lie outside the window
    static bool MouseButton(int32_t button);       // held: 0 left, 1 right, 2 middle
    static bool PressedByMouse();                  // the latest press; else a finger did it
    static float AxisValue(std::string_view name); // "Horizontal", "Vertical", "Mouse ScrollWheel"
    static bool Key(KeyCode key);                  // held
    static bool KeyDown(KeyCode key);              // went down in this frame
    static bool AnyKey();                          // any key or mouse button held
    static bool AnyKeyDown();
    static void ResetAxes();
    static bool MouseAsTouches();
    static void SetMouseAsTouches(bool value);
    static void SetCursor(const Handle<Texture>& picture, Vector2 hotSpot); // none = the system's

    // For this folder.
    static void Step(); // the devices as they stand in this frame
    static Vector2 WheelNotches();
    static bool MouseButtonDown(int32_t button);
    static bool MouseButtonUp(int32_t button);
    static bool IsMadeUp(int32_t fingerId); // of a pinch or a pair of fingers that the mouse makes: no press
    struct Keystroke {                      // a key, also a repeated one, or typed text
        KeyCode Key = KeyCode::None;
        bool Control = false, Shift = false;
        std::string Text;
    };
    static std::span<const Keystroke> Typing(); // of this frame, in their order
    static void UseUp(KeyCode key);             // nobody else hears that it went down in this frame
};

} // namespace orvanta
