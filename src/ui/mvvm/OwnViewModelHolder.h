#pragma once

#include "ui/mvvm/ViewModelHolder.h"

namespace orvanta {

// The widget beside it is its view model.
template <class Widget> class OwnViewModelHolder : public ViewModelHolder<Widget> {
public:
    Ref<IViewModel> ViewModel() const override { return Ref<IViewModel>(this->template GetComponent<Widget>()); }
};

} // namespace orvanta
