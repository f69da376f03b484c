/*
 * Bobs its object on a sine around a point fixed once in OnCreate, so other changes to its local
 * position are overwritten by the next step.
 */
#include "visuals/animation/Levitation.h"

#include "engine/base/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"
#include "visuals/controllers/Tint.h"

namespace orvanta {

static const Registered<Levitation> registered;

Levitation::~Levitation() = default;

void Levitation::OnCreate() {
    _defaultPosition = GetTransform().LocalPosition() + Vector3{0, _heightOffset, 0};
    _startOffsetRandomTime = _randomPhaseAtStart ? Random::Range(0.0f, _duration) : 0;
}

void Levitation::OnFrame() {
    if (_duration <= 0) return;
    GetTransform().SetLocalPosition(_defaultPosition +
                                    Vector3{0, _amplitude * std::sin(2 * Maths::Pi * _time / _duration), 0});
    // Wrapping at a full cycle keeps the sine continuous: with _duration 2, 2.1 becomes 0.1.
    _time = Maths::Repeat(_time + FrameTime(UseUnscaleTimeSource()), _duration);
}

} // namespace orvanta
