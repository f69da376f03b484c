/*
 * Shows the button bar for something selectable that is no map object and passes each press back
 * to it. AddAllForms registers the form, SetupForm fills it with the name and the buttons that
 * SelectObjectTool prepares from the object's class and actions, and ActionClickedHandler gives
 * the pressed action's name to the object together with this tool.
 */
#include "tools/selection/ObjectSelectionTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "tools/chain/ToolForms.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/selection/UIFormSelectedObject.h"

namespace orvanta {

using Tool = ObjectSelectionTool;

Ref<Tool> ObjectSelectionTool::Create(MapView* view, Ref<ISelectableObject> selectableObject) {
    return FactorySlot<Tool>().Create(view, std::move(selectableObject));
}

ObjectSelectionTool::ObjectSelectionTool(MapView* view, Ref<ISelectableObject> selectableObject)
    : ToolBase(view)
    , _selectableObject(std::move(selectableObject)) {}

ObjectSelectionTool::~ObjectSelectionTool() = default;

void ObjectSelectionTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>([this](UIFormSelectedObject& form) { SetupForm(form); })->Show("MainCanvas");
}

void ObjectSelectionTool::SetupForm(UIFormSelectedObject& form) {
    Subscribe(form.ButtonClickEvent, &Tool::ActionClickedHandler);
    form.SetSelectedObjectInfo(_selectableObject->GetName());
    form.Refresh(SelectObjectTool::PrepareButtonsData(_selectableObject->GetClassId(),
                                                      _selectableObject->GetAvailableActions(), nullptr));
}

void ObjectSelectionTool::ActionClickedHandler(const UIEventArgs& args) {
    // Arguments that carry no string are dropped; what a name means is left to the object.
    if (std::string name; UIEventArgsWithObj::GetParamString(args, name)) _selectableObject->Action(name, *this);
}

} // namespace orvanta
