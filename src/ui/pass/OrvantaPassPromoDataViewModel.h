/*
 * Declares the view model of a timed bubble and its holder. IsVisible and ShowHide work as a pair:
 * the first switches the bubble as a whole, the second carries the fade, and hiding uses the fade
 * before the switch.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/MotionViews.h"
#include "ui/pass/OrvantaPassPromoData.h"

namespace orvanta {

// The bubble beside the pass button: it shows a promotion for some seconds.
class OrvantaPassPromoDataViewModel : public ViewModel<Ref<OrvantaPassPromoData>> {
public:
    static constexpr float ShowTime = 4; // seconds
    // Static, so it is shared by all instances and outlives its listeners, which have to remove
    // themselves. The argument tells them which view model it was.
    inline static Event<OrvantaPassPromoDataViewModel&> PromoBecameInThePast;

    OrvantaPassPromoDataViewModel();
    ~OrvantaPassPromoDataViewModel() override;
    Property<bool> IsVisible;
    Property<std::string> CounterTill, Title;
    Property<AlphaInstantly> ShowHide;

    void UpdateStaticData() override;
    // The callback travels inside the ShowHide value and stays there until the next request
    // replaces it.
    void ShowToggle(bool show, bool instantly, Callback<void()> callback = {});
    void CounterTillBecomeInThePast(const orvanta::Value& text);

private:
    Task<> HideWithDelay(float delay, CancellationToken token);
    // Holds the current hide run; a refresh within the 4 seconds cancels it and counts from the
    // start again.
    RunSlot _hide;
    BOOST_DESCRIBE_CLASS(OrvantaPassPromoDataViewModel, (),
                         (IsVisible, CounterTill, Title, ShowHide, CounterTillBecomeInThePast), (), ())
};

class UIOrvantaPassPromoDataViewModelHolder : public ViewModelHolder<OrvantaPassPromoDataViewModel> {
    BOOST_DESCRIBE_CLASS(UIOrvantaPassPromoDataViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
