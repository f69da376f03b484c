/*
 * Uses an inventory item on one chosen map object. The bar shows the object's title and a button
 * built from the item and the object's ids; a click goes through the prompt of InventoryHelper,
 * which hands back a command to execute.
 */
#include "tools/inventory/InventorySelectTool.h"

#include "battle/objects/MapObject.h"
#include "features/inventory/InventoryHelper.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"

namespace orvanta {

InventorySelectTool::InventorySelectTool(MapView* view, InventoryHelper::InventoryItem item,
                                         Ref<MapObject> selectedObject, Callback<void()> actionCompletedCallback)
    : ToolBase(view)
    , _item(std::move(item))
    , _selectedObject(std::move(selectedObject))
    , _actionCompletedCallback(std::move(actionCompletedCallback)) {}

InventorySelectTool::~InventorySelectTool() = default;

void InventorySelectTool::AddAllForms() {
    RegisterProxy<UIFormSelectedObject>([this](UIFormSelectedObject& form) {
        Subscribe(form.ButtonClickEvent, &InventorySelectTool::OnButtonClicked);
        form.SetSelectedObjectInfo(SelectObjectTool::GetSelectedObjectTitle(_selectedObject.get()));
        // Both ids are read from the object without a test, so the tool must be created with an
        // existing one.
        form.Refresh({InventoryHelper::GetInventorySelectedObjectData(_item, _selectedObject->ObjectId(),
                                                                      _selectedObject->ClassId())});
    })->Show("MainCanvas");
}

void InventorySelectTool::OnButtonClicked() {
    // The command arrives after the prompt, perhaps much later, so the callback is tied to this
    // tool by Owned.
    InventoryHelper::CreateInventoryActionWithPromptDialog(*this, _item, _selectedObject.get(),
                                                           Owned(this, [this](const Ref<ActionBase>& command) {
                                                               ExecuteAction(command, /*showMessage=*/true);
                                                               // Called whatever ExecuteAction returned, so it does
                                                               // not tell success from failure. The callback is
                                                               // taken out of its field before it runs, which keeps
                                                               // it from running twice.
                                                               InvokeActionCompletedCallback();
                                                           }));
}

} // namespace orvanta
