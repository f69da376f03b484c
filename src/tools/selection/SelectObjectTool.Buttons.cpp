/*
 * Fills the buttons of a selected map object with captions, icons, prices, countdowns and reasons
 * for being grey. UpdateAction finds the updater for an action's name, lets it write into the
 * button's data and then refreshes the button on the form; the timer and other events all come
 * through it. Prices come from a dry run of the command that the press would execute, or from the
 * configuration when that gives no cost. Several updaters also leave prices and periods in fields,
 * which the prompts use later, so an updater does more than draw.
 */
#include "tools/selection/SelectObjectTool.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/CCWithCannonBuilderMapObject.h"
#include "battle/buildings/CommandCenterBuilderMapObject.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/buildings/TechLabBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/defences/IonCannon.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/defences/TowerWithLimitedShots.h"
#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "battle/objects/MapObject.h"
#include "battle/results/BoostHelper.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/army/CollectHelper.h"
#include "features/inventory/InventoryHelper.h"
#include "localisation/L10N.h"
#include "localisation/TextHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/CrystalCost.h"
#include "model/world/CrystalType.h"
#include "model/world/LibModel.h"
#include "model/world/ResourceType.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/DefenceActions.h"
#include "sync/commands/SquadWarActions.h"
#include "sync/queue/ActionBase.h"
#include "tools/chain/ToolForms.h"
#include "tools/dialogs/BuyForSpiceTool.h"
#include "tools/selection/SelectObjectTool.Commands.h"
#include "ui/forms/FormUtility.h"
#include "ui/selection/SelectedObjectData.h"
#include "ui/selection/UIFormSelectedObject.h"
#include "views/map/MapView.h"

namespace orvanta {

using Tool = SelectObjectTool;
using Icons = GlobalConstants::SelectedObjectIcons;

static std::string Caption(std::string_view key) {
    return L10N::GetLocalizedL10NInfo(key);
}

static std::string Duration(int32_t seconds) {
    return FormUtility::FormatSecondsTwoMaxNoZeros(seconds, /*fullName=*/false, /*includeSeconds=*/true);
}

// A name that is no resource gives the fallback, so a gap in the configuration ends as none or as
// the resource the caller expects, and not as an error.
static ResourceType ResourceNamed(std::string_view name, ResourceType otherwise = ResourceType::none) {
    return EnumNamed<ResourceType>(name).value_or(otherwise);
}

// The price goes to the second text with its resource beside it, in a style that depends on
// whether the player has enough. The button's own icon stays, unlike in ShowPriceOverIcon.
static void ShowPrice(SelectedObjectData& button, int32_t amount, ResourceType resource) {
    button.additionalText2 = TextHelper::ToDigitNumber(amount);
    button.resource1 = resource;
    button.additionalTextStyle2 = SelectedObjectData::GetTextStyleForUserResources(resource, amount);
}

// The resource is the button's own icon.
static void ShowPriceOverIcon(SelectedObjectData& button, int32_t amount, ResourceType resource) {
    button.additionalText1 = TextHelper::ToDigitNumber(amount);
    button.iconId = Icons::Get(NameOf(resource));
    button.additionalTextStyle1 = SelectedObjectData::GetTextStyleForUserResources(resource, amount);
}

// A grey button tells why when it is pressed.
static void SetDisabled(SelectedObjectData& button, bool disabled, std::string why) {
    button.disabled = disabled;
    // The reason is cleared together with the grey state, so a button that works again can't keep
    // an old one.
    button.WhyDisabled = disabled ? std::move(why) : "";
}

// ---- When buttons are renewed

void SelectObjectTool::UpdateAction(std::string_view action) {
    // Actions that are missing here have buttons that don't change once they are made. A new
    // button with a price or a countdown needs an entry, or it will never be renewed.
    static const std::map<std::string_view, void (Tool::*)(Button&)> updaters{
        {ActionNames::Move, &Tool::MoveButtonUpdate},
        {ActionNames::Upgrade, &Tool::UpgradeButtonUpdate},
        {ActionNames::Upgrade2, &Tool::UpgradeButtonUpdate},
        {ActionNames::InfoCcCannon, &Tool::InfoCcCannonButtonUpdate},
        {ActionNames::UpgradeCcCannon, &Tool::UpgradeCcCannonButtonUpdate},
        {ActionNames::Gather, &Tool::GatherButtonUpdate},
        {ActionNames::Repair, &Tool::RepairButtonUpdate},
        {ActionNames::Rearm, &Tool::RearmButtonUpdate},
        {ActionNames::RearmAll, &Tool::RearmAllButtonUpdate},
        {ActionNames::Sell, &Tool::SellButtonUpdate},
        {ActionNames::Boost, &Tool::BoostButtonUpdate},
        {ActionNames::BoostHeroLevel, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostHeroRegen, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostExtractor, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostOreExtractor, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostFactory, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostShip, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::BoostBuilders, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::FillMineralStorages, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::FillUraniumStorages, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::FillGoldOreStorages, &Tool::InventoryButtonUpdateDefault},
        {ActionNames::StatueBoost, &Tool::StatueBoostButtonUpdate},
        {ActionNames::Request, &Tool::RequestNowButtonUpdate},
        {ActionNames::Reload, &Tool::ReloadButtonUpdate},
        {ActionNames::ReloadAll, &Tool::ReloadAllButtonUpdate},
        {ActionNames::Switch, &Tool::SwitchButtonUpdate},
        {ActionNames::Collect, &Tool::CollectButtonUpdate},
        {ActionNames::Create, &Tool::CreateButtonUpdate},
        {ActionNames::FinishNow, &Tool::FinishNowButtonUpdate},
        {ActionNames::RechargeAll, &Tool::RechargeAllButtonUpdate},
        {ActionNames::Recharge, &Tool::RechargeButtonUpdate}};
    const auto updater = updaters.find(action);
    // Held by a Ref because an updater may rebuild the whole bar, as InventoryButtonUpdateDefault
    // does, while this button is still being written.
    const Ref<Button> button = GetSelectedObjectButtonData(action);
    // The timer names actions that the object may not offer, so a missing button is an ordinary
    // case and is passed over.
    if (updater == updaters.end() || !button) return;
    (this->*updater->second)(*button);
    RefreshSelectObjectButton(action, button);
}

void SelectObjectTool::UpdateButtonsInfos() {
    for (const std::string& action : Names(_availableToUserActions)) UpdateAction(action); // One may rebuild the list.
}

void SelectObjectTool::BuilderTimerHandler() {
    // The timer may tick before the bar has been set up.
    if (!_initialized) return;
    // The list is the same for every object; UpdateAction skips whatever the bar doesn't hold.
    for (std::string_view action :
         {ActionNames::Collect, ActionNames::FinishNow, ActionNames::Boost, ActionNames::BoostHeroLevel,
          ActionNames::BoostHeroRegen, ActionNames::BoostExtractor, ActionNames::BoostOreExtractor,
          ActionNames::BoostFactory, ActionNames::BoostShip, ActionNames::BoostBuilders, ActionNames::StatueBoost,
          ActionNames::FillMineralStorages, ActionNames::FillUraniumStorages, ActionNames::FillGoldOreStorages})
        UpdateAction(action);
    // Highlights are checked after the buttons have been renewed, so the check meets their present
    // state.
    SetupUIForm<UIFormSelectedObject>([this](auto& form) { CheckHighlight(form, /*checkActions=*/true); },
                                      /*setupSkipFrame=*/true);
}

void SelectObjectTool::DisableRequestButton() {
    const Ref<Button> button = GetSelectedObjectButtonData("request");
    if (!button) return;
    // This lasts until the next renewal of the request button, where RequestNowButtonUpdate works
    // the state out again from the squad itself.
    SetDisabled(*button, true, Caption("fragments_need_squad"));
    RefreshSelectObjectButton("request", button);
}

void SelectObjectTool::RequestExpiredHandler() {
    // The open question goes first, as it was asked for a request that has run out; then the
    // button gets its new caption and price.
    RemoveBuyForSpiceTool();
    UpdateAction("request");
}

// ---- Prices. The rules tell them in a dry run; one that they refuse early is taken from the configuration.

SelectObjectTool::Price SelectObjectTool::OwnPrice(const Ref<CostValueType>& tried, std::string_view amountKey,
                                                   std::string_view resourceKey) const {
    // For example, a dry run that gives 500 minerals yields just that. Without one, the amount and
    // the name of the resource are read from the object's own item under the two keys.
    return tried ? Price{tried->Value, tried->Type}
                 : Price{_object->ItemInt(amountKey), ResourceNamed(_object->ItemText(resourceKey))};
}

SelectObjectTool::Price SelectObjectTool::UpgradePrice(bool second) const {
    // The working object may differ from the selected one, and FinishNow uses it as well, so the
    // price must be asked for it and not for _object.
    const MapObject& upgraded = WorkingObject();
    if (const auto cost = second ? Tried<Upgrade2Action>(&upgraded)->GetUpgradeCost()
                                 : Tried<UpgradeAction>(&upgraded)->GetUpgradeCost())
        return {cost->Value, cost->Type};
    // The price of an upgrade stands with the item that the building turns into. With UpgradeTo
    // leading from level 3 to level 4, the BuildCost of level 4 is read, or BuildCost2 for the
    // second path.
    const Dictionary* next = Holder::ConfigQueryHelpers->GetConfigItemByCode(upgraded.ItemInt("UpgradeTo"));
    // Without a next item the building's own properties serve, and a key that is missing there
    // gives 0 and no resource.
    if (!next) next = upgraded.Properties();
    return {DictionaryUtils::GetIntOrDefault(next, second ? "BuildCost2" : "BuildCost", 0),
            ResourceNamed(DictionaryUtils::GetStringOrEmpty(next, second ? "BuildResource2" : "BuildResource"))};
}

// It keeps its place while it can't be pressed: a button that came later would push the others under the finger.
void SelectObjectTool::MoveButtonUpdate(Button& button) {
    button.disabled = !CanMove();
}

void SelectObjectTool::UpgradeButtonUpdate(Button& button) {
    // These two buildings can stand on the map before they are built. Their first upgrade is then
    // the building itself, and the caption says so. A failed cast gives null and counts as no
    // site.
    const auto isSite = [](const auto* obj) { return obj && !obj->IsUpgraded(); };
    if (isSite(ObjectAs<UnitsLabBuilderMapObject>()) || isSite(ObjectAs<AuroraBuilderMapObject>()))
        button.mainText = Caption("fso_build");
    // Upgrade and Upgrade2 share this updater; only the button's name tells which of the two
    // prices is meant.
    const Price price = UpgradePrice(/*second=*/button.actionName == ActionNames::Upgrade2);
    ShowPrice(button, price.Amount, price.Resource);
}

// Gives null both for an object that is no such centre and for a cannon that the configuration
// doesn't know; callers must check.
static const Dictionary* CannonOf(const CCWithCannonBuilderMapObject* center) {
    return center ? Holder::ConfigQueryHelpers->GetConfigItemByCode(center->CannonCodeOrDefault()) : nullptr;
}

void SelectObjectTool::MarkCannonLevel(Button& button) const {
    const int32_t level = CCWithCannonMapObjectHelper::GetCannonLevel(_object->ObjectId());
    // Level 0 or less means that there is no cannon level to show, so the usual icon stays and no
    // level is written.
    if (!ObjectAs<CommandCenterBuilderMapObject>() || level <= 0) return;
    button.iconId = Icons::GetCcWithCannonIcon(level);
    button.additionalText4 = FormatOrAsIs(Caption("fbec_lev"), level);
}

void SelectObjectTool::InfoCcCannonButtonUpdate(Button& button) {
    if (!CannonOf(ObjectAs<CCWithCannonBuilderMapObject>())) return;
    button.mainText = Caption("fso_info_cccannon");
    MarkCannonLevel(button);
}

void SelectObjectTool::UpgradeCcCannonButtonUpdate(Button& button) {
    const auto upgrade = New<UpgradeCC_CannonAction>(_object->Code(), _object->State());
    // The cost is there only after the dry run, so UpgradeCost must not be read earlier.
    upgrade->DryRun();
    if (const Ref<CostValueType> cost = upgrade->UpgradeCost()) {
        ShowPrice(button, cost->Value, cost->Type);
    } else {
        const Dictionary* cannon = CannonOf(ObjectAs<CCWithCannonBuilderMapObject>());
        // If the dry run gave no cost, the price is that of the cannon's next level, found through
        // UpgradeTo.
        const Dictionary* next =
            Holder::ConfigQueryHelpers->GetConfigItemByCode(DictionaryUtils::GetIntOrDefault(cannon, "UpgradeTo", 0));
        // With no next level the method leaves before the caption and the level are set, so the
        // button stays as it was.
        if (!next) return;
        ShowPrice(button, DictionaryUtils::GetIntOrDefault(next, "BuildCost", 0),
                  ResourceNamed(DictionaryUtils::GetStringOrEmpty(next, "BuildResource")));
    }
    button.mainText = Caption("fso_upgrade_cccannon");
    MarkCannonLevel(button);
}

void SelectObjectTool::GatherButtonUpdate(Button& button) {
    const Price price = OwnPrice(Tried<GatherAction>()->GatherCost(), "gather_cost", "gather_res");
    ShowPriceOverIcon(button, price.Amount, price.Resource);
}

void SelectObjectTool::RepairButtonUpdate(Button& button) {
    const Ref<RepairAction> repair = RepairCommand();
    // RepairCommand only builds the command, unlike Tried, so the dry run has to be asked for
    // before the cost is read.
    repair->DryRun();
    const Price price = OwnPrice(repair->RepairCost(), "BuildCost", "BuildResource");
    ShowPrice(button, price.Amount, price.Resource);
}

void SelectObjectTool::RearmButtonUpdate(Button& button) {
    // The price stays in _rearm besides being shown, so later steps can use the same figures as
    // the button.
    _rearm = OwnPrice(Tried<RearmAction>()->RearmCost(), "RearmCost", "BuildResource");
    ShowPrice(button, _rearm.Amount, _rearm.Resource);
}

void SelectObjectTool::RearmAllButtonUpdate(Button& button) {
    const Ref<CostValueType> cost = RearmAllAction::RearmAllCost();
    _rearmAll = cost ? Price{cost->Value, cost->Type} : Price{};
    ShowPrice(button, _rearmAll.Amount, _rearmAll.Resource);
    // With nothing to rearm the sum is 0 and the button hides. It keeps its data, and the next
    // renewal that finds a cost shows it again.
    button.IsHidden = _rearmAll.Amount == 0;
}

void SelectObjectTool::SellButtonUpdate(Button& button) {
    const Ref<CostValueType> refund = Tried<SellAction>()->SellCost();
    // This sum is paid to the player, so ShowPrice isn't used: it would style the amount by
    // whether the player can afford it. Without a refund the button shows 0 of the resource named
    // in the configuration.
    button.additionalText2 = TextHelper::ToDigitNumber(refund ? refund->Value : 0);
    button.resource1 = refund ? refund->Type : ResourceNamed(_object->ItemText("sell_res"));
}

void SelectObjectTool::ReloadButtonUpdate(Button& button) {
    using enum ResourceType;
    const auto* tower = ObjectAs<TowerWithLimitedShots>();
    if (!tower) return;
    const Ref<ReloadAction> reload = Tried<ReloadAction>();
    // A tower whose item names no known resource is loaded with uranium; ReloadAllButtonUpdate has
    // the same fallback, and the two must agree.
    _reload = {reload->ResourceNeeded(), ResourceNamed(tower->ItemText("reload_res"), uranium)};
    const bool isFull = tower->Full();
    // A lack of resources doesn't count as a refusal. The button stays active then, and only the
    // style of the price shows that there isn't enough; other errors turn it grey with their text.
    const bool isRefused = !reload->Result.empty() && ActionBase::ErrorCode(reload->GetFirstError().get()) !=
                                                          GlobalConstants::ActionsErrorsCodes::InsufficientResource;
    // A full tower gives that as the reason, even if the dry run has reported an error of its own.
    SetDisabled(button, isFull || isRefused, isFull ? Caption("fso_fully_loaded") : reload->Result);
    button.mainText = Caption(isFull ? "fso_fully_loaded" : "fso_reload");
    ShowPriceOverIcon(button, _reload.Amount, _reload.Resource);
    // ShowPriceOverIcon has just set the icon by resource; for one outside these three the uranium
    // icon takes its place.
    if (_reload.Resource != minerals && _reload.Resource != spice && _reload.Resource != gold_ore)
        button.iconId = Icons::Get("uranium");
    // A full tower that costs nothing shows no price, where a bare 0 would stand otherwise.
    if (isFull && _reload.Amount < 1) button.additionalText1.clear();
    button.progressColor = _reload.Resource == gold_ore ? Button::ProgressColor::Yellow : Button::ProgressColor::Green;
    button.progress = tower->GetFillLevel();
}

void SelectObjectTool::ReloadAllButtonUpdate(Button&) {
    // The sums start from zero at each renewal, or they would grow with every call. The button
    // itself isn't touched; the work here is to fill these fields.
    _reloadAllUraniumCost = _reloadAllMineralCost = _reloadAllGoldOreCost = 0;
    for (const Ref<MapObject>& tower : View()->Turrets) {
        if (!As<TowerWithLimitedShots>(tower)) continue;
        // Each tower is priced by a dry run of its own. Two uranium towers at 100 and 50 and a
        // mineral one at 30 leave sums of 150, 30 and 0.
        const int32_t cost = Tried<ReloadAction>(tower.get())->ResourceNeeded();
        const ResourceType resource = ResourceNamed(tower->ItemText("reload_res"), ResourceType::uranium);
        if (resource == ResourceType::uranium) _reloadAllUraniumCost += cost;
        if (resource == ResourceType::minerals) _reloadAllMineralCost += cost;
        if (resource == ResourceType::gold_ore) _reloadAllGoldOreCost += cost;
    }
}

void SelectObjectTool::RechargeButtonUpdate(Button& button) {
    const std::optional<int32_t> room = EnergyToLimit();
    // No value means that the limit doesn't apply to this object, and the button is left alone; 0
    // is different and means that the limit has been reached.
    if (!room) return;
    const Ref<RechargeAction> recharge = Tried<RechargeAction>();
    _recharge = OwnPrice(recharge->RechargeCost(), "recharge_cost", "recharge_res");
    // The price may fall back to the configuration, but the energy counts only when the dry run
    // gave a cost; otherwise the button shows +0.
    _energyRecharge = recharge->RechargeCost() ? recharge->Energy() : 0;
    ShowPrice(button, _recharge.Amount, _recharge.Resource);
    SetDisabled(button, *room < 1, Caption("err_aec_limit_has_been_reached_uni"));
    button.additionalText4 = "+" + std::to_string(_energyRecharge);
}

void SelectObjectTool::RechargeAllButtonUpdate(Button& button) {
    const std::optional<int32_t> room = EnergyToLimit();
    if (!room) return;
    _rechargeAllCost = Tried<RechargeAllAction>()->Cost();
    // Only the resource of _recharge is replaced; its amount belongs to RechargeButtonUpdate and
    // stays.
    _recharge.Resource = ResourceNamed(_object->ItemText("recharge_res"));
    SetDisabled(button, *room < 1, Caption("err_aec_limit_has_been_reached_uni"));
    // At the limit the button turns grey and keeps its former price and energy.
    if (button.disabled) return;
    ShowPrice(button, _rechargeAllCost, _recharge.Resource);
    button.resource1 = ResourceType::uranium;
    // Shows the whole room up to the limit, where the single recharge shows what one command adds.
    // With room for 300 it reads +300.
    button.additionalText4 = "+" + TextHelper::ToDigitNumber(*room);
}

void SelectObjectTool::FinishNowButtonUpdate(Button& button) {
    if (Holder::LibModel->PreviewMode) return;
    const int32_t spice = Tried<FinishNowAction>(&WorkingObject())->SpiceNeeded();
    // A broken hero place heals its hero, so its icon shows healing and the price moves to the
    // second text. In the other case the price takes over the icon with the spice sign.
    if (_object->IsHeroplace() && _object->RealStateIs<BrokenState>()) {
        button.iconId = Icons::Get(Icons::HeroesHeal);
        button.mainText = Caption("fso_heal");
        ShowPrice(button, spice, ResourceType::spice);
    } else {
        button.mainText = Caption("fso_finish_now");
        ShowPriceOverIcon(button, spice, ResourceType::spice);
    }

    // An open question follows the falling price.
    const auto prompt = As<BuyForSpiceTool>(ChildTool());
    const auto asked = prompt ? As<FinishNowAction>(prompt->BuyForSpiceAction) : nullptr;
    // The open question may belong to another command or object, or may have been answered
    // already; its price is touched only if it still waits for this very object.
    if (!asked || asked->Executed() || asked->ObjectId != _object->ObjectId()) return;
    prompt->ButtonBuyForSpice = std::to_string(spice);
    prompt->UpdateFormBuyForSpice();
}

// ---- Countdowns

void SelectObjectTool::BoostButtonUpdate(Button& button) {
    // The helper supplies the texts and the state under the new inventory, and a dry run does so
    // under the old one. Both ways fill _boostTime and _boostResource, which ProcessBoost puts
    // into its question.
    if (ConfigConstants::inventory_v2 == 1) {
        const BoostData boost = Holder::BoostHelper->GetBoostData(_object->ObjectId());
        // For an invisible button nothing is written, so the period and the resource keep their
        // former values too.
        if (!boost.ActionButtonIsVisible) return;
        _boostTime = boost.BoostPeriod;
        _boostResource = ResourceNamed(boost.Resource);
        button.mainText = boost.MainActionButtonText.Text();
        button.additionalText1 = boost.TimerText.Text();
        SetDisabled(button, boost.ActionButtonIsDisabled, Caption("home_is_boosted"));
        return;
    }
    _boostTime = Tried<BoostAction>()->BoostPeriod();
    if (_object->HasClass(ObjectClasses::Collector))
        _boostResource = ResourceNamed(_object->ItemText("Resource"), _boostResource);
    const int32_t left = _object->BoostTill();
    // With 90 seconds left the button counts them down; with 0 it offers the boost and shows its
    // full period. A boost that comes from rarity isn't counted down, but it still turns the
    // button grey below, as left is above 0.
    const bool isCounting = left >= 1 && !_object->BoostByRarity();
    button.mainText = Caption(isCounting ? "fso_boost_left" : "fso_burst");
    button.additionalText1 = Duration(isCounting ? left : _boostTime);
    SetDisabled(button, left > 0, Caption("home_is_boosted"));
}

void SelectObjectTool::InventoryButtonUpdateDefault(Button& button) {
    // The name is unpacked without a check, so only actions that are names of InventoryAction may
    // be given this updater in the table.
    const InventoryAction action = *EnumNamed<InventoryAction>(button.actionName);
    const auto item = InventoryHelper::GetInventoryActionButtonData(_object->ObjectId(), action);
    // The action is no longer on offer, so the whole bar is rebuilt and this button isn't filled.
    if (!item || !item->ActionButtonIsVisible) {
        // An action that the rebuilt bar offers again must not have it rebuilt for ever.
        if (std::exchange(_isDroppingAction, true)) return;
        UpdateAvailableActions();
        // Only the call that set the flag gets here; a nested one has returned above. The flag
        // must be cleared, or a later vanished action would stay on the bar.
        _isDroppingAction = false;
        return;
    }
    button.mainText = item->MainActionButtonText.Text();
    button.additionalText1 = item->AdditionalText.Text();
    InventoryHelper::UnavailabilityReason refusal;
    // The reason is looked up only for a grey button. An active one passes the untouched refusal,
    // which SetDisabled ignores.
    if (item->ActionButtonIsDisabled)
        InventoryHelper::IsInventoryActionUnavailable(View(), action, refusal, _object.get());
    SetDisabled(button, item->ActionButtonIsDisabled, refusal.Reason);
}

void SelectObjectTool::StatueBoostButtonUpdate(Button& button) {
    const Ref<StatueBoostAction> boost = Tried<StatueBoostAction>();
    _statueBoostTime = boost->BoostPeriod();
    // A missing cost becomes zero crystals of no type, so whoever reads the field after this finds
    // an object and not null.
    _statueBoostResource = boost->BoostCost() ? boost->BoostCost() : New<CrystalCost>(0, CrystalType::none);
    const int32_t left = _object->BoostTill();
    button.additionalText1 = Duration(left > 0 ? left : _statueBoostTime);
    button.mainText = Caption(left > 0 ? "fso_boost_left" : "fso_statue_boost");
    // Any error of the dry run turns the button grey. During a boost the reason is the fixed text
    // about it; otherwise it is the error's own.
    SetDisabled(button, !boost->Result.empty(), left > 0 ? Caption("home_is_boosted") : boost->Result);
}

void SelectObjectTool::RequestNowButtonUpdate(Button& button) {
    const auto* squad = ObjectAs<SquadBuilderMapObject>();
    if (!squad) return;
    // If the dry run gives no cost, the last known one stays and is shown.
    if (const Ref<CostValueType> cost = Tried<RequestNowAction>()->RequestCost()) _requestCost = cost->Value;
    const bool isFull = squad->Full();
    const int32_t left = squad->GetLastRequestTime();
    // With 600 seconds left the button offers a request now, for spice. Once left is below 1 the
    // request is an ordinary one without a price, and a full building says that it is full.
    button.mainText = Caption(isFull ? "fso_full" : left < 1 ? "fso_request" : "fso_request_now");
    ShowPrice(button, _requestCost, ResourceType::spice);
    // ShowPrice has already written the price; it is taken away again where no spice is asked for.
    if (isFull || left < 1) {
        button.additionalText2.clear();
        button.resource1 = ResourceType::none;
    }
    const bool isInSquad = Holder::LibModel->IsInSquad();
    // Being without a squad comes first as the reason, even if the building is also full.
    SetDisabled(button, isFull || !isInSquad,
                Caption(isInSquad ? "err_aec_limit_has_been_reached_uni" : "fragments_need_squad"));
    // The smallest int32_t isn't a time and must not reach the countdown. A full building shows
    // none either, even if a request is still active.
    const bool isCounting =
        !isFull && squad->HasActiveRequestAndNormalState() && left != std::numeric_limits<int32_t>::min();
    button.additionalText4 = isCounting ? Duration(left) : "";
}

// ---- States

void SelectObjectTool::SwitchButtonUpdate(Button& button) {
    const auto show = [&](std::string_view caption, std::string_view icon) {
        button.mainText = Caption(caption);
        button.iconId = Icons::Get(icon);
    };
    // The first type that fits decides, and the state shown is read from the object at each
    // renewal. An object of no listed type keeps its caption and icon.
    if (const auto* place = ObjectAs<HeroplaceBuilderMapObject>()) {
        if (place->IsDefendState())
            show("fso_switching_off", Icons::SwitchOn);
        else
            show("fso_switching_on", Icons::SwitchOff);
    } else if (const auto* cannon = ObjectAs<IonCannon>())
        show(cannon->CanAttackAll() ? "fso_can_attack_all" : "fso_can_attack_ground", Icons::IonCannonSwitchOn);
    else if (const auto* trap = ObjectAs<TrapWithUnitsBattleMapObject>())
        show(trap->CanAttackAir() ? "fso_can_attack_air" : "fso_can_attack_ground", Icons::IonCannonSwitchOn);
    else if (const auto* ray = ObjectAs<PrismaticRay>()) {
        if (ray->IsMultitargetingEnabled())
            show("fso_multitarget", Icons::PrismaticMultyTarget);
        else
            show("fso_singletarget", Icons::PrismaticSingle);
    }
}

void SelectObjectTool::CollectButtonUpdate(Button& button) {
    using enum ResourceType;
    // The limit is left out of this check, so the outcome still tells how much has gathered when
    // the storages can't take it.
    const auto gathered = CollectHelper::GetCollectResult(*_object, /*checkLimit=*/false);
    const Ref<CostValueType> yield = gathered.CollectValue();
    const bool hasNoRoom = gathered.Result() && gathered.Out > 0; // as nothing of it can be taken
    // Grey has two reasons: either nothing has gathered, or something has but there is no room for
    // it, and then the text advises on storages for that resource.
    SetDisabled(button, !yield || yield->Value == 0,
                hasNoRoom ? CollectHelper::AdviceOnStorages(gathered.Resource) : Caption("home_nothing_to_collect"));
    // The icon follows what would be collected; without a yield, or with another resource, the
    // former icon stays.
    if (yield && (yield->Type == uranium || yield->Type == gold_ore || yield->Type == minerals))
        button.iconId = Icons::Get(NameOf(yield->Type));
}

void SelectObjectTool::CreateButtonUpdate(Button& button) {
    // A laboratory in its full state has something ready to deploy; in other states, and for other
    // objects, the button offers to create.
    button.mainText =
        Caption(ObjectAs<TechLabBuilderMapObject>() && _object->ObjStateIs<FullState>() ? "fso_deploy" : "fso_create");
}

} // namespace orvanta
