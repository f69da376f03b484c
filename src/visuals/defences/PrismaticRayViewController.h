/*
 * Declares a tower view together with the two described types it draws on: a component that names
 * the parts of the crystal, and an asset with templates, colours, curves and speeds. The
 * controller instantiates the templates and keeps handles to the parts, so the animation needs no
 * searching by name. Its public setters take mode, charge, heat and targets, while the private
 * methods turn these into the picture.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "battle/units/OverheatLevel.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/machines/PrismaticRaySound.h"

namespace orvanta {

class Material;
class ParticleSystem;
class RefCounted;

class PrismaticRayViewCoreHolder : public Component { // the parts of the crystal and of its single beam
public:
    Handle<Transform> LaserGroupTransform, LaserRayGroupTransform, OreolGroupTransform, DamageEffectTransform;
    // OnFrame and SetUpMaterials use these parts unchecked, so the core template has to fill them
    // in. The two MultiCore parts replace the plain ones in multitarget mode.
    Handle<SceneObject> OuterRayObj, InearRayObj, StartRayObj, CoreGlowObj, CoreObj, OreolFronFaceRayObj,
        OreolBackFaceRayObj, OreolGlowObj, CoreCenterObj, MultiCoreObj, MultiCoreCenterObj;

    BOOST_DESCRIBE_CLASS(PrismaticRayViewCoreHolder, (Component),
                         (LaserGroupTransform, LaserRayGroupTransform, OreolGroupTransform, DamageEffectTransform,
                          OuterRayObj, InearRayObj, StartRayObj, CoreGlowObj, CoreObj, OreolFronFaceRayObj,
                          OreolBackFaceRayObj, OreolGlowObj, CoreCenterObj, MultiCoreObj, MultiCoreCenterObj),
                         (), ())
};

class PrismaticRayPropHolder : public DataAsset { // Speeds are turns or textures a second; scales hold at full power.
public:
    Handle<SceneObject> PrismaticRayViewCoreHolderObj, PrismaticRayViewMultitargetRayHolderObj; // templates
    // The three colour curves are read from 0 to 2, by overheat level; the transparency curve is
    // read from 0 to 1, by power.
    AnimationCurve RedPowerCurve, GreenPowerCurve, BluePowerCurve, OreolTranspPowerCurve;
    Color MainColor;
    // LaserRayGroupWideScale widens the outer ray and also enlarges the particles at the hit
    // point.
    float LaserStartRayMaxScale = 2, LaserRayGroupWideScale = 2, LaserRayOreolWideScale = 2;
    float CoreOffsetSpeed = 0.2f, RayOffsetSpeed = 0.2f, RotatorMaxSpeed = 0.2f, PetalMaxOffset = 0.2f;
    float OreolMinRotationSpeed = 0.5f, OreolMaxRotationSpeed = 0.5f, MultiCoreRadius = 0;
    // This is also the highest number of targets that can have a beam at one time.
    int32_t MultiCoreCount = 0;

    BOOST_DESCRIBE_CLASS(PrismaticRayPropHolder, (DataAsset),
                         (PrismaticRayViewCoreHolderObj, PrismaticRayViewMultitargetRayHolderObj, RedPowerCurve,
                          GreenPowerCurve, BluePowerCurve, OreolTranspPowerCurve, MainColor, LaserStartRayMaxScale,
                          LaserRayGroupWideScale, LaserRayOreolWideScale, CoreOffsetSpeed, RayOffsetSpeed,
                          RotatorMaxSpeed, PetalMaxOffset, OreolMinRotationSpeed, OreolMaxRotationSpeed,
                          MultiCoreRadius, MultiCoreCount),
                         (), ())
};

// It shows the charge, the heat and the beams of the ray. All of its motion is computed, from two smoothed numbers.
class PrismaticRayViewController : public BuildingViewController {
public:
    // The multitarget template needs a child with the name in LASER_GROUP_NAME; it becomes the
    // part that is stretched.
    static constexpr auto RAY_SOUND = "prismaticRayTower_attack", LASER_GROUP_NAME = "laser_ray_group";
    // Width of a multitarget beam before the core scale is divided out; the single beam uses 1.
    static constexpr float LASER_WIDE = 1.3f;

    void OnCreate() override;
    // Switches only the particles off and leaves the attack flag as it was.
    void OnEnable() override { SetActiveToCustomCoreParticle(false); }
    void OnFrame() override;
    void AfterInstantiateImpl(RefCounted* parentLogicObject) override;
    void OnGUISetupImpl(MapObject* logicMapObject) override;
    void OnReleaseImpl() override;
    void StartAttackContinuousffectsImpl() override;
    void StopAttackContinuousffectsImpl() override;
    Quaternion GetHorizontalRotationGun() const override;

    // Needed from OnCreate on, which takes the templates from it.
    Handle<PrismaticRayPropHolder> PropHolder;
    Handle<Transform> CoreRoot, LightingParticleTransform, RotatorTransform;
    std::vector<Handle<Transform>> PetalTransformArray;
    // OnCreate applies it once, but Stretch divides by it in every frame of an attack. It must not
    // be zero, and a later change would make the beams miss their length.
    float CoreScale = 1;

    void SetAttackMode(bool multitarget);
    // The level is meant as a share, with 1 for full charge. Without smooth the petals jump to it.
    void SetChargeValue(float level, bool smooth);
    void SetVisualPowerEffectTargetValue(OverheatLevel level);
    // Takes the complete list of current targets, not just the changes: a target left out loses
    // its beam.
    void RefreshMultiAttackTargets(const std::vector<Ref<MapObject>>& in_targets);
    void SetActiveToCustomCoreParticle(bool active);

private:
    struct PrismaticSimpleRay {
        // Root is turned towards the target and switched on and off, Beam is stretched, and
        // DamagePoint is where it ends.
        Handle<Transform> Root, Beam, DamagePoint;
        Handle<MapObject> Victim; // A beam without one is free.
    };

    void MakeMultiBeams();
    void SetUpMaterials();
    // This overload applies a charge at once, while the public one sets the goal.
    void SetChargeValue(float charge);
    void SetVisualPowerEffect(float power);
    void AnimateBeams();
    void Stretch(Transform& root, Transform& beam, const Vector3& target, float width) const;

    Handle<PrismaticRayViewCoreHolder> m_coreHolder;
    Handle<ParticleSystem> m_damageEffectParticle;
    // Empty when there are no multitarget beams, so users test it first.
    Handle<Material> m_multiOuterRayMaterial;
    std::vector<PrismaticSimpleRay> _multiBeams;
    std::optional<PrismaticRaySound> _raySoundHelper;
    // Apart from the particle size these are phases, kept small by wrapping, and each belongs to
    // one moving part.
    float m_startParticleSize = 0, m_correntCoreOffset = 0, m_correntRayOffset = 0, m_currentRotatorValue = 0,
          m_currentOreolRotationValue = 0;
    // Two pairs of goal and shown value. The setters write the goals and OnFrame brings the shown
    // values closer.
    float m_currentTargetPowerValue = 0, m_currentPowerValue = 0, m_currentTargetChargeValue = 0,
          m_currentChargeValue = 0;
    // The attack flag gates the beam animation and the sound of a heat change; the core, heat and
    // charge go on without it.
    bool m_isAttackNow = false, m_isMultiTargetMode = false;

    BOOST_DESCRIBE_CLASS(PrismaticRayViewController, (BuildingViewController),
                         (PropHolder, CoreRoot, LightingParticleTransform, RotatorTransform, PetalTransformArray,
                          CoreScale),
                         (), ())
};

} // namespace orvanta
