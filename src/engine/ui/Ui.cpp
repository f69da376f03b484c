#include "engine/ui/Ui.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Gui.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/input/EventSystem.h"
#include "engine/ui/input/Input.h"
#include "engine/ui/text/TextEffect.h"

namespace orvanta {

void Ui::StepInput() {
    Input::Step();
    Gui::StepInput();
    // The screen may have another size than when the picture was drawn that is touched now.
    Canvas::FillViews();
    if (EventSystem* events = EventSystem::Current()) events->Step();
    if (EventSystem::Current()) InputField::StepTyping();
}

void Ui::StepScrolls() {
    ScrollRect::StepAll();
}

void Ui::LayOut() {
    Graphic::StepFades();
    TextEffect::StepAll();
    Graphic::StepAwaited();
    Canvas::LayOutAll();
}

} // namespace orvanta
