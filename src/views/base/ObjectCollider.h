#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "visuals/camera/ISelectableSceneObject.h"

namespace orvanta {

class ObjectCollider : public Component, public ISelectableSceneObject { // It passes a tap on to whoever listens.
public:
    Event<> OnTouch;
    bool OnHit() override;
};

} // namespace orvanta
