#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animator;

class InvasionPrizeAnimationController : public Component { // It shows and hides a block over the invasion's window.
public:
    ~InvasionPrizeAnimationController() override;
    Handle<Animator> animator;
    void Show();
    void Hide(Callback<void()> complete);
    void HidingComplete(); // from the clip

private:
    Callback<void()> _complete;
    BOOST_DESCRIBE_CLASS(InvasionPrizeAnimationController, (Component), (animator, HidingComplete), (), ())
};

} // namespace orvanta
