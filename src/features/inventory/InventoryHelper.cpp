/*
 * Reads the inventory section of the configuration into one catalogue and answers questions about
 * it. GetInventoryConfigItems fills the catalogue when it is first needed, and ResetInventoryData
 * makes the next call read it again. Lookups by code or action go through FirstItem and hand back
 * a copy, or an empty item with code 0. Counts, cooldowns and the port are asked from LibModel and
 * not kept here.
 */
#include "features/inventory/InventoryHelper.h"

#include "battle/objects/MapObject.h"
#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Feature.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "core/collections/DictionaryUtils.h"
#include "core/collections/EnumUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Value.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "model/world/ChangeValue.h"
#include "model/world/LibModel.h"
#include "model/world/PassRewardData.h"
#include "model/world/ResourceType.h"
#include "sync/queue/SyncQueue.h"

namespace orvanta {

using Read = DictionaryUtils;
using Item = InventoryHelper::InventoryItem;

// Callers of GetInventoryConfigItems hold a reference to this very vector, so a reset changes what
// they see.
static InventoryHelper::Items inventoryItems;
// Stays false while the section is missing, so a later call tries again.
static bool inventoryDataInitialized = false;

// A missing or unknown name gives the enum's zero value, which for InventoryAction is
// finish_building.
template <class Enum> static Enum MemberIn(const Dictionary* record, std::string_view key) {
    return EnumNamed<Enum>(Read::GetStringOrEmpty(record, key)).value_or(Enum{});
}

// The initialisers must keep the order in which InventoryItem declares its fields, as C++ demands
// of designated ones. Some keys differ from their fields: cost fills cost_price, and resource
// fills cost_resource.
static Item ItemOf(const Dictionary* record, InventoryType type) {
    const auto number = [record](std::string_view key) { return Read::GetIntOrDefault(record, key, 0); };
    const auto flag = [record](std::string_view key) { return Read::GetBoolOrDefault(record, key, false); };
    const auto text = [record](std::string_view key) { return Read::GetStringOrEmpty(record, key); };
    return {.code = number("code"),
            .required_cc_level = number("RequiredCCLvl"),
            .action = MemberIn<InventoryAction>(record, "action"),
            .type = type,
            .sell_price = number("sell_price"),
            .cost_price = number("cost"),
            .active_length = number("active_length"),
            .limit = number("limit"),
            .sell_resource = MemberIn<ResourceType>(record, "sell_resource"),
            .cost_resource = MemberIn<ResourceType>(record, "resource"),
            .cc_action = flag("cc_action"),
            .use_button_visible = flag("use_button_visible"),
            .set_active_at = flag("set_active_at"),
            .Initialized = true,
            .rarity = MemberIn<RarityType>(record, "rarity"),
            .main_icon = text("main_icon"),
            .action_icon = text("action_icon"),
            .NameKey = text("NameKey"),
            .DescKey = text("DescKey")};
}

void InventoryHelper::ResetInventoryData() {
    inventoryDataInitialized = false;
    inventoryItems.clear();
}

const InventoryHelper::Items& InventoryHelper::GetInventoryConfigItems() {
    if (inventoryDataInitialized) return inventoryItems;
    inventoryItems.clear();
    const Dictionary* section = Read::GetSection(Holder::ConfigQueryHelpers->GetConfigs(), {"inventory"});
    if (!section) return inventoryItems;
    for (const auto& [key, value] : *section) {
        const Dictionary* record = value.AsDictionary();
        // A record whose type is missing or unknown is left out. The section's order is kept, and
        // it decides which item wins when several fit a lookup.
        if (const auto type = EnumNamed<InventoryType>(Read::GetStringOrEmpty(record, "type")))
            inventoryItems.push_back(ItemOf(record, *type));
    }
    inventoryDataInitialized = true;
    return inventoryItems;
}

// Copies the first match, so the result outlives a reset. The code 0 of the empty item is what
// callers test to learn that nothing was found.
static Item FirstItem(const auto& fits) {
    const auto& items = InventoryHelper::GetInventoryConfigItems();
    const auto found = std::ranges::find_if(items, fits);
    return found == items.end() ? Item{} : *found;
}

Item InventoryHelper::GetInventoryItemByCode(int32_t code) {
    return FirstItem([code](const Item& item) { return item.code == code; });
}

Item InventoryHelper::GetInventoryItem(InventoryAction action) {
    return FirstItem([action](const Item& item) { return item.action == action; });
}

Item InventoryHelper::GetPseudoItemDataByCode(int32_t code) {
    return FirstItem(
        [code](const Item& item) { return item.code == code && item.type == InventoryType::pseudo_preview; });
}

Item InventoryHelper::GetInventoryItemBySelectedObjectActionName(std::string_view name) {
    // The name is turned into a member and back, so it has to match letter for letter. With the
    // feature off, the answer is the empty item.
    const auto action = EnumNamed<InventoryAction>(name);
    return action && NameOf(*action) == name && Feature::InventoryItems() ? GetInventoryItem(*action) : Item{};
}

Ref<InventoryHelper::InventoryData> InventoryHelper::GetInventoryDeckData() {
    const auto deck = New<InventoryData>();
    for (const Item& item : GetInventoryConfigItems())
        if (item.type != InventoryType::preview && item.type != InventoryType::pseudo_preview)
            deck->Data[item.type].push_back(item);
    return deck;
}

InventoryHelper::Items InventoryHelper::GetGalacticPortDataItems() {
    Items offered;
    const Ref<Dictionary> codes = Holder::LibModel->GetPartWorld("galactic_port", "items");
    if (!codes) return offered;
    // The section's keys are item codes: key 12 offers item 12. A key that is no number becomes 0,
    // and an unknown code gives the empty item, so one test drops both.
    for (const auto& [key, value] : *codes)
        if (const Item item = GetInventoryItemByCode(Strings::ParseInt(key).value_or(0)); item.code != 0)
            offered.push_back(item);
    return offered;
}

// ---- What the player has

int32_t InventoryHelper::GetInventoryItemsCount(int32_t code) {
    return Holder::LibModel->GetFromOurWorldNoDry(WorldSections::InventoryGeneral, IntKey(code), "count");
}

int32_t InventoryHelper::GetInventoryItemCooldown(InventoryAction action) {
    return Holder::LibModel->GetInventoryBoost(GetInventoryItem(action).code);
}

// An item without set_active_at is ready at any moment, and so is an action the catalogue lacks.
// Otherwise the stored time must have passed: with 1000 stored, the item is unavailable at server
// second 1000 and available at 1001.
bool InventoryHelper::IsInventoryItemAvailableByCooldown(InventoryAction action) {
    return !GetInventoryItem(action).set_active_at ||
           GetInventoryItemCooldown(action) < Holder::SyncQueue->ServerTimeSec();
}

bool InventoryHelper::HasOrvantaPort() {
    return Holder::LibModel->Get("galactic_port", "data", "built") == 1;
}

bool InventoryHelper::HasUnitInstantUpgradeChanges(const Changes& changes) {
    // The Object of an inventory change holds an item code as text; text that is no number equals
    // no code.
    const auto change =
        changes.FindChange([](const ChangeValue& each) { return each.Class == WorldSections::InventoryGeneral; });
    return change && Strings::ParseInt(change->Object) == GetInventoryItem(InventoryAction::unit_upgrade).code;
}

// ---- Icons and texts

RewardIcon InventoryHelper::GetInventoryIcons(int32_t code) {
    const Item item = GetInventoryItemByCode(code);
    return {item.main_icon, item.action_icon};
}

// With inventory_v2 at 1 the key comes from the item's record. Otherwise it is made from the code:
// 7 gives inventory_name_7.
std::string InventoryHelper::GetInventoryName(int32_t code) {
    return L10N::GetLocalizedL10NInfo(ConfigConstants::inventory_v2 == 1 ? GetInventoryItemByCode(code).NameKey
                                                                         : Format("inventory_name_{0}", code));
}

std::string InventoryHelper::GetInventoryDescription(int32_t code) {
    return L10N::GetLocalizedL10NInfo(ConfigConstants::inventory_v2 == 1 ? GetInventoryItemByCode(code).DescKey
                                                                         : Format("inventory_desc_{0}", code));
}

std::string InventoryHelper::GetInventoryActionPrompt(const Item& item, MapObject* obj, int32_t overrideClassId,
                                                      int32_t overrideCode) {
    if (!Feature::InventoryItems() || item.code == 0)
        return std::string(GlobalConstants::DialogStrings::AreYouSure.Text());
    const std::string prompt = L10N::GetLocalizedL10NInfo(Format("inventory_prompt_{0}", item.code));
    if (!obj) return prompt;
    // An override counts from 1 up, so the default of -1 keeps the object's own values.
    int32_t classId = overrideClassId >= 1 ? overrideClassId : obj->ClassId();
    int32_t code = overrideCode >= 1 ? overrideCode : obj->Code();
    const bool finishesResearch = item.action == InventoryAction::finish_unit_upgrade;
    // The text has to name the unit being upgraded, not the object. Its class comes from the
    // object's map record and its code from the user's upgrades, so overrides have no effect here.
    if (finishesResearch) {
        classId = Holder::LibModel->Get(WorldSections::Map, IntKey(obj->ObjectId()), "upgrade_class");
        code = Holder::LibModel->Get(WorldSections::User, "upgrades", IntKey(classId));
    }
    const std::string_view prefix = finishesResearch || item.action == InventoryAction::unit_upgrade
                                        ? "unit_"
                                        : GlobalConstants::ItemsNamesLocalizationPrefix;
    return FormatOrAsIs(prompt, L10N::GetLocalizedL10NInfoClassIdOrCode(IntKey(classId), IntKey(code), prefix));
}

std::string InventoryHelper::GetFragmentsDescriptionItemByRarity(RarityType rarityType) {
    using Texts = GlobalConstants::FormBuildingUpgradeConstants;
    // The rarity's number is the index, so this order must follow the enum's: 4 picks the special
    // prefix, and 5 gives an empty text. The cast turns a negative number into a huge one, which
    // the same test rejects.
    const std::array prefixes = {&Texts::PseudoCommonPrefix, &Texts::PseudoRarePrefix, &Texts::PseudoEpicPrefix,
                                 &Texts::PseudoLegendaryPrefix, &Texts::PseudoSpecialPrefix};
    if (size_t(rarityType) >= prefixes.size()) return {};
    return FormatOrAsIs(Texts::PseudoItemsDescriptionPostfix.Text(), prefixes[size_t(rarityType)]->Text());
}

} // namespace orvanta
