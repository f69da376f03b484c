#pragma once

#include "engine/base/Callback.h"

namespace orvanta {

struct AnimationData : RefCounted { // This asks a view for its claim animation.
    Callback<void()> OnComplete;
};

class IAnimationViewModel {
public:
    virtual ~IAnimationViewModel() = default;
    virtual void StartAnimation(Ref<AnimationData> data) = 0;
};

} // namespace orvanta
