#pragma once

#include "engine/base/Maths.h"
#include "visuals/camera/CameraMode.h"

namespace orvanta {

// What map objects and render managers ask of a view controller, whatever its class.

class IDestruction { // shows how badly a building is damaged
public:
    virtual ~IDestruction() = default;
    virtual void ShowDamageEffects(float health, float maxHealth) = 0;
    virtual void ClearDamageEffects() = 0;
};

class IDeployEffectUser { // shows the landing of its unit
public:
    virtual ~IDeployEffectUser() = default;
    virtual void MakeDeployVFX(const Vector3& deployPosition) = 0;
};

class IBoostableVC { // shows a boost by itself
public:
    virtual ~IBoostableVC() = default;
    virtual void SetBoostState(bool boosted) = 0;
};

class IFillableResourceBuildingVC {
public:
    virtual ~IFillableResourceBuildingVC() = default;
    virtual void SetFillValue(float value) = 0; // 0 to 1
};

class ICameraModeChangedListener {
public:
    virtual ~ICameraModeChangedListener() = default;
    virtual void OnGameCameraSwitchCamera(CameraMode mode) = 0;
};

class IVisualMethodsForHeroplaceWithHero { // a hero's view that follows the platform on which it stands
public:
    virtual ~IVisualMethodsForHeroplaceWithHero() = default;
    virtual void Heroplace_OnFreezeStateChange(bool isFreeze) = 0;
    virtual void Heroplace_OnAnimationChange() = 0;
    virtual void Heroplace_OnAttackStateChange(bool isAttack) = 0;
    virtual void Heroplace_OnDestroy() = 0;
    virtual void Heroplace_OnTargetChange() = 0;
};

} // namespace orvanta
