/*
 * Builds the catalogue of cards and finds the one that belongs to a key or a configuration. The
 * first lookup fills it: Find goes through InitializeClassesInfo, which prepares the line scale
 * settings, runs the Setup methods and then marks the catalogue as ready. Those methods register
 * cards in pairs through AddCards, one for information and one for upgrading, and AddCard stores
 * them in ClassesInfo under unique keys. FindByConfig tries the class id first and the logic class
 * next, and FindByKind ends the search by borrowing the card of a model class.
 */
#include "features/upgrade/InfoUpgradeDeskPair.h"

#include "config/ClassIds.h"
#include "config/Names.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "features/upgrade/CardConfigs.h"
#include "model/modifiers/ModifierValues.h"

namespace orvanta {
namespace {

using Ids = GlobalConstants::ObjectsClassIds;

struct Kind {
    std::string_view Class, Resource; // "": any
    int32_t Model;                    // whose card the others of the kind have
};

// FindByKind takes the first row that fits, so a row with an empty resource has to stand after
// narrower rows of the same class, should such rows be added.
constexpr Kind everyKind[]{{"tower", "", Ids::GatlingTower},
                           {ObjectClasses::Bomb, "", Ids::Mine},
                           {ObjectClasses::Collector, "uranium", Ids::UraniumReactor},
                           {ObjectClasses::Collector, "minerals", Ids::MineralExtractor},
                           {ObjectClasses::Collector, "gold_ore", Ids::GoldOreExtractor},
                           {ObjectClasses::Storage, "uranium", Ids::UraniumCollector},
                           {ObjectClasses::Storage, "minerals", Ids::MineralStorage},
                           {ObjectClasses::Storage, "gold_ore", Ids::GoldOreStorage}};

} // namespace

void InfoUpgradeSetup::InitializeClassesInfo() {
    if (_initialized) return;
    // Clearing matters on a rebuild and after a setup that threw halfway, because AddCard refuses
    // a key that is still there.
    ClassesInfo.clear();
    LineScalesSettingsDic.SetupDamagePerShot();
    LineScalesSettingsDic.InitializeZergDamagePerShortLineScaleData();
    LineScalesSettingsDic.InitializeScorcherBonusDamagePopupInfoData();
    SetupBuildings();
    SetupDefences();
    SetupUnits();
    SetupPerks();
    SetupHeroes();
    SetupZergs();
    // Set last, so that an exception in a Setup method leaves the catalogue unready and the next
    // Find builds it again from the start.
    _initialized = true;
}

// The catalogue lets go of its old cards here, so a raw pointer from an earlier Find must not be
// used afterwards unless a Ref keeps that card alive.
void InfoUpgradeSetup::ReinitializeClassesInfo() {
    _initialized = false;
    InitializeClassesInfo();
}

Info* InfoUpgradeSetup::Find(std::string_view key) {
    InitializeClassesInfo();
    const auto found = ClassesInfo.find(key);
    return found != ClassesInfo.end() ? found->second.get() : nullptr;
}

Info* InfoUpgradeSetup::FindByConfig(const Dictionary* config, bool info, bool ccCannon, bool squadCannonMode) {
    Info* card = Find(Info::GetKey(cards::Number(config, "class_id"), info, ccCannon, squadCannonMode));
    const bool isDrone = config && rules::Lists((*config)["classes"], HeroDroneClass);
    const std::string kind = DictionaryUtils::GetStringOrEmpty(config, "battle_class_name");
    // The cannon flags take part only in the key by class id. A hero drone is looked up under its
    // own class name, whatever its battle_class_name says.
    if (!card) card = Find(Info::GetKey(isDrone ? std::string(HeroDroneClass) : kind, info));
    return card || !config ? card : FindByKind(*config, info);
}

// A building that was only written down in the configuration has no card of its own.
Info* InfoUpgradeSetup::FindByKind(const Dictionary& config, bool info) {
    for (const Kind& kind : everyKind) {
        // For example, a collector whose resource is "minerals" passes over the uranium row and
        // gets the card of MineralExtractor, while a tower matches whatever its resource is.
        const bool isAbout = kind.Resource.empty() || config["Resource"].ToText() == kind.Resource;
        if (isAbout && rules::Lists(config["classes"], kind.Class))
            return Find(Info::GetKey(std::to_string(kind.Model), info));
    }
    return nullptr;
}

Info& InfoUpgradeSetup::AddCard(std::string key, Lines scales, Fields fields) {
    const auto card = New<Info>();
    card->Key = key;
    card->DescriptionType = Info::Description::UnderBorders;
    card->ShowModel = true;
    card->LineScaleInfoDataList = std::move(scales);
    card->FieldInfoDataList = std::move(fields);
    // emplace keeps the older card when the key is taken, so a duplicate is reported instead of
    // being silently dropped.
    if (!ClassesInfo.emplace(key, card).second) throw InvalidOperationError("two cards are named " + key);
    return *card;
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddCards(std::string_view name, const Lines& scales, const Fields& fields) {
    Info& info = AddCard(Info::GetKey(name, /*info=*/true), scales, fields);
    // The plain name is the key of the upgrade card, and GetKey makes the one for information.
    // Both get copies of the rows, so changing one card leaves the other alone. The map holds
    // Refs, so adding more cards does not move these two.
    return {info, AddCard(std::string(name), scales, fields)};
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddCards(int32_t classId, const Lines& scales, const Fields& fields) {
    return AddCards(std::to_string(classId), scales, fields);
}

void InfoUpgradeSetup::HideUpgrade(Info& card) {
    card.DontShowUpgradeTime = true;
    card.DontShowUpgradeButton = true;
}

std::string InfoUpgradeSetup::GetStandartInfoTitle(MapObject*, const Dictionary* config,
                                                   const std::string& localizedObjName) {
    // The untranslated "Name" of the configuration stands in when there is no localized one.
    return localizedObjName.empty() ? DictionaryUtils::GetValueOrDefault(config, "Name").ToText() : localizedObjName;
}

static const RegisteredService<InfoUpgradeSetup> service;

} // namespace orvanta
