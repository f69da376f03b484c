/*
 * Makes the view models, holders and list cells of fragmented cards known to the binding and scene
 * systems, by constructing one constant for each type.
 */
#include "ui/skins/CardCells.h"

#include "engine/scene/Fields.h"
#include "ui/mvvm/ViewModelService.h"

namespace orvanta {

static const BindableViewModel<CardItemViewFragmentsModel> members;
static const BindableViewModel<DroppedCardFragmentViewModel> droppedMembers;
// The base is listed beside its derived class because the holder and the cell below are typed on
// the base.
static const BindableViewModel<DroppedCardFragmentViewModelBase> droppedBaseMembers;
static const Registered<UICardItemViewFragmentsViewModelHolder> fragmentsHolder;
static const Registered<UIWidgetFragmentedCardViewModelHolder> cardHolder;
static const Registered<UIDroppedCardFragmentViewViewModelHolder> droppedHolder;
static const Registered<UIWidgetFragmentedCard> cardCell;
static const Registered<UIDroppedCardFragmentWidget> droppedCell;

} // namespace orvanta
