/*
 * Declares plain data for the looks of particular weapons, buildings and boosts, with no logic
 * beyond destructors. Most types are assets that can be shared, while two are components because
 * their data belongs to a single scene object. The field defaults apply wherever an asset or
 * component sets nothing else. Each type lists its fields for Boost.Describe, so a field and its
 * entry in that list have to be changed together.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

// Settings of single weapons and buildings, each read by the view of that name. Times are seconds.

class ThorShotPropHolder : public DataAsset {
public:
    ~ThorShotPropHolder() override;

    // The inline and outline shapes have separate scales and speeds, so either can be tuned
    // without touching the other.
    float InlineShapeScale = 1, OutlineShapeScale = 1, InlineShapeMoveSpeed = 1, OutlineShapeMoveSpeed = 1;
    Vector2 TargetPatternDimension;
    AnimationCurve TargetMoveCurveY, RayScaleWhileFireCurve;
    // Both times default to 0, so an asset has to set them to get any delay or firing time.
    float StartFireDelay = 0, FireTimeLenght = 0;

    BOOST_DESCRIBE_CLASS(ThorShotPropHolder, (DataAsset),
                         (InlineShapeScale, OutlineShapeScale, InlineShapeMoveSpeed, OutlineShapeMoveSpeed,
                          TargetPatternDimension, TargetMoveCurveY, RayScaleWhileFireCurve, StartFireDelay,
                          FireTimeLenght),
                         (), ())
};

class TorusSpawnParticlePropHolder : public DataAsset { // ranges are least and most; curves run over a particle's life
public:
    ~TorusSpawnParticlePropHolder() override;

    int32_t NumberOfParticles = 64;
    // In each range the first number is the least and the second the most: thickness runs from
    // 0.25 to 0.5. Keep that order when changing them.
    Vector2 LifetimeRange{1, 2}, SizeParticleRandomRange{1, 2}, RadiusRandomRange{1, 2},
        ThicknessRandomRange{0.25f, 0.5f};
    // The 2D rotation range spans 360, a full turn in degrees, centred on 0.
    Vector2 RotateSpeedRandomRange{0, 1}, ParticleRotate2dRandomRange{-180, 180}, GravityRandomRange{0, 1};
    // Radius, thickness, rotation speed and gravity each have both a random range and a curve.
    // Lifetime, size and 2D rotation have a range alone.
    AnimationCurve RadiusAnimationCurve, ThicknessAnimationCurve, RotateSpeedAnimationCurve, GravityAnimationCurve;
    bool RotationParticleFromMovement = true, Debug = true;

    BOOST_DESCRIBE_CLASS(TorusSpawnParticlePropHolder, (DataAsset),
                         (NumberOfParticles, LifetimeRange, SizeParticleRandomRange, RadiusRandomRange,
                          ThicknessRandomRange, RotateSpeedRandomRange, ParticleRotate2dRandomRange, GravityRandomRange,
                          RadiusAnimationCurve, ThicknessAnimationCurve, RotateSpeedAnimationCurve,
                          GravityAnimationCurve, RotationParticleFromMovement, Debug),
                         (), ())
};

class LaserShotEffectScriptableObjectPropHolder : public DataAsset {
public:
    ~LaserShotEffectScriptableObjectPropHolder() override;

    // The ray and the blink share one opacity curve, so they cannot be faded separately; the glow
    // has its own.
    AnimationCurve GlowOpacityCurve, RayAndBlinkOpacityCurve;
    std::string ShotSoundName;

    BOOST_DESCRIBE_CLASS(LaserShotEffectScriptableObjectPropHolder, (DataAsset),
                         (GlowOpacityCurve, RayAndBlinkOpacityCurve, ShotSoundName), (), ())
};

class LaserShotEffectTransformHolder : public Component { // the parts of a laser's shot
public:
    ~LaserShotEffectTransformHolder() override;

    // These handles point at parts of one particular model, which is why this is a component while
    // the laser's curves and sound sit in an asset. The glow group is held as a transform, the
    // other parts as whole objects.
    Handle<Transform> GlowGroupTransform;
    Handle<SceneObject> ShotGlow, ShotBlink, Ray, DamageParticle;

    BOOST_DESCRIBE_CLASS(LaserShotEffectTransformHolder, (Component),
                         (GlowGroupTransform, ShotGlow, ShotBlink, Ray, DamageParticle), (), ())
};

class HerculesPropHolder : public DataAsset {
public:
    ~HerculesPropHolder() override;

    // The other times in this type default to 0; this one starts at 1.16 seconds.
    float ShieldDiactivatedTime = 1.16f;
    std::string DamageEffectPrefabCode, DamageFireName_part1, DamageFireName_part2, DamageParticleName;
    Vector3 DamageEffectOffset;
    float DamageEffectStartDelay = 0, DamageEffectLenght = 0;
    // The fire has two parts with a name and a scale curve each, but a single transparency curve
    // serves both.
    AnimationCurve DamageFireTransparency, DamageFireScale_part1, DamageFireScale_part2;

    BOOST_DESCRIBE_CLASS(HerculesPropHolder, (DataAsset),
                         (ShieldDiactivatedTime, DamageEffectPrefabCode, DamageFireName_part1, DamageFireName_part2,
                          DamageParticleName, DamageEffectOffset, DamageEffectStartDelay, DamageEffectLenght,
                          DamageFireTransparency, DamageFireScale_part1, DamageFireScale_part2),
                         (), ())
};

class WallTrapPropHolder : public DataAsset {
public:
    ~WallTrapPropHolder() override;

    AnimationCurve LevitationAnimationCurve;
    // The two delays are separate settings that merely share the default of 6 seconds, so changing
    // one leaves the other. LevitationSpeed is a rate, not a time.
    float DelayBeforyDestroy = 6, DelayBeforyIncineration = 6, LevitationSpeed = 0.1f;

    BOOST_DESCRIBE_CLASS(WallTrapPropHolder, (DataAsset),
                         (LevitationAnimationCurve, DelayBeforyDestroy, DelayBeforyIncineration, LevitationSpeed), (),
                         ())
};

class BoostAnimationProperties : public Component {
public:
    ~BoostAnimationProperties() override;

    // Both durations default to one second and are set per object, since this is a component and
    // not a shared asset.
    float attackEffectTimeLong = 1, pulseHoldTimeLong = 1;
    // Highlight and rim highlight follow separate curves, so each needs its own keys.
    AnimationCurve BoostAnimationHighlightCurve, BoostAnimationRimHighlightCurve;

    BOOST_DESCRIBE_CLASS(BoostAnimationProperties, (Component),
                         (attackEffectTimeLong, pulseHoldTimeLong, BoostAnimationHighlightCurve,
                          BoostAnimationRimHighlightCurve),
                         (), ())
};

} // namespace orvanta
