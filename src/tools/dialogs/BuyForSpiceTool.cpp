/*
 * Dry-runs a command, runs it for real when nothing refuses it, and otherwise picks a remedy by
 * the kind of refusal. The command waits in AfterBuyForSpiceAction and its callbacks in _after,
 * while the purchase on offer sits in BuyForSpiceAction with the prompt's texts beside it. A Yes
 * pays for the purchase, sends it, and puts the waiting command through the same checks from the
 * start, so one command can lead to several prompts in a row. The message box draws from those
 * fields, which must be filled before it is added.
 */
#include "tools/dialogs/BuyForSpiceTool.h"

#include "app/root/AppViews.h"
#include "battle/ai/BuildingStates.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/scenery/Obstacle.h"
#include "battle/objects/MapObject.h"
#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormEarnDeduvasConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Format.h"
#include "features/quests/TasksHelper.h"
#include "localisation/L10N.h"
#include "model/rules/LibProcessor.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "model/world/ShopCategory.h"
#include "platform/account/UserInfo.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/hud/MainBuilderTool.h"
#include "tools/shop/ShopTool.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/dialogs/UIMessageBoxSupplyWidget.h"
#include "ui/forms/UIEventArgs.h"
#include "ui/shop/ShopItemDetails.h"
#include "ui/shop/UIDeduvaItemWidget.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"
#include "views/map/MapView.h"

namespace orvanta {

using Texts = GlobalConstants::DialogStrings;

BuyForSpiceTool::BuyForSpiceTool(MapView* view) : ToolBase(view, /*log=*/false) {}

BuyForSpiceTool::~BuyForSpiceTool() = default;

// ---- The checks

void BuyForSpiceTool::ExecuteActionWithChecksAndPromptsInternal(Ref<ActionBase> action, AfterAction after,
                                                                ActionChecks checks) {
    // When no command waits, for instance after a paid prompt that stood alone, there is nothing
    // left to check and the callback runs at once. It is the one already stored in _after; the
    // argument is not read on this path.
    if (!action || IsDestroying()) return ExecuteAfterBuyForSpiceCallback();
    AfterBuyForSpiceAction = action;
    _after = std::move(after);
    action->UpdateAtParameter();
    // DryRun returns the refusal text, so an empty string means the command would be accepted.
    const bool isRefused = !action->DryRun().empty();
    // This test stands before the accepted case, so it also stops a command whose dry run passed.
    // The command ends with a message and without its callback.
    if (MoreConstructionsThanBusyBuilder(*action))
        return End(L10N::GetLocalizedOrInputValue(GlobalConstants::ActionsErrorsCodes::InsufficientResourceBuilders));
    if (!isRefused) {
        // With OnlyDryMode the command is checked but not carried out, and the caller still gets
        // its Done callback.
        if (!checks.OnlyDryMode) action->RealRun();
        return ExecuteAfterBuyForSpiceCallback();
    }

    const Ref<Dictionary> error = action->GetFirstError();
    if (const Ref<CostValueType> missing = ActionBase::GetInsufficientResource(error.get())) {
        // The caller's hook may destroy this tool, for instance by closing what it belongs to, so
        // the tool's state is tested again before a remedy is offered.
        checks.NotEnoughResources();
        if (!IsDestroying()) OfferRemedy(action, *missing);
        return;
    }
    // What is left are refusals that no purchase cures. A full storage or too low a command center
    // is explained by a highlight; other errors are shown as text, or dropped silently if the
    // caller asked for that.
    if (!CheckStoragesLimitAndCCLevelWithHighligh(*action)) return;
    End(checks.ShowErrorMessage ? action->Result : "");
}

bool BuyForSpiceTool::MoreConstructionsThanBusyBuilder(const ActionBase& action) const {
    // Fewer busy builders than building sites that need one means the two counts disagree. With 1
    // busy builder and 2 such sites, a command that changes builders is held back.
    return View() && action.BuildersChanged(/*dry=*/true) &&
           View()->BusyBuilders() < View()->BuildingsUnderConstructionRequireBuilder();
}

void BuyForSpiceTool::OfferRemedy(const Ref<ActionBase>& action, const CostValueType& missing) {
    // Builders and spice have remedies of their own, and the default case offers to buy the exact
    // shortfall. Larva and ornament get only the error text, as does dark matter when its box is
    // not shown.
    switch (missing.Type) {
    case ResourceType::builders:
        return OfferToFreeABuilder();
    case ResourceType::spice:
        return ShowBuySpiceDialogInternal(missing.Value);
    case ResourceType::dark_matter:
        if (CheckNotEnoughDarkMatterMessage(missing)) return;
        [[fallthrough]];
    case ResourceType::larva:
    case ResourceType::ornament:
        return End(action->Result);
    default:
        return OfferToBuy(missing);
    }
}

static bool HoldsABuilder(MapObject& object) {
    // Two kinds of work occupy a builder: a building process on an object whose data sets
    // need_builder, and the clearing or working state of an obstacle or hero place, which is
    // recognised by class.
    if (object.ItemInt("need_builder") != 0 && object.ObjStateIs<BuildingProcessState>()) return true;
    return (As<Obstacle>(&object) || As<HeroplaceBuilderMapObject>(&object)) &&
           object.ObjStateIs<WorkingProcessState>();
}

void BuyForSpiceTool::OfferToFreeABuilder() {
    MapObject* soonest = nullptr;
    // Looks for the job that ends first. The comparison is strict, so with due times 500, 300 and
    // 300 the first 300 met is kept. Without a view or a matching object, soonest stays null and
    // the checks end with no prompt.
    if (View())
        for (const auto& [id, object] : View()->MapObjects)
            if (HoldsABuilder(*object) && (!soonest || object->GetDueTime() < soonest->GetDueTime()))
                soonest = object.get();
    if (!soonest) return End();
    const auto finish = New<FinishNowAction>(soonest->Code(), soonest->State(), soonest->ObjectId());
    // The dry run goes before SpiceNeeded is read for the prompt; OfferToBuy keeps the same order.
    finish->DryRun();
    ShowPrompt({finish, Texts::AllBuildersAreBusy, Texts::WantFinishBuildingForSpiceQuestion, finish->SpiceNeeded()});
}

void BuyForSpiceTool::OfferToBuy(const CostValueType& missing) {
    const auto purchase = New<BuyResourceForSpiceAction>(missing.Type, missing.Value);
    purchase->DryRun();
    // The purchase can itself be refused because the storage cannot hold it. Then this call has
    // already ended the tool, and no prompt may follow.
    if (!CheckStoragesLimitAndCCLevelWithHighligh(*purchase)) return;
    ShowPrompt({purchase, NotEnough(missing.Type, /*genitive=*/false), WantToBuy(missing.Value, missing.Type),
                purchase->SpiceNeeded(), missing.Type});
}

std::string BuyForSpiceTool::NotEnough(ResourceType resource, bool genitive) {
    // The count serves only to choose the plural form; withoutDigitalValue keeps the number out of
    // the text.
    constexpr int32_t many = std::numeric_limits<int32_t>::max();
    return L10N::Format(Texts::NotEnoughFormat,
                        {L10N::GetPluralOfResorceTypeEnum(many, resource, /*withoutDigitalValue=*/true, genitive)});
}

std::string BuyForSpiceTool::Amount(int32_t amount, ResourceType resource, bool genitive) {
    return L10N::GetPluralOfResorceTypeEnum(amount, resource, /*withoutDigitalValue=*/false, genitive);
}

std::string BuyForSpiceTool::WantToBuy(int32_t amount, ResourceType resource) {
    return L10N::Format(Texts::WantToBuyResourceQuestionFormatR7, {Amount(amount, resource)});
}

bool BuyForSpiceTool::CheckStoragesLimitAndCCLevelWithHighligh(ActionBase& action) {
    constexpr int32_t lastLevelWithHelp = 999;
    const std::string code = action.Result.empty() ? "" : ActionBase::ErrorCode(action.GetFirstError().get());
    // Returns true for errors it does not handle, which leaves them to the caller. After false the
    // tool has ended, so callers must return at once.
    if (code != StorageIsFull && code != GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch)
        return true;
    const Ref<ToolBase> parent = ParentTool();
    // The guided highlight needs a parent tool to show it, a completed tutorial and a level up to
    // and including 999. Otherwise the plain error text is shown.
    if (!parent || Holder::UserInfo->level > lastLevelWithHelp || !Holder::LibModel->TutorialCompleted()) {
        End(action.Result);
        return false;
    }
    // The parent was fetched before this because End destroys the tool. End gets no message, as
    // the parent's dialog explains the refusal instead.
    End();
    if (View()) View()->ResetHighlightClassAndAction();
    parent->HighlightWithDialog(action, "", /*showArrow=*/true, /*setupHelpDialog=*/true);
    return false;
}

bool BuyForSpiceTool::CheckNotEnoughDarkMatterMessage(const CostValueType& missing) {
    const auto offersDarkMatter = [](const Ref<ShopItemDetails>& item) {
        return !item->DailyOfferKey.empty() && item->DailyOfferInventory && item->DailyOfferInventory->IsDarkMatter();
    };
    // Only a Supply list that exists and holds no dark matter offer rules out the box. If the
    // category is not found, the box is still shown.
    if (const auto* supply = ShopItems.Find(ShopCategory::Supply);
        supply && std::ranges::none_of(*supply, offersDarkMatter))
        return false;

    const int32_t have = Holder::UserInfo->dark_matter();
    // The missing value is the shortfall, so the full price is what the player has plus that: 30
    // held and 20 missing gives 50 needed. Both numbers are captured by value because the box may
    // be set up after this method has returned.
    const auto setUp = [have, needed = have + missing.Value](UIFormMessageBox& form) {
        const auto text = [](int32_t value) {
            return CostValueType(value, ResourceType::dark_matter)
                .GetCostWithTag(/*checkEnoughResources=*/false, /*iconFromRight=*/true, /*showPlus=*/false);
        };
        const std::string message = L10N::Format(GlobalConstants::ActionsErrorsCodes::InsufficientResourceFormat,
                                                 {Format("#O{0}##", text(have)), text(needed)});
        form.SetMessage(ButtonsSetup::YesClose,
                        L10N::GetLocalizedL10NInfo(GlobalConstants::ActionsErrorsCodes::InsufficientResources), message,
                        {}, {}, UIFormMessageBox::WindowMode::Error);
        form.SetupButtonsTexts(Texts::EnterShop, "");
    };
    const auto enterShop = [this](const UIEventArgs&) {
        // This tool ends first, so the shop is opened by another one. The parent is used unless it
        // is closing or is itself a BuyForSpiceTool; then the city's active tool takes over.
        End();
        const BuilderMapView* home = Holder::AppViews->CityMapView();
        if (!home) return;
        Ref<ToolBase> opener = ParentTool();
        if (!opener || opener->IsDestroying() || As<BuyForSpiceTool>(opener)) opener = home->ActiveTool();
        if (opener) opener->OpenShopCategory(ShopCategory::Supply, -1, ResourceType::dark_matter);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = Owned(this, enterShop),
                       .Close = Owned(this, [this](const UIEventArgs&) { End(); })})
        .Forget();
    return true;
}

void BuyForSpiceTool::ShowBuySpiceDialogInternal(int32_t deficit) {
    // Replaces the caller's Done, so a Yes leads to OpenBuySpice and the caller is not told that
    // its command succeeded. Failed is kept, and still runs when the box closes.
    _after.Done = {this, &BuyForSpiceTool::OpenBuySpice};
    // A value above zero also switches the box to the spice icon and adds the list of spice packs.
    _missingSpice = deficit;
    const std::string title =
        L10N::Format(Texts::NotEnoughFormat, {Amount(deficit, ResourceType::spice, /*genitive=*/true)});
    InitShopForm();
    const auto isSold = [](const Ref<ShopItemDetails>& pack) { return pack->IsSpicePack() && pack->HasLocalizedCost; };
    // Decides the texts now and the destination later: the shop if at least one spice pack has a
    // localized cost, otherwise the quests. OpenBuySpice reads the flag after the answer.
    _deduvasAreSold = std::ranges::any_of(ShopItems[ShopCategory::Supply], isSold);
    if (_deduvasAreSold)
        FillBuyForSpiceFormAndShow({nullptr, title, WantToBuy(deficit, ResourceType::spice)}, Texts::EnterShop)
            .Forget();
    else
        FillBuyForSpiceFormAndShow({nullptr, title, L10N::GetLocalizedL10NInfo("deduvas_are_earned")},
                                   GlobalConstants::FormEarnDeduvasConstants::Title)
            .Forget();
}

void BuyForSpiceTool::OpenBuySpice(const Value&) {
    const Ref<ToolBase> root = View() ? View()->ActiveTool() : nullptr;
    // Quests are opened only from the main builder tool. With another active tool the Supply
    // category opens, even if no packs are sold.
    if (const auto home = As<MainBuilderTool>(root); home && !_deduvasAreSold)
        return TasksHelper::IsEarnDeduvaQuestsAvailable()
                   ? home->OpenEarnDeduva()
                   : home->OpenQuestTool(QuestControlTool::LayoutType::Common, QuestControlTool::OpenModes::Normal);
    if (!root) return OpenShopCategory(ShopCategory::Supply);
    // A shop that is already open in the hierarchy is switched to the category instead of a second
    // one being opened.
    if (auto* shop = root->FindToolInHierarchy<ShopTool>()) return shop->OpenCategory(ShopCategory::Supply);
    root->OpenShopCategory(ShopCategory::Supply);
}

// ---- The prompt

void BuyForSpiceTool::ShowPrompt(Prompt prompt) {
    // The price becomes the button's text, so 25 is shown as "25"; the spice shortage dialog
    // passes words instead.
    const std::string price = std::to_string(prompt.Price);
    FillBuyForSpiceFormAndShow(std::move(prompt), price).Forget();
}

Task<> BuyForSpiceTool::FillBuyForSpiceFormAndShow(Prompt prompt, std::string buttonText) {
    // The prompt is copied into fields because UpdateMessageBox reads them, both at first setup
    // and on each later refresh.
    BuyForSpiceAction = prompt.Action;
    TitleBuyForSpice = prompt.Title;
    MessageBuyForSpice = prompt.Message;
    ButtonBuyForSpice = buttonText;
    ResourceForBuy = prompt.Resource;
    CostResource = prompt.Currency;
    _icon = prompt.Icon;
    co_await AddMessageBoxTool({.Modal = true,
                                .SetUp = {this, &BuyForSpiceTool::UpdateMessageBox},
                                .Yes = {this, &BuyForSpiceTool::BuyForSpiceHandler},
                                .Close = {this, &BuyForSpiceTool::CloseBuyForSpiceHandler},
                                .DestroyOnYes = false});
    // The tool or its view may have gone during the wait, so both are tested before the highlight
    // is touched.
    if (IsDestroying() || !View()) co_return;
    View()->ResetHighlightClassAndAction();
    if (const Ref<ToolBase> root = View()->ActiveTool()) root->ViewHighlightUpdate();
}

void BuyForSpiceTool::UpdateFormBuyForSpice() {
    // Redraws from the public prompt fields, so a caller changes these first. Nothing happens if
    // the child tool is not a message box.
    if (const auto box = As<MessageBoxTool>(ChildTool()))
        box->SetupUIForm<UIFormMessageBox>([this](UIFormMessageBox& form) { UpdateMessageBox(form); });
}

void BuyForSpiceTool::UpdateMessageBox(UIFormMessageBox& form) {
    using enum UIFormMessageBox::WindowMode;
    // In the two invariant-content modes the message, subject and packs stay as they are, and only
    // the Yes button below is refreshed.
    if (form.Mode() != OnlyInvariantContent && form.Mode() != OnlyInvariantContentError) {
        const bool hasPacks = ResourceForBuy == ResourceType::uranium || ResourceForBuy == ResourceType::minerals ||
                              ResourceForBuy == ResourceType::gold_ore || ResourceForBuy == ResourceType::larva;
        form.SetMessage(ButtonsSetup::YesClose, TitleBuyForSpice, MessageBuyForSpice, {}, {}, Normal,
                        hasPacks ? ResourceForBuy : ResourceType::none);
        if (hasPacks)
            OfferSupplyPacks(form);
        else
            ShowWhatIsBought(form);
        if (_missingSpice > 0) OfferDeduvas(&form).Forget();
    }
    form.SetupYesButtonCost(ButtonBuyForSpice, CostResource, /*iconFromRight=*/true, TextAnchor::MiddleCenter,
                            /*checkEnoughResourcesFontStyle=*/true);
}

void BuyForSpiceTool::ShowWhatIsBought(UIFormMessageBox& form) const {
    // The order sets the priority: the spice icon for a spice shortage, then an explicit icon,
    // then the object the command works on. GlobalObjectId means there is no such object, and
    // nothing is looked up.
    if (_missingSpice > 0)
        return form.ShowSubject(GlobalConstants::FindIcon(GlobalConstants::UIResourcesIconsBig, "spice")->Sprite);
    if (!_icon.empty()) return form.ShowSubject(_icon);
    const int32_t id = BuyForSpiceAction ? BuyForSpiceAction->ObjectId : ActionBase::GlobalObjectId;
    const MapObject* object = View() && id != ActionBase::GlobalObjectId ? View()->FindObjectById(id) : nullptr;
    if (object) form.ShowSubject(std::to_string(object->ClassId()));
}

void BuyForSpiceTool::OfferSupplyPacks(UIFormMessageBox& form) {
    const int32_t missing =
        BuyForSpiceAction ? DictionaryUtils::GetIntOrDefault(BuyForSpiceAction->Parameters.get(), "amount", 0) : 0;
    if (missing < 1 || !View()) return;
    InitShopForm();
    // Erasing from this local list leaves the shop's list alone, but the items are shared
    // references, so the percentages and disabled states set below are written to the shop's own
    // items.
    std::vector<Ref<ShopItemDetails>> packs = DictionaryUtils::GetValueOrDefault(ShopItems, ShopCategory::Supply);
    std::erase_if(packs, [this](const Ref<ShopItemDetails>& pack) { return pack->resourceType != ResourceForBuy; });
    RemoveNotActualResourcesItemsCalcBenefitPercents(packs, missing);
    for (const Ref<ShopItemDetails>& pack : packs) pack->UpdateDisabled();
    UIMessageBoxSupplyWidget* widget = packs.empty() ? nullptr : form.GetMessageSupplyWidget();
    if (!widget) return;
    Subscribe(widget->OnItemClickEvent, &BuyForSpiceTool::BuyResourcesHandler);
    widget->Refresh(packs);
}

// The smallest packs that bring enough.
Task<> BuyForSpiceTool::OfferDeduvas(Handle<UIFormMessageBox> form) {
    InitShopForm();
    ShopItemList packs = DictionaryUtils::GetValueOrDefault(ShopItems, ShopCategory::Supply);
    // A pack that brings exactly the missing amount stays: for 500 missing, packs of 500 and 1200
    // are kept and one of 100 goes.
    std::erase_if(packs, [this](const Ref<ShopItemDetails>& pack) {
        return !pack->IsSpicePack() || !pack->HasLocalizedCost || pack->ResourceAmount < _missingSpice;
    });
    if (packs.empty()) co_return;
    // Puts the smallest sufficient pack first; packs of equal size keep their shop order.
    std::ranges::stable_sort(packs, {}, &ShopItemDetails::ResourceAmount);
    const auto widget = co_await form->GetInvariantContentWidget<UIMessageBoxDeduvasWidget>(/*aboveButtons=*/false,
                                                                                            ToolCancellationToken());
    // The widget arrives after a wait, during which the form or this tool may have closed.
    if (!widget || IsDestroying()) co_return;
    Subscribe(widget->OnItemClickEvent, &BuyForSpiceTool::DeduvasClicked);
    widget->Refresh(packs);
}

void BuyForSpiceTool::DeduvasClicked(const UIEventArgs&) {
    ShowMessage(L10N::GetLocalizedL10NInfo("shop_nothing_is_sold"));
}

void BuyForSpiceTool::RemoveNotActualResourcesItemsCalcBenefitPercents(std::vector<Ref<ShopItemDetails>>& items,
                                                                       int32_t missing) const {
    // A pack equal to the shortfall is dropped here, unlike in OfferDeduvas: with 300 missing, a
    // pack of 300 goes and one of 301 stays.
    std::erase_if(items, [&](const Ref<ShopItemDetails>& item) { return item->ResourceAmount <= missing; });
    const auto purchase = As<BuyResourceForSpiceAction>(BuyForSpiceAction);
    if (!purchase) return;
    const auto divide = [](int32_t amount, int32_t by) { return by == 0 ? 0 : amount / by; };
    for (const Ref<ShopItemDetails>& item : items) {
        // Compares units per spice in whole numbers. A pack of 1000 for 50 gives 20; buying the
        // missing 300 for 30 gives 10; the result is 20 * 100 / 10 = 200. Equal value gives 100.
        // Division by zero yields 0, so a pack without a cost gets 0.
        const int32_t forOneSpice = divide(item->ResourceAmount, item->ItemCost ? item->ItemCost->Value : 0);
        item->PlusPercentsAmount = divide(forOneSpice * 100, divide(missing, purchase->SpiceNeeded()));
    }
}

// While the question was open, the world may have brought what lacked, or done what the player wanted.
static bool StillLacks(ActionBase& wanted) {
    // A refusal for a reason other than a missing resource counts as no longer lacking, since
    // paying would not help. The new checks then report that reason.
    return !wanted.DryRun().empty() && ActionBase::GetInsufficientResource(wanted.GetFirstError().get());
}

void BuyForSpiceTool::BuyForSpiceHandler(const UIEventArgs& args) {
    const Ref<ActionBase> purchase = BuyForSpiceAction;
    // Nothing is bought if the waiting command can do without it; the command goes through the
    // checks again and no spice is spent.
    if (purchase && AfterBuyForSpiceAction && !StillLacks(*AfterBuyForSpiceAction))
        return ExecuteActionWithChecksAndPromptsInternal(AfterBuyForSpiceAction, _after);
    if (purchase) purchase->UpdateAtParameter(); // What is bought begins with the answer, not with the question.
    // Finishing a job can free a builder, and BuilderIsFree would then destroy this tool in the
    // middle of the payment. The flag covers the sending as well.
    _isPaying = true;
    const bool hasPaid = ExecuteAction(purchase, /*showMessage=*/false);
    if (hasPaid) SendActions();
    _isPaying = false;
    if (hasPaid) return ExecuteActionWithChecksAndPromptsInternal(AfterBuyForSpiceAction, _after);
    // The purchase itself lacks something, usually spice. It now becomes the command under check
    // and takes the place of the one that waited, so the next prompt is about its own shortage.
    if (purchase && ActionBase::GetInsufficientResource(purchase->GetFirstError().get()))
        return ExecuteActionWithChecksAndPromptsInternal(purchase, _after);
    if (purchase) ShowMessage(purchase->Result);
    // Both callbacks run here: the second opens the shop, and callers test their command's result text.
    CloseBuyForSpiceHandler(args);
    ExecuteAfterBuyForSpiceCallback();
}

void BuyForSpiceTool::BuilderIsFree(const MapObject& workplace) {
    const auto finish = As<FinishNowAction>(BuyForSpiceAction);
    const bool offersABuilder = finish && AfterBuyForSpiceAction;
    // If a command waits for a builder, any freed builder makes the offer pointless. If the player
    // was only asked about finishing one job, the prompt goes only when that same object is done.
    if (!_isPaying && finish && (offersABuilder || finish->ObjectId == workplace.ObjectId())) Destroy(false);
}

void BuyForSpiceTool::CloseBuyForSpiceHandler(const UIEventArgs&) {
    // Failed is emptied before it is called, so a second close cannot run it again. Done is left
    // in place because BuyForSpiceHandler may still run it after this.
    std::exchange(_after.Failed, {})();
    BuyForSpiceAction = nullptr;
    TitleBuyForSpice = MessageBuyForSpice = ButtonBuyForSpice = "";
    Destroy(false);
}

void BuyForSpiceTool::BuyResourcesHandler(const UIEventArgs& args) {
    ShopItemDetails* pack = nullptr;
    if (!As<MessageBoxTool>(ChildTool()) || !UIEventArgsWithObj::GetParamT(args, pack)) return;
    // The checks of the pack take the place of the caller's command and callbacks, so these are copied first.
    const auto goOn = [this, action = AfterBuyForSpiceAction, after = _after](const Value&) {
        SendActions();
        if (action) action->ExecuteAction();
        SendActions();
        after.Done(after.Param);
    };
    const auto purchase = New<BuyResourceAction>(pack->ItemCode);
    purchase->AddParameter("amount", pack->ResourceAmount); // which he has read
    ExecuteActionWithChecksAndPromptsInternal(purchase, {.Done = Owned(this, goOn), .Failed = _after.Failed});
}

// ---- The ends

void BuyForSpiceTool::ExecuteAfterBuyForSpiceCallback() {
    // End clears _after, so the callback is copied first. It runs last, when this tool is already
    // closing and another may be opened.
    const AfterAction after = _after;
    End();
    after.Done(after.Param);
}

void BuyForSpiceTool::End(std::string_view message) {
    if (!message.empty()) ShowMessage(message);
    // Neither Done nor Failed is called here; both are dropped. A caller that must hear of the end
    // is served by the other two closing methods.
    ResetAfterBuyForSpiceVariables();
    Destroy(false);
}

void BuyForSpiceTool::ResetAfterBuyForSpiceVariables() {
    AfterBuyForSpiceAction = nullptr;
    _after = {};
}

void BuyForSpiceTool::SendActions() const {
    Holder::LibProcessor->ProcessRequests(/*applyChanges=*/true); // A purchase counts before the next check.
}

} // namespace orvanta
