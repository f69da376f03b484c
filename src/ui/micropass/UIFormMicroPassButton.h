#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormMicroPassButton : public UIForm {}; // It opens the micro passes.

} // namespace orvanta
