/*
 * Selecting and deselecting write the property first and then raise the event with the value read
 * back from it.
 */
#include "ui/mvvm/ViewModel.h"

namespace orvanta {

ISelectable::~ISelectable() = default;

void SelectableViewModel::Select() {
    Selected.SetValue(true);
    OnSelectEvent(Selected.Value());
}

void SelectableViewModel::Deselect() {
    Selected.SetValue(false);
    OnSelectEvent(Selected.Value());
}

} // namespace orvanta
