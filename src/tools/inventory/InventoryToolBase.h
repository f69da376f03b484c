#pragma once

#include "features/inventory/InventoryHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/inventory/UIInventoryItemWidget.h"

namespace orvanta {

class MapObject;
class UIFormProxy;

// What the windows of the inventory share: an item is used at once, or on an object that the player picks on the map.
// While he picks, the window is closed and the map's touches come here.
class InventoryToolBase : public ToolBase {
public:
    explicit InventoryToolBase(MapView* view);
    ~InventoryToolBase() override;

    void Destroy(bool stopAllJobs) override;
    void BackHandler() override;
    void TryAddInventorySelectTool(MapObject* obj);

protected:
    void AddAllForms() override;
    void Close() { Destroy(false); }
    void CloseAtOnce(const Ref<UIFormProxy>& form);
    void CloseItemInfo();

    virtual void ShowWindow() = 0;
    virtual void CloseWindow() = 0;
    virtual void OnPicking([[maybe_unused]] bool begins) {}
    virtual void OnUsed() = 0;

    void ValidateLocked(const InventoryHelper::InventoryItem& item, const InventoryLockAnswer& answer);
    void UseSelectedItem();

    InventoryHelper::InventoryItem _selectedDataItem;

private:
    void OpenLaboratory();
    void BeginPicking();
    void OnCancelClicked();
    void Unselect();

    Ref<MapObject> _selectedObject;
    bool _isPicking = false;
};

} // namespace orvanta
