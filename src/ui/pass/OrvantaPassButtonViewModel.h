#pragma once

#include "ui/forms/UIActions.h"
#include "ui/mvvm/Property.h"
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

class OrvantaPassPromoDataViewModel;

class OrvantaPassButtonModel : public RefCounted {
public:
    int32_t RewardNumber = 0, StarsTotal = 0;
    float ProgressValue = 0; // 0 to 1
};

class OrvantaPassButtonViewModel : public ViewModel<Ref<OrvantaPassButtonModel>> {
public:
    Property<float> ProgressValue;
    UIAction<> OnClickEvent;
    void SetPromo(const Ref<OrvantaPassPromoDataViewModel>& promo);
};

} // namespace orvanta
