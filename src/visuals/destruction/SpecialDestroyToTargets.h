#pragma once

#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "visuals/animation/AnimationControllerSpiral.h"
#include "visuals/animation/AnimationControllerValue.h"

namespace orvanta {

class SpecialDestroyToTargets : public Component { // on a bomb: pulls in what its blast destroyed, and whirls it up
public:
    ~SpecialDestroyToTargets() override;
    void OnEnable() override { Init(); }
    void OnFrame() override { UpdateDestroy(); }
    void OnDisable() override;

    int32_t DestroyTimeInMS = 1000;
    // How long the nearest and the farthest are pulled in
    float Min_MagnetTimeInSec = 0.2f, Max_MagnetTimeInSec = 0.5f;
    float LocalRotateUnit = 0; // degrees over one whirl
    // The base spiral moves the middle of the whirl, the local one what is whirled.
    AnimationCurve BaseSpiral_CurveRadius;
    float BaseSpiral_NumberTurns = 1, BaseSpiral_Radius = 2;
    AnimationCurve LocalSpiral_CurveRadius, LocalSpiral_CurveTurns, LocalSpiral_CurveDistance;
    float LocalSpiral_NumberTurns = 1, LocalSpiral_Radius = 2, LocalSpiral_Height = 20;

    void Init();
    void ApplyDestroyEffectToObjects(const std::vector<Handle<SceneObject>>& objects);
    void UpdateDestroy();

private:
    struct UnitDestroy {
        Handle<SceneObject> unitDestroy;
        AnimationControllerValue animationValue;
        bool whirling = false; // else it is being pulled in
        Vector3 savePos;
    };

    float DestroyTimeInSec() const { return float(DestroyTimeInMS) / 1000; }
    void Move(UnitDestroy& unit, const Vector3& middle) const;

    AnimationControllerValue m_AnimationValue1;
    AnimationControllerSpiralUniform m_BaseSpiralAnimationController, m_LocalSpiralAnimationController;
    std::vector<UnitDestroy> m_DestroyStructList;

    BOOST_DESCRIBE_CLASS(SpecialDestroyToTargets, (Component),
                         (DestroyTimeInMS, Min_MagnetTimeInSec, Max_MagnetTimeInSec, LocalRotateUnit,
                          BaseSpiral_CurveRadius, BaseSpiral_NumberTurns, BaseSpiral_Radius, LocalSpiral_CurveRadius,
                          LocalSpiral_CurveTurns, LocalSpiral_CurveDistance, LocalSpiral_NumberTurns,
                          LocalSpiral_Radius, LocalSpiral_Height),
                         (), ())
};

} // namespace orvanta
