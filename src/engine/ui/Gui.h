#pragma once

#include "engine/base/Maths.h"
#include "engine/base/Ref.h"

namespace orvanta {

class DrawList;
class Texture;

struct GuiStyle {
    int32_t FontSize = 14;
    Color TextColor{1, 1, 1, 1};
    bool Centered = false;
    bool WordWrap = false;
    Handle<Texture> Background;
    Vector2 CursorPosition(const Rect& rect, std::string_view text, int32_t index) const; // UTF-16 index, y down
};

struct IGuiPass { // a component that has it gets its pass
    virtual void OnGui() = 0;
};

class Gui { // rectangles in pixels, origin top left, y down
public:
    static bool Button(const Rect& rect, std::string_view text, const GuiStyle& style = {}); // true once a click
    static void Label(const Rect& rect, std::string_view text, const GuiStyle& style = {});
    static void Box(const Rect& rect, std::string_view text, const GuiStyle& style = {});

    // For this folder.
    static bool TakesPress(Vector2 pixels); // inside a rectangle drawn last frame
    static void StepInput();
    static void Draw(DrawList& into);
};

} // namespace orvanta
