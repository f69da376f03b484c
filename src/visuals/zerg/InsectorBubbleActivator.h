/*
 * Carries the larva and container figures of the insector ship from plain data to a bubble. The
 * activator holds the view model and feeds it InsectorShipBubbleData, and the view model copies
 * the fields into properties for the bubble to show. When a timer runs out, the view model raises
 * one static event, on which the activator fetches the data again.
 */
#pragma once

#include "config/GlobalConstants.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "visuals/bubbles/HintBubbleActivator.h"

namespace orvanta {

struct InsectorShipBubbleData {
    std::string LarvaCounterText, LarvaGatheredTimerText, LarvaIconId;
    float ProgressValue = 0;
    std::string ContainerCounterText, ContainerIconId;
    int32_t Cooldown = 0; // when the next larva is ready, in seconds of the server; 0 while none hatches
};

class InsectorShipBubbleViewModel : public ViewModel<InsectorShipBubbleData> {
public:
    static inline Event<> TimeBecameInThePastEvent; // of any ship
    Property<std::string> LarvaCounterText, LarvaTimerText, ProgressIconId, ContainerCounterText, ContainerIconId;
    Property<float> Progress;

    void UpdateStaticData() override;
    // The value is dropped: listeners learn only that some timer ended, and must fetch the data
    // themselves.
    void OnTimeBecameInThePastHandler(const Value&) { TimeBecameInThePastEvent(); }
    BOOST_DESCRIBE_CLASS(InsectorShipBubbleViewModel, (),
                         (LarvaCounterText, LarvaTimerText, ProgressIconId, Progress, ContainerCounterText,
                          ContainerIconId, OnTimeBecameInThePastHandler),
                         (), ())
};

class InsectorShipBubble : public ViewModelHolder<InsectorShipBubbleViewModel> {
    BOOST_DESCRIBE_CLASS(InsectorShipBubble, (ViewModelHolderBase), (), (), ())
};

class InsectorBubbleActivator : public HintBubbleActivator { // The ship to the hive tells what is aboard.
public:
    InsectorBubbleActivator() : HintBubbleActivator("insector_ship_bubble", GlobalConstants::RuzozBaseBubblesLayer) {}
    void OnCreate() override;
    void OnRemoved() override;

private:
    void CreateBubble();
    void RefreshBubble();

    // Null until CreateBubble gets a bubble, which RefreshBubble relies on.
    Ref<InsectorShipBubbleViewModel> _viewModel;
    BOOST_DESCRIBE_CLASS(InsectorBubbleActivator, (Component), (), (), ())
};

} // namespace orvanta
