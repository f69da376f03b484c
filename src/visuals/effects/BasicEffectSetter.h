#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BasicEffectSetter : public Component { // keeps a pooled effect on a part of a model
public:
    bool UnscaledDeltaTime = false, ParentLayer = false;

    void OnReturnToPool();
};

} // namespace orvanta
