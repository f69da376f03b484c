#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class CounterSpriteAnimation : public Component { // runs the curves of the elements below it together
public:
    using Completed = Callback<void(CounterSpriteAnimation&, bool)>; // whether it came to its own end
    void StartAnimation(Completed completedCallback = {}, std::optional<float> animationStartTime = {});
    void StopAnimation();
    bool Running() const;
};

} // namespace orvanta
