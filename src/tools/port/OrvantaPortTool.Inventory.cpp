/*
 * Handles the inventory sheet: opening the card of an item, selling it, using it, and picking a
 * building on the map when the item needs one. A click stores the item in _selectedDataItem, and
 * the later handlers work from that field. Use either sends the player to the laboratory, closes
 * the windows and waits for a building, or prompts for the action straight away. While picking,
 * TryAddInventorySelectTool keeps the chosen object in _selectedObject, and the cancel button
 * brings the port window back.
 */
#include "tools/port/OrvantaPortTool.h"
#include "app/managers/MessagesManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "tools/chain/ToolForms.h"
#include "tools/inventory/InventorySale.h"
#include "tools/inventory/InventorySelectTool.h"
#include "tools/research/LaboratoryResearchTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/hud/HudButtons.h"
#include "ui/inventory/UIFormInventoryItemInfo.h"
#include "ui/inventory/UIInventoryItemWidget.h"
#include "ui/port/UIFormOrvantaPort.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = OrvantaPortTool;
using Texts = GlobalConstants::FormInventoryConstants;

// The local Ref keeps the proxy alive across both calls. Dropping the proxy matters as much as
// closing the form: the item click and the cancel button both test GetFormProxy, and a proxy left
// behind would make them return without doing anything.
template <class Form> void OrvantaPortTool::CloseAtOnce() {
    const Ref<UIFormProxy> proxy(GetFormProxy<Form>());
    if (!proxy) return;
    proxy->CloseImmediately();
    RemoveFormProxy(proxy.get());
}

void OrvantaPortTool::OnInventoryItemNeedValidateLockedEventHandler(
    const InventoryHelper::InventoryItem& item,
    const Callback<void(bool, const InventoryHelper::UnavailabilityReason&)>& callback) {
    // While a child tool is open the callback isn't called at all, so the widget gets no answer.
    if (ChildTool()) return;
    InventoryHelper::UnavailabilityReason reason;
    const bool unavailable = InventoryHelper::IsInventoryActionUnavailable(View(), item.action, reason, nullptr);
    callback(unavailable, reason);
}

void OrvantaPortTool::UpdateDeck() {
    if (auto* form = GetForm<UIFormOrvantaPort>()) form->UpdateInventoryDeck(/*controlZeroAnchoredPosition=*/false);
}

// ---- The card of one item

void OrvantaPortTool::OnInventoryItemClickedEventHandler(UIInventoryItemWidget* widget) {
    if (!widget || !widget->Data() || GetFormProxy<UIFormInventoryItemInfo>()) return;
    _selectedDataItem = widget->Data()->Item;
    RegisterProxy<UIFormInventoryItemInfo>([this](UIFormInventoryItemInfo& form) {
        SetupFormInventoryItemInfo(form);
    })->Show("");
}

void OrvantaPortTool::SetupFormInventoryItemInfo(UIFormInventoryItemInfo& form) {
    Subscribe(form.SellClicked, &Tool::OnSellClickedEventHandler);
    Subscribe(form.UseClicked, &Tool::OnInventoryItemUseEventHandler);
    Subscribe(form.CloseClicked, &Tool::OnInventoryItemInfoCloseEventHandler);
    form.Refresh(_selectedDataItem);
}

void OrvantaPortTool::OnInventoryItemInfoCloseEventHandler() {
    CloseAtOnce<UIFormInventoryItemInfo>();
}

void OrvantaPortTool::OnSellClickedEventHandler() {
    SellInventoryItem(*this, _selectedDataItem, Owned(this, [this] {
        UpdateDeck();
        OnInventoryItemInfoCloseEventHandler();
    }));
}

void OrvantaPortTool::OnInventoryItemUseEventHandler() {
    using enum InventoryAction;
    const InventoryAction action = _selectedDataItem.action;
    InventoryHelper::UnavailabilityReason reason;
    if (InventoryHelper::IsInventoryActionUnavailable(View(), action, reason, nullptr))
        return ShowMessage(reason.Reason, MessageDetailsType::Critical);
    if (action == finish_unit_upgrade || action == unit_upgrade) return OpenLaboratoryResearch();
    if (action == finish_building || action == finish_hero_upgrade || action == instant_upgrade ||
        action == instant_hero_upgrade)
        return PickObject();
    // Only the ship boost has its target set here; other actions take whatever _selectedObject
    // holds, which may be null.
    if (action == boost_ship) _selectedObject = View()->Ship;
    InventoryHelper::CreateInventoryActionWithPromptDialog(*this, _selectedDataItem, _selectedObject.get(),
                                                           Owned(this, [this](const Ref<ActionBase>& command) {
                                                               OnInventoryItemInfoCloseEventHandler();
                                                               ExecuteAction(command, /*showMessage=*/true);
                                                               View()->SendActions(/*notifyNow=*/true);
                                                               UpdateDeck();
                                                           }));
}

void OrvantaPortTool::OpenLaboratoryResearch() {
    if (!View()->Laboratory)
        return ShowMessage(
            FormatOrAsIs(Texts::LockedReasonNoBuildingFormat.Text(), L10N::GetLocalizedL10NInfo("shop_item_70100")),
            MessageDetailsType::Critical);
    AddChildTool(LaboratoryResearchTool::Create(View(), *View()->Laboratory)).Forget();
}

// ---- Picking the building that an item is for

void OrvantaPortTool::PickObject() {
    // Other forms go off-screen and the two proxies are removed, leaving the map free for the
    // choice. The cancel button ignores the off-screen switch and can later reopen the window,
    // which it does only if the port proxy is gone.
    UIForm::ShowHideExistingFormsByOutOffScreen(false);
    CloseAtOnce<UIFormInventoryItemInfo>();
    CloseAtOnce<UIFormOrvantaPort>();
    ShowHideCancelButton(true);
}

void OrvantaPortTool::ShowHideCancelButton(bool show) {
    if (show)
        ShowUIForm<UIFormCancelButton>("MainCanvas");
    else
        HideUIForm<UIFormCancelButton>();
}

void OrvantaPortTool::OnCancelClickedEventHandler() {
    // With the window already present there is nothing to cancel, and a second one must not be
    // added.
    if (GetFormProxy<UIFormOrvantaPort>()) return;
    RemoveChildTool(false);
    ShowHideCancelButton(false);
    AddPortForm();
}

void OrvantaPortTool::TryAddInventorySelectTool(MapObject* selectedObject) {
    // The old mark goes before the new object is stored, so at most one object stays marked by
    // this tool.
    if (_selectedObject) _selectedObject->SetSelected(false);
    _selectedObject = selectedObject;
    // Choosing an object replaces any child tool; choosing none removes only an
    // InventorySelectTool and leaves other children open.
    if (selectedObject || As<InventorySelectTool>(ChildTool())) RemoveChildTool(false);
    if (!selectedObject) return;
    selectedObject->SetSelected(true);
    auto actions = selectedObject->GetAvailableActions();
    SelectObjectTool::FilterInventoryActionsAvailability(actions, selectedObject);
    // The tool opens only if the object's filtered actions include the stored item's action by
    // name; otherwise the object stays marked, with no tool opened.
    if (std::ranges::count(actions, NameOf(_selectedDataItem.action)) == 0) return;
    AddChildTool(FactorySlot<InventorySelectTool>().Create(View(), _selectedDataItem, _selectedObject,
                                                           Callback<void()>(this, &Tool::CloseClickedHandler)))
        .Forget();
}

} // namespace orvanta
