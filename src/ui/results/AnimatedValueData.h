#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

class UIAnimatedValueItem;

struct AnimatedValueData { // A UIAnimatedValueItem counts up to this bonus.
    bool InPercentage = false;
    std::optional<int32_t> FromValue; // none: what was shown last
    int32_t Value = 0;
    Callback<void(UIAnimatedValueItem&)> OnCompletedCallback;
    float Delay = 0;
    bool Instantly = false, ShouldDivideBy100 = false;
    float DefaultDuration = 0.5f;
    float FinalBuffValue = 0; // the value together with its bonus
};

} // namespace orvanta
