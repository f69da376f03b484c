/*
 * Copies a row's record into properties that a view can bind, and passes a click on to the
 * record's own handler. Whether the row is a check box is derived from its type by the change
 * handler.
 */
#include "debug/console/DebugModel.h"

#include "ui/mvvm/ViewModelService.h"

namespace orvanta::bindings {

static const BindableViewModel<DebugModel> bindable;

DebugModel::DebugModel() {
    ItemType.SetValue(DebugItemType::category);
    ItemType.OnValueChanged.Add(this, &DebugModel::OnItemTypeChangedHandler);
}

void DebugModel::UpdateStaticData() {
    ItemType.SetValue(Model.ItemType);
    Name.SetValue(Model.Name);
    Path.SetValue(Model.Path);
    CheckBoxValue.SetValue(Model.CheckBoxValue);
}

void DebugModel::OnItemTypeChangedHandler() {
    CheckBoxType.SetValue(ItemType.Value() == DebugItemType::checkbox);
}

void DebugModel::OnClick() {
    // A record without a handler ignores the click.
    if (Model.OnClick) Model.OnClick(*this, Model.Arg);
}

} // namespace orvanta::bindings
