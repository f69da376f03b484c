/*
 * Answers questions about skins by joining the world's records, reached through Holder::LibModel,
 * with the configured cards, fragments and containers. The usual path goes from a skin's class id
 * to the code of the owned card, then to that card's record and one of its fields. Where a caller
 * wants something to show for a skin that is not owned, the card of level 1 stands in. Nothing is
 * cached here, so an answer holds only for the world and configuration at the time of the call.
 * The services in Holder must be set up first.
 */
#include "features/skins/SkinsHelper.h"

#include "config/ConfigConstants.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Icons.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/text/Strings.h"
#include "localisation/L10N.h"
#include "model/world/CostValueType.h"
#include "model/world/LibModel.h"
#include "scripting/lua/LuaHelper.h"
#include "sync/commands/InventoryActions.h"

namespace orvanta {

// A missing field reads as 0, so the callers here treat 0 as "none" for ids, codes and levels.
static int32_t Number(const Dictionary* record, std::string_view key) {
    return DictionaryUtils::GetIntOrDefault(record, key, 0);
}

static const Dictionary* CardOf(int32_t code) {
    return Holder::ConfigQueryHelpers->GetConfigCardByCode(code);
}

// Use this for fields that should be known before the skin is owned, such as its fame or months.
static const Dictionary* OwnedOrFirstCard(int32_t skinClass) {
    return CardOf(SkinsHelper::GetSkinCode(skinClass, true, true));
}

// A skin's record mixes named fields such as "code" and "activated" with fragment counts under the
// fragment's number, so the key may be either.
static int32_t OwnedValue(std::string_view skinClass, std::string_view key) {
    return Holder::LibModel->GetOurOrVisitValue(WorldSections::Cards, skinClass, key);
}

// A visitor that must see all records has to return false each time. Entries that are not
// dictionaries are skipped, and a null section visits nothing.
template <class Visit> static void ForEachRecord(const Dictionary* section, const Visit& visit) { // until it gives true
    if (!section) return;
    for (const auto& [code, entry] : *section)
        if (Dictionary* record = entry.AsDictionary(); record && visit(*record)) return;
}

// Owned

int32_t SkinsHelper::GetSkinCode(int32_t skinClassId, bool returnFirstLevelIfZero, bool checkVisit) {
    // Class 0 means no skin, so it gives 0 even when the first level is asked for.
    if (skinClassId == 0) return 0;
    const IntKey key(skinClassId);
    const int32_t owned = checkVisit ? OwnedValue(key, "code")
                                     : Holder::LibModel->GetFromOurWorldNoDry(WorldSections::Cards, key, "code");
    // The configuration is searched only if no card is owned and the caller wants the fallback.
    // For a class 5 that has fragments but no code, the answer is 51 with the fallback and 0
    // without it.
    return owned != 0 || !returnFirstLevelIfZero ? owned
                                                 : Number(GetFirstLevelCardConfigByClassId(skinClassId), "code");
}

int32_t SkinsHelper::GetSkinCode(std::string_view skinClassId) {
    return OwnedValue(skinClassId, "code");
}
// The world keeps the card's code and not the level, so the level is looked up on the card: class
// 7 with code 72 is at level 2, and a skin that is not owned is at 0.
int32_t SkinsHelper::GetSkinLevel(int32_t skinClassId) {
    return Number(CardOf(OwnedValue(IntKey(skinClassId), "code")), "level");
}
int32_t SkinsHelper::GetSkinLevelFromCurrentWorld(int32_t skinClassId) {
    return Number(CardOf(Holder::LibModel->Get(WorldSections::Cards, IntKey(skinClassId), "code")), "level");
}
// Only the owned card is asked, with no fallback to level 1, so a hero's skin that is not owned
// yet gives false.
bool SkinsHelper::IsHeroSkin(int32_t skinClassId) {
    return Number(CardOf(OwnedValue(IntKey(skinClassId), "code")), "hero_class_id") > 0;
}
bool SkinsHelper::SkinCanBeSet(std::string_view skinClassId) {
    return OwnedValue(skinClassId, "activated") > 0;
}
bool SkinsHelper::SkinFirstLevelActivatedFromCurrentWorld(int32_t skinClassId) {
    return Holder::LibModel->Get(WorldSections::Cards, IntKey(skinClassId), "activated") > 0;
}

// Worn

int32_t SkinsHelper::GetSkinForObj(std::string_view objId, bool checkVisit) {
    LibModel& model = *Holder::LibModel;
    return checkVisit ? model.GetOurOrVisitValue(WorldSections::Map, objId, "skin")
                      : model.GetFromOurWorldNoDry(WorldSections::Map, objId, "skin");
}

// Heroes and map objects are kept in separate sections, and the same id may stand in both, so
// isHero must match the id.
int32_t SkinsHelper::GetSkin(std::string_view objectId, bool isHero) {
    return Holder::LibModel->GetOurOrVisitValue(isHero ? "heroes" : "map", objectId, "skin");
}

// A skin that is already worn is settled before the action is tried. For others the action's
// DryRun decides, and an empty result from it means that the skin can be put on. The value worn is
// compared with a class id, not with a card code.
static SkinsHelper::SkinState StateOf(int32_t worn, int32_t skinClass, const Ref<ActionBase>& wear) {
    if (worn == skinClass) return SkinsHelper::SkinState::CanReset;
    const bool allowed = wear->DryRun().empty();
    return allowed ? SkinsHelper::SkinState::CanSet : SkinsHelper::SkinState::NotAvailable;
}

SkinsHelper::SkinState SkinsHelper::GetSkinState(int32_t heroId, int32_t skinClassId) {
    return StateOf(GetSkin(IntKey(heroId), true), skinClassId, New<SetHeroSkin>(heroId, skinClassId));
}
SkinsHelper::SkinState SkinsHelper::GetSkinStateForObj(int32_t objId, int32_t skinClassId) {
    return StateOf(GetSkinForObj(IntKey(objId), true), skinClassId, New<SetObjSkin>(objId, skinClassId));
}

// Configured

int32_t SkinsHelper::GetPerkClassIdForSkin(int32_t cardClassId) {
    // The perk is a field of the card, so it may differ between levels; a skin that is not owned
    // answers with the perk of level 1.
    return GetPerkClassIdForSkinCode(GetSkinCode(cardClassId, true, true));
}
int32_t SkinsHelper::GetPerkClassIdForSkinCode(int32_t cardCode) {
    return Number(CardOf(cardCode), "perk_class_id");
}

// The search stops at the first match and gives null if the class has no card of level 1. The
// pointer leads to the configuration's own record, so writing through it would change the
// configuration.
Dictionary* SkinsHelper::GetFirstLevelCardConfigByClassId(int32_t classId) {
    Dictionary* first = nullptr;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigCards(), [&](Dictionary& card) {
        if (Number(&card, "class_id") == classId && Number(&card, "level") == 1) first = &card;
        return first != nullptr;
    });
    return first;
}

// The wearer is the name of the card's field to compare, such as "obj_class_id". A class has a
// card for each level, so an id already in the list is skipped, and the order is that of first
// appearance. The wearerClass must not be 0, because cards without the field read as 0 and would
// match.
static std::vector<int32_t> ClassesWornBy(std::string_view wearer, int32_t wearerClass) {
    std::vector<int32_t> classes;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigCards(), [&](const Dictionary& card) {
        const int32_t id = Number(&card, "class_id");
        if (id != 0 && Number(&card, wearer) == wearerClass && std::ranges::find(classes, id) == classes.end())
            classes.push_back(id);
        return false;
    });
    return classes;
}

namespace {
struct HeroesSkinsData {
    // Optional, so that a missing list, which calls for the fallback, can be told from an empty
    // one, which is a proper answer.
    std::optional<std::vector<int32_t>> AllSkinsClassIds;
};
BOOST_DESCRIBE_STRUCT(HeroesSkinsData, (), (AllSkinsClassIds))
} // namespace

// The script's list is preferred. If the call gives no answer the result is empty, but an answer
// without the list is logged and the ids are worked out from the cards instead.
std::vector<int32_t> SkinsHelper::CardsClassIdsForHero(int32_t heroClassId) {
    const auto parameters =
        New<Dictionary>(std::initializer_list<std::pair<std::string_view, Value>>{{"heroClassId", heroClassId}});
    const auto answer =
        Holder::LuaHelper->CallFunction<HeroesSkinsData>("zo.getHeroesSkinsClassIds", LuaHelper::Twice(parameters));
    if (!answer) return {};
    if (answer->AllSkinsClassIds) return *answer->AllSkinsClassIds;
    zoLog::Error("SkinsHelper", "zo.getHeroesSkinsClassIds gave no AllSkinsClassIds");
    return ClassesWornBy("hero_class_id", heroClassId);
}

std::vector<int32_t> SkinsHelper::CardsClassIdsForObjectOfClass(int32_t classId) {
    return ClassesWornBy("obj_class_id", classId);
}

// Place and class are compared as a pair, so levels that share a place yield one entry. Cards at
// places 1 and 2 for classes 5 and 7 give 5, 7.
std::vector<int32_t> SkinsHelper::CardsClassIdsForShipsSorted(int32_t classId) {
    // Each holds a place and the class.
    std::vector<std::pair<int32_t, int32_t>> places;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigCards(), [&](const Dictionary& card) {
        const std::pair place(Number(&card, "sort_id_vuzovave_gui"), Number(&card, "class_id"));
        if (place.second != 0 && Number(&card, "obj_class_id") == classId &&
            std::ranges::find(places, place) == places.end())
            places.push_back(place);
        return false;
    });
    // The sort is stable, so classes with equal places keep the order of the configuration.
    std::ranges::stable_sort(places, {}, &std::pair<int32_t, int32_t>::first);
    std::vector<int32_t> classes;
    for (const auto& [place, id] : places) classes.push_back(id);
    return classes;
}

int32_t SkinsHelper::GetCardRequiredFame(int32_t skinClassId) {
    return Number(OwnedOrFirstCard(skinClassId), "fame");
}

std::vector<std::string> SkinsHelper::GetCardMonths(int32_t skinClassId) {
    return DictionaryUtils::GetListOrEmpty(OwnedOrFirstCard(skinClassId), "months");
}

std::vector<int32_t> SkinsHelper::GetHeroSkinFragmentsMonth(int32_t cardClassId) {
    std::vector<int32_t> months;
    for (const std::string& text : GetCardMonths(cardClassId)) {
        // Text that is not a number becomes 0 and falls out with the other values outside the
        // range: "1", "0", "13", "x", "12" leaves 1 and 12.
        const int32_t month = Strings::ParseInt(text).value_or(0);
        if (month >= 1 && month <= 12) months.push_back(month);
    }
    return months;
}

// The compensation object is made in any case; an unknown or missing resource name gives it
// ResourceType::none.
SkinsHelper::CcMinLevelAndCompensation SkinsHelper::GetCardRequiredCcLevel(int32_t skinClassId) {
    const Dictionary* card = OwnedOrFirstCard(skinClassId);
    const auto resource = EnumNamed<ResourceType>(DictionaryUtils::GetStringOrEmpty(card, "SellResource"));
    return {Number(card, "CC_Min_Drop"),
            New<CostValueType>(Number(card, "SellPrice"), resource.value_or(ResourceType::none))};
}

// Packs

static std::string ContainerText(int32_t code, std::string_view key) {
    const Dictionary* container = Holder::ConfigQueryHelpers->GetConfigContainerByCode(IntKey(code));
    return DictionaryUtils::GetStringOrEmpty(container, key);
}

// Both ends of a range belong to it, and the first range that fits wins, so the order of the
// mapping matters if ranges overlap.
template <class Mapping> static int32_t ShownCode(const Mapping& mapping, int32_t code, int32_t other) {
    for (const auto& packs : mapping)
        if (code >= packs.First && code <= packs.Last) return packs.Code;
    return other;
}

// A name in the container's record goes first. Otherwise the code is mapped to a model, and one
// outside the mapping gets model 1: code 99 gives "harvester_1" in the shop.
std::string SkinsHelper::GetHarvesterModelName(int32_t code, bool shop) {
    const std::string name = ContainerText(code, shop ? "shop_model_name" : "model_name");
    if (!name.empty()) return name;
    const int32_t model = ShownCode(GlobalConstants::Pack3DModelsCodesMapping, code, 1);
    return (shop ? "harvester_" : "ModelContainer_") + std::to_string(model);
}

std::string SkinsHelper::GetHarvesterIconName(int32_t code) {
    const std::string name = ContainerText(code, "icon_name");
    if (!name.empty()) return name;
    // Unlike the models, a code outside the mapping keeps its own number, so 99 gives
    // "harvester_99".
    return "harvester_" + std::to_string(ShownCode(GlobalConstants::PackIconsCodesMapping, code, code));
}

std::string SkinsHelper::GetPackName(int32_t packCode) {
    return L10N::GetLocalizedL10NInfo(GetPackNameLocalizationKey(packCode));
}
int32_t SkinsHelper::GetContainerCount(int32_t code) {
    return Holder::LibModel->GetFromOurWorldNoDry("shop_containers", IntKey(code), "count");
}
int32_t SkinsHelper::GetContainerNextAt(int32_t code) {
    return Holder::LibModel->GetFromOurWorldNoDry("shop_containers", IntKey(code), "next_at");
}

std::string SkinsHelper::GetPackNameLocalizationKey(int32_t packCode) {
    return "pack_name_" + std::to_string(packCode);
}

// Fragments

int32_t SkinsHelper::GetFragmentsCount(int32_t skinClassId, int32_t fragmentNum) {
    return OwnedValue(IntKey(skinClassId), IntKey(fragmentNum));
}

// There is one count for each entry of fragments_weights, so index 0 holds fragment 1. Fragments
// that the player lacks stay in the list as 0.
std::vector<int32_t> SkinsHelper::GetCardFragments(int32_t cardClassId) {
    std::vector<int32_t> counts;
    for (size_t number = 1; number <= ConfigConstants::fragments_weights.size(); ++number)
        counts.push_back(GetFragmentsCount(cardClassId, static_cast<int32_t>(number)));
    return counts;
}

// Until the skin is activated one of each fragment is enough, whatever its card says. After that
// the owned card gives the number, with level 1 as the fallback if that card is not found.
int32_t SkinsHelper::GetFragmentsToNextLevel(int32_t skinClassId) {
    if (!SkinFirstLevelActivated(skinClassId)) return 1;
    const Dictionary* owned = CardOf(GetSkinCode(skinClassId, false, true));
    return Number(owned ? owned : GetFirstLevelCardConfigByClassId(skinClassId), "fragments_to_upgrade");
}

bool SkinsHelper::CanUpgrade(int32_t skinClassId) {
    const int32_t need = GetFragmentsToNextLevel(skinClassId);
    // A need of 0 means that there is no further level, so it must give false although any count
    // would reach it.
    bool enough = need != 0;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigFragments(), [&](const Dictionary& fragment) {
        if (Number(&fragment, "card_class_id") == skinClassId)
            enough = enough && GetFragmentsCount(skinClassId, Number(&fragment, "fragment_num")) >= need;
        // One short fragment settles the answer, so the search stops there. Class 5 needs 1 of
        // each and has counts 1 and 0, which gives false.
        return !enough;
    });
    return enough;
}

// Gives 0 if the configuration has no such fragment; class 5 with number 2 gives 502.
int32_t SkinsHelper::GetFragmentsCode(int32_t skinClassId, int32_t fragmentNum) {
    int32_t code = 0;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigFragments(), [&](const Dictionary& fragment) {
        const bool found =
            Number(&fragment, "card_class_id") == skinClassId && Number(&fragment, "fragment_num") == fragmentNum;
        if (found) code = Number(&fragment, "code");
        return found;
    });
    return code;
}

// The result is empty if the owned card sets no limit, which differs from a limit of 0. The first
// level does not stand in here.
std::optional<int32_t> SkinsHelper::GetFragmentsLimit(int32_t skinClassId) {
    return DictionaryUtils::GetIntOrNull(CardOf(GetSkinCode(skinClassId, false, true)), "max_limit_per_level");
}

std::optional<std::vector<SkinsHelper::FragmentData>> SkinsHelper::GetAllFoundFragments() {
    const Ref<Dictionary>& world = Holder::LibModel->our_world;
    // A world without cards gives no value, while a configuration without fragments gives an empty
    // list.
    if (!world || !(*world)["cards"].AsDictionary()) return {};
    std::vector<std::pair<int32_t, FragmentData>> places;
    ForEachRecord(Holder::ConfigQueryHelpers->GetConfigFragments(), [&](const Dictionary& fragment) {
        FragmentData data{.ClassId = Number(&fragment, "card_class_id"),
                          .Code = Number(&fragment, "code"),
                          .FragmentNum = Number(&fragment, "fragment_num")};
        // Fragments with a count of 0 are kept too, so callers must check Available.
        data.Count = GetFragmentsCount(data.ClassId, data.FragmentNum);
        // A fragment without a sort_id is placed by its code. With sort_id 1 on 702 alone, the
        // order is 702, 501, 502, 701.
        places.emplace_back(DictionaryUtils::GetIntOrDefault(&fragment, "sort_id", data.Code), data);
        return false;
    });
    std::ranges::stable_sort(places, {}, &std::pair<int32_t, FragmentData>::first);
    std::vector<FragmentData> fragments;
    for (const auto& [place, data] : places) fragments.push_back(data);
    return fragments;
}

bool SkinsHelper::RequestCardsFragmentsAvalable() {
    const auto fragments = GetAllFoundFragments();
    return fragments && std::ranges::any_of(*fragments, &FragmentData::Available);
}

} // namespace orvanta
