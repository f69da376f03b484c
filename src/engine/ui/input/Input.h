#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class Texture;

enum class TouchPhase : int32_t { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Canceled = 4 };

struct Touch {
    // Stays the same for the whole contact.
    int32_t FingerId = 0;
    TouchPhase Phase = TouchPhase::Began;
    // Counts pixels.
    Vector2 Position;
    float Pressure = 1;
    float MaxPressure = 1;
};

// clang-format off
enum class KeyCode : int32_t {
    // These keys serve typing alone.
    None, Escape, Enter, Space, LeftShift, LeftAlt, RightAlt, Up, Down, Left, Right, LeftBracket, RightBracket,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, F1, F2, F3, F4, F5, F6,
    Backspace, Delete, Home, End, Control
};
// clang-format on

class Input {
public:
    static std::span<const Touch> Touches();
    static bool TouchPressureSupported();
    // Counts pixels, and may lie outside the window.
    static Vector2 MousePosition();
    // Tells whether it is held, with 0 for left, 1 for right and 2 for middle.
    static bool MouseButton(int32_t button);
    // Knows "Horizontal", "Vertical" and "Mouse ScrollWheel".
    static float AxisValue(std::string_view name);
    static bool Key(KeyCode key);
    static bool KeyDown(KeyCode key);
    static bool AnyKey();
    static bool AnyKeyDown();
    static void ResetAxes();
    static bool MouseAsTouches();
    static void SetMouseAsTouches(bool value);
    // None stands for the system's cursor.
    static void SetCursor(const Handle<Texture>& picture, Vector2 hotSpot);

    // For this folder.
    static void Step();
    static Vector2 WheelNotches();
    static bool MouseButtonDown(int32_t button);
    static bool MouseButtonUp(int32_t button);
    // The finger belongs to a pinch or pair of fingers that the mouse makes, which is no press.
    static bool IsMadeUp(int32_t fingerId);
    // Is a key, also a repeated one, or typed text.
    struct Keystroke {
        KeyCode Key = KeyCode::None;
        bool Control = false, Shift = false;
        std::string Text;
    };
    // Gives those of this frame, in their order.
    static std::span<const Keystroke> Typing();
};

} // namespace orvanta
