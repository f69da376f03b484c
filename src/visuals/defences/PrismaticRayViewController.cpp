/*
 * Builds the crystal of a tower and its beams from templates, then animates them by code every
 * frame. The setters mostly store a target value, and OnFrame moves the shown charge and power
 * towards it and applies the result to scales, colours, offsets and rotations. One mode stretches
 * a single beam to the target; the other deals out a fixed pool of beams made in OnCreate to a
 * list of targets. OnCreate has to run before OnFrame, which uses the core holder unchecked.
 */
#include "visuals/defences/PrismaticRayViewController.h"

#include "battle/combat/BattleMapObject.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/objects/MapObject.h"
#include "battle/units/OverheatLevel.h"
#include "core/scene/ShaderPropertyIDHolder.h"
#include "core/scene/TransformHelper.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/particles/Particles.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/DataAsset.h"
#include "visuals/controllers/BuildingViewController.h"
#include "visuals/controllers/Switch.h"
#include "visuals/controllers/Tint.h"
#include "visuals/controllers/ViewSteps.h"
#include "visuals/machines/PrismaticRaySound.h"

namespace orvanta {

static Material& MaterialOf(const Handle<SceneObject>& part) {
    return *part->GetComponent<Renderer>()->OwnMaterial();
}

// Moves the phase on and also returns it. A negative speed counts as zero, and the wrap keeps the
// number small so that float steps stay precise. At speed 0.2 a frame of 0.1 s takes 0.5 to 0.52.
static float Advanced(float& phase, float speed) {
    return phase = WrapAboveOne(phase + std::max(speed, 0.0f) * Time::Delta());
}

void PrismaticRayViewController::OnCreate() {
    Transform& core = SceneObject::Instantiate(*PropHolder->PrismaticRayViewCoreHolderObj)->GetTransform();
    TransformHelper::LinkAndResetTransform(CoreRoot.Get(), &core);
    // The scale is set after the linking, which would reset it.
    core.SetLocalScale(Uniform(CoreScale));
    m_coreHolder = core.GetComponent<PrismaticRayViewCoreHolder>();
    m_damageEffectParticle = m_coreHolder->DamageEffectTransform->GetComponent<ParticleSystem>();
    // The size is read once, before SetVisualPowerEffect starts to overwrite it. Reading it again
    // later would multiply the widening on top of itself.
    m_startParticleSize = m_damageEffectParticle->Main().StartSize.ConstantMax * CoreScale;
    // The beams hang below the core, and SetUpMaterials colours the material they share, so this
    // order matters.
    MakeMultiBeams();
    SetUpMaterials();
}

void PrismaticRayViewController::MakeMultiBeams() {
    for (int32_t i = 0; i < PropHolder->MultiCoreCount; ++i) {
        // Spreads the beams evenly on a circle: four of them stand at 0, 90, 180 and 270 degrees.
        // A count of 0 makes no beams and leaves their shared material empty.
        const float angle = 2 * Maths::Pi / float(PropHolder->MultiCoreCount) * float(i);
        Transform& root =
            SceneObject::Instantiate(*PropHolder->PrismaticRayViewMultitargetRayHolderObj)->GetTransform();
        TransformHelper::LinkAndResetTransform(&m_coreHolder->GetTransform(), &root);
        root.SetLocalPosition(Vector3{std::cos(angle), 0, std::sin(angle)} * PropHolder->MultiCoreRadius);
        root.GetSceneObject().SetActive(false);
        _multiBeams.push_back({&root, root.FindBelow(LASER_GROUP_NAME)});
        Renderer& beam = *_multiBeams.back().Beam->GetComponent<Renderer>();
        // The material of the first beam serves all the others, so one colour or offset change
        // reaches every beam.
        if (i == 0)
            m_multiOuterRayMaterial = beam.OwnMaterial();
        else
            beam.SetSharedMaterial(m_multiOuterRayMaterial);
    }
}

void PrismaticRayViewController::SetUpMaterials() {
    const PrismaticRayViewCoreHolder& core = *m_coreHolder;
    // Both centres share one material, so the heat colour set on one shows on the other in either
    // mode.
    core.MultiCoreCenterObj->GetComponent<Renderer>()->SetSharedMaterial(&MaterialOf(core.CoreCenterObj));
    // The layers get consecutive queue numbers from back to front, with the outer ray keeping its
    // own: if that is 3000, the core gets 2998 and the front face 3003.
    int32_t queue = MaterialOf(core.OuterRayObj).Queue() - 2;
    for (const auto& layer : {core.CoreObj, core.OreolBackFaceRayObj, core.OuterRayObj, core.InearRayObj,
                              core.StartRayObj, core.OreolFronFaceRayObj})
        MaterialOf(layer).SetQueue(queue++);
    const Color opaque = WithAlpha(PropHolder->MainColor, 1);
    MaterialOf(core.CoreObj).SetMainColor(PropHolder->MainColor);
    MaterialOf(core.OuterRayObj).SetMainColor(opaque);
    if (m_multiOuterRayMaterial) m_multiOuterRayMaterial->SetMainColor(opaque);
    for (const auto& glow : {core.OreolGlowObj, core.CoreGlowObj})
        MaterialOf(glow).SetColor(ShaderPropertyIDHolder::TintColor(), opaque);
}

void PrismaticRayViewController::AfterInstantiateImpl(RefCounted* parentLogicObject) {
    BuildingViewController::AfterInstantiateImpl(parentLogicObject);
    _raySoundHelper.emplace(RAY_SOUND, GetTransform(), LifetimeToken());
}

void PrismaticRayViewController::OnGUISetupImpl(MapObject* logicMapObject) {
    BuildingViewController::OnGUISetupImpl(logicMapObject);
    const auto* tower = As<PrismaticRay>(logicMapObject);
    // A logic object that is not a PrismaticRay gives the single beam mode.
    SetAttackMode(tower && tower->IsMultitargetingEnabled());
}

void PrismaticRayViewController::OnReleaseImpl() {
    // The stop comes first, while the sound helper still exists to be silenced.
    StopAttackContinuousffectsImpl();
    // Target and current value are cleared together, so a reused view starts cold instead of
    // fading from old heat.
    m_currentTargetPowerValue = m_currentPowerValue = 0;
    _raySoundHelper.reset();
    BuildingViewController::OnReleaseImpl();
}

void PrismaticRayViewController::StartAttackContinuousffectsImpl() {
    if (_raySoundHelper) _raySoundHelper->Play(OverheatLevel::no_over_heat);
    // In multitarget mode the single beam stays off; RefreshMultiAttackTargets shows the others
    // once they have targets.
    if (m_coreHolder) Switch(m_coreHolder->LaserGroupTransform, !m_isMultiTargetMode);
    SetActiveToCustomCoreParticle(m_isAttackNow = true);
}

void PrismaticRayViewController::StopAttackContinuousffectsImpl() {
    if (_raySoundHelper) _raySoundHelper->Stop();
    // An empty list frees every beam and hides it.
    RefreshMultiAttackTargets({});
    if (m_coreHolder) Switch(m_coreHolder->LaserGroupTransform, false);
    SetActiveToCustomCoreParticle(m_isAttackNow = false);
}

void PrismaticRayViewController::SetActiveToCustomCoreParticle(bool active) {
    if (CoreRoot) SetEmission(CoreRoot->GetComponent<ParticleSystem>(), active);
}

Quaternion PrismaticRayViewController::GetHorizontalRotationGun() const {
    return RotatorTransform ? RotatorTransform->Rotation() : Quaternion();
}

// Swaps only the core meshes. The beam group is chosen when an attack starts.
void PrismaticRayViewController::SetAttackMode(bool multitarget) {
    m_isMultiTargetMode = multitarget;
    if (!m_coreHolder) return;
    Switch(m_coreHolder->MultiCoreObj, multitarget);
    Switch(m_coreHolder->CoreObj, !multitarget);
}

// Zero hides the core and the lightning at once, even if the petals are still to move smoothly.
// With smooth set, OnFrame does the moving; otherwise the value is applied here.
void PrismaticRayViewController::SetChargeValue(float level, bool smooth) {
    if (CoreRoot && LightingParticleTransform) Switch(std::vector{CoreRoot, LightingParticleTransform}, level != 0);
    m_currentTargetChargeValue = level;
    if (!smooth) SetChargeValue(level);
}

void PrismaticRayViewController::SetChargeValue(float charge) {
    m_currentChargeValue = charge;
    for (const Handle<Transform>& petal : PetalTransformArray)
        SetPlace(petal, {0, 0, (1 - charge) * PropHolder->PetalMaxOffset});
}

void PrismaticRayViewController::SetVisualPowerEffectTargetValue(OverheatLevel level) {
    // Halving brings the level to the scale of power, so 1 becomes 0.5 and 2 becomes 1.
    m_currentTargetPowerValue = float(level) / 2;
    if (_raySoundHelper && m_isAttackNow) _raySoundHelper->Play(level); // A tower that cools down is silent.
}

// The beams of lost targets serve new ones in the same call. A target for which none is left goes without.
void PrismaticRayViewController::RefreshMultiAttackTargets(const std::vector<Ref<MapObject>>& in_targets) {
    // Beams for A and B, refreshed with B and C: the beam of A is freed, B keeps its own, and C
    // takes the freed one.
    const auto victimOf = [](const PrismaticSimpleRay& ray) { return ray.Victim.Get(); };
    for (PrismaticSimpleRay& ray : _multiBeams)
        if (std::ranges::count(in_targets, victimOf(ray), &Ref<MapObject>::get) == 0) ray = {ray.Root, ray.Beam};
    for (const Ref<MapObject>& target : in_targets) {
        const auto free = std::ranges::find(_multiBeams, static_cast<MapObject*>(nullptr), victimOf);
        const auto* hit = As<BattleMapObject>(target.get());
        // The count skips targets that already have a beam, which also covers a target listed
        // twice.
        if (hit && free != _multiBeams.end() && std::ranges::count(_multiBeams, target.get(), victimOf) == 0)
            *free = {free->Root, free->Beam, hit->DamagePoint(), target.get()};
    }
    for (const PrismaticSimpleRay& ray : _multiBeams) Switch(ray.Root, bool(ray.DamagePoint));
}

void PrismaticRayViewController::OnFrame() {
    const PrismaticRayViewCoreHolder& core = *m_coreHolder;
    MaterialOf(m_isMultiTargetMode ? core.MultiCoreObj : core.CoreObj)
        .SetMainTextureOffset({Advanced(m_correntCoreOffset, PropHolder->CoreOffsetSpeed), 0});
    if (const Transform* viewer = ViewerOf(*this))
        TransformHelper::RotateBillboard(core.CoreGlowObj->GetTransform(), *viewer);
    if (m_isAttackNow) AnimateBeams();
    // Each frame covers a share of the remaining gap: 0.02 s gives 3 percent, so a step from 0 to
    // 1 shows 0.03 and then about 0.059.
    const float approach = Time::Delta() * 1.5f;
    SetVisualPowerEffect(m_currentPowerValue = Maths::Lerp(m_currentPowerValue, m_currentTargetPowerValue, approach));
    if (m_currentChargeValue != m_currentTargetChargeValue) {
        const float charge = Maths::Lerp(m_currentChargeValue, m_currentTargetChargeValue, approach);
        // Such an approach slows down as it nears its end, so the last hundredth is jumped. After
        // that the values are equal and the petals are left alone.
        SetChargeValue(std::abs(charge - m_currentTargetChargeValue) < 0.01f ? m_currentTargetChargeValue : charge);
    }
    // The speed follows the charge: 0.2 turns a second at half charge gives 36 degrees a second.
    // At zero the rotator stays where it stopped.
    if (const float speed = PropHolder->RotatorMaxSpeed * m_currentChargeValue; speed > 0 && RotatorTransform)
        RotatorTransform->SetLocalEuler({0, Advanced(m_currentRotatorValue, speed) * 360, 0});
}

void PrismaticRayViewController::AnimateBeams() {
    const PrismaticRayViewCoreHolder& core = *m_coreHolder;
    const Vector2 scroll{-Advanced(m_correntRayOffset, PropHolder->RayOffsetSpeed), 0};
    if (m_isMultiTargetMode) {
        if (m_multiOuterRayMaterial) m_multiOuterRayMaterial->SetMainTextureOffset(scroll);
        for (const PrismaticSimpleRay& ray : _multiBeams)
            if (ray.DamagePoint && Target()) Stretch(*ray.Root, *ray.Beam, ray.DamagePoint->Position(), LASER_WIDE);
        // The halo and the outer ray belong to the single beam and need no motion in this mode.
        return;
    }
    const float spin =
        Maths::Lerp(PropHolder->OreolMinRotationSpeed, PropHolder->OreolMaxRotationSpeed, m_currentPowerValue);
    core.OreolGroupTransform->SetLocalEuler({0, 0, Advanced(m_currentOreolRotationValue, spin) * -360});
    MaterialOf(core.OuterRayObj).SetMainTextureOffset(scroll);
    if (Target()) Stretch(*core.LaserGroupTransform, *core.LaserRayGroupTransform, Target()->DamagePosition(), 1);
}

// The beams live inside the scaled core.
void PrismaticRayViewController::Stretch(Transform& root, Transform& beam, const Vector3& target, float width) const {
    // The length is measured from the beam, not from the root that gets turned.
    const Vector3 way = target - beam.Position();
    const Transform* viewer = ViewerOf(*this);
    // Dividing by CoreScale cancels the scale inherited from the core: at a distance of 6 and a
    // scale of 2, a local length of 3 spans the whole way.
    beam.SetLocalScale(Vector3{1, width, Length(way)} / CoreScale);
    if (viewer)
        TransformHelper::RotateLaserGroupBillboardWithLocalRotation(
            root, *viewer, Inverse(root.Parent()->Rotation()) * LookRotation(way));
}

void PrismaticRayViewController::SetVisualPowerEffect(float power) {
    const PrismaticRayViewCoreHolder& core = *m_coreHolder;
    const PrismaticRayPropHolder& look = *PropHolder;
    const float width = Maths::Lerp(1, look.LaserRayGroupWideScale, power);
    core.OuterRayObj->GetTransform().SetLocalScale({1, width, 1});
    // The hit effect grows with the beam: at power 0.5 and a wide scale of 2, both are 1.5 times
    // their base size.
    m_damageEffectParticle->Main().StartSize.ConstantMax = width * m_startParticleSize;
    core.StartRayObj->GetTransform().SetLocalScale(Uniform(Maths::Lerp(1, look.LaserStartRayMaxScale, power)));
    core.OreolGroupTransform->SetLocalScale(Uniform(Maths::Lerp(1, look.LaserRayOreolWideScale, power)));
    for (const auto& face : {core.OreolFronFaceRayObj, core.OreolBackFaceRayObj})
        MaterialOf(face).SetMainColor(WithAlpha(look.MainColor, look.OreolTranspPowerCurve.Evaluate(power)));
    // Doubling undoes the halving of the target value, so the colour curves are laid out by
    // overheat level: level 1 settles at power 0.5 and reads them at 1.
    const Color heat{look.RedPowerCurve.Evaluate(2 * power), look.GreenPowerCurve.Evaluate(2 * power),
                     look.BluePowerCurve.Evaluate(2 * power), 1};
    MaterialOf(core.InearRayObj).SetColor(ShaderPropertyIDHolder::TintColor(), heat);
    MaterialOf(core.CoreCenterObj).SetMainColor(heat);
}

static const AllRegistered<PrismaticRayViewCoreHolder, PrismaticRayPropHolder, PrismaticRayViewController> registered;

} // namespace orvanta
