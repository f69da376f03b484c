/*
 * Copies the pass button's model into bindable properties and passes on clicks and the promotion
 * bubble. UpdateStaticData is the one place here that reads the model, so a later change to the
 * model shows after the next update.
 */
#include "ui/pass/OrvantaPassButtonViewModel.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"
#include "ui/pass/OrvantaPassPromoDataViewModel.h"

namespace orvanta {

static const BindableViewModel<OrvantaPassButtonViewModel> members;
static const Registered<OrvantaPassButtonViewModelHolder> holder;

OrvantaPassButtonViewModel::OrvantaPassButtonViewModel() = default;
OrvantaPassButtonViewModel::~OrvantaPassButtonViewModel() = default;

void OrvantaPassButtonViewModel::UpdateStaticData() {
    Icon.SetValue(Model->Icon);
    RewardNumber.SetValue(std::to_string(Model->RewardNumber));
    ProgressText.SetValue(Model->ProgressText.Text());
    ProgressValue.SetValue(Model->ProgressValue);
    ProgressColor.SetValue(Model->ProgressColor);
    AvailableRewards.SetValue(std::to_string(Model->AvailableRewards));
    // With 0 rewards the text reads "0" and this flag is false; with 3 they are "3" and true.
    HasAvailableRewards.SetValue(Model->AvailableRewards > 0);
}

void OrvantaPassButtonViewModel::OnClick() {
    OnClickEvent.ActionReference()(UIEventArgs(this));
}

void OrvantaPassButtonViewModel::SetPromo(const Ref<OrvantaPassPromoDataViewModel>& promo) {
    // The property holds the general IViewModel, hence the conversion from the concrete type.
    PromoViewModel.SetValue(Ref<IViewModel>(promo));
}

} // namespace orvanta
