#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class UIFormSelectedObject;

class ISelectableObject : public RefCounted { // something on the map that has buttons, but is no map object
public:
    virtual std::string GetName() const = 0;
    virtual std::string GetClassId() const = 0;
    virtual std::vector<std::string> GetAvailableActions() const = 0;
    virtual void Action(std::string_view actionName, ToolBase& tool) = 0;
};

class ObjectSelectionTool : public ToolBase { // shows the buttons of what is selected
public:
    static Ref<ObjectSelectionTool> Create(MapView* view, Ref<ISelectableObject> selectableObject);
    ObjectSelectionTool(MapView* view, Ref<ISelectableObject> selectableObject);
    ~ObjectSelectionTool() override;

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormSelectedObject& form);
    void ActionClickedHandler(const UIEventArgs& args);

    const Ref<ISelectableObject> _selectableObject;
};

} // namespace orvanta
