#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormCutScene : public UIForm { // It shows the borders of a cut scene.
public:
    UIAction<> AnimationCompleted;
    void SetCutScene(float delay);
};

} // namespace orvanta
