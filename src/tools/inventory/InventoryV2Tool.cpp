/*
 * Runs the inventory window with its sheets for items, containers and modules. ShowWindow makes a
 * new view model and, some frames later, sets the sheet kept in _sheetToOpen. A change of sheet
 * arrives in OnSheetChanged, which stores it and starts SetupInventoryForm, the one place where a
 * deck is filled. Changes of the model and removed children come to the same method, but keep the
 * scroll position. Item clicks store _selectedDataItem, on which the use, sale and picking of the
 * base class then work.
 */
#include "tools/inventory/InventoryV2Tool.h"

#include "app/managers/MessagesManager.h"
#include "app/signals/ScreenSignals.h"
#include "config/ConfigConstants.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Frame.h"
#include "engine/scene/Transform.h"
#include "features/boxes/UniversalBoxHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ChangeValue.h"
#include "scripting/lua/LuaHelper.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/inventory/InventorySale.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/hud/UIFormBottomLabel.h"
#include "ui/inventory/UIContainerWidget.h"
#include "ui/inventory/UIFormInventoryItemInfo.h"
#include "ui/inventory/UIFormInventoryV2.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "views/base/HomeMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormInventoryConstants;
using Tool = InventoryV2Tool;

Ref<Tool> InventoryV2Tool::Create(MapView* view) {
    return FactorySlot<Tool>().Create(view);
}

InventoryV2Tool::InventoryV2Tool(MapView* view) : InventoryToolBase(view) {}

InventoryV2Tool::~InventoryV2Tool() = default;

// The same lines serve for connecting and disconnecting, so an event added here is also released.
void InventoryV2Tool::Listen(bool listen) {
    ListenToModules(listen);
    const Wiring wire(this, listen);
    wire(UIInventoryItemWidget::OnInventoryItemNeedValidateLockedEvent, &Tool::ValidateLocked);
    wire(UIFormInventoryItemInfo::OnInventoryItemNeedValidateLockedEvent, &Tool::ValidateLocked);
    wire(UIInventoryItemWidget::OnClickedEvent, &Tool::OnItemClicked);
    wire(UIContainerWidget::OnWidgetClickEvent, &Tool::OnContainerClicked);
    wire(UIContainerWidget::OpenOneContainerEvent, &Tool::OpenOneBox);
    wire(UIContainerWidget::OpenAllContainersEvent, &Tool::OpenBox);
    wire(UIContainerWidget::OnInfoClickEvent, &Tool::OnContainerInfo);
    wire.Signal<FormSelectedObjectRefreshedSignal>(*Holder::Signals, &Tool::OnSelectedObjectRefreshed);
    // Just the home view offers this event; over another view the window does not follow changes
    // of the model.
    if (auto* home = dynamic_cast<HomeMapView*>(View())) wire(home->OnApplyChanges, &Tool::OnApplyChanges);
}

void InventoryV2Tool::AddAllForms() {
    InventoryToolBase::AddAllForms();
    // The label carries the hint for picking, so it must stay when BeginPicking sends the other
    // forms off the screen.
    RegisterProxy<UIFormBottomLabel>([](UIFormBottomLabel& form) { form.IgnoreShowHideByOutOffScreen = true; });
}

void InventoryV2Tool::Destroy(bool stopAllJobs) {
    // The base class has this test too, but without it here a second call would show the
    // notification again.
    if (IsDestroying()) return;
    // Taken before the base class tears the tool down and held by a Ref, so that the view can
    // still be used afterwards. It is null over another kind of view.
    const Ref<HomeMapView> home(dynamic_cast<HomeMapView*>(View()));
    InventoryToolBase::Destroy(stopAllJobs);
    if (home) home->ShowModulesNotification();
}

// ---- The window

void InventoryV2Tool::ShowWindow() {
    // This runs again after a cancelled picking. The view model is new each time, while
    // _sheetToOpen brings the player back to the sheet he left.
    ShowFormModal<UIFormInventoryV2>([this](UIFormInventoryV2& form) {
        const auto sheets = _inventoryV2ViewModel = New<UIFormInventoryV2ViewModel>();
        sheets->CurrentSheetChangedEvent.Add(this, &Tool::OnSheetChanged);
        sheets->CloseClickEvent.Add(this, &Tool::Close);
        sheets->NotActiveModulesButtonClick.Add(this, &Tool::OnModulesNotAvailable);
        // The flag is true while cc_level is below modules_CC_min_level; a level equal to the
        // minimum already gives false.
        sheets->SetModel({Holder::LibProcessor->cc_level(/*ourWorld=*/true) < ConfigConstants::modules_CC_min_level});
        sheets->SetupLoadingText(true);
        form.SetViewModel(sheets);
        SetupCurrentSheetByDefault(ToolCancellationToken()).Forget();
    });
}

void InventoryV2Tool::OnModulesNotAvailable() {
    ShowMessage(Texts::ModulesNotAvailableText.Text(), MessageDetailsType::Critical);
}

Task<> InventoryV2Tool::SetupCurrentSheetByDefault(CancellationToken token) {
    // The loading text stands during these frames. The tool's token ends the wait if the tool goes
    // first.
    co_await Frame::Skip(SkipFramesCountOnFormOpened, token);
    _inventoryV2ViewModel->SetCurrentSheet(_sheetToOpen);
}

void InventoryV2Tool::OnSheetChanged() {
    CursorMarkerTool::Instance().Clear();
    _sheetToOpen = _inventoryV2ViewModel->CurrentSheet();
    // A selection belongs to the containers sheet and must not outlast it.
    if (_sheetToOpen != TabMode::Containers) _inventoryV2ViewModel->UnselectContainer(/*withAnimation=*/false);
    SetupInventoryForm(/*saveScrollPosition=*/false).Forget();
}

// With saveScrollPosition false the sheet is new: the old decks vanish at once and the loading
// text stands in for them. With true the shown deck stays until its fresh data replaces it, so a
// refresh does not flicker.
Task<> InventoryV2Tool::SetupInventoryForm(bool saveScrollPosition) {
    const Ref<UIFormInventoryV2ViewModel> sheets = _inventoryV2ViewModel;
    // There is nothing to fill before the first ShowWindow, or in the frames before a sheet has
    // been set.
    if (!sheets || sheets->CurrentSheet() == TabMode::None) co_return;
    if (!saveScrollPosition) {
        sheets->SetupLoadingText(true);
        sheets->SetRarityDeckVisibility(false);
        sheets->SetContainersDeckVisibility(false);
        sheets->SetModulesDeckVisibility(false);
        sheets->SetupEmptyContainersTextVisibility(false);
        sheets->DisableAllScrollButtons();
    }
    // The runs share one slot, so a newer request takes the place of one that is still waiting.
    co_await Frame::Next(_sheetSetup.Restart({ToolCancellationToken()}));
    // The form is looked up after the wait, because picking may have closed the window meanwhile.
    UIFormInventoryV2* form = GetForm<UIFormInventoryV2>();
    if (!form) co_return;
    sheets->SetupLoadingText(false);
    if (sheets->CurrentSheet() == TabMode::Containers) co_return SetupContainersDeck(*form, saveScrollPosition);
    if (sheets->CurrentSheet() == TabMode::Modules) co_return SetupModulesDeck(*form, saveScrollPosition);
    sheets->SetRarityDeckVisibility(true);
    sheets->RefreshFormOnlyRarityItems(InventoryHelper::GetInventoryDeckData(), /*toTheStart=*/!saveScrollPosition);
}

void InventoryV2Tool::SetupContainersDeck(UIFormInventoryV2& form, bool saveScrollPosition) {
    const auto boxes =
        Holder::LuaHelper->CallFunction<UIContainerDeckWidgetModel>("zo.getUIContainerDeckWidgetModel", {});
    // No answer from the script and an empty list are shown alike, as the text for no containers.
    const bool isEmpty = !boxes || boxes->items.empty();
    _inventoryV2ViewModel->SetupEmptyContainersTextVisibility(isEmpty);
    _inventoryV2ViewModel->SetContainersDeckVisibility(!isEmpty);
    if (isEmpty) return zoLog::Info(this, "SetupInventoryForm => containersData.Count = 0");
    const auto deck = New<UIContainerDeckWidgetViewModel>();
    deck->SetModel(*boxes);
    form.SetupContainersDeck(deck, saveScrollPosition);
}

void InventoryV2Tool::OnApplyChanges(const Changes& changes) {
    // Other changes of the model do not touch what the sheets show, so they cost no rebuilding.
    if (!changes.HasChange("boxes", "inventory") && !changes.HasChange("inventory_general")) return;
    SetupInventoryForm(/*saveScrollPosition=*/true).Forget();
    if (auto* info = GetForm<UIFormInventoryItemInfo>()) info->Refresh(_selectedDataItem);
}

// ---- Items

void InventoryV2Tool::OnItemClicked(UIInventoryItemWidget& widget) {
    // A widget without data is an empty place. While the info is open, further clicks are ignored,
    // so _selectedDataItem cannot change under it.
    if (!widget.Data() || GetFormProxy<UIFormInventoryItemInfo>()) return;
    _selectedDataItem = widget.Data()->Item;
    RegisterProxy<UIFormInventoryItemInfo>([this](UIFormInventoryItemInfo& form) {
        Subscribe(form.SellClicked, &Tool::OnSellClickedEventHandler);
        Subscribe(form.UseClicked, &Tool::UseSelectedItem);
        Subscribe(form.CloseClicked, &Tool::CloseItemInfo);
        form.Refresh(_selectedDataItem);
    })->Show("");
}

void InventoryV2Tool::OnUsed() {
    _inventoryV2ViewModel->UpdateRarityDeck(/*controlZeroAnchoredPosition=*/false);
}

void InventoryV2Tool::OnSellClickedEventHandler() {
    SellInventoryItem(*this, _selectedDataItem, Owned(this, [this] {
        _inventoryV2ViewModel->UpdateRarityDeck(/*controlZeroAnchoredPosition=*/false);
        CloseItemInfo();
    }));
}

// ---- Picking a target

void InventoryV2Tool::CloseWindow() {
    CloseAtOnce(GetFormProxy<UIFormInventoryV2>());
}

void InventoryV2Tool::OnPicking(bool begins) {
    // The end of picking only takes the label away; OnCancelClicked shows the window afterwards.
    if (!begins) return HideUIForm<UIFormBottomLabel>();
    ShowUIForm<UIFormBottomLabel>("MainCanvas");
    // An item may have no hint; the label then gets an empty text.
    const auto hint = InventoryHelper::GetSelectObjectBottomLabel(_selectedDataItem.code);
    SetupUIForm<UIFormBottomLabel>([text = hint ? hint->Text.Text() : ""](UIFormBottomLabel& form) {
        form.AddMessage(text);
        form.ShowHide(true);
    });
}

void InventoryV2Tool::OnSelectedObjectRefreshed(const FormSelectedObjectRefreshedSignal& signal) {
    // The hint gives way while the picked object has buttons and returns when the signal carries
    // none. Outside picking there is no label, and nothing happens.
    if (auto* label = GetForm<UIFormBottomLabel>()) label->ShowHide(!signal.ButtonsData);
}

// ---- Boxes

void InventoryV2Tool::OnContainerClicked(const Ref<UIContainerWidgetModel>& model, Transform* position) {
    // A preview cannot be selected: clicking it passes null, which clears the present selection.
    _inventoryV2ViewModel->SelectContainer(model->IsPreview ? nullptr : model, position, /*withAnimation=*/true);
}

void InventoryV2Tool::OnContainerInfo(const std::string& boxId) {
    Holder::UniversalBoxHelper->OpenUniversalBoxInfo(*this, boxId).Forget();
}

void InventoryV2Tool::OpenBox(const std::string& boxId, int32_t count) {
    // While a child tool is there, further clicks open nothing, which keeps a double tap from
    // opening a second box.
    if (ChildTool()) return;
    _inventoryV2ViewModel->UnselectContainer(/*withAnimation=*/false);
    Holder::UniversalBoxHelper->OpenUniversalBox(*this, boxId, count, {}, /*waitOpenObjectEffectCompleted=*/false)
        .Forget();
}

} // namespace orvanta
