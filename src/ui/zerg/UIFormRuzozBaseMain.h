/*
 * Declares the main form of the zerg base with a view model that has two buttons, one for home and
 * one for growing up. Presses leave through the two events; the second button's visibility and
 * counter come from outside through SetupGrowUpButtonCounter.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/CounterViews.h"

namespace orvanta {

class FormRuzozBaseMainViewModel : public RefCounted, public IViewModel {
public:
    static constexpr bool IsData = false;
    UIAction<> OnHomeEvent, OnGrowUpEvent;
    Property<std::string> HomeButtonText, GrowUpButtonText;
    // Not touched by UpdateStaticData, so the button's state stands until the counter is set up
    // again.
    Property<bool> GrowUpButtonIsActive;
    Property<Ref<ButtonCounterData>> GrowUpButtonCounter;

    // Writes only the texts, and so needs no data.
    void UpdateStaticData() override;
    // The button shows only while it has a mark.
    void SetupGrowUpButtonCounter(int32_t value, bool showNew, bool showExclamation);
    void OnHomeClickedHandler() { OnHomeEvent.ActionReference()(UIEventArgs(this)); }
    void OnGrowUpClickedHandler() { OnGrowUpEvent.ActionReference()(UIEventArgs(this)); }
    BOOST_DESCRIBE_CLASS(FormRuzozBaseMainViewModel, (),
                         (HomeButtonText, GrowUpButtonIsActive, GrowUpButtonText, GrowUpButtonCounter,
                          OnHomeClickedHandler, OnGrowUpClickedHandler),
                         (), ())
};

// Exists so that the view model can be registered under a type of its own.
class FormRuzozBaseMainViewViewModelHolder : public ViewModelHolder<FormRuzozBaseMainViewModel> {
    BOOST_DESCRIBE_CLASS(FormRuzozBaseMainViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormRuzozBaseMain : public UIForm { // the zerg base's ways home and into the ziggurat
    BOOST_DESCRIBE_CLASS(UIFormRuzozBaseMain, (UIForm), (), (), ())
};

} // namespace orvanta
