#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/inventory/InventoryHelper.h"
#include "tools/chain/ToolBase.h"
#include "ui/inventory/UIFormInventoryV2.h"
#include "ui/inventory/UIInventoryItemWidget.h"

namespace orvanta {

class CardItemViewModelBase;
class Changes;
class FormSelectedObjectRefreshedSignal;
class MapObject;
class MapView;
class Transform;
class UIContainerWidgetModel;
class UIFormInventoryV2;
class UIFormInventoryV2ViewModel;
class UIInventoryItemWidget;

// It runs the inventory. While an item looks for its target, the window is closed and the map's touches come here.
class InventoryV2Tool : public ToolBase {
public:
    using TabMode = InventoryTab;

    static Ref<InventoryV2Tool> Create(MapView* view);
    explicit InventoryV2Tool(MapView* view);
    ~InventoryV2Tool() override;

    void Destroy(bool stopAllJobs) override;
    void OnChildRemoved() override;
    void TryAddInventorySelectTool(MapObject* obj);

protected:
    void Initialize() override { Listen(true); }
    void UnsubscribeToEvents() override { Listen(false); }
    void AddAllForms() override;

private:
    static constexpr int32_t SkipFramesCountOnFormOpened = 8;

    void Listen(bool listen);
    void Close() { Destroy(false); }
    template <class Form> void CloseAtOnce();

    void ShowWindow();
    void OnModulesNotAvailable();
    Task<> SetupCurrentSheetByDefault(CancellationToken token);
    void OnSheetChanged();
    Task<> SetupInventoryForm(bool saveScrollPosition);
    void SetupContainersDeck(UIFormInventoryV2& form, bool saveScrollPosition);
    void SetupModulesDeck(UIFormInventoryV2& form, bool saveScrollPosition);
    void ListenToModules(bool listen);
    void OnModuleClicked(CardItemViewModelBase& card, const Value&);
    void OnApplyChanges(const Changes& changes);

    void ValidateLocked(const InventoryHelper::InventoryItem& item, const InventoryLockAnswer& answer);
    void OnItemClicked(UIInventoryItemWidget& widget);
    void CloseItemInfo();
    void OnUseClicked();
    void OpenLaboratory();
    void OnSellClickedEventHandler();
    void BeginPicking();
    void OnCancelClicked();
    void OnSelectedObjectRefreshed(const FormSelectedObjectRefreshedSignal& signal);

    void OnContainerClicked(const Ref<UIContainerWidgetModel>& model, Transform* position);
    void OnContainerInfo(const std::string& boxId);
    void OpenOneBox(const std::string& boxId) { OpenBox(boxId, 1); }
    void OpenBox(const std::string& boxId, int32_t count);

    Ref<UIFormInventoryV2ViewModel> _inventoryV2ViewModel;
    TabMode _sheetToOpen = TabMode::Rarity;
    Ref<MapObject> _selectedObject;
    InventoryHelper::InventoryItem _selectedDataItem;
    RunSlot _sheetSetup;
};

} // namespace orvanta
