#pragma once

#include "engine/base/Maths.h"
#include "engine/ui/input/Input.h"

namespace orvanta {

class InputFeed { // the window's events end here; tests call it the same way
public:
    static void TouchDown(int32_t finger, Vector2 pixels, float pressure = 1);
    static void TouchMove(int32_t finger, Vector2 pixels, float pressure = 1);
    static void TouchUp(int32_t finger, Vector2 pixels);
    static void MouseMove(Vector2 pixels);
    static void MouseButton(int32_t button, bool down);
    static void LoseMouse(); // its buttons go up, and what they hold is not clicked
    static void Wheel(Vector2 notches);
    static void Key(KeyCode key, bool down);
    static void Text(std::string_view typed);

    static void Clear(); // tests: no finger, key or button is down, nothing is on its way
};

} // namespace orvanta
