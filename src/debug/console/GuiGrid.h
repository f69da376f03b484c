#pragma once

#include "engine/scene/Screen.h"

namespace orvanta {

// The places of a debug overlay: four columns in the middle of the screen, rows from its upper part down.
class GuiGrid {
public:
    explicit GuiGrid(int32_t columnsOnScreen) : _width(Screen::Width() / columnsOnScreen) {}

    Rect Cell(int32_t column, int32_t row, int32_t columns = 1, int32_t rows = 1) const { // the first is 1, 1
        const int32_t left = Screen::Width() / 2 - (4 * _width + 3 * Padding) / 2;
        return {float(left + column * (_width + Padding)), float(Screen::Height() / 10 + row * _height),
                float(columns * _width), float(rows * _height)};
    }

private:
    static constexpr int32_t Padding = 10;
    int32_t _width, _height = Screen::Height() / 20;
};

} // namespace orvanta
