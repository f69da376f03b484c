/*
 * Declares the inventory tool with sheets, which adds containers, modules and selling to the item
 * handling of InventoryToolBase. The overrides supply the window that the base class opens, closes
 * around picking and refreshes after use. The fields hold the state of that window: its view
 * model, the sheet to return to and the filling in progress.
 */
#pragma once

#include "engine/base/tasks/Cancellation.h"
#include "features/inventory/InventoryHelper.h"
#include "tools/inventory/InventoryToolBase.h"
#include "ui/inventory/UIFormInventoryV2.h"

namespace orvanta {

class CardItemViewModelBase;
class Changes;
class FormSelectedObjectRefreshedSignal;
class MapView;
class Transform;
class UIContainerWidgetModel;
class UIFormInventoryV2;
class UIFormInventoryV2ViewModel;
class UIInventoryItemWidget;

class InventoryV2Tool : public InventoryToolBase { // runs the inventory
public:
    using TabMode = InventoryTab;

    static Ref<InventoryV2Tool> Create(MapView* view);
    explicit InventoryV2Tool(MapView* view);
    ~InventoryV2Tool() override;

    void Destroy(bool stopAllJobs) override;
    void OnChildRemoved() override;

protected:
    void AddAllForms() override;
    void ShowWindow() override;
    void CloseWindow() override;
    void OnPicking(bool begins) override;
    void OnUsed() override;

private:
    // Counted from the showing of the window to the setting of its first sheet.
    static constexpr int32_t SkipFramesCountOnFormOpened = 8;

    void Listen(bool listen) override;
    void OnModulesNotAvailable();
    Task<> SetupCurrentSheetByDefault(CancellationToken token);
    void OnSheetChanged();
    Task<> SetupInventoryForm(bool saveScrollPosition);
    void SetupContainersDeck(UIFormInventoryV2& form, bool saveScrollPosition);
    void SetupModulesDeck(UIFormInventoryV2& form, bool saveScrollPosition);
    void ListenToModules(bool listen);
    void OnModuleClicked(CardItemViewModelBase& card, const Value&);
    void OnApplyChanges(const Changes& changes);

    void OnItemClicked(UIInventoryItemWidget& widget);
    void OnSellClickedEventHandler();
    void OnSelectedObjectRefreshed(const FormSelectedObjectRefreshedSignal& signal);

    void OnContainerClicked(const Ref<UIContainerWidgetModel>& model, Transform* position);
    void OnContainerInfo(const std::string& boxId);
    void OpenOneBox(const std::string& boxId) { OpenBox(boxId, 1); }
    void OpenBox(const std::string& boxId, int32_t count);

    // Null until the first ShowWindow, and replaced by each later one, so a task that waits should
    // hold its own Ref.
    Ref<UIFormInventoryV2ViewModel> _inventoryV2ViewModel;
    // Outlives the window: it is Rarity at first and then follows the player's last choice.
    TabMode _sheetToOpen = TabMode::Rarity;
    // Shared by the runs of SetupInventoryForm, whichever event started them.
    RunSlot _sheetSetup;
};

} // namespace orvanta
