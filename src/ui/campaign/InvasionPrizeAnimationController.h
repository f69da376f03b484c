#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class Animator;

class InvasionPrizeAnimationController : public Component { // It shows and hides the prize block of an invasion.
public:
    ~InvasionPrizeAnimationController() override;
    Handle<Animator> animator;
    void Show();
    void Hide(Callback<void()> complete);
    void HidingComplete() { _complete(); } // The hide clip calls this at its end.

private:
    Callback<void()> _complete;
    BOOST_DESCRIBE_CLASS(InvasionPrizeAnimationController, (Component), (animator, HidingComplete), (), ())
};

} // namespace orvanta
