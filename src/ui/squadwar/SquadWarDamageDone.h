/*
 * Declares the window that shows the damage an attack has added, with a view model that the view
 * binds to and that can close itself after a wait.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"
#include "ui/mvvm/views/ControlViews.h"

namespace orvanta {

class SliderBarViewModel : public ViewModel<Ref<SliderBarData>> { // what an attack has added to the squad's damage
public:
    // Raised by OnClose with the view model as sender.
    UIAction<> OnCloseEvent;
    Property<std::string> DamageLabel;
    // The model itself, published by UpdateStaticData so that the view can bind to it.
    Property<Ref<SliderBarData>> Data;
    Property<bool> CloseTriggerIsActive;

    void UpdateStaticData() override;
    void OnClose();
    Task<> WaitSecondsAndClose(float secondsToWait, CancellationToken token);
    BOOST_DESCRIBE_CLASS(SliderBarViewModel, (), (DamageLabel, Data, CloseTriggerIsActive, OnClose), (), ())
};

class SliderBarViewViewModelHolder : public ViewModelHolder<SliderBarViewModel> {
    BOOST_DESCRIBE_CLASS(SliderBarViewViewModelHolder, (ViewModelHolderBase), (), (), ())
};

class UIFormSquadWarDamageDone : public UIForm {
    BOOST_DESCRIBE_CLASS(UIFormSquadWarDamageDone, (UIForm), (), (), ())
};

} // namespace orvanta
