/*
 * Registers the loading state's types and copies the plain model into the properties of the view
 * model, one by one.
 */
#include "ui/loading/UIFormLoadingState.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<LoadingStateViewModel> members;
static const Registered<LoadingStateModelHolder> holder;
static const Registered<UIFormLoadingState> registered;

void LoadingStateViewModel::UpdateStaticData() {
    Title.SetValue(Model.Title);
    Status.SetValue(Model.Status);
    AnimateTitle.SetValue(Model.AnimateTitle);
}

} // namespace orvanta
