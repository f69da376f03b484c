// The built-in vocabulary in the player's language: texts of the screens, error messages, names of enumerations.
#include "localisation/L10N.h"
#include "battle/combat/DeployHeroControlResult.h"
#include "battle/objects/MapObjectType.h"
#include "config/ConfigLoader.h"
#include "config/LocalizedText.h"
#include "config/Names.h"
#include "config/texts/RarityTypeLocalizationValues.h"
#include "core/collections/EnumUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "features/skins/CardItem.h"
#include "features/squad/SquadMembersHelper.h"
#include "model/world/ResourceType.h"
#include "model/world/ShopCategory.h"
#include "sync/records/SquadType.h"

namespace orvanta {

using namespace GlobalConstants;

namespace {

// An empty lookup result means that there is no text, and the caller's substitute is taken.
std::string TextOrKey(std::string_view key, std::string_view other) {
    const std::string text = L10N::GetLocalizedL10NInfo(key);
    return text.empty() ? std::string(other) : text;
}

void SetLocalizedValue(LocalizedText& text) {
    // Before the first texts are there, the built-in one says more than a key.
    if (!Holder::ConfigLoader || !Holder::ConfigLoader->LocalizationLoaded()) return;
    // A text without a key has nothing to look up and keeps its built-in words.
    if (!text.Key().empty()) text.SetFromLocale(L10N::GetLocalizedL10NInfo(text.Key()));
}

// The tables hold pointers, so the texts are changed in place and whoever reads them later sees
// the new language.
void LocalizeMessagesInTypes(std::span<const TextTable> tables) {
    for (const TextTable& table : tables)
        for (LocalizedText* text : table.Texts) SetLocalizedValue(*text);
}

void LocalizeMessagesInLocalizeCodesDictionary() {
    auto& messages = ActionsErrorsCodes::LocalizationCodes;
    // Emptied first, because the Contains test below would otherwise keep the texts of the
    // previous language.
    messages.Clear();
    // When a code is listed twice, its first key decides. A key without a text is stored as the
    // text itself.
    for (const auto& [code, key] : ActionsErrorsCodes::Messages())
        if (!messages.Contains(code)) messages.Set(std::string(code), TextOrKey(key, key));
}

// Fills the dictionary of a Container with a name for each described member of E. The Container
// has to offer CodePref and LocalizationCodes.
template <class Container, class E> void LocalizeEnumValuesInLocalizeCodesDictionary() {
    Container::LocalizationCodes.Clear();
    for (const EnumEntry& member : enums::Table<E>::entries) {
        // The prefix belongs to the lookup alone: with a CodePref of "p_", gold_ore is looked up
        // as "p_gold_ore" but stored under "gold_ore", which is what NameIn searches for. Without
        // a text the bare member name is stored.
        const std::string key = std::string(Container::CodePref).append(member.name);
        Container::LocalizationCodes.Set(std::string(member.name), TextOrKey(key, member.name));
    }
}

// Falls back to the member's own name, so a value that is not in the dictionary still gives
// something readable.
template <class Container> std::string NameIn(std::string_view member) {
    const std::string* name = Container::LocalizationCodes.Find(member);
    return name ? *name : std::string(member);
}

} // namespace

// Has to run again after each change of language: the getters below read what the last call stored
// and do not look texts up anew. An enumeration that gets a getter through NameIn also needs its
// line here, or the getter returns bare member names.
void L10N::LocalizeConstantMessages() {
    LocalizeMessagesInTypes(LocalizedTables());
    LocalizeMessagesInLocalizeCodesDictionary();
    LocalizeEnumValuesInLocalizeCodesDictionary<ResourceTypeLocalizationValues, ResourceType>();
    LocalizeEnumValuesInLocalizeCodesDictionary<MapObjectTypeLocalizationValues, MapObjectType>();
    LocalizeEnumValuesInLocalizeCodesDictionary<ShopCategoryLocalizationValues, ShopCategory>();
    LocalizeEnumValuesInLocalizeCodesDictionary<SquadMemberRoleLocalizationValues, SquadMemberRole>();
    LocalizeEnumValuesInLocalizeCodesDictionary<SquadTypeLocalizationValues, SquadType>();
    LocalizeEnumValuesInLocalizeCodesDictionary<DeployHeroControlResultLocalizationValues, DeployHeroControlResult>();
}

std::string L10N::GetLocalizedEnumTypeValueResourceType(ResourceType member) {
    return NameIn<ResourceTypeLocalizationValues>(NameOf(member));
}

std::string L10N::GetLocalizedEnumTypeValueMapObjectType(MapObjectType member) {
    return NameIn<MapObjectTypeLocalizationValues>(NameOf(member));
}

std::string L10N::GetLocalizedEnumTypeValueSquadType(SquadType member) {
    return NameIn<SquadTypeLocalizationValues>(NameOf(member));
}

std::string L10N::GetLocalizedEnumTypeValueSquadMemberRole(SquadMemberRole member) {
    return NameIn<SquadMemberRoleLocalizationValues>(NameOf(member));
}

// Goes through the overload by name, so a category known just as a string gets the same text as
// the enumeration member.
std::string L10N::GetLocalizedEnumTypeValueShopCategory(ShopCategory member) {
    return GetLocalizedEnumTypeValueShopCategory(NameOf(member));
}

std::string L10N::GetLocalizedEnumTypeValueShopCategory(std::string_view name) {
    return NameIn<ShopCategoryLocalizationValues>(name);
}

std::string L10N::GetLocalizedEnumDeployHeroControlResult(DeployHeroControlResult member) {
    return NameIn<DeployHeroControlResultLocalizationValues>(NameOf(member));
}

// Unlike the getters above, this one reads separate text members and no dictionary, since the
// words depend on the kind of card as well as on the rarity.
std::string L10N::GetLocalizedEnumTypeValueRarityType(RarityType rarity, CardType cardType) {
    using Names = RarityTypeLocalizationValues;
    // Heroes share the wording of modules; the other card types get the general one.
    const bool isModule = cardType == CardType::hero || cardType == CardType::module;
    switch (rarity) {
    case RarityType::Rare:
        return isModule ? Names::ItemRarityModuleRare : Names::ItemRarityRare;
    case RarityType::Epic:
        return isModule ? Names::ItemRarityModuleEpic : Names::ItemRarityEpic;
    case RarityType::Legendary:
        return isModule ? Names::ItemRarityModuleLegendary : Names::ItemRarityLegendary;
    // Takes the common rarity and also a value that the cases above do not know.
    default:
        return isModule ? Names::ItemRarityModuleCommon : Names::ItemRarityCommon;
    }
}

} // namespace orvanta
