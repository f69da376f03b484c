#pragma once

#include "features/inventory/InventoryHelper.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

class MapObject;
class MapView;

// Shows the bar of the object that was picked for an item, with the one button that uses it.
class InventorySelectTool : public ToolBase {
public:
    InventorySelectTool(MapView* view, InventoryHelper::InventoryItem item, Ref<MapObject> selectedObject,
                        Callback<void()> actionCompletedCallback);
    ~InventorySelectTool() override;

    void InvokeActionCompletedCallback() { std::exchange(_actionCompletedCallback, {})(); }

protected:
    void AddAllForms() override;

private:
    void OnButtonClicked();

    const InventoryHelper::InventoryItem _item;
    const Ref<MapObject> _selectedObject;
    Callback<void()> _actionCompletedCallback;
};

} // namespace orvanta
