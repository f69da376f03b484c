#pragma once

#include "ui/mvvm/ViewModelHolderBase.h"

namespace orvanta {

// Each form and widget has a holder class of its own, which adds its registration alone.
template <class T> class ViewModelHolder : public ViewModelHolderBase {
public:
    const std::type_info& ModelType() const override { return typeid(T); }
};

// A component that is the view model of the views below it. Derived classes describe ViewModelHolderBase as their base.
template <class T> class ViewModelBehaviour : public ViewModelHolder<T>, public IViewModel {
public:
    Ref<IViewModel> ViewModel() const override {
        // It gives itself, whatever was written.
        return Ref<IViewModel>(const_cast<ViewModelBehaviour*>(this));
    }
};

} // namespace orvanta
