/*
 * Pairs the data of the season pass button with the view model that exposes it. The model is a
 * plain counted record, and the view model turns its numbers and labels into properties for views
 * to bind to. The holder adds no members; it gives the template a named type that can be described
 * and registered.
 */
#pragma once

#include "model/world/Label.h"
#include "ui/forms/UIActions.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class OrvantaPassPromoDataViewModel;

class OrvantaPassButtonModel : public RefCounted {
public:
    std::string Icon;
    int32_t RewardNumber = 0; // the level that the player stands on
    Label ProgressText;
    float ProgressValue = 0; // 0 to 1
    std::string ProgressColor;
    int32_t AvailableRewards = 0, StarsTotal = 0;
    BOOST_DESCRIBE_CLASS(OrvantaPassButtonModel, (),
                         (Icon, RewardNumber, ProgressText, ProgressValue, ProgressColor, AvailableRewards, StarsTotal),
                         (), ())
};

class OrvantaPassButtonViewModel : public ViewModel<Ref<OrvantaPassButtonModel>> {
public:
    OrvantaPassButtonViewModel();
    ~OrvantaPassButtonViewModel() override;
    UIAction<> OnClickEvent;
    // RewardNumber and AvailableRewards are integers in the model but text here, so a view can
    // show them without formatting.
    Property<std::string> Icon, RewardNumber, ProgressText, ProgressColor, AvailableRewards;
    Property<float> ProgressValue;
    // Derived, with no field of its own in the model: true from one available reward up.
    Property<bool> HasAvailableRewards;
    Property<Ref<IViewModel>> PromoViewModel;

    void UpdateStaticData() override;
    void OnClick();
    // The promotion is set apart from the model, so UpdateStaticData leaves it as it is.
    void SetPromo(const Ref<OrvantaPassPromoDataViewModel>& promo);

private:
    BOOST_DESCRIBE_CLASS(OrvantaPassButtonViewModel, (),
                         (Icon, RewardNumber, ProgressText, ProgressColor, AvailableRewards, ProgressValue,
                          HasAvailableRewards, PromoViewModel, OnClick),
                         (), ())
};

class OrvantaPassButtonViewModelHolder : public ViewModelHolder<OrvantaPassButtonViewModel> {
    BOOST_DESCRIBE_CLASS(OrvantaPassButtonViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
