#pragma once

#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/ViewModelHolderBase.h"
#include "ui/offers/OffersButtonViewModel.h"

namespace orvanta {

class RectTransform;
class TweenSequence;
class UIShiny;

class OffersButtonWidget : public ViewModelHolder<OffersButtonViewModel> { // It opens the running offer from the HUD.
public:
    ~OffersButtonWidget() override;

    Handle<RectTransform> button;
    Handle<UIShiny> shiny;
    float punchInterval = 4, punchForce = 0.15f, punchDuration = 0.4f;

    void StartAnimation(); // The button shows only between these two.
    void StopAnimation();

private:
    Ref<TweenSequence> _sequence;
    BOOST_DESCRIBE_CLASS(OffersButtonWidget, (ViewModelHolderBase),
                         (button, shiny, punchInterval, punchForce, punchDuration), (), ())
};

} // namespace orvanta
