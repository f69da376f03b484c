#include "features/upgrade/InfoUpgradeDeskPair.h"

#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "features/upgrade/CardConfigs.h"

namespace orvanta {

void InfoUpgradeSetup::InitializeClassesInfo() {
    if (_initialized) return;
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
    _initialized = true;
}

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
    return card ? card : Find(Info::GetKey(DictionaryUtils::GetStringOrEmpty(config, "battle_class_name"), info));
}

Info& InfoUpgradeSetup::AddCard(std::string key, Lines scales, Fields fields) {
    const auto card = New<Info>();
    card->Key = key;
    card->DescriptionType = Info::Description::UnderBorders;
    card->ShowModel = true;
    card->LineScaleInfoDataList = std::move(scales);
    card->FieldInfoDataList = std::move(fields);
    if (!ClassesInfo.emplace(key, card).second) throw InvalidOperationError("two cards are named " + key);
    return *card;
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddCards(std::string_view name, const Lines& scales, const Fields& fields) {
    Info& info = AddCard(Info::GetKey(name, /*info=*/true), scales, fields);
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
    return localizedObjName.empty() ? DictionaryUtils::GetValueOrDefault(config, "Name").ToText() : localizedObjName;
}

static const RegisteredService<InfoUpgradeSetup> service;

} // namespace orvanta
