#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/input/Input.h"

namespace orvanta {

// The window's events end here, and tests call it the same way.
class InputFeed {
public:
    static void TouchDown(int32_t finger, Vector2 pixels, float pressure = 1);
    static void TouchMove(int32_t finger, Vector2 pixels, float pressure = 1);
    static void TouchUp(int32_t finger, Vector2 pixels);
    static void MouseMove(Vector2 pixels);
    static void MouseButton(int32_t button, bool down);
    static void Wheel(Vector2 notches);
    static void Key(KeyCode key, bool down);
    static void Text(std::string_view typed);

    // Serves tests. No finger, key or button is down afterwards, and nothing is on its way.
    static void Clear();
};

} // namespace orvanta
