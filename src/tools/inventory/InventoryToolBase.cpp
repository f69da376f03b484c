/*
 * Uses an inventory item in one of three ways: through a prompt dialog, by handing over to the
 * laboratory tool, or on an object that the player picks on the map. UseSelectedItem chooses the
 * way from _selectedDataItem, which the derived tool has to fill beforehand. Picking closes the
 * window and sets _isPicking. The cancel button ends it and brings the window back, while the
 * select tool is handed Close, which destroys this whole tool.
 */
#include "tools/inventory/InventoryToolBase.h"

#include "app/managers/MessagesManager.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/texts/FormInventoryConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "localisation/L10N.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/inventory/InventorySelectTool.h"
#include "tools/research/LaboratoryResearchTool.h"
#include "tools/selection/SelectObjectTool.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormProxy.h"
#include "ui/hud/HudButtons.h"
#include "ui/inventory/UIFormInventoryItemInfo.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::FormInventoryConstants;
using Tool = InventoryToolBase;

InventoryToolBase::InventoryToolBase(MapView* view) : ToolBase(view) {
    _supportOwnBackHandler = true;
}

InventoryToolBase::~InventoryToolBase() = default;

void InventoryToolBase::AddAllForms() {
    ShowWindow();
    // The cancel button is only registered here; BeginPicking shows it.
    RegisterProxy<UIFormCancelButton>([this](UIFormCancelButton& form) {
        Subscribe(form.OnClickedEvent, &Tool::OnCancelClicked);
        // BeginPicking moves the existing forms off the screen, and the button that ends the
        // picking must not go with them.
        form.IgnoreShowHideByOutOffScreen = true;
    });
}

void InventoryToolBase::Destroy(bool stopAllJobs) {
    if (IsDestroying()) return;
    Unselect();
    ToolBase::Destroy(stopAllJobs);
    // Undoes the hiding done in BeginPicking, so that the other forms come back when the tool ends
    // in the middle of picking.
    UIForm::ShowHideExistingFormsByOutOffScreen(true);
}

// Goes back one layer at a time: first the item info, then the picking, and only then the tool
// itself.
void InventoryToolBase::BackHandler() {
    if (GetFormProxy<UIFormInventoryItemInfo>()) return CloseItemInfo(); // It lies over the inventory.
    if (_isPicking) return OnCancelClicked();
    Close();
}

void InventoryToolBase::CloseAtOnce(const Ref<UIFormProxy>& form) {
    if (!form) return;
    form->CloseImmediately();
    RemoveFormProxy(form.get());
}

void InventoryToolBase::CloseItemInfo() {
    CloseAtOnce(GetFormProxy<UIFormInventoryItemInfo>());
}

// ---- Using an item

void InventoryToolBase::ValidateLocked(const InventoryHelper::InventoryItem& item, const InventoryLockAnswer& answer) {
    InventoryHelper::UnavailabilityReason reason;
    const bool unavailable = InventoryHelper::IsInventoryActionUnavailable(View(), item.action, reason, nullptr);
    answer(unavailable, reason);
}

void InventoryToolBase::UseSelectedItem() {
    using enum InventoryAction;
    const InventoryAction action = _selectedDataItem.action;
    InventoryHelper::UnavailabilityReason reason;
    // The same test as in ValidateLocked, made again at the moment of use, because the state may
    // have changed since the widget got its answer.
    if (InventoryHelper::IsInventoryActionUnavailable(View(), action, reason, nullptr))
        return ShowMessage(reason.Reason, MessageDetailsType::Critical);
    if (action == finish_unit_upgrade || action == unit_upgrade) return OpenLaboratory();
    if (action == finish_building || action == finish_hero_upgrade || action == instant_upgrade ||
        action == instant_hero_upgrade)
        return BeginPicking();
    // Only boost_ship brings its own target. For the other actions that get this far the target is
    // null.
    MapObject* target = action == boost_ship ? View()->Ship.get() : nullptr;
    InventoryHelper::CreateInventoryActionWithPromptDialog(*this, _selectedDataItem, target,
                                                           Owned(this, [this](const Ref<ActionBase>& command) {
                                                               CloseItemInfo();
                                                               ExecuteAction(command, /*showMessage=*/true);
                                                               View()->SendActions(/*notifyNow=*/true);
                                                               // Executing or sending the command may have ended
                                                               // this tool, and OnUsed redraws the window, so it is
                                                               // left out then.
                                                               if (!IsDestroying()) OnUsed();
                                                           }));
}

void InventoryToolBase::OpenLaboratory() {
    if (!View()->Laboratory)
        return ShowMessage(
            FormatOrAsIs(Texts::LockedReasonNoBuildingFormat.Text(), L10N::GetLocalizedL10NInfo("shop_item_70100")),
            MessageDetailsType::Critical);
    AddChildTool(LaboratoryResearchTool::Create(View(), *View()->Laboratory)).Forget();
}

// ---- Picking a target

void InventoryToolBase::BeginPicking() {
    _isPicking = true;
    UIForm::ShowHideExistingFormsByOutOffScreen(false);
    CloseItemInfo();
    CloseWindow();
    ShowUIForm<UIFormCancelButton>("MainCanvas");
    OnPicking(/*begins=*/true);
}

void InventoryToolBase::OnCancelClicked() {
    // Clearing the flag in the test makes a second click do nothing, so the window is not shown
    // twice.
    if (!std::exchange(_isPicking, false)) return;
    RemoveChildTool(false);
    HideUIForm<UIFormCancelButton>();
    OnPicking(/*begins=*/false);
    ShowWindow();
}

void InventoryToolBase::Unselect() {
    const Ref<MapObject> object = std::exchange(_selectedObject, nullptr);
    if (!object) return;
    object->SetSelected(false);
    object->ShowBubbleSelected = true;
}

// A null object means that nothing is picked: the highlight goes, and the child tool is removed
// only if it is the select tool. With an object, whatever child there is makes room for the new
// one.
void InventoryToolBase::TryAddInventorySelectTool(MapObject* obj) {
    Unselect();
    _selectedObject = obj;
    if (obj || As<InventorySelectTool>(ChildTool())) RemoveChildTool(false);
    if (!obj) return;
    obj->ShowBubbleSelected = false; // Its name stands over the bar.
    obj->SetSelected(true);
    auto actions = obj->GetAvailableActions();
    SelectObjectTool::FilterInventoryActionsAvailability(actions, obj);
    // The object stays highlighted but gets no select tool when the item's action is not among
    // those it offers.
    if (std::ranges::count(actions, NameOf(_selectedDataItem.action)) == 0) return;
    AddChildTool(FactorySlot<InventorySelectTool>().Create(View(), _selectedDataItem, _selectedObject,
                                                           Callback<void()>(this, &Tool::Close)))
        .Forget();
}

} // namespace orvanta
