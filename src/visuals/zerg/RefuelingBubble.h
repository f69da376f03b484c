/*
 * Passes the countdown text of a refuelling bubble from its model to a property and reports when
 * the time is over.
 */
#pragma once

#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

struct RefuelingBubbleModel {
    std::string CooldownText; // counts down by itself
};

class RefuelingBubbleViewModel : public ViewModel<RefuelingBubbleModel> {
public:
    // Belongs to one view model, so a listener hears only of its own countdown.
    Event<> TimeBecameInThePastEvent;
    Property<std::string> CooldownText;
    void UpdateStaticData() override { CooldownText.SetValue(Model.CooldownText); }
    void OnTimeBecameInThePastHandler(const Value&) { TimeBecameInThePastEvent(); }
    BOOST_DESCRIBE_CLASS(RefuelingBubbleViewModel, (), (CooldownText, OnTimeBecameInThePastHandler), (), ())
};

class RefuelingBubble : public ViewModelHolder<RefuelingBubbleViewModel> {
    BOOST_DESCRIBE_CLASS(RefuelingBubble, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
