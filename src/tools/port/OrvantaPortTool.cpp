/*
 * Drives the port window with its caravan, inventory, pass and embassy sheets. Listen wires the
 * tool to events of the widget classes, while SetupFormOrvantaPort subscribes to those of the one
 * window. The window starts in a loading state; OnFormOpenedEventHandler sets _formIsOpened and,
 * after a short wait in frames, RefreshFormOrvantaPort fills the current sheet. Sheet changes and
 * caravan purchases redraw through the same method, which ignores calls made before the window has
 * first opened. The getters at the end give other code a component to point at.
 */
#include "tools/port/OrvantaPortTool.h"

#include "app/managers/MessagesManager.h"
#include "app/signals/BaseSignals.h"
#include "battle/objects/MapObject.h"
#include "config/Names.h"
#include "config/texts/FormOrvantaPort.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/ui/Image.h"
#include "features/pass/OrvantaPassData.h"
#include "features/pass/OrvantaPassHelper.h"
#include "model/world/CostValueType.h"
#include "sync/commands/ShopActions.h"
#include "tools/chain/ToolForms.h"
#include "tools/chain/Wiring.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/story/CursorMarkerTool.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/hud/HudButtons.h"
#include "ui/inventory/UIFormInventoryItemInfo.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/pass/UIPassDeckWidget.h"
#include "ui/pass/UIPassProgress.h"
#include "ui/pass/UIPassScrollItem.h"
#include "ui/port/EmbassyItemWidget.h"
#include "ui/port/UICaravanContentWidget.h"
#include "ui/port/UIEmbassyContentWidget.h"
#include "ui/port/UIFormOrvantaPort.h"
#include "ui/scroll/UIDeck.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = OrvantaPortTool;
using Texts = GlobalConstants::FormOrvantaPort;

Ref<Tool> OrvantaPortTool::Create(MapView* view, Data data) {
    return FactorySlot<Tool>().Create(view, data);
}

OrvantaPortTool::OrvantaPortTool(MapView* view, Data data)
    : ToolBase(view)
    , _setup(data.ButtonsSetup)
    , _passRewardIdToPoint(data.PassRewardIdToPoint) {
    // Assigned in the body, not in the initialiser list, since _sheetToOpen is static, as the
    // captureless lambda in SetupCurrentSheet shows. Instances share it: the last sheet asked for
    // is the one a reopened window starts on.
    _sheetToOpen = data.SheetToOpen;
}

OrvantaPortTool::~OrvantaPortTool() = default;

// The widget events are static members of their classes, so a handler isn't tied to one widget or
// one window. One list serves both values of listen, so an event added here is covered in both
// directions.
void OrvantaPortTool::Listen(bool listen) {
    const Wiring wire(this, listen);
    wire(UIInventoryItemWidget::OnInventoryItemNeedValidateLockedEvent,
         &Tool::OnInventoryItemNeedValidateLockedEventHandler);
    wire(UIFormInventoryItemInfo::OnInventoryItemNeedValidateLockedEvent,
         &Tool::OnInventoryItemNeedValidateLockedEventHandler);
    wire(UIPassScrollItem::OnPassItemClickedEvent, &Tool::OnPassItemClickedEventHandler);
    wire(UIPassScrollItem::OnPassItemInfoClickedEvent, &Tool::OnPassItemInfoClickedEventHandler);
    wire(UIPassDeckWidget::OnActivateClickedEvent, &Tool::OnPassDeckWidgetActivateClickedEvent);
    wire(UIPassDeckWidget::OnGoldPassInfoClickedEvent, &Tool::OnGoldPassInfoClickedEventHandler);
    wire(UIPassDeckWidget::OnPassItemsScrollBeginDragEvent, &Tool::OnPassItemsScrollBeginDragEventHandler);
    wire(BuilderMapView::OnUpdateDailyActivityEvent, &Tool::RefreshFormOrvantaPort);
    wire(UIPassDeckWidget::OnFirstNotMaxedProgressOrMaxAvailableItemChangedEvent, &Tool::OnCurrentItemChanged);
    wire(UIEmbassyItemWidget::OnInfoClickedEvent, &Tool::OnEmbassyItemInfoClickHandler);
    wire(EmbassyItemWidget::OnInfoClicked, &Tool::OnEmbassyItemInfoClickedEventHandler);
    wire(EmbassyItemWidget::OnItemClicked, &Tool::OnEmbassyItemClickedEventHandler);
    wire.Signal<UpgradeFinishedSignal>(*Holder::Signals, &Tool::OnUpgradeFinished);
}

void OrvantaPortTool::AddAllForms() {
    AddPortForm();
    RegisterProxy<UIFormCancelButton>([this](UIFormCancelButton& form) {
        Subscribe(form.OnClickedEvent, &Tool::OnCancelClickedEventHandler);
        // PickObject moves the forms off-screen and then shows this button, which has to stay in
        // view as the way back.
        form.IgnoreShowHideByOutOffScreen = true;
    });
}

// Undoes what the tool leaves outside itself: marker, object selection, pending popup. The guard
// makes a repeated call return at once, and the base Destroy comes after the members have been
// used. Forms come back on screen last, as PickObject may have moved them off.
void OrvantaPortTool::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    CursorMarkerTool::Instance().Clear();
    if (_selectedObject) _selectedObject->SetSelected(false);
    _showInfoPopupCts.Cancel();
    ToolBase::Destroy(stopAllJobs);
    UIForm::ShowHideExistingFormsByOutOffScreen(true);
}

// ---- The window

void OrvantaPortTool::AddPortForm() {
    ShowFormModal<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) { SetupFormOrvantaPort(form); });
}

// Runs for the first window and again for one added after a cancelled pick, so nothing here may
// rely on an earlier form.
void OrvantaPortTool::SetupFormOrvantaPort(UIFormOrvantaPort& form) {
    Subscribe(form.CloseClickEvent, &Tool::CloseClickedHandler);
    Subscribe(form.FormOpenedEvent, &Tool::OnFormOpenedEventHandler);
    Subscribe(form.CurrentSheetChangedEvent, &Tool::OnCurrentSheetChangedEventHandler);
    Subscribe(form.OnInventoryItemClickedEvent, &Tool::OnInventoryItemClickedEventHandler);
    Subscribe(form.OnCaravanInventoryItemWidgetClickedEvent, &Tool::OnCaravanInventoryItemWidgetClickedEventHandler);
    Subscribe(form.OnEmbassyItemWidgetCardInfoClickedEvent, &Tool::OnEmbassyItemWidgetCardInfoClickedEventHandler);
    Subscribe(form.OnRefreshEmbassyItemsClicked, &Tool::OnRefreshEmbassyItemsClickedHandler);
    Subscribe(form.OnNextCaravanTimeBecameInThePastEvent, &Tool::RefreshFormOrvantaPort);
    Subscribe(form.OnEmbassyTimeBecameInThePastEvent, &Tool::OnEmbassyTimeBecameInThePastEventHandler);
    Subscribe(form.ShowOrvantaPortEvent, &Tool::ShowOrvantaPortEventHandler);
    Subscribe(form.SeasonCompletedEvent, &Tool::SeasonCompletedEventHandler);
    // After a cancelled pick the window is added while the other forms may still be off-screen;
    // the cancel handler doesn't bring them back.
    form.IgnoreShowHideByOutOffScreen = true;
    form.SetFormToLoadingState();
    form.SubscribeToEvents();
    SetupButtons();
    SetupCurrentSheet();
}

OrvantaPortTool::Sheet OrvantaPortTool::CurrentSheetType() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    return form ? form->CurrentSheet() : Sheet::None;
}

// An empty argument keeps the stored setup and a given one replaces it. SetupFormOrvantaPort
// relies on the empty form to put the stored buttons on a new window.
void OrvantaPortTool::SetupButtons(std::optional<Buttons> setup) {
    _setup = setup.value_or(_setup);
    SetupUIForm<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) {
        form.SetupButtons(_setup, OrvantaPassHelper::GetOrvantaPassData()->SeasonId);
    });
}

void OrvantaPortTool::SetupCurrentSheet(std::optional<Sheet> sheet) {
    _sheetToOpen = sheet.value_or(_sheetToOpen);
    SetupUIForm<UIFormOrvantaPort>([](UIFormOrvantaPort& form) { form.SetCurrentSheet(_sheetToOpen); });
}

void OrvantaPortTool::OnFormOpenedEventHandler() {
    _formIsOpened = true;
    FillFirst().Forget();
}

Task<> OrvantaPortTool::FillFirst() {
    // The fill is skipped if the wait reports cancellation, so a tool closed in these frames
    // doesn't touch the form.
    if (!co_await Frame::Skip(FramesBeforeFirstFill, ToolCancellationToken()).Quietly()) RefreshFormOrvantaPort();
}

void OrvantaPortTool::RefreshFormOrvantaPort() {
    SetupUIForm<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) {
        // Sheet changes and map events can arrive before the opening has finished; the first fill
        // comes from FillFirst, so nothing is lost by returning.
        if (!_formIsOpened) return;
        form.UpdateResources();
        switch (form.CurrentSheet()) {
        case Sheet::Caravan:
            return form.RefreshFormOnlyCaravanItems(InventoryHelper::GetGalacticPortDataItems());
        case Sheet::Inventory:
            return form.RefreshFormOnlyInventoryItems(InventoryHelper::GetInventoryDeckData());
        case Sheet::OrvantaPass:
            return form.RefreshFormOnlyOrvantaPassItems(OrvantaPassHelper::GetOrvantaPassData(), _passRewardIdToPoint);
        case Sheet::Embassy:
            return form.RefreshEmbassyItems();
        case Sheet::None:
            break;
        }
    });
}

void OrvantaPortTool::OnCurrentSheetChangedEventHandler() {
    // The marker may point at a cell of the sheet being left.
    CursorMarkerTool::Instance().Clear();
    SetupUIForm<UIFormOrvantaPort>([this](UIFormOrvantaPort& form) {
        if (form.ShouldResetGalacticPortRefreshedNotSeen()) View()->ResetGalacticPortRefreshedNotSeen();
    });
    RefreshFormOrvantaPort();
}

void OrvantaPortTool::ShowOrvantaPortEventHandler() {
    OpenShopCategory(ShopCategory::Resources, PortClass);
}

// ---- The caravan

void OrvantaPortTool::OnCaravanInventoryItemWidgetClickedEventHandler(UICaravanInventoryItemWidget* widget) {
    const auto offer = widget ? As<InventoryItemData>(widget->ScrollItemData) : nullptr;
    if (!offer || offer->Item.code == 0) return;
    const InventoryHelper::InventoryItem& item = offer->Item;
    // Stops at the limit, not past it: with a limit of 5, owning 4 lets the purchase go on and
    // owning 5 shows the message.
    if (InventoryHelper::GetInventoryItemsCount(item.code) >= item.limit)
        return ShowMessage(GlobalConstants::ActionsErrorsCodes::GetLocalizedValue(
                               GlobalConstants::ActionsErrorsCodes::LimitHasBeenReachedNoFormat),
                           MessageDetailsType::Critical);
    widget->RememberParentForAnimation();
    const std::string price =
        CostValueType(item.cost_price, item.cost_resource)
            .GetCostWithTag(/*checkEnoughResources=*/true, /*iconFromRight=*/true, /*showPlus=*/false);
    const std::string question =
        FormatOrAsIs(Texts::BuyInventoryFormat.Text(), InventoryHelper::GetInventoryName(item), price);
    const auto ask = [question, icon = item.main_icon](UIFormMessageBox& form) {
        form.SetMessage(ButtonsSetup::YesNo, Texts::BuyInventoryTitle.Text(), question);
        form.ShowSubject(icon);
    };
    // The question outlives this call, and the card may be gone by the time it is answered. So the
    // lambda takes the code and a Handle, which BuyCaravanItem's callback tests before playing the
    // animation.
    const auto buy = [this, code = item.code, card = Handle(widget)](const UIEventArgs&) {
        BuyCaravanItem(code, card);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = ask, .Yes = Owned(this, buy)}).Forget();
}

void OrvantaPortTool::BuyCaravanItem(int32_t code, Handle<UICaravanInventoryItemWidget> widget) {
    const auto bought = [this, widget](const Value&) {
        // The animation starts before the redraw, while the card still belongs to the item bought.
        if (widget) widget->PlayClaimAnimation({});
        View()->SendActions(/*notifyNow=*/true);
        RefreshFormOrvantaPort();
    };
    ExecuteActionWithChecksAndPrompts(New<BuyRarityAction>(code), {.Done = Owned(this, bought)});
}

// ---- What others point at

Component* OrvantaPortTool::GetOrvantaPassProgressStarIcon() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    return form && form->SelectedPassProgress ? form->SelectedPassProgress->PassStarIcon.Get() : nullptr;
}

// Null without the window or its pass widget, so a caller has to be ready for no target; the
// getters around it follow the same rule.
Component* OrvantaPortTool::GetOrvantaPassActivateButton() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    return form && form->OrvantaPassWidget ? form->OrvantaPassWidget->GoldenActivateButton.Get() : nullptr;
}

Component* OrvantaPortTool::GetEmbassyTabButton() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    return form ? form->EmbassyButton.Get() : nullptr;
}

// Returns the first active row whose golden cell is active and holds a real reward: a cell with no
// data or of type none is passed over. Null if no row fits or the pass widget isn't there.
UIPassScrollItem* OrvantaPortTool::GetPassScrollItem() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    if (!form || !form->OrvantaPassWidget) return nullptr;
    for (UIPassScrollItem* row :
         form->OrvantaPassWidget->GetSceneObject().GetComponentsBelow<UIPassScrollItem>(Search::ActiveOnly)) {
        const auto& cell = row->PassGoldItem;
        if (cell && cell->IsActiveAndEnabled() && cell->Data && cell->Data->type != PassRewardType::none) return row;
    }
    return nullptr;
}

// Any active offer will do: the first one found is returned, whatever it holds, and null if the
// deck is absent or has no active offer.
Component* OrvantaPortTool::GetEmbassyItem() const {
    const auto* form = GetForm<UIFormOrvantaPort>();
    if (!form || !form->EmbassyCaravanDeck) return nullptr;
    for (UIEmbassyItemWidget* item :
         form->EmbassyCaravanDeck->GetSceneObject().GetComponentsBelow<UIEmbassyItemWidget>(Search::ActiveOnly))
        if (item->IsActiveAndEnabled()) return item;
    return nullptr;
}

} // namespace orvanta
