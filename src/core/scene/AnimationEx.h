#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animation;
class Animator;

class AnimationEx : public Component { // lets the animation beside it go on while the game's time stands still
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    Handle<Animation> _animation;
};

// An object that is switched off in one state comes back in that state's last pose, without playing it again.
class AnimatorStateController : public Component {
public:
    std::string stateToSave;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    BOOST_DESCRIBE_CLASS(AnimatorStateController, (), (stateToSave), (), ())

private:
    Handle<Animator> _animator;
    std::optional<int32_t> _state;
};

class GizmoLabel : public Component {}; // a mark for the scene's editor

} // namespace orvanta
