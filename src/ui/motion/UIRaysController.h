#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class UIRaysController : public Component { // light behind a reward
public:
    void ShowHideRays(bool show);
};

} // namespace orvanta
