#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormTutorial : public UIForm { // It shows the tutorial's messages.
public:
    void DequeueParamsAndApply(); // It shows the next message, or raises its close event.
};

} // namespace orvanta
