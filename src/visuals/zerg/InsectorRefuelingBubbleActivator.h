#pragma once

#include "visuals/bubbles/HintBubbleActivator.h"

namespace orvanta {

class RefuelingBubbleViewModel;

class InsectorRefuelingBubbleActivator : public HintBubbleActivator { // tells when the ship can fly to the hive
public:
    InsectorRefuelingBubbleActivator() : HintBubbleActivator("refueling_bubble") {}
    void OnCreate() override;
    void OnSeenByCamera(bool seen) override;
    void ShowBubble(); // The bubble appears once more.

private:
    void CreateBubble();
    void OnRefuelled() { DestroyObject(this); }
    BOOST_DESCRIBE_CLASS(InsectorRefuelingBubbleActivator, (Component), (), (), ())
};

} // namespace orvanta
