/*
 * Asks the player to confirm an action on the held object and carries it out after a yes. The Open
 * methods word the question and its price, and pass on the Process method that the yes button
 * runs. Prices such as `_reload`, `_rearm` and `_recharge` are read from the tool's fields, so
 * they must be up to date before a dialog opens. Cancelling, selling and reclaiming close the tool
 * when they succeed, while methods that keep it open refresh the buttons once SendNow returns
 * true. Reloading or rearming everything may buy missing resources first and is then run by the
 * base view.
 */
#include "tools/selection/SelectObjectTool.h"

#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/IncubatorMapObject.h"
#include "battle/buildings/scenery/Statue.h"
#include "battle/defences/IonCannon.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/army/StatueItemData.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/ShopActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/MessageBoxTool.h"
#include "tools/selection/SelectObjectTool.Commands.h"
#include "ui/dialogs/UIFormMessageBox.h"
#include "ui/forms/FormUtility.h"
#include "ui/widgets/ButtonsSetup.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using Tool = SelectObjectTool;
using enum ButtonsSetup;

template <class... Args> static std::string Say(std::string_view key, const Args&... args) {
    return FormatOrAsIs(L10N::GetLocalizedL10NInfo(key), args...);
}

// The first two places of the text take the amount and the word for its resource.
template <class... Args>
static std::string SayPrice(std::string_view key, int32_t amount, ResourceType resource, const Args&... more) {
    return Say(key, TextHelper::ToDigitNumber(amount),
               L10N::GetPluralOfResorceTypeEnum(amount, resource, /*withoutDigitalValue=*/true, /*genetive=*/false),
               more...);
}

// Takes anything with an Amount and a Resource, so it serves Price and similar values alike.
static Ref<Cost> CostOf(const auto& price) {
    return New<CostValueType>(price.Amount, price.Resource);
}

void SelectObjectTool::Ask(Question question, Method onYes) {
    const bool isPaid = onYes != &Tool::ProcessReclaim; // The player gets that price.
    // Cancelling, selling and reclaiming give something up, so their yes button is marked as
    // destructive.
    const bool isLoss = onYes == &Tool::ProcessCancel || onYes == &Tool::ProcessSell || !isPaid;
    // The form may be set up after Ask has returned, so the lambda holds copies, including the
    // class id, and does not reach back into the tool.
    const auto setUp = [question, isPaid, isLoss, classId = _object->ClassId()](UIFormMessageBox& form) {
        form.SetMessage(question.Buttons, question.Title, question.Message);
        form.ShowSubject(std::to_string(classId));
        if (isLoss) form.MarkYesAsDestructive();
        // Questions without a price, such as cancelling or selling, leave the yes button plain;
        // the refund of a sale is named in the message.
        if (question.Price)
            form.SetupYesButtonCost(question.Price, /*iconFromRight=*/true, TextAnchor::MiddleCenter, isPaid);
    };
    AddMessageBoxTool({.Modal = true, .SetUp = setUp, .Yes = MessageBoxOptions::Handler::WithoutArguments(this, onYes)})
        .Forget();
}

std::string SelectObjectTool::GetLocalizedName() const {
    const std::string key = GlobalConstants::ItemsNamesLocalizationPrefix + std::to_string(_object->ClassId());
    // The key is looked up first, so that a class without a translation shows its configured name
    // and not a bare key.
    return L10N::Contains(key) ? L10N::GetLocalizedL10NInfo(key) : _object->ItemText("Name");
}

void SelectObjectTool::EndWith(const Ref<ActionBase>& action) {
    // A refused action shows its message and leaves the object selected, so the player can choose
    // something else.
    if (ExecuteAction(action, /*showMessage=*/true)) Destroy(false);
}

// ---- Upgrading, cancelling and selling

void SelectObjectTool::ProcessUpgradeNow() {
    // Once the player has agreed, UpgradeAndNeverAskAgain sets this flag, and while it is set the
    // upgrade starts without a question.
    if (_upgradeNowAndDoNotAsk) return ProcessUpgrade();
    Ask({YesClose, Say("fso_upgrade_now"), Say("ds_upgrade_now_and_dont_ask"), CostOf(UpgradePrice(/*second=*/false))},
        &Tool::UpgradeAndNeverAskAgain);
}

void SelectObjectTool::UpgradeAndNeverAskAgain() {
    // Set only on a yes, so closing the dialog means being asked again next time.
    _upgradeNowAndDoNotAsk = true;
    ProcessUpgrade();
}

void SelectObjectTool::OpenCancelDialog() {
    const auto ask = [this](std::string_view title, std::string_view message) {
        Ask({YesNoClose, Say(title), Say(message, GetLocalizedName())}, &Tool::ProcessCancel);
    };
    // The first match chooses the wording, so the order counts: a hero place that also has the
    // upgrade class gets the hero's text, and whatever matches nothing is treated as a building
    // under construction.
    if (_object->HasClass(ObjectClasses::Obstacle))
        return ask("ds_cancel_gathering_question", "ds_cancel_gatheringing_warning");
    if (_object->IsHeroplace()) return ask("ds_cancel_hero_upg_title", "ds_cancel_hero_upg_msg_format");
    if (_object->HasClass(ObjectClasses::Upgrade))
        return ask("ds_cancel_upgrade_question", "ds_cancel_upgrade_warning_format");
    ask("ds_cancel_building_question", "ds_cancel_building_warning_format");
}

void SelectObjectTool::ProcessCancel() {
    // The target is the same one that OfferOwnActions tried before offering the button, and it
    // need not be the held object itself.
    EndWith(CommandFor<CancelAction>(&WorkingObject()));
}

void SelectObjectTool::OpenSellDialog() {
    // The dry run comes before the dialog, so a sale that would be refused shows its reason at
    // once. The same tried command then supplies the refund for the message.
    const Ref<SellAction> sell = Tried<SellAction>();
    if (!sell->Result.empty()) return ShowMessage(sell->Result);
    Price refund = OwnPrice(sell->SellCost(), "", "BuildResource");
    const std::string good = L10N::GetPluralOfResorceTypeEnum(refund.Amount, refund.Resource,
                                                              /*withoutDigitalValue=*/true, /*genetive=*/false);
    Ask({YesNoClose, Say("ds_sell_question"),
         Say("ds_sell_format", GetLocalizedName(), TextHelper::ToDigitNumber(refund.Amount), good)},
        &Tool::ProcessSell);
}

void SelectObjectTool::ProcessSell() {
    // Builds a fresh command after the yes; the one tried for the dialog served only to check the
    // sale and read its refund.
    EndWith(CommandFor<SellAction>());
}

// ---- Statues

void SelectObjectTool::OpenReclaim() {
    const auto* statue = ObjectAs<Statue>();
    const Ref<StatueItemData> data = statue ? statue->GetCurrentStatue() : nullptr;
    // An object that is not a statue, an empty statue and one without a refund all end here
    // without a dialog.
    if (!data || !data->ReclaimCrystal) return;
    const Ref<CrystalCost> refund = data->ReclaimCrystal;
    // The number is part of this text, unlike in the resource questions, where the amount fills a
    // place of its own.
    const std::string crystals = L10N::GetPluralOfCrystalTypeEnum(refund->Value, refund->Type,
                                                                  /*withoutDigitalValue=*/false, /*genetive=*/false);
    Ask({YesNoClose, Say("ds_reclaim_title"), Say("ds_reclaim_message_format", crystals), refund},
        &Tool::ProcessReclaim);
}

void SelectObjectTool::ProcessReclaim() {
    EndWith(CommandFor<StatueReclaimAction>());
}

void SelectObjectTool::OpenStatueBoost() {
    const std::string period =
        FormUtility::FormatSecondsTwoMaxNoZeros(_statueBoostTime, /*fullName=*/true, /*includeSeconds=*/true);
    Ask({YesClose, Say("ds_statue_boost_title"), Say("ds_statue_boost_format", period), _statueBoostResource},
        &Tool::ProcessStatueBoost);
}

void SelectObjectTool::ProcessStatueBoost() {
    if (!ExecuteAction(CommandFor<StatueBoostAction>(), /*showMessage=*/true)) return;
    // The tool stays open after a boost, so the whole list of actions is worked out again.
    if (SendNow()) UpdateAvailableActions();
}

// ---- Switching

void SelectObjectTool::OpenSwitchDialog() {
    // Names the mode being switched to, the opposite of the current one. An ion cannon that can
    // attack everything gives "ground_targets", which leads to the key
    // "ds_switch_ground_targets_question". It stays empty for other kinds of object, and then
    // nothing is asked.
    std::string to;
    if (const auto* place = ObjectAs<HeroplaceBuilderMapObject>())
        to = place->IsDefendState() ? "off" : "on";
    else if (const auto* cannon = ObjectAs<IonCannon>())
        to = cannon->CanAttackAll() ? "ground_targets" : "all_targets";
    else if (const auto* trap = ObjectAs<TrapWithUnitsBattleMapObject>())
        to = trap->CanAttackAir() ? "trap_ground_targets" : "trap_air_targets";
    else if (const auto* ray = ObjectAs<PrismaticRay>())
        to = ray->IsMultitargetingEnabled() ? "singletarget" : "multitarget";
    if (!to.empty())
        Ask({YesNoClose, Say("ds_switch_" + to + "_question"), Say("ds_switch_" + to + "_message")},
            &Tool::ProcessSwitch);
}

void SelectObjectTool::ProcessSwitch() {
    const Ref<SwitchAction> action = CommandFor<SwitchAction>();
    if (!(IsEditing() ? ApplyToLayout(action) : ExecuteAction(action, /*showMessage=*/true))) return;
    // In the editor nothing is sent, so the tool counts as open. Otherwise SendNow tells whether
    // it still is.
    const bool isOpen = IsEditing() || SendNow();
    if (isOpen && (ObjectAs<IonCannon>() || _object->IsHeroplace())) RenewRadiusView();
    // The object and the map's aura have changed even if the tool has closed, so these two steps
    // do not depend on `isOpen`; the tool's own effects and button do.
    _object->OnSwitchAttackType();
    if (_object->IsVoded()) View()->RefreshVodedAura(nullptr);
    if (!isOpen) return;
    ShowVodedAuraEffect();
    UpdateAction("switch");
}

// ---- Reloading, rearming and recharging

bool SelectObjectTool::BuyMissing(Price price, Method afterwards) {
    // True means that a purchase has been started and that the caller must leave the rest to
    // `afterwards`. A price of 500 with 320 in stock asks to buy 180 and returns true; with 500 in
    // stock nothing is missing, and false lets the caller go on at once.
    const int32_t missing = price.Amount - CostValueType::GetUserResourceCount(price.Resource);
    if (price.Amount < 1 || missing < 1) return false;
    ExecuteBuyResourceAmountWithPrompt(New<BuyResourceForSpiceAction>(price.Resource, missing),
                                       {.Done = CallbackObject::WithoutArguments(this, afterwards)});
    return true;
}

void SelectObjectTool::OpenReload() {
    Ask({YesClose, Say("ds_reload"), SayPrice("ds_reload_format", _reload.Amount, _reload.Resource, GetLocalizedName()),
         CostOf(_reload)},
        &Tool::ProcessReload);
}

void SelectObjectTool::ProcessReload() {
    const auto afterwards = [this](const Value&) {
        // The buttons are renewed only while the tool is open, but the tower's fill level is
        // updated either way.
        if (SendNow()) UpdateAvailableActions();
        if (auto* tower = ObjectAs<TowerWithLimitedShots>()) tower->UpdateFillLevelBySelectTool();
    };
    ExecuteActionWithChecksAndPrompts(CommandFor<ReloadAction>(), {.Done = Owned(this, afterwards)});
}

void SelectObjectTool::OpenReloadAll() {
    // Ask takes a single price, so this dialog is built by hand to show up to three. Resources
    // that cost nothing are left out.
    std::vector<Ref<Cost>> prices;
    for (const Price& price :
         {Price{_reloadAllUraniumCost, ResourceType::uranium}, Price{_reloadAllGoldOreCost, ResourceType::gold_ore},
          Price{_reloadAllMineralCost, ResourceType::minerals}})
        if (price.Amount > 0) prices.push_back(CostOf(price));
    const auto setUp = [prices](UIFormMessageBox& form) {
        form.SetMessage(YesClose, Say("ds_reload"), Say("ds_reloadall_format"));
        form.SetupSmoothCounters("", /*grayScale=*/false, prices);
    };
    AddMessageBoxTool({.Modal = true,
                       .SetUp = setUp,
                       .Yes = MessageBoxOptions::Handler::WithoutArguments(this, &Tool::ProcessReloadAll)})
        .Forget();
}

void SelectObjectTool::ProcessReloadAll() {
    if (!SendNow()) return;
    // Each purchase comes back to this method, which checks all three again. If uranium and
    // minerals are short, the first pass buys uranium, the second buys minerals and the third
    // reaches ReloadAllCallback. The && chain stops at the first shortage, so only one purchase is
    // asked for at a time.
    if (!BuyMissing({_reloadAllUraniumCost, ResourceType::uranium}, &Tool::ProcessReloadAll) &&
        !BuyMissing({_reloadAllGoldOreCost, ResourceType::gold_ore}, &Tool::ProcessReloadAll) &&
        !BuyMissing({_reloadAllMineralCost, ResourceType::minerals}, &Tool::ProcessReloadAll))
        ReloadAllCallback();
}

void SelectObjectTool::ReloadAllCallback() {
    // Only the builder's view can reload everything; on another view nothing happens and the tool
    // stays open.
    auto* base = dynamic_cast<BuilderMapView*>(View());
    if (!base) return;
    base->RunReloadAll();
    Destroy(false);
}

void SelectObjectTool::OpenRearm() {
    Ask({YesClose, Say("ds_rearm"), SayPrice("ds_rearm_format", _rearm.Amount, _rearm.Resource, GetLocalizedName()),
         CostOf(_rearm)},
        &Tool::ProcessRearm);
}

void SelectObjectTool::ProcessRearm() {
    ExecuteActionWithChecksAndPrompts(CommandFor<RearmAction>());
}

void SelectObjectTool::OpenRearmAll() {
    Ask({YesClose, Say("ds_rearm"), SayPrice("ds_rearmall_format", _rearmAll.Amount, _rearmAll.Resource),
         CostOf(_rearmAll)},
        &Tool::ProcessRearmAll);
}

void SelectObjectTool::ProcessRearmAll() {
    // A shortage is bought here only for minerals and uranium; with another resource the rearming
    // is started directly. There is just one price, so the purchase leads straight to the callback
    // without a second check.
    const bool canBeBought =
        _rearmAll.Resource == ResourceType::minerals || _rearmAll.Resource == ResourceType::uranium;
    if (!canBeBought || !BuyMissing(_rearmAll, &Tool::RearmAllCallback)) RearmAllCallback();
}

void SelectObjectTool::RearmAllCallback() {
    auto* base = dynamic_cast<BuilderMapView*>(View());
    if (!base) return;
    base->RunRearmAll();
    // Only this button is dropped and the bar redrawn. The list is not worked out again from the
    // object, as UpdateAvailableActions would do.
    RemoveAction(ActionNames::RearmAll);
    RebuildBar();
}

void SelectObjectTool::OpenRechargeDialog() {
    // The word for energy comes without its number, because the message takes four places: the
    // price, its resource, the energy gained and this word.
    const std::string energy = L10N::GetPluralOfResorceTypeEnum(_energyRecharge, ResourceType::energy,
                                                                /*withoutDigitalValue=*/true, /*genetive=*/true);
    Ask({YesClose, Say("ds_recharge"),
         SayPrice("ds_recharge_format", _recharge.Amount, _recharge.Resource, _energyRecharge, energy),
         CostOf(_recharge)},
        &Tool::ProcessRecharge);
}

void SelectObjectTool::ProcessRecharge() {
    ExecuteActionWithChecksAndPrompts(CommandFor<RechargeAction>(), {.Done = {this, &Tool::RechargedCallback}});
}

void SelectObjectTool::OpenRechargeAllDialog() {
    const bool isIncubator = ObjectAs<IncubatorMapObject>() != nullptr;
    // The full recharge has its own amount but shares the resource of the single step, so
    // `_recharge` must be filled in here too.
    const Price price{_rechargeAllCost, _recharge.Resource};
    Ask({YesClose, Say(isIncubator ? "ds_recharge_incubator" : "ds_recharge"),
         SayPrice(isIncubator ? "ds_rechargeall_incubator_format" : "ds_rechargeall_format", price.Amount,
                  price.Resource),
         CostOf(price)},
        &Tool::ProcessRechargeAll);
}

void SelectObjectTool::ProcessRechargeAll() {
    ExecuteActionWithChecksAndPrompts(CommandFor<RechargeAllAction>(), {.Done = {this, &Tool::RechargedCallback}});
    // Runs at once and does not wait for the Done callback, which may come only after a prompt.
    StateChangedHandler();
}

void SelectObjectTool::RechargedCallback(const Value&) {
    // The same buttons remain after a recharge, so only their details are refreshed, and only
    // while the tool is open.
    if (SendNow()) UpdateButtonsInfos();
}

} // namespace orvanta
