#pragma once

#include "ui/forms/UIBase.h"
#include "ui/mvvm/IViewModel.h"

namespace orvanta {

class OffersButtonWidget : public UIBase { // It opens the running offers from the resource bar.
public:
    void SetViewModel(Ref<IViewModel> viewModel);
    void StartAnimation();
    void StopAnimation();
};

} // namespace orvanta
