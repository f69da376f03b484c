/*
 * Holds the part of value views that does not depend on the value's type: the test for a present
 * view model, and the class name and scene path that identify a view as a binding's source.
 */
#include "ui/mvvm/ValueViewBase.h"

#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<ValueView> registered;

IValueTypeContainer::~IValueTypeContainer() = default;
ValueView::ValueView() = default;
ValueView::~ValueView() = default;

bool ValueView::HasViewModel() const {
    return BindingParameters.ModelHolderBase && BindingParameters.ModelHolderBase->ViewModel();
}

BindingSource ValueView::Source() const {
    return {std::string(ClassInfo::Of(*this).Name()), GetSceneObject().Path()};
}

} // namespace orvanta
