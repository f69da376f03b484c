/*
 * Turns configurations and the state of the game into what a card shows: levels, title,
 * description, time, experience, price, errors and the list below. GetConfigsForUnit and
 * GetConfigsForBuildings pair a level with the next one, and the texts choose between the two by
 * whether the card informs or upgrades. Prices and errors come from a dry run of an action, with
 * the configuration as the fallback for the price. The list is gathered from the configuration,
 * the factories on the map or the online state of the squad, depending on the class of the
 * building.
 */
#include "features/upgrade/InfoUpgradeSetupHelper.h"

#include "app/root/AppViews.h"
#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MilitaryBaseBuilderMapObject.h"
#include "battle/buildings/ShipBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/squad/OnlineStateManager.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetup.h"
#include "localisation/L10N.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/BuildingActions.h"
#include "sync/commands/InventoryActions.h"
#include "sync/commands/ProductionActions.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/forms/FormUtility.h"
#include "ui/profile/BarrierPerkItemModel.h"
#include "views/base/BuilderMapView.h"

namespace orvanta {

using namespace cards;
using Helper = InfoUpgradeSetupHelper;
using Ids = GlobalConstants::ObjectsClassIds;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;

static void Complain(std::string_view message) {
    zoLog::Error("InfoUpgradeSetupHelper", message);
}

// ---- Cards and levels

Info* InfoUpgradeSetupHelper::GetInfoByClassId(int32_t classId, bool info, bool ccCannon) {
    // Null when the class has no card. Unlike FindByConfig, this does not fall back to the logic
    // class or the kind.
    return Holder::InfoUpgradeSetup->Find(Info::GetKey(classId, info, ccCannon, /*squadCannonMode=*/false));
}

InfoUpgradeSetupHelper::Levels InfoUpgradeSetupHelper::LevelsOfUnit(Dictionary* current) {
    if (!current) return {};
    Dictionary* next = UnitAt(current, "UpgradeTo");
    // At the highest level the current configuration is repeated as the next one, so callers get
    // no null there and can tell the last level by the two being equal.
    return {current, next ? next : current, ConfigSearchHelper::GetUnitConfigChain("UpgradeTo", current)};
}

// Returns nullopt itself, so that both lookups can log and leave in one statement.
static std::nullopt_t NotFound(int32_t code) {
    Complain(Format("Config not found, code: {0}", code));
    return std::nullopt;
}

std::optional<InfoUpgradeSetupHelper::Levels> InfoUpgradeSetupHelper::GetConfigsForUnit(int32_t code) {
    Dictionary* current = Configs().GetConfigAllUnitsByCode(code);
    if (!current) return NotFound(code);
    return LevelsOfUnit(current);
}

std::optional<InfoUpgradeSetupHelper::Levels> InfoUpgradeSetupHelper::GetConfigsForBuildings(int32_t code) {
    Dictionary *current = Configs().GetConfigItemByCode(code), *next = ItemAt(current, "UpgradeTo");
    if (!current) return NotFound(code);
    // Follows the same rule as LevelsOfUnit: the last level is its own next level.
    return Levels{current, next ? next : current, ConfigSearchHelper::GetBuildingConfigChain("UpgradeTo", current)};
}

// ---- Texts

std::string InfoUpgradeSetupHelper::GetDescriptionKey(bool info, const Dictionary* configCurrentLevel,
                                                      const Dictionary* configNextLevel) {
    // The class id is the fallback key and is read from the current level for both kinds of card.
    // A class 12 without "description_id" gives the key "12".
    const Value classId = DictionaryUtils::GetValueOrDefault(configCurrentLevel, "class_id");
    return DictionaryUtils::GetValueOrDefault(info ? configCurrentLevel : configNextLevel, "description_id", classId)
        .ToText();
}

std::string InfoUpgradeSetupHelper::GetLocalizedItemName(bool info, const Info* setup, bool isUnit,
                                                         const Dictionary* configCurrentLevel,
                                                         const Dictionary* configNextLevel, MapObject* selectedObject,
                                                         std::string_view heroSkinName) {
    if (!setup) {
        Complain("GetLocalizedItemName -> setup is null");
        return {};
    }
    // Names have a prefix before the key, so a unit with the key "12" is looked up as "unit_12".
    // Descriptions use the bare key.
    const std::string name =
        L10N::GetLocalizedL10NInfo((isUnit ? "unit_" : GlobalConstants::ItemsNamesLocalizationPrefix) +
                                   GetDescriptionKey(info, configCurrentLevel, configNextLevel));
    // A custom title is final: the words for an upgrade are added only to the default one, so a
    // handler that serves upgrade cards has to bring its own.
    std::string title = setup->GetCustomTitle(selectedObject, configCurrentLevel, name);
    if (title.empty()) {
        // The raw "Name" is used when the translation is empty, so that the card still has a
        // title.
        title = name.empty() ? DictionaryUtils::GetValueOrDefault(configCurrentLevel, "Name").ToText() : name;
        if (!info) title = FormatOrAsIs(Texts::UpgradeToTitleText, title);
    }
    // The skin goes around the finished title, custom or not, unless the card wants the title
    // alone.
    if (heroSkinName.empty() || setup->ShowOnlyTitle) return title;
    return FormatOrAsIs(Texts::TitleWithHeroSkinNameFormatText, title, heroSkinName);
}

std::string InfoUpgradeSetupHelper::GetLocalizedItemDescription(bool info, const Info* setup,
                                                                const Dictionary* configCurrentLevel,
                                                                const Dictionary* configNextLevel,
                                                                MapObject* selectedObject) {
    if (!setup) {
        Complain("GetLocalizedItemDescription -> setup is null");
        return {};
    }
    const std::string own = setup->GetCustomDescription(selectedObject, configCurrentLevel);
    // The card's own description wins, and the localized one is looked up only when that is empty.
    return own.empty() ? L10N::GetLocalizedL10NInfo(GetDescriptionKey(info, configCurrentLevel, configNextLevel)) : own;
}

std::optional<int32_t> InfoUpgradeSetupHelper::GetSkinSpecialParam(int32_t currentSkinCode, std::string_view property) {
    const Dictionary* card = Configs().GetConfigCardByCode(currentSkinCode);
    const auto fields = DictionaryUtils::GetListOrEmpty(card, "override_fields"),
               values = DictionaryUtils::GetListOrEmpty(card, "override_values");
    // The two lists run in parallel: the value of a property stands at the same index as its name.
    // With the fields "hp, damage" and the values "5, 10", "damage" gives 10. A name that is not
    // found yields the size of the list, which the check below turns away.
    const size_t place = std::ranges::find(fields, property) - fields.begin();
    // The values may be fewer than the names, so the index is checked against both lists. Text
    // that is not a number gives no value either.
    return place < fields.size() && place < values.size() ? Strings::ParseInt(values[place]) : std::nullopt;
}

std::string InfoUpgradeSetupHelper::GetHeroSkinSpecialParamsStr(int32_t currentSkinCode, std::string_view property,
                                                                std::string_view formatStrCurrentValue,
                                                                std::string_view formatStrNextValue, bool absValues) {
    // A property that is absent counts as 0. With absValues, a change from -10 to -15 is treated
    // as growth from 10 to 15, which suits properties whose name already says that they reduce
    // something.
    const auto valueAt = [&](int32_t code) {
        const int32_t value = GetSkinSpecialParam(code, property).value_or(0);
        return absValues ? std::abs(value) : value;
    };
    const int32_t now = valueAt(currentSkinCode);
    // A skin without the property adds no line at all.
    if (now == 0) return {};
    const std::string green = Format("#G{0}##", Digits(now)), text = FormatOrAsIs(formatStrCurrentValue, green) + "\n";
    // The next level is found through UpgradeTo of the card. With no next level, or with an equal
    // value there, only the line for the current value is returned.
    const int32_t next = valueAt(Number(Configs().GetConfigCardByCode(currentSkinCode), "UpgradeTo"));
    if (next == 0 || next == now) return text;
    // The second line shows the present value and the difference. From 10 to 15 it holds
    // "#G10###O+5##", and from 10 to 8 it holds "#G10###R-2##", where the minus comes from the
    // number itself.
    return text +
           FormatOrAsIs(formatStrNextValue,
                        Format(next > now ? "{0}#O+{1}##" : "{0}#R{1}##", green, Digits(next - now))) +
           "\n";
}

void InfoUpgradeSetupHelper::RememberObjectIdSkinClass(int32_t objectId, int32_t skinClass) {
    // Only one object is remembered at a time. The id and the skin class belong together and have
    // to be replaced together.
    SkinnedObjectId = objectId;
    SkinnedObjectSkinClassId = skinClass;
}

// Needs PopupInfoData to be set, which both callers check before they come here.
static std::string PopupTextOf(const LineScaleInfoData& data) {
    const LineScaleInfoData& popup = *data.PopupInfoData;
    std::string value = popup.CounterTextValue;
    const int32_t bonus = popup.CounterBuffValue ? popup.CounterBuffValue->Value : 0;
    // A bonus of 15 is appended as "#G+15##" and one of -15 as "#R-15##". The plus has to be
    // written out, while the minus is part of the number. Zero adds nothing.
    if (bonus != 0) value += Format(bonus > 0 ? "<size=50%> </size>#G+{0}##" : "<size=50%> </size>#R{0}##", bonus);
    return Format("{0}\n{1}\n", popup.GetName(), value);
}

std::string InfoUpgradeSetupHelper::GetZergDamagePerSecondsInfoPopupText(const LineScaleInfoData& data) {
    // The popup is recognised by its kind here, and by the name of its property in
    // GetUnitDamagePerShortInfoPopupText. Data with another popup, or with none, gives an empty
    // text.
    const bool fits =
        data.PopupInfoData && data.PopupInfoData->UniqType == LineScaleInfoData::LineScaleUniq::ZergDamagePerSeconds;
    return fits ? PopupTextOf(data) : "";
}

std::string InfoUpgradeSetupHelper::GetUnitDamagePerShortInfoPopupText(const LineScaleInfoData& data) {
    return data.PopupInfoData && data.PopupInfoData->ConfigPropertyName == "Damage" ? PopupTextOf(data) : "";
}

// ---- Time, experience and price

std::string InfoUpgradeSetupHelper::GetBuildTimeStr(const InfoSetupData& data) const {
    // An info card has no upgrade time. A missing Setup does not hide the time, it only cannot
    // forbid it.
    if (data.Info || (data.Setup && data.Setup->DontShowUpgradeTime)) return {};
    std::optional<Levels> levels = Levels{data.ConfigCurrentLevel.get(), data.ConfigNextLevel.get()};
    // The cannon of the command center has levels of its own, which replace both configurations.
    // If there are none, no time is shown.
    if (data.CcCannon) levels = GetCcCannonOverrideConfigs(/*info=*/false, data.SelectedObject.get());
    if (!levels) return {};
    // The two kinds keep their time in different places: a unit has the time of the coming upgrade
    // in its current level, a building has it in the level to be built. Swapping the two would
    // show the time of a neighbouring level.
    const int32_t seconds = data.IsUnit ? GetPropertyIntValue("UpgradeTime", levels->Current)
                                        : GetPropertyIntValue(ValueCalcType::Raw, "BuildTime", levels->Next);
    if (seconds == 0) return Texts::InstantLabelText;
    return FormUtility::FormatSecondsWithoutZeros(seconds, /*returnThree=*/true, /*shortTimeNames=*/false);
}

std::string InfoUpgradeSetupHelper::GetExperienceStrForUnitPerk(int32_t experience) {
    const std::string_view format = Texts::ExperienceCounterFormat;
    // Cuts the white space at the start of the format. When the format has nothing else,
    // find_first_not_of gives npos, and min turns it into the size, because substr would throw for
    // a position beyond the end.
    return FormatOrAsIs(format.substr(std::min(format.find_first_not_of(" \t\n"), format.size())), Digits(experience));
}

static int32_t AskForExperience(std::string_view function, const Value& question) {
    return Number(Holder::LuaHelper->CallFunction(function, LuaHelper::Twice(question)), "Experience");
}

// A factory is upgraded through its research center.
static MapObject* UpgradedPartOf(MapObject& object) {
    // The result is null for a factory without a research center, so callers have to check it.
    const auto* factory = dynamic_cast<FactoryBuilderMapObject*>(&object);
    return factory ? factory->ResearchCenter() : &object;
}

int32_t InfoUpgradeSetupHelper::GetExperienceForUnitPerk(int32_t code) {
    return AskForExperience("zo.getUnitUpgradeData", code);
}

int32_t InfoUpgradeSetupHelper::GetExperienceForBuilding(MapObject* selectedObject) {
    if (!selectedObject) {
        Complain("GetExperienceForBuilding -> selectedObject == null");
        return 0;
    }
    // A hero is asked about before the building, because the place it stands on has no experience
    // of its own: a place without a hero ends in the 0 below.
    if (const Hero* hero = HeroOf(selectedObject)) return AskForExperience("zo.getHeroUpgradeData", hero->Code());
    const MapObject* building = UpgradedPartOf(*selectedObject);
    if (!building || building->IsHeroplace()) return 0;
    // The code is that of the present level, and "nextLevel" asks for the experience of the step
    // after it.
    return AskForExperience("zo.getBuildingUpgradeData",
                            Dictionary{{"code", building->Code()}, {"nextLevel", true}}.Copy());
}

InfoUpgradeSetupHelper::UpgradeCost
InfoUpgradeSetupHelper::GetUpgradeCostForBuilding(MapView* view, const Dictionary* nextLevelItemConfig,
                                                  MapObject& selectedObject, bool isCcCannonUpgrade,
                                                  bool isUpgrade2Action) {
    const MapObject* part = UpgradedPartOf(selectedObject);
    // A factory without a research center stands in for itself, so the action always has an object
    // to refer to.
    const MapObject& obj = part ? *part : selectedObject;
    Ref<ActionBase> action;
    // The cannon goes before isUpgrade2Action when both are set. That flag is still handed on,
    // where it selects the fallback price.
    if (isCcCannonUpgrade)
        action = New<UpgradeCC_CannonAction>(obj.Code(), obj.State());
    else if (isUpgrade2Action)
        action = New<Upgrade2Action>(obj.Code(), obj.State(), obj.ObjectId());
    else
        action = New<UpgradeAction>(obj.Code(), obj.State(), obj.ObjectId());
    // The selected object is passed on, not its part, since the fallback price has to know whether
    // it is a place for a hero.
    return GetUpgradeCostFromAction(*action, view, nextLevelItemConfig, selectedObject, isUpgrade2Action);
}

InfoUpgradeSetupHelper::UpgradeCost
InfoUpgradeSetupHelper::GetUpgradeCostForUnitPerk(MapView* view, MapObject* selectedObject,
                                                  const Dictionary* nextLevelItemConfig) {
    if (!selectedObject) {
        Complain("GetUpgradeCostForUnitPerk -> selectedObject == null");
        // The cost is filled even on failure, so that a caller can read it without a check for
        // null.
        return {.Cost = New<CostValueType>(0, ResourceType::none), .IsError = true};
    }
    // The action is addressed to the selected building, and the unit is named only by the class id
    // of its next level.
    const auto action = New<UpgradeUnitAction>(selectedObject->Code(), selectedObject->State(),
                                               selectedObject->ObjectId(), Number(nextLevelItemConfig, "class_id"));
    return GetUpgradeCostFromAction(*action, view, nextLevelItemConfig, *selectedObject, /*isUpgrade2Action=*/false);
}

static std::string MainErrorOf(const ActionBase& action) {
    // A lack of resources is reported only when there is no other error, so it cannot hide a level
    // that is too low.
    return ActionBase::ErrorCode(action.GetFirstNonInsufficientResourceErrorOrFirst().get());
}

InfoUpgradeSetupHelper::UpgradeCost
InfoUpgradeSetupHelper::GetUpgradeCostFromAction(ActionBase& action, MapView* view,
                                                 const Dictionary* nextLevelItemConfig, MapObject& selectedObject,
                                                 bool isUpgrade2Action) {
    // Only these errors block the upgrade on the card. Any other, such as a lack of resources,
    // leaves IsError unset, and the price is still shown.
    static constexpr std::string_view blocking[] = {
        GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeLevelMismatch,
        GlobalConstants::ActionsErrorsCodes::CommandCenterUpgradeCannonLevelMismatch,
        GlobalConstants::ActionsErrorsCodes::StoragesLimit, GlobalConstants::ActionsErrorsCodes::UserLevelMismatch,
        GlobalConstants::ActionsErrorsCodes::GeneticLabUpgradeLevelMismatch};
    UpgradeCost result;
    if (const std::string error = action.DryRun(); !error.empty()) {
        result.HasUpgradeExtractorsError = action.HasUpgradeExtractorsError();
        result.IsError = Holds(blocking, MainErrorOf(action));
        if (result.IsError) result.ErrorStr = error;
        // This blocks the upgrade even when the main error is not on the list. ErrorStr may then
        // be empty, and the card has the number of extractors to tell instead.
        if (result.HasUpgradeExtractorsError) {
            result.IsError = true;
            result.RequiredLevelUpItemsCount = GetRequiredLevelUpExtractorsCount(view, nextLevelItemConfig);
        }
    }
    // The price of the action goes first. The configuration is asked when the action is of another
    // type or returns no cost.
    if (const auto* upgrade = dynamic_cast<UpgradeAction*>(&action)) result.Cost = upgrade->GetUpgradeCost();
    if (!result.Cost) result.Cost = GetUpgradeCost(selectedObject, nextLevelItemConfig, isUpgrade2Action);
    return result;
}

// Counts the extractors still to be raised and those still to be built. Say 3 are allowed and 2
// stand, one of them below the level: tooLow is 1, 3 - 2 is 1, and the result is 2.
int32_t InfoUpgradeSetupHelper::GetRequiredLevelUpExtractorsCount(MapView* view,
                                                                  const Dictionary* nextLevelItemConfig) {
    if (!view) return 0;
    const int32_t classId = Number(nextLevelItemConfig, "extractor_class"),
                  level = Number(nextLevelItemConfig, "min_extractor_lvl");
    int32_t built = 0, tooLow = 0;
    for (const auto& collector : view->Collectors) {
        if (collector->ClassId() != classId) continue;
        ++built;
        // The comparison adds 1 for an extractor below the level and 0 otherwise.
        tooLow += collector->GetLevel() < level;
    }
    const int32_t allowed = view->CommandCenter ? view->CommandCenter->ItemInt(std::to_string(classId)) : 0;
    // More extractors than allowed must not lower the count of those to be raised, so the
    // difference stops at 0. Without a command center nothing is allowed, and only the standing
    // ones count.
    return tooLow + std::max(allowed - built, 0);
}

Ref<CostValueType> InfoUpgradeSetupHelper::GetUpgradeCost(MapObject& selectedObject,
                                                          const Dictionary* nextLevelItemConfig,
                                                          bool isUpgrade2Action) {
    const auto priceIn = [](const Dictionary* config, std::string_view amount, std::string_view resource) {
        return New<CostValueType>(
            Number(config, amount),
            EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(config, resource)).value_or(ResourceType::none));
    };
    const Hero* hero = HeroOf(&selectedObject);
    // Places for heroes are asked about first, since their price stands in the properties of the
    // hero and not in the configuration of the next level, whichever upgrade is meant.
    if (selectedObject.IsHeroplace())
        return priceIn(hero ? hero->Properties() : nullptr, "UpgradeCost", "UpgradeResource");
    // A level can be paid for in two ways, each with an amount and a resource of its own, and the
    // flag picks the pair.
    return isUpgrade2Action ? priceIn(nextLevelItemConfig, "BuildCost2", "BuildResource2")
                            : priceIn(nextLevelItemConfig, "BuildCost", "BuildResource");
}

std::string InfoUpgradeSetupHelper::GetCardUpgradeErrorsFromAction(int32_t cardClassId) {
    const auto action = New<UpgradeCardAction>(cardClassId);
    const std::string error = action->DryRun();
    // Only a lack of fragments is reported. An empty text therefore does not mean that the card
    // can be upgraded, as other errors are dropped here.
    return !error.empty() && MainErrorOf(*action) == GlobalConstants::ActionsErrorsCodes::NotEnoughFragments ? error
                                                                                                             : "";
}

// ---- The list under a card

static Ref<AvailableTechnologyItem> ItemOf(int32_t classId, int32_t code, bool isBuilding, std::string text) {
    const auto item = New<AvailableTechnologyItem>();
    item->class_id = classId;
    item->code = code;
    item->isBuilding = isBuilding;
    item->SetText(std::move(text));
    return item;
}

// Gives the code of the level that the user has in the class, not the class id. The callers look
// that code up and leave the class out when no configuration is found.
static int32_t ReachedCode(int32_t classId) {
    return Holder::LibModel->Get(WorldSections::User, "upgrades", std::to_string(classId));
}

std::vector<int32_t> cards::UnitsMadeBy(const Dictionary* building) {
    std::vector<int32_t> classes;
    // Other buildings get an empty list, even if their configuration names classes to build.
    if (!Holds(std::array{Ids::Factory, Ids::UnitsLab, Ids::ZergBaseFactory, Ids::ZergUnitsLab},
               Number(building, "class_id")))
        return classes;
    // Entries that are not numbers are skipped, and the order of the configuration is kept.
    for (const std::string& text : DictionaryUtils::GetListOrEmpty(building, "CanBuildClasses"))
        if (const auto classId = Strings::ParseInt(text)) classes.push_back(*classId);
    return classes;
}

InfoUpgradeSetupHelper::TechnologyItems InfoUpgradeSetupHelper::GetTechnologyItems(MapView& view,
                                                                                   const Dictionary* config) {
    TechnologyItems items;
    const int32_t own = Number(config, "class_id");
    if (own == Ids::Squad) GetAvailableSquadUnits(items, IsVisiting());
    if (own == Ids::MilitaryBase || own == Ids::ZergMilitaryBase)
        GetFactoriesUnits(view, items, own == Ids::ZergMilitaryBase);
    if (own == Ids::CommandCenter) {
        for (const int32_t classId : Ids::IdsList) {
            // The configuration of a command center holds, under each class id, how many buildings
            // of that class it allows. An entry of 3 becomes an item with the text "3", while a
            // class with 0 is left out.
            const int32_t allowed = Number(config, std::to_string(classId)), code = ReachedCode(classId);
            if (allowed != 0 && Configs().GetConfigItemByCode(code))
                items.push_back(ItemOf(classId, code, /*isBuilding=*/true, std::to_string(allowed)));
        }
    }
    // For buildings that make nothing this loop is empty, so it needs no check of the class. The
    // items carry no text because they say what can be made, not how many there are.
    for (const int32_t classId : UnitsMadeBy(config))
        if (Configs().GetConfigAllUnitsByCode(ReachedCode(classId)))
            items.push_back(ItemOf(classId, ReachedCode(classId), /*isBuilding=*/false, ""));
    return items;
}

static void AddUnits(Helper::TechnologyItems& items, int32_t code, int32_t count) {
    const Dictionary* unit = Configs().GetConfigUnitByCode(code);
    // Unknown codes and empty stacks are dropped here, so callers can pass on whatever they have
    // read.
    if (!unit || count == 0) return;
    items.push_back(ItemOf(Number(unit, "class_id"), code, /*isBuilding=*/false, std::to_string(count)));
    // The item just added is completed in place. This relies on the push_back above and must stay
    // after the early return.
    items.back()->level = Number(unit, "level", -1);
    items.back()->HousingSpace = Number(unit, "HousingSpace");
}

void InfoUpgradeSetupHelper::GetAvailableSquadUnits(TechnologyItems& listNew, bool visiting) {
    constexpr std::string_view visited = GlobalConstants::VISITING_FAKE_NAME;
    const OnlineStateManager& states = OnlineStateManager::Instance();
    // During a visit the same placeholder serves as both name and identifier, so the units found
    // are those of the visited squad and not the player's own.
    const auto online =
        visiting ? states.GetOnlineByNameOrUid(visited, visited)
                 : states.GetOnlineByNameOrUid(Holder::UserInfo->userName(), Holder::UserInfo->uniqueIdentifier());
    if (!online) return;
    // The units are keyed by their code as text. A key that is not a number becomes 0 and is left
    // to AddUnits, which drops codes without a configuration.
    for (const auto& [code, count] : online->GetUnits(Holder::LibModel->SquadWarVisit))
        AddUnits(listNew, Strings::ParseInt(code).value_or(0), count);
}

void InfoUpgradeSetupHelper::GetFactoriesUnits(MapView& view, TechnologyItems& listNew, bool zergBase) {
    const auto classOf = [](const Ref<AvailableTechnologyItem>& item) { return item->class_id; };
    // A generic lambda, so that one body can take either list of bases.
    const auto addAll = [&](const auto& bases) {
        for (const auto& object : bases) {
            const auto* base = dynamic_cast<const MilitaryBaseBuilderMapObject*>(object.get());
            if (!base || !base->Factory) continue;
            for (const auto& [classId, count] : base->Factory->GetFactoryUnits()) {
                // The same class from several bases is merged into one item: 5 units in one and 3
                // in another show as 8. The counts come by class id, so the level shown is the one
                // that the player has reached.
                const auto known = std::ranges::find(listNew, classId, classOf);
                if (known != listNew.end())
                    (*known)->SetText(std::to_string((*known)->ItemsCount() + count));
                else
                    AddUnits(listNew, ReachedCode(classId), count);
            }
        }
    };
    if (zergBase)
        addAll(view.ZergMilitaryBases);
    else
        addAll(view.MilitaryBases);
    // Sorting by class makes the order independent of the order of the bases. It covers the whole
    // list, including items that were there before the call.
    std::ranges::stable_sort(listNew, {}, classOf);
}

// Only a ship has perks to offer, so any other object, or none, gives an empty list. The units of
// the aurora are put after the ship's own perks, and nothing is removed if a name occurs twice.
std::vector<std::string> InfoUpgradeSetupHelper::GetAvailablePerks(MapObject* selectedObject,
                                                                   AuroraBuilderMapObject* aurora) {
    const auto* ship = dynamic_cast<ShipBuilderMapObject*>(selectedObject);
    if (!ship) return {};
    std::vector<std::string> perks = ship->GetAvailablePerks().value_or(MapObject::Names());
    if (const auto more = aurora ? aurora->GetAvailableUnits() : std::nullopt)
        perks.insert(perks.end(), more->begin(), more->end());
    return perks;
}

std::vector<std::string> InfoUpgradeSetupHelper::GetAvailablePerksForBuilder() {
    // Away from home there is no view to ask, and the list stays empty.
    const BuilderMapView* view = IsAtHome() ? Holder::AppViews->CityMapView() : nullptr;
    return view ? GetAvailablePerks(view->Ship.get(), view->Aurora.get()) : std::vector<std::string>();
}

BarrierPerksScrollModel InfoUpgradeSetupHelper::GetBarrierPerksModel(int32_t barrierId, bool isInfo) {
    // The info card and the upgrade card ask different script functions. If the call gives no
    // model, an empty one is returned.
    const std::string_view function = isInfo ? "zo.getBarrierPerks" : "zo.getUpgradeBarrierPerks";
    return Holder::LuaHelper->CallFunction<BarrierPerksScrollModel>(function, LuaHelper::Twice(barrierId))
        .value_or(BarrierPerksScrollModel());
}

} // namespace orvanta
