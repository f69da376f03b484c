#pragma once

#include "visuals/controllers/EffectsControllerBase.h"
#include "visuals/projectiles/RotateTransformToTargetHelper.h"

namespace orvanta {

class AttackTurner { // It keeps a part of a unit turned to the target for as long as the unit attacks.
public:
    void Setup(EffectsControllerBase& view, const Handle<Transform>& part, float toTargetTime, float backTime,
               const AnimationCurve& toTarget = {});
    void OnStateChanged(const EffectsControllerBase& view);
    void Dispose(); // The part goes back to rest.

private:
    Handle<Transform> _part;
    std::optional<RotateTransformToTargetHelper> _rotateToTargetBodyHelper;
    bool _isAttackNow = false;
};

} // namespace orvanta
