/*
 * Puts questions and remedies between the player's wish and the command that carries it out.
 * Commands that may need a purchase or a confirmation go to a new BuyForSpiceTool, added as a
 * child, together with what is to happen afterwards. The upgrade methods choose the command and
 * send it down that same path. Claiming rewards is tried dry first, and the player is asked if the
 * storages cannot hold them. At the end, clicks for hints are turned into popups.
 */
#include "tools/chain/ToolBase.h"

#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/objects/MapObject.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/ShopStrings.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "features/events/SpecialEventsHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/map/MapView.h"

namespace orvanta {

using Values = DictionaryUtils;

// ---- Message boxes

Task<Ref<MessageBoxTool>> ToolBase::AddMessageBoxTool(MessageBoxOptions options) {
    // The options are moved into the box, and the task ends when the box has been added as a
    // child. Callers that do not need the box just forget the task.
    const auto box = Holder::MessageBoxToolFactory.Create(View(), std::move(options));
    co_await AddChildTool(box);
    co_return box;
}

// The callback is handed over as Destroyed, not as Yes, so this method does not tell it which
// button was pressed.
void ToolBase::ShowMessageBox(std::string title, std::string desc, FormHandler destroyCallback) {
    // Title and text are captured by value, since the closure goes along with the options and may
    // outlive this call.
    const auto setUp = [title, desc](UIFormMessageBox& form) { form.SetMessage(ButtonsSetup::YesNo, title, desc); };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Destroyed = std::move(destroyCallback)}).Forget();
}

// ---- Commands that may need a remedy or a confirmation

Ref<BuyForSpiceTool> ToolBase::AddBuyForSpiceTool() {
    // A new tool for each command, so two commands do not share one tool's state. Adding it is not
    // awaited; the caller gets the tool at once and hands it the command.
    const auto tool = FactorySlot<BuyForSpiceTool>().Create(View());
    AddChildTool(tool).Forget();
    return tool;
}

// The general way for a command. The methods below do the same for particular kinds of command,
// each through its own entry point in the tool.
void ToolBase::ExecuteActionWithChecksAndPrompts(Ref<ActionBase> action, AfterAction after, ActionChecks checks) {
    AddBuyForSpiceTool()->ExecuteActionWithChecksAndPromptsInternal(std::move(action), std::move(after),
                                                                    std::move(checks));
}

void ToolBase::ExecuteRequestNowWithPrompt(Ref<RequestNowAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteRequestNowWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteBoostActionWithPrompt(Ref<BoostAction> action, std::string prompt, std::string title,
                                            AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBoostActionWithPromptInternal(action, prompt, title, std::move(after));
}

void ToolBase::ExecuteBuyAttemptWithPrompt(Ref<BuyAttemptsAction> action, std::string prompt, std::string title,
                                           AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBuyAttemptWithPromptInternal(action, prompt, title, std::move(after));
}

void ToolBase::ExecuteFinishNowWithPrompt(Ref<FinishNowAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteFinishNowWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteFinishProductionNowWithPrompt(Ref<FinishProductionNow> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteFinishProductionNowWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteBuySkinWithPrompt(Ref<BuySkinAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBuySkinWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteBuyShieldWithPrompt(Ref<BuyShieldAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBuyShieldWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteBuyResourceWithPrompt(Ref<BuyResourceAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBuyResourceWithPromptInternal(action, std::move(after));
}

void ToolBase::ExecuteBuyResourceAmountWithPrompt(Ref<BuyResourceForSpiceAction> action, AfterAction after) {
    AddBuyForSpiceTool()->ExecuteBuyResourceAmountWithPromptInternal(action, std::move(after));
}

void ToolBase::ShowBuySpiceDialog(const CostValueType& res) {
    // Just the amount is passed on; the type held in the cost is not looked at.
    AddBuyForSpiceTool()->ShowBuySpiceDialogInternal(res.Value);
}

// ---- Upgrades

static Ref<ActionBase> UpgradeOf(const MapObject& obj, bool upgrade2, bool ccCannon) {
    // A factory that has a research center is upgraded through it: code, state and object id then
    // come from the center, not from the object that was passed in.
    const auto* factory = dynamic_cast<const FactoryBuilderMapObject*>(&obj);
    const MapObject& upgraded = factory && factory->ResearchCenter() ? *factory->ResearchCenter() : obj;
    // The cannon is asked about first, so with both flags set it wins over upgrade2. Its command
    // takes no object id.
    if (ccCannon) return New<UpgradeCC_CannonAction>(upgraded.Code(), upgraded.State());
    if (upgrade2) return New<Upgrade2Action>(upgraded.Code(), upgraded.State(), upgraded.ObjectId());
    return New<UpgradeAction>(upgraded.Code(), upgraded.State(), upgraded.ObjectId());
}

void ToolBase::UpgradeObject(MapObject& obj, bool upgrade2, CallbackObject afterUpgradeCallback,
                             Value afterUpgradeCbParam, bool ccCannon, Ref<ActionBase> inventoryAction,
                             bool checkActionWithHighlight) {
    // Holds the object for the whole call, since actions are sent and callbacks handed on while it
    // is still needed.
    const Ref<MapObject> kept(&obj);
    // A collector is emptied before its upgrade, and the collecting is sent at once, so it stands
    // ahead of the upgrade command.
    if (obj.HasClass(ObjectClasses::Collector)) {
        New<CollectAction>(obj.Code(), obj.State(), obj.ObjectId())->ExecuteAction();
        _view->SendActions(/*notifyNow=*/true);
    }
    // The command center needs to know which of its two upgrades the item is for, so the choice is
    // written into the item's action as 1 or 0.
    if (inventoryAction && As<CommandCenterBuilderMapObject>(&obj))
        inventoryAction->AddParameter("CcCannon", ccCannon ? 1 : 0);
    // An action from the inventory takes the place of the ordinary upgrade, and upgrade2 then has
    // no effect.
    const Ref<ActionBase> action = inventoryAction ? inventoryAction : UpgradeOf(obj, upgrade2, ccCannon);
    ExecuteActionWithChecksAndPrompts(action, {std::move(afterUpgradeCallback), std::move(afterUpgradeCbParam)});
    // This comes after the command has been handed over, and uses the same action object.
    if (checkActionWithHighlight) CheckActionWithHighlight(*action);
}

void ToolBase::UpgradeSpecialEventObject(CallbackObject afterUpgradeCallback) {
    MapObject* obj = _view->FindObjectById(SpecialEventsHelper::GetCurrentSpecialEventObjectId());
    if (!obj) {
        zoLog::Error(this, "UpgradeSpecialEventObject -> obj == null");
        // The callback is called even if the object is not found, with an empty value, so the
        // caller is not left waiting.
        return afterUpgradeCallback({});
    }
    // The view is copied into the closure, so the callback does not reach back into this tool. The
    // actions are sent before the caller's own callback runs.
    const auto after = [view = _view, afterUpgradeCallback](const Value& param) {
        view->SendActions(/*notifyNow=*/true);
        afterUpgradeCallback(param);
    };
    UpgradeObject(*obj, /*upgrade2=*/false, after, {}, /*ccCannon=*/false, nullptr, /*checkActionWithHighlight=*/false);
}

// Like UpgradeObject, this lets an inventory action replace the usual command. The laboratory
// supplies code, state and id, and classId says what is upgraded in it.
void ToolBase::UpgradeUnitOrPerk(MapObject& laboratory, int32_t classId, CallbackObject afterUpgradeCallback,
                                 Value afterUpgradeCbParam, Ref<ActionBase> inventoryAction) {
    const Ref<ActionBase> action = inventoryAction
                                       ? inventoryAction
                                       : Ref<ActionBase>(New<UpgradeUnitAction>(laboratory.Code(), laboratory.State(),
                                                                                laboratory.ObjectId(), classId));
    ExecuteActionWithChecksAndPrompts(action, {std::move(afterUpgradeCallback), std::move(afterUpgradeCbParam)});
    // The errors are read as they stand right after the command has been handed over. With errors
    // the player is pointed to the cause; without them an old highlight is taken away, if there
    // still is a view.
    if (action->errors)
        HighlightWithDialog(*action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    else if (_view)
        _view->ResetHighlightClassAndAction();
}

// ---- Rewards that the storages may not hold

std::string ToolBase::GetResourceValueForStorageString(int32_t value, ResourceType res) {
    // These three resources have a colour mark, and for others the result is empty. Uranium puts
    // the number between #G and ##, followed by its sprite.
    const std::string_view color = res == ResourceType::uranium    ? "G"
                                   : res == ResourceType::minerals ? "B"
                                   : res == ResourceType::gold_ore ? "O"
                                                                   : "";
    if (color.empty()) return {};
    return Format("#{0}{1}##  <sprite name={2}>", color, TextHelper::ToDigitNumber(value), res);
}

std::string ToolBase::ComposeNotEnoughStorageString(int32_t actual, int32_t expected, ResourceType res) {
    // Nothing expected means no lines for this resource. With 300 actual and 1000 expected, the
    // first line says 300 and the second 700. Equal amounts still give two lines, the second with
    // 0, so the caller must know from elsewhere whether to ask.
    if (expected < 1) return {};
    return L10N::Format("inbox_fill_resource_desc_1", {GetResourceValueForStorageString(actual, res)}) + "\n" +
           L10N::Format("inbox_fill_resource_desc_2", {GetResourceValueForStorageString(expected - actual, res)}) +
           "\n";
}

void ToolBase::ExecuteClaimResourcesWithPrompt(ActionBase& action, Callback<void()> cb) {
    // The parameters are read after the dry run, so it has to come first. The claim itself is not
    // carried out here but left to the callback.
    action.DryRun();
    const auto written = [&](std::string_view key) { return Values::GetIntOrDefault(action.Parameters.get(), key, 0); };
    std::string lines;
    for (const ResourceType res : {ResourceType::minerals, ResourceType::uranium, ResourceType::gold_ore})
        lines += ComposeNotEnoughStorageString(written(Format("__{0}_actual", res)),
                                               written(Format("__{0}_expected", res)), res);
    // With no request for a box, or no lines to show, the callback runs at once. Otherwise it is
    // handed to AskBeforeLoss with the text.
    if (written("__show_msg_box") < 1 || lines.empty()) return cb();
    AskBeforeLoss(*this, std::string(GlobalConstants::ShopStrings::StoragesAreFilled),
                  lines + "\n" + L10N::GetLocalizedL10NInfo("continue_question"), std::move(cb));
}

// ---- Hints

void ToolBase::ClickedForInfoPopupHandler(const UIEventArgs& args) {
    // Arguments of another type carry no dictionary and are ignored.
    if (const auto* given = dynamic_cast<const UIEventArgsWithObj*>(&args))
        OnClickedForPopupHandler(given->param.AsDictionary());
}

void ToolBase::OnClickedForPopupHandler(Dictionary* params) {
    // Until the tutorial is completed, such clicks do nothing.
    if (!Holder::LibModel->TutorialCompleted()) return;
    const std::string code = Values::GetValueOrDefault(params, "message_code").ToText();
    if (code.empty()) return;
    // The caller's own dictionary is changed: the code becomes the message, marked as localized,
    // and the same dictionary is passed to the popup. Without a code it stays untouched.
    params->Set("message", code);
    params->Set("localized", true);
    open_popup(params);
}

} // namespace orvanta
