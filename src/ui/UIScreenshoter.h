#pragma once

#include "engine/base/Event.h"

namespace orvanta {

class UIScreenshoter {
public:
    inline static bool _allowBlur = true;           // behind dialogs
    inline static Event<bool> OnSceneCameraRotated; // whether the scene's camera is active
};

} // namespace orvanta
