/*
 * Asks the player to confirm a purchase before its action is run. Each method does a dry run of
 * its action first, then reads the price, and in the usual case hands a Prompt to Confirm. Confirm
 * either shows the prompt or, when the player lacks the price, sends the action straight to the
 * common checks. The caller's callback goes along on both ways. Purchases that are refused or have
 * no price skip the prompt, and a full storage leads to a help dialog instead.
 */
#include "tools/dialogs/BuyForSpiceTool.h"

#include "config/ConfigQueryHelpers.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormSelectedObjectConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "sync/commands/AsteroidActions.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/ProductionActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

// A player who lacks the price is offered the remedy, and is not asked a second time.
void BuyForSpiceTool::Confirm(Prompt prompt, AfterAction after) {
    // With a price of 50 and 30 in hand, no prompt is opened: the action goes to the checks
    // together with its callback, and the stored callbacks stay untouched.
    if (!CostValueType::EnoughResources(prompt.Currency, prompt.Price))
        return ExecuteActionWithChecksAndPromptsInternal(prompt.Action, std::move(after));
    // Whatever an earlier purchase left here is dropped, so that it is not carried over to this
    // one. Both callbacks must be settled before ShowPrompt, because the player's answer can come
    // any time after it.
    AfterBuyForSpiceAction = nullptr;
    _after = std::move(after);
    ShowPrompt(std::move(prompt));
}

void BuyForSpiceTool::ExecuteBoostActionWithPromptInternal(Ref<BoostAction> action, std::string prompt,
                                                           std::string title, AfterAction after) {
    // The errors of the dry run are not looked at here. It has to stay ahead of SpiceNeeded, which
    // is read for the prompt below.
    action->DryRun();
    if (title.empty()) title = Texts::StartBoosting.Text();
    Confirm({action, title, prompt, action->SpiceNeeded()}, std::move(after));
}

void BuyForSpiceTool::ExecuteBuyAttemptWithPromptInternal(Ref<BuyAttemptsAction> action, std::string prompt,
                                                          std::string title, AfterAction after) {
    action->DryRun();
    // An empty title is passed on as it is; the boost above puts a default in its place.
    Confirm({action, title, prompt, action->SpiceNeeded()}, std::move(after));
}

void BuyForSpiceTool::ExecuteRequestNowWithPromptInternal(Ref<RequestNowAction> action, AfterAction after) {
    action->DryRun();
    // An action without a cost gets a price of 0 and still goes through Confirm, unlike a skin
    // without a cost, which goes directly to the checks.
    const Ref<CostValueType> cost = action->RequestCost();
    Confirm({action, GlobalConstants::FormSelectedObjectConstants::RequestNowTitle,
             GlobalConstants::FormSelectedObjectConstants::RequestNowMsg, cost ? cost->Value : 0},
            std::move(after));
}

void BuyForSpiceTool::ExecuteFinishNowWithPromptInternal(Ref<FinishNowAction> action, AfterAction after) {
    action->DryRun();
    Confirm({action, Texts::FinishNowQuestion, Texts::AreYouSure, action->SpiceNeeded()}, std::move(after));
}

void BuyForSpiceTool::ExecuteFinishProductionNowWithPromptInternal(Ref<FinishProductionNow> action, AfterAction after) {
    action->DryRun();
    Confirm({action, Texts::FinishNowQuestion, Texts::AreYouSure, action->SpiceNeeded()}, std::move(after));
}

void BuyForSpiceTool::ExecutePurchaseWithPromptInternal(Ref<ActionBase> action, std::string name, AfterAction after,
                                                        std::string icon, std::string message) {
    if (message.empty()) message = Texts::AreYouSure.Text();
    const bool isAllowed = action->DryRun().empty(); // If not, the checks tell why.
    for (const ResourceType resource : MembersOf<ResourceType>()) {
        // The dry difference is what the action would add to the player's resources, so its sign
        // is turned. A change of -120 gives a price of 120, while a gain of 30 gives -30 and is
        // passed over.
        const int32_t price = -action->DiffInPath(WorldSections::User, "resources", NameOf(resource), /*dry=*/true);
        // The first resource with a price decides the currency of the prompt. The moves stand
        // inside a return, so they happen once at most, although this is a loop.
        if (isAllowed && price > 0)
            return Confirm({.Action = action,
                            .Title = std::move(name),
                            .Message = std::move(message),
                            .Price = price,
                            .Currency = resource,
                            .Icon = std::move(icon)},
                           std::move(after));
    }
    // This is reached when the dry run gave errors or when no resource would be spent. There is no
    // price to confirm then.
    ExecuteActionWithChecksAndPromptsInternal(action, std::move(after));
}

void BuyForSpiceTool::ExecuteBuySkinWithPromptInternal(Ref<BuySkinAction> action, AfterAction after) {
    action->DryRun();
    const Ref<CostValueType> cost = action->ResNeeded();
    if (!cost) return ExecuteActionWithChecksAndPromptsInternal(action, std::move(after)); // The checks tell why.
    const std::string name = L10N::GetLocalizedL10NInfo(GlobalConstants::ItemsNamesLocalizationPrefix +
                                                        (*action->Parameters)["skin_code"].ToText());
    Confirm(
        {.Action = action, .Title = name, .Message = Texts::AreYouSure, .Price = cost->Value, .Currency = cost->Type},
        std::move(after));
}

void BuyForSpiceTool::ExecuteBuyShieldWithPromptInternal(Ref<BuyShieldAction> action, AfterAction after) {
    action->DryRun();
    Confirm({action, Texts::BuyShieldForSpice, Texts::AreYouSure, action->SpiceNeeded()}, std::move(after));
}

void BuyForSpiceTool::ExecuteBuyResourceWithPromptInternal(Ref<BuyResourceAction> action, AfterAction after) {
    action->DryRun();
    const int32_t code = (*action->Parameters)["item_code"].ToInt();
    const Dictionary* item = Holder::ConfigQueryHelpers->GetConfigItemByCode(code);
    // A name that matches no ResourceType becomes none, which marks the item as something other
    // than a resource.
    const auto resource =
        EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(item, "Resource")).value_or(ResourceType::none);
    // A resource is named by its amount. Other goods take their name from the texts: code 7 looks
    // up shop_item_7.
    const std::string goods = resource != ResourceType::none
                                  ? Amount(action->Amount(), resource)
                                  : L10N::GetLocalizedL10NInfo(Format("shop_item_{0}", code));
    const std::string message = L10N::Format(Texts::BuyResourceForSpiceFormatR8, {goods});
    Confirm({action, Texts::AreYouSure, message, action->SpiceNeeded(), resource}, std::move(after));
}

void BuyForSpiceTool::ExecuteBuyResourceAmountWithPromptInternal(Ref<BuyResourceForSpiceAction> action,
                                                                 AfterAction after) {
    action->DryRun();
    // An error other than a lack of resources is preferred, so a full storage is noticed even if
    // the player is also short of the price. This way ends without a prompt, and the callback is
    // not run.
    if (ActionBase::ErrorCode(action->GetFirstNonInsufficientResourceErrorOrFirst().get()) == StorageIsFull) {
        // The parent is fetched before End closes this tool, since it is the parent that shows the
        // help. Without a parent the tool just closes.
        const Ref<ToolBase> parent = ParentTool();
        End();
        if (parent) parent->HighlightWithDialog(*action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
        return;
    }
    Confirm({action, NotEnough(action->Resource, /*genitive=*/true), WantToBuy(action->Amount(), action->Resource),
             action->SpiceNeeded(), action->Resource},
            std::move(after));
}

} // namespace orvanta
