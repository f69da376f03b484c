/*
 * Holds data without behaviour: an asset with colours, speeds and sizes, and a component that
 * names the parts of a projector effect. The tech lab's view takes colours from the asset and puts
 * them on the component's renderers, while the statue's view reads the two rotation values.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"

namespace orvanta {

class Renderer;
class UVAnimationMover;

class TechLabViewScriptableObjectPropHolder : public DataAsset { // how the tech lab and its statues glow and turn
public:
    ~TechLabViewScriptableObjectPropHolder() override;

    // IdleColor also serves for a type that has no colour here.
    Color IdleColor, EntityColor, ImpulseColor, SpiritColor, ShadowColor;
    // The first fades the rings' second colour, the next the projector's glow.
    float RingInearAlphaMultiplier = 0.5f, GlowAlphaMultiplier = 0.5f, Color1AlphaMultiplier = 0.5f;
    float ProjectorGlowOffsetSpeed = 1, DropFadeInAnimationTime = 1, EnergyExplosionTime = 9.8f;
    // LensGlowFocus is played in a loop: its length sets the period, and its value goes to the
    // lens glow's shader.
    AnimationCurve LensGlowFocus, RotateSpeedMultiplierCurve;
    // At 30 a full turn takes 12 seconds.
    float RotateSpeedMultiplier = 1;          // degrees a second, at full speed
    // At 0.25 a statue needs 4 seconds from rest to full speed, and as long to stop.
    float WorkingRotationChangeSpeed = 0.25f; // of the full speed, each second
    float SmallWaveSize = 3, MiddleWaveSize = 4, BigWaveSize = 5;
    float GodRayParticleSpeed = -3, GodRayParticlePosDrop = 0, GodRayParticlePosReclaim = 7,
          GodRayParticleEmissionRateDrop = 50;

    // Reflection sees only the fields named here, so a new field has to be added to the list as
    // well.
    BOOST_DESCRIBE_CLASS(TechLabViewScriptableObjectPropHolder, (DataAsset),
                         (IdleColor, EntityColor, ImpulseColor, SpiritColor, ShadowColor, RingInearAlphaMultiplier,
                          GlowAlphaMultiplier, Color1AlphaMultiplier, ProjectorGlowOffsetSpeed, DropFadeInAnimationTime,
                          EnergyExplosionTime, LensGlowFocus, RotateSpeedMultiplierCurve, RotateSpeedMultiplier,
                          WorkingRotationChangeSpeed, SmallWaveSize, MiddleWaveSize, BigWaveSize, GodRayParticleSpeed,
                          GodRayParticlePosDrop, GodRayParticlePosReclaim, GodRayParticleEmissionRateDrop),
                         (), ())
};

class TechLabViewEffectHolder : public Component { // the parts of the tech lab's projector
public:
    ~TechLabViewEffectHolder() override;

    // Switched on only while the statue type is not None.
    Handle<SceneObject> ProjectorWorkGroup;
    Handle<UVAnimationMover> ProjectorGlowUVMover;
    Handle<Renderer> ProjectorGlowRenderer, ProjectorRingARenderer, ProjectorRingBRenderer, ProjectorRingCRenderer;
    // The lens takes its draw queue from the glow's material, so both need a material for the
    // order to be set.
    Handle<Renderer> LensRenderer, LensGlowRenderer, ProjectorParticleRenderer;
    Handle<Transform> CrystalRootTransform;

    BOOST_DESCRIBE_CLASS(TechLabViewEffectHolder, (Component),
                         (ProjectorWorkGroup, ProjectorGlowUVMover, ProjectorGlowRenderer, ProjectorRingARenderer,
                          ProjectorRingBRenderer, ProjectorRingCRenderer, LensRenderer, LensGlowRenderer,
                          ProjectorParticleRenderer, CrystalRootTransform),
                         (), ())
};

} // namespace orvanta
