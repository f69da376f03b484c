#pragma once

#include "engine/scene/Fwd.h"

namespace orvanta {

class SceneObject;
class ZO_Btn;

class SheetButtons { // It lifts the button of a form's open sheet, and shows that sheet alone.
public:
    struct Sheet {
        ZO_Btn& Button;
        SceneObject& Content;
        bool IsOpen;
    };
    void Lay(std::initializer_list<Sheet> sheets, int32_t lift);
    void Lift(ZO_Btn& button, bool isOpen, int32_t lift); // The open one cannot be pressed.

private:
    std::optional<float> _initialY, _initialHeight;
};

} // namespace orvanta
