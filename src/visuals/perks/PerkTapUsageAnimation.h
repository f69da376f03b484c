#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Renderer;
class UIBadgeWidget;

// Marks the place where a perk or a squad comes down. The middle of its curves repeats for as long as the perk lasts.
class PerkTapUsageAnimation : public Component {
public:
    ~PerkTapUsageAnimation() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    float EffectBaseTime = 0, LoopStartTime = 0, LoopEndTime = 0; // seconds; the curves run over the first
    int32_t LoopCount = 3;
    Color MainColor;
    std::vector<Handle<Renderer>> PlaneObjects;
    Handle<Renderer> RayPointObj, RayLightObj, OuterRingObj, InearRingObj, IconObj;
    Handle<Transform> IconGroupObj;
    AnimationCurve LightPlaneScaleCurve, GroundPlanePosOffsetCurve, GroundPlaneFadeCurve, AirFadeCurve, IconFadeCurve;
    float OuterRingRotationSpeed = 0, InearRingRotationSpeed = 0; // degrees a second
    bool UnscaledDeltaTime = false;

    void SetupBadgeWidget(UIBadgeWidget& widget, float periodSec);

private:
    void TryInitStartValues();
    void Turn(float step);
    void Show(float share);
    void ShowBadge(float alpha, float scale);

    bool m_isInited = false;
    int32_t m_currentloop = 0;
    float _elapsed = 0;
    std::vector<Vector3> m_startPlateOffsetsList;
    Handle<UIBadgeWidget> m_bageRootWidget;

    BOOST_DESCRIBE_CLASS(PerkTapUsageAnimation, (Component),
                         (EffectBaseTime, LoopStartTime, LoopEndTime, LoopCount, MainColor, PlaneObjects, RayPointObj,
                          RayLightObj, OuterRingObj, InearRingObj, IconObj, IconGroupObj, LightPlaneScaleCurve,
                          GroundPlanePosOffsetCurve, GroundPlaneFadeCurve, AirFadeCurve, IconFadeCurve,
                          OuterRingRotationSpeed, InearRingRotationSpeed, UnscaledDeltaTime),
                         (), ())
};

class PerkIconBlinkAndLookAt : public Component { // a perk's icon that faces the camera and pulses
public:
    ~PerkIconBlinkAndLookAt() override;
    void OnEnable() override;
    void OnFrame() override;

    Handle<Transform> m_groupTransform;
    Handle<Renderer> m_renderObj;
    AnimationCurve FadeCurve, SizeCurve; // over seconds
    bool UnscaledDeltaTime = false;

private:
    std::optional<Vector3> m_startRenderObjScale;
    float _elapsed = 0;

    BOOST_DESCRIBE_CLASS(PerkIconBlinkAndLookAt, (Component),
                         (m_groupTransform, m_renderObj, FadeCurve, SizeCurve, UnscaledDeltaTime), (), ())
};

} // namespace orvanta
