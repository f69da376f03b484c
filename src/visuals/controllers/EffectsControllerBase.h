#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class EffectsControllerBase : public Component { // all that is only to be seen of a map object: its model has one
public:
    void OnUIRender3DSetupComplete(); // the interface shows the model
};

class HeroViewControllerBase : public EffectsControllerBase {};

class EffectsControllerBaseHelper { // for controllers that may be none
public:
    static void AfterInstantiate(EffectsControllerBase* controller, RefCounted* in_parentLogicObject,
                                 std::optional<bool> isForUI = {});
    static void OnRelease(EffectsControllerBase* controller);
};

} // namespace orvanta
