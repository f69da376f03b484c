/*
 * Gives effects a random rotation or scale, on enabling or on call, and counts down a random
 * number of steps to a trigger. The scale starts from a stored value, the rotation from the
 * present one.
 */
#include "visuals/animation/Randomizers.h"

#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<RandomizeRotation> registeredRandomizeRotation;
static const Registered<RandomizeScale> registeredRandomizeScale;

RandomizeRotation::~RandomizeRotation() = default;
RandomizeScale::~RandomizeScale() = default;

void RandomizeRotation::OnEnable() {
    if (RandomizeOnEnable) Rotate();
}

Vector3 RandomizeRotation::GetRotationAxis(AXIS_TYPE type) {
    if (type == AXIS_TYPE::RANDOM) return Random::OnUnitSphere();
    return {float(type == AXIS_TYPE::X), float(type == AXIS_TYPE::Y), float(type == AXIS_TYPE::Z)};
}

void RandomizeRotation::Rotate() {
    Transform& part = tr ? *tr : GetTransform();
    // Turns on from the present rotation, so repeated calls add up.
    part.SetLocalRotation(part.LocalRotation() * FromEuler(GetRotationAxis(Type) * Random::Range(range.x, range.y)));
}

void RandomizeScale::OnCreate() {
    if (!tr) tr = &GetTransform();
    // Taken once, before any OnEnable, so that repeated scaling does not compound.
    if (RelativeToInitialScale) m_initialScale = tr->LocalScale();
}

void RandomizeScale::OnEnable() {
    if (RandomizeOnEnable) Scale();
}

void RandomizeScale::Scale() {
    Vector3 scale = m_initialScale;
    if (ScaleUniform) scale *= Random::Range(UniformScaleMinMax.x, UniformScaleMinMax.y);
    // One random share serves all three axes here; the next way draws one for each axis.
    if (ScaleBetweenTwoVectors) scale = Scaled(scale, Lerp(Scale3DMin, Scale3DMax, Random::Unit()));
    if (ScaleEachAxisSeparately)
        scale = Scaled(scale, ScaleEachAxisMin + Scaled(ScaleEachAxisMax - ScaleEachAxisMin,
                                                        {Random::Unit(), Random::Unit(), Random::Unit()}));
    (tr ? *tr : GetTransform()).SetLocalScale(scale);
}

RandomizedTriggerCounter::RandomizedTriggerCounter(Callback<Int2()> rangeProvider, Callback<void()> onTrigger)
    : _rangeProvider(std::move(rangeProvider))
    , _onTrigger(std::move(onTrigger)) {
    Reset();
}

void RandomizedTriggerCounter::Reset() {
    const Int2 range = _rangeProvider();
    // The added 1 lets range.y itself come up.
    _counter = Random::Range(range.x, range.y + 1);
}

bool RandomizedTriggerCounter::Step() {
    // A counter of 3 gives false, false, true; 1 or less gives true at once.
    if (_counter-- > 1) return false;
    Reset();
    return true;
}

void RandomizedTriggerCounter::StepAndTriggerIfReady() {
    if (Step()) _onTrigger();
}

} // namespace orvanta
