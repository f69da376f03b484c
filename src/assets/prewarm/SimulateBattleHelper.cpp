/*
 * Turns configuration records and class lists into flat lists of codes to show. Units, heroes and
 * items are found by scanning a section for a class_id, other buildings come from ready class
 * lists, and cards are paired with the code of whoever wears them. A missing section or list gives
 * an empty result, so callers need no check of their own.
 */
#include "assets/prewarm/SimulateBattleHelper.h"

#include "config/ClassIds.h"
#include "config/ConfigLoader.h"
#include "config/ConfigQueryHelpers.h"
#include "engine/base/Container.h"
#include "engine/base/text/Strings.h"
#include "features/skins/SkinsHelper.h"

namespace orvanta {

static int32_t NumberOf(const Dictionary& record, std::string_view key) {
    return ConfigLoader::GetValueFromConfig<int32_t>(&record, key);
}

// Keeps the order of first appearance: {1, 2} into {2, 3} gives {2, 3, 1}. The search is linear,
// which suits short lists.
template <class T> static void AddMissing(const std::vector<T>& from, std::vector<T>& into) {
    for (const T& code : from)
        if (std::ranges::find(into, code) == into.end()) into.push_back(code);
}

std::vector<int32_t> SimulateBattleHelper::GetCodeUnits(std::string_view section, int32_t classCode) const {
    std::vector<int32_t> codes;
    const Dictionary* records = _configLoader.Section({section});
    if (!records) return codes;
    for (const auto& [key, value] : *records) {
        const Dictionary* record = value.AsDictionary();
        // The filter works only above 0, so 0 lets every class through. Values that are not
        // dictionaries are passed over.
        if (!record || (classCode > 0 && NumberOf(*record, "class_id") != classCode)) continue;
        // Several records may carry one code; 101, 101, 102 become 101, 102, and each unit is
        // shown once.
        AddMissing({NumberOf(*record, "code")}, codes);
    }
    return codes;
}

std::vector<int32_t> SimulateBattleHelper::GetPerkUnits() const {
    std::vector<int32_t> codes;
    // A code that is no number stays in the list as 0 and is not dropped.
    for (const std::string& code : ClassList("perks")) codes.push_back(Strings::ParseInt(code).value_or(0));
    return codes;
}

void SimulateBattleHelper::AddCards(int32_t cardClass, int32_t heroCode, std::vector<CardHero>& into) const {
    const Dictionary* cards = _configQueryHelpers.GetConfigCards();
    if (!cards) return;
    for (const auto& [key, value] : *cards) {
        const Dictionary* card = value.AsDictionary();
        if (!card || NumberOf(*card, "class_id") != cardClass) continue;
        // A given heroCode wins; otherwise the card's own hero class plus one is used, so
        // hero_class_id 1000 gives 1001. Duplicates are kept here.
        into.push_back(
            {cardClass, NumberOf(*card, "code"), heroCode != 0 ? heroCode : NumberOf(*card, "hero_class_id") + 1});
    }
}

std::vector<CardHero> SimulateBattleHelper::GetAllCardsHeroes() const {
    std::vector<CardHero> cards;
    for (const int32_t hero : GlobalConstants::HeroesClassIds::IdsList)
        for (const CardHero& card : GetCardsHeroesByClass(hero)) cards.push_back(card);
    return cards;
}

std::vector<CardHero> SimulateBattleHelper::GetCardsHeroesByClass(int32_t heroClassCode) const {
    std::vector<CardHero> cards;
    // The wearer's code is its class plus one, the same step that leads from ShipClass 90100 to
    // ship code 90101.
    for (const int32_t cardClass : SkinsHelper::CardsClassIdsForHero(heroClassCode))
        AddCards(cardClass, heroClassCode + 1, cards);
    return cards;
}

std::vector<CardHero> SimulateBattleHelper::GetCardsHeroesByCardClass(int32_t cardClassCode) const {
    std::vector<CardHero> cards;
    AddCards(cardClassCode, 0, cards);
    return cards;
}

std::vector<CardHero> SimulateBattleHelper::GetCardShipBuilding() const {
    std::vector<CardHero> cards;
    for (const int32_t cardClass : SkinsHelper::CardsClassIdsForObjectOfClass(ShipClass))
        AddCards(cardClass, ShipClass + 1, cards);
    return cards;
}

std::vector<CardHero> SimulateBattleHelper::GetCardShipBuildingByCardClass(int32_t cardClassId) const {
    std::vector<CardHero> cards;
    AddCards(cardClassId, ShipClass + 1, cards);
    return cards;
}

std::vector<std::string> SimulateBattleHelper::GetBuildingByClass(int32_t classCode) const {
    std::vector<std::string> codes;
    const Dictionary* items = _configLoader.Section({"items"});
    if (!items) return codes;
    for (const auto& [key, value] : *items) {
        const Dictionary* item = value.AsDictionary();
        // The class must match exactly; 0 has no special meaning here, unlike in GetCodeUnits.
        if (item && NumberOf(*item, "class_id") == classCode)
            AddMissing({std::to_string(NumberOf(*item, "code"))}, codes);
    }
    return codes;
}

std::vector<std::string> SimulateBattleHelper::GetBuildingByClass(std::string_view classCode) const {
    const std::optional<int32_t> number = Strings::ParseInt(classCode);
    return number ? GetBuildingByClass(*number) : std::vector<std::string>();
}

std::vector<std::string> SimulateBattleHelper::ClassList(std::string_view name) const {
    const auto* codes = _configLoader.ClassToCode.Find(name);
    return codes ? std::vector<std::string>(codes->begin(), codes->end()) : std::vector<std::string>();
}

std::vector<std::string> SimulateBattleHelper::GetAllBuildingForBattle() const {
    std::vector<std::string> codes = ClassList("buildable");
    // The order is buildable, upgradeable, upgrade. A code that stands in more than one of these
    // lists keeps its earliest place.
    AddMissing(ClassList("upgradeable"), codes);
    AddMissing(ClassList("upgrade"), codes);
    return codes;
}

std::vector<std::string> SimulateBattleHelper::GetAllBuildingForBuilder() const {
    std::vector<std::string> codes = GetAllBuildingForBattle();
    AddMissing(GetFactoryBuilding(), codes);
    AddMissing(GetObstacleBuilding(), codes);
    return codes;
}

static const RegisteredService<SimulateBattleHelper> service;

} // namespace orvanta
