#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class AnimationScaleUp : public Component { // An element grows, rises and fades.
public:
    void StartAnimation(Callback<void()> onComplete);
};

} // namespace orvanta
