#include "ui/mvvm/ViewModelHolderBase.h"

#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/mvvm/Binding.h"

namespace orvanta {

static const Registered<ViewModelHolderBase> registered;

ViewModelHolderBase::ViewModelHolderBase() = default;
ViewModelHolderBase::~ViewModelHolderBase() = default;

void ViewModelHolderBase::OnRemoved() { // a holder that is its own view model is held by its bindings
    OnModelChanged.Clear();
    std::exchange(_bindings, {});
}

Ref<IViewModel> ViewModelHolderBase::ViewModel() const {
    return _viewModel;
}

void ViewModelHolderBase::SetViewModel(Ref<IViewModel> value, bool withoutOnModelChangedEvent) {
    Ref<ViewModelHolderBase> self(this);
    // The former model ends when its views follow the new one.
    Ref<IViewModel> former = std::exchange(_viewModel, std::move(value));
    if (!withoutOnModelChangedEvent) OnModelChanged();
}

RectTransform& ViewModelHolderBase::Rectangle() const {
    return dynamic_cast<RectTransform&>(GetTransform());
}

void ViewModelHolderBase::Keep(Ref<Binding> binding) {
    _bindings.push_back(std::move(binding));
}

void ViewModelHolderBase::LetGo(const Binding* binding) {
    auto found = std::find(_bindings.begin(), _bindings.end(), binding);
    if (found != _bindings.end()) _bindings.erase(found);
}

} // namespace orvanta
