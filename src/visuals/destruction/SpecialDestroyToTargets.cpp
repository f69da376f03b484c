/*
 * Moves a list of objects in two phases: a pull from where each stood to a drifting middle, then a
 * spiral around that middle. ApplyDestroyEffectToObjects fills the list; each frame UpdateDestroy
 * drops what is gone, advances the shared drift and lets Move carry each unit through its own
 * phase. Init must have set up the spirals and the shared value before that, which enabling does.
 */
#include "visuals/destruction/SpecialDestroyToTargets.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<SpecialDestroyToTargets> registered;

SpecialDestroyToTargets::~SpecialDestroyToTargets() = default;

void SpecialDestroyToTargets::Init() {
    m_AnimationValue1 = {DestroyTimeInSec(), 0, 1};
    m_BaseSpiralAnimationController = {
        .Radius = BaseSpiral_Radius, .Turns = BaseSpiral_NumberTurns, .CurveRadius = BaseSpiral_CurveRadius};
    m_LocalSpiralAnimationController = {LocalSpiral_Radius,      LocalSpiral_Height,        LocalSpiral_NumberTurns,
                                        LocalSpiral_CurveRadius, LocalSpiral_CurveDistance, LocalSpiral_CurveTurns};
}

void SpecialDestroyToTargets::OnDisable() {
    m_DestroyStructList.clear();
}

void SpecialDestroyToTargets::ApplyDestroyEffectToObjects(const std::vector<Handle<SceneObject>>& objects) {
    if (objects.empty()) return;
    m_DestroyStructList.clear();
    const Vector3 bomb = GetTransform().Position();
    // The tiny start value keeps the division below from being by zero when every object stands
    // exactly at the bomb.
    float farthest = 0.0001f;
    for (const Handle<SceneObject>& object : objects) {
        if (!object) continue;
        m_DestroyStructList.push_back({.unitDestroy = object, .savePos = object->GetTransform().Position()});
        farthest = std::max(farthest, Length(m_DestroyStructList.back().savePos - bomb));
    }
    // Needs a second pass, as the farthest distance is known only now. With times of 0.2 and 0.5,
    // a unit at half that distance takes 0.35 seconds.
    for (UnitDestroy& unit : m_DestroyStructList)
        unit.animationValue = {
            Maths::Lerp(Min_MagnetTimeInSec, Max_MagnetTimeInSec, Length(unit.savePos - bomb) / farthest), 1, 0};
}

void SpecialDestroyToTargets::UpdateDestroy() {
    std::erase_if(m_DestroyStructList,
                  [](const UnitDestroy& unit) { return !unit.unitDestroy || !unit.unitDestroy->ActiveSelf(); });
    if (m_DestroyStructList.empty()) return;
    m_AnimationValue1.UpdateFunction_Sin_90();
    const Vector3 drift = m_BaseSpiralAnimationController.UpdateSpiral(m_AnimationValue1.CurrentValueLerpFromSin);
    for (UnitDestroy& unit : m_DestroyStructList) Move(unit, GetTransform().Position() + Vector3{drift.x, 0, drift.y});
}

void SpecialDestroyToTargets::Move(UnitDestroy& unit, const Vector3& middle) const {
    Transform& model = unit.unitDestroy->GetTransform();
    AnimationControllerValue& value = unit.animationValue;
    if (!unit.whirling) {
        unit.whirling = value.UpdateFunction_Back_Sin_90();
        // The value runs from 1 to 0, thus from the saved place to the middle.
        model.SetPosition(Lerp(middle, unit.savePos, value.CurrentValueLerpFromSin));
        // In the frame that ends the pull it goes on below, with the value restarted for the
        // whirl.
        if (!unit.whirling) return;
        value = {DestroyTimeInSec(), 0, 1, /*errorThreshold=*/0.01f};
    }
    value.UpdateFunctionLinear();
    const Vector3 local = m_LocalSpiralAnimationController.UpdateSpiral(value.CurrentNormalValue);
    // The spiral's z is its height, so it becomes the world's y.
    model.SetPosition(middle + Vector3{local.x, local.z, local.y});
    if (LocalRotateUnit == 0) return;
    const Vector3 angles = model.Euler();
    model.SetEuler(
        {angles.x, AnimationControllerValue::ClampAngle(value.CurrentNormalValue * LocalRotateUnit), angles.z});
}

} // namespace orvanta
