/*
 * Keeps a legacy animation moving while time is stopped, and carries an animator's state over a
 * switch-off. Both components look up their neighbour in OnCreate and do nothing without it.
 */
#include "core/scene/AnimationEx.h"

#include "engine/base/ClassInfo.h"
#include "engine/base/Maths.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<AnimationEx> registered;
static const Registered<AnimatorStateController> registeredController;
static const Registered<GizmoLabel> registeredLabel;

void AnimationEx::OnCreate() {
    _animation = GetComponent<Animation>();
}

void AnimationEx::OnFrame() {
    // At any other time scale this steps aside, or the animation would be moved on twice.
    if (!_animation || !_animation->IsPlaying() || !Maths::Nearly(Time::Scale(), 0)) {
        return;
    }
    for (AnimationState* state : _animation->States()) {
        if (_animation->IsPlaying(state->Name())) {
            // Unscaled time still runs at scale 0: speed 2 and a delta of 0.02 add 0.04.
            state->SetTime(state->Time() + state->Speed() * Time::UnscaledDelta());
            return;
        }
    }
}

void AnimatorStateController::OnCreate() {
    _animator = GetComponent<Animator>();
}

void AnimatorStateController::OnDisable() {
    // Other states are not remembered.
    if (_animator && _animator->State().Is(stateToSave)) {
        _state = _animator->State().Id;
    }
}

void AnimatorStateController::OnEnable() {
    // The exchange empties _state, so a saved state is restored only once.
    if (const auto state = std::exchange(_state, std::nullopt); state && _animator) {
        _animator->Play(*state, 1);
    }
}

} // namespace orvanta
