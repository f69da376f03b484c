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
    // Takes a UTF-16 index, and counts y downwards.
    Vector2 CursorPosition(const Rect& rect, std::string_view text, int32_t index) const;
};

struct IGuiPass {
    virtual void OnGui() = 0;
}; // A component that has this interface gets its pass.

// Takes rectangles in pixels from the top left, with y down.
class Gui {
public:
    // Gives true once a click.
    static bool Button(const Rect& rect, std::string_view text, const GuiStyle& style = {});
    static void Label(const Rect& rect, std::string_view text, const GuiStyle& style = {});
    static void Box(const Rect& rect, std::string_view text, const GuiStyle& style = {});

    // For this folder.
    // Tells whether the point lies inside a rectangle drawn last frame.
    static bool TakesPress(Vector2 pixels);
    static void StepInput();
    static void Draw(DrawList& into);
};

} // namespace orvanta
