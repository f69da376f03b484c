/*
 * Declares the promotion popup's data, its view model, its form and the holder that joins them.
 * The data model pairs the server's parameters with the state of the sale. Setting it as the Model
 * leads through UpdateStaticData to the setup, which fills the properties. User actions come back
 * through the On... methods and leave as events.
 */
#pragma once

#include "ui/forms/UIForm.h"
#include "ui/mvvm/ViewModel.h"
#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

class PopupParameters;

class PromoPopUpDataModel : public RefCounted {
public:
    PromoPopUpDataModel();
    ~PromoPopUpDataModel() override;
    // The type is written with its namespace because the member has the same name and hides it
    // inside the class.
    Ref<orvanta::PopupParameters> PopupParameters;
    UIAction<> OnActionQuery; // hears of the button, as that of a popup does
    // Chooses the title over the counter and switches the button's effect on.
    bool SaleStarted = false;
};

class FormPromoPopUpViewModel : public ViewModel<Ref<PromoPopUpDataModel>> { // a promotion that the server describes
public:
    FormPromoPopUpViewModel();
    ~FormPromoPopUpViewModel() override;
    // Each is raised with this view model as the argument's source.
    UIAction<> OnCloseEvent, OnTimerBecameInThePastEvent, OnBtnClickEvent;

    Property<std::string> Title, Name, BonusValue, BonusText, ButtonText, ContinuationDescription, CounterTitle,
        TimeCounter, ProductTypeIconId;
    Property<bool> NameVisibility, BonusVisibility, ButtonVisibility, DescriptionVisibility, TimerVisibility,
        ButtonEffectIsActive;
    Property<Ref<MvvmParam<std::string, bool>>> Texture2dUrl;

    void UpdateStaticData() override { SetupPromoPopUpViewModel(Model); }
    void SetupPromoPopUpViewModel(const Ref<PromoPopUpDataModel>& model);
    void OnClickButton();
    void OnClose();
    void OnTimeBecameInThePast(const Value&);

private:
    // The handlers are described beside the properties, so that both can be reached by name.
    BOOST_DESCRIBE_CLASS(FormPromoPopUpViewModel, (),
                         (Title, Name, BonusValue, BonusText, ButtonText, ContinuationDescription, CounterTitle,
                          TimeCounter, ProductTypeIconId, NameVisibility, BonusVisibility, ButtonVisibility,
                          DescriptionVisibility, TimerVisibility, ButtonEffectIsActive, Texture2dUrl, OnClickButton,
                          OnClose, OnTimeBecameInThePast),
                         (), ())
};

class UIFormPromoPopUp : public UIForm {
public:
    ~UIFormPromoPopUp() override;

private:
    BOOST_DESCRIBE_CLASS(UIFormPromoPopUp, (UIForm), (), (), ())
};

class UIFormPromoPopUpViewModelHolder : public ViewModelHolder<FormPromoPopUpViewModel> {
    BOOST_DESCRIBE_CLASS(UIFormPromoPopUpViewModelHolder, (ViewModelHolderBase), (), (), ())
};

} // namespace orvanta
