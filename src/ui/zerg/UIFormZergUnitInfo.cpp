/*
 * Registers the window, the sliding panel, its holder and its view model; their code is all in the
 * header.
 */
#include "ui/zerg/UIFormZergUnitInfo.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const Registered<UIFormZergUnitInfo> window;
static const Registered<UIFormZergUnitInfoPanelViewModelHolder> holder;
static const Registered<UIFormZergUnitInfoPanel> panel;
static const BindableViewModel<FormZergUnitInfoPanelViewModel> members;

} // namespace orvanta
