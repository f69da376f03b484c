/*
 * Answers questions about a map object from its config, its buffs and the game world: values,
 * kind, level, what it spawns and which prefab it uses. Plain item values come straight from the
 * properties dictionary, while buffed and raw values go through a shared value source with a
 * cache. A change of skin has to empty those caches, because values read earlier may no longer
 * hold. The prefab code is settled last, from module, skin and the object's own code.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/combat/UnitParams.h"
#include "battle/objects/ObjectHelpers.h"
#include "battle/results/ModulesHelper.h"
#include "config/Names.h"
#include "config/texts/ShopStrings.h"
#include "core/log/zoLog.h"
#include "features/skins/SkinsHelper.h"
#include "model/world/ConfigSearchHelper.h"
#include "render/managers/BackPlateRenderMgr.h"
#include "scripting/lua/MapObjectCachedValueSource.h"

namespace orvanta {

using namespace objects;

MapObject::Names MapObject::PossibleSpawnConfigNames{"BulletItemCode",      "PerkItemCode", "perk_code",
                                                     "OnDestroyedItemCode", "SpecialsCode", "SpawnOnDeathCode"};

// Values

void MapObject::SetProperties(Ref<Dictionary> item) {
    // A null item becomes an empty dictionary, so the properties are not left null and later reads
    // fall back to their defaults.
    _properties = item ? std::move(item) : New<Dictionary>();
    _classes = TextsIn(Properties(), "classes").value_or(Names());
    // The classes may also be given as a table; its values are then added and its keys are
    // ignored.
    if (const Dictionary* table = (*_properties)["classes"].AsDictionary()) {
        for (const auto& [place, word] : *table) _classes.push_back(word.ToText());
    }
}

// Reads the item's own config without buffs or cache, unlike GetBuffedProperty and GetRawValue.
int32_t MapObject::ItemInt(std::string_view key, int32_t defaultValue) const {
    return IntIn(Properties(), key, defaultValue);
}

std::string MapObject::ItemText(std::string_view key, std::string_view defaultValue) const {
    return TextIn(Properties(), key, defaultValue);
}

bool MapObject::GetProperty(std::string_view key, bool defaultValue) const {
    return _valueSource->GetBoolValue(key, *this, /*raw=*/false, defaultValue);
}

// Raw means the value before buffs; the same flag separates GetRawValue from GetBuffedProperty.
bool MapObject::GetBoolRawValue(std::string_view fieldName, bool defaultValue) const {
    return _valueSource->GetBoolValue(fieldName, *this, /*raw=*/true, defaultValue);
}

int32_t MapObject::GetBuffedProperty(std::string_view fieldName, int32_t defaultValue) const {
    return _valueSource->GetIntValue(fieldName, *this, /*raw=*/false, defaultValue);
}

int32_t MapObject::GetRawValue(std::string_view fieldName, int32_t defaultValue) const {
    return _valueSource->GetIntValue(fieldName, *this, /*raw=*/true, defaultValue);
}

MapObject::Names MapObject::GetListProperty(std::string_view key) const {
    return _valueSource->GetListValue(key, *this, /*raw=*/false);
}

std::string MapObject::GetStringProperty(std::string_view key, std::string_view defaultValue) const {
    return _valueSource->GetStringValue(key, *this, /*raw=*/false, defaultValue);
}

// Compares results, not the presence of buffs: buffs that cancel out, or a property missing from
// both, count as not overwritten.
bool MapObject::IsPropertyOverwritten(std::string_view key) const {
    return GetRawValue(key) != GetBuffedProperty(key);
}

// Applies two sets of buffs in turn: the property's own through GetBuffedProperty, then those
// meant for buffedPropertyKey on top of that result.
int32_t MapObject::GetBuffedValAsForProperty(std::string_view key, std::string_view buffedPropertyKey,
                                             int32_t defaultValue) const {
    return _valueSource->ApplyBuff(GetBuffedProperty(key, defaultValue), buffedPropertyKey, *this);
}

// Fills both caches for the same point, since raw and buffed values are kept apart. With reset,
// old entries go first so that they cannot be reused.
void MapObject::CacheConfigs(int32_t at, bool reset) {
    if (reset) ClearConfigCache();
    _valueSource->GetCache(*this, /*raw=*/true, at);
    _valueSource->GetCache(*this, /*raw=*/false, at);
}

void MapObject::ClearConfigCache() {
    _valueSource->ClearCache(*this);
}

void MapObject::ResetCachedProperties() {
    ResetClassId();
    ResetHitpoints();
}

// Stores the id as well as returning it. It reads the raw value, so a buff cannot change what kind
// of object this is.
int32_t MapObject::ReadClassId() const {
    return _classId = GetRawValue("class_id");
}

int32_t MapObject::UnlockerCode() const {
    // An empty optional means not read yet, so a code of 0 is also kept and not looked up again.
    if (!_unlockerCode) _unlockerCode = ItemInt("UnlockerCode");
    return *_unlockerCode;
}

bool MapObject::ReleaseGoEvenBeforeFinishLastAction() const {
    // Read on first use and then kept, so later changes of buffs do not alter the answer.
    if (!_releaseGoEvenBeforeFinishLastAction)
        _releaseGoEvenBeforeFinishLastAction = GetProperty("ReleaseGoEvenBeforeFinishLastAction");
    return *_releaseGoEvenBeforeFinishLastAction;
}

// Kinds

bool MapObject::HasClass(std::string_view word) const {
    return Holds(_classes, word);
}

bool MapObject::UpgradeOrUpgShipClass() const {
    return HasClass(ObjectClasses::Upgrade) || HasClass(ObjectClasses::UpgShip) ||
           HasClass(ObjectClasses::UpgradeIncubator);
}

bool MapObject::IsZergBuilding(std::span<const std::string> classes) {
    return Holds(classes, ObjectClasses::ZergBuilding);
}

bool MapObject::IsSpecialEventBuilding(std::span<const std::string> classes) {
    return Holds(classes, ObjectClasses::SpecialEventBuilding);
}

// Works on a bare config, before any object exists. A config from which no class list can be read
// counts as having no classes.
bool MapObject::IsAsteroid(const Dictionary* itemConfig) {
    return Holds(TextsIn(itemConfig, "classes").value_or(Names()), "asteroid");
}

bool MapObject::IsItBomb(const Dictionary* config) {
    const Names classes = TextsIn(config, "classes").value_or(Names());
    return Holds(classes, ObjectClasses::Bomb) || Holds(classes, ObjectClasses::BombNew);
}

bool MapObject::IsCannon() const {
    return ClassId() == ClassIds::Cannon;
}

bool MapObject::IsCommandCenter() const {
    return ClassId() == ClassIds::CommandCenter;
}

bool MapObject::IsSquad() const {
    return ClassId() == ClassIds::Squad;
}

bool MapObject::IsAtlas() const {
    return ClassId() == ClassIds::AtlasHero;
}

bool MapObject::IsVoded() const {
    return ClassId() == ClassIds::VodedHero;
}

bool MapObject::IsPrometheus() const {
    return ClassId() == ClassIds::PrometheusHero;
}

bool MapObject::IsDroneBay() const {
    return ClassId() == ClassIds::DroneBay;
}

bool MapObject::IsShipClass() const {
    return ClassId() == ClassIds::Ship;
}

// Takes the class id as an argument, so it can be asked about an id without an object at hand.
bool MapObject::IsObstacle(int32_t classId) {
    return IsOneOf(classId, ClassIds::Obstacle, ClassIds::VideoObstacle);
}

bool MapObject::IsSpaceportStorageByClassId(int32_t classId) {
    return IsOneOf(classId, ClassIds::UraniumSpaceportStorage, ClassIds::MineralSpaceportStorage,
                   ClassIds::GoldOreSpaceportStorage);
}

bool MapObject::DoNotCreateInBattle() const {
    using enum MapObjectType;
    return IsOneOf(GetObjectType(), MilitaryBase, FactoryResearch, Asteroid) ||
           IsOneOf(ClassId(), ClassIds::Factory, ClassIds::UnitsLab, ClassIds::Aurora, ClassIds::Ship,
                   ClassIds::BrokenShip) ||
           IsZergBuilding();
}

// Wider than DoNotCreateInBattle, which it includes: a Decor object is ignored in battle though it
// is not in the narrower list by type.
bool MapObject::IgnoredInBattle() const {
    using enum MapObjectType;
    return IsOneOf(GetObjectType(), Obstacle, Decor, Statue) || IsSpecialEventBuilding() || DoNotCreateInBattle();
}

// More than a question: a skipped object also loses its ground plate. The class list is its own,
// not shared with DoNotCreateInBattle, so a class added to one does not reach the other.
bool MapObject::SkipInBattle() {
    if (!IsBattleOrReplay()) return false;
    const bool skipped = IsOneOf(ClassId(), ClassIds::FactoryResearchCenter, ClassIds::Factory, ClassIds::Ship,
                                 ClassIds::MilitaryBase, ClassIds::Aurora, ClassIds::UnitsLab) ||
                         IsZergBuilding();
    if (skipped) _backplateRenderMgr->UnRegisterBackplate(*this);
    return skipped;
}

// Worlds

bool MapObject::IsBattleOrReplay() const {
    return AppGlobalState->BattleOrReplay();
}

int32_t MapObject::WorldValue(std::string_view key) const {
    return LibModel->Get(WorldSections::Map, IntKey(_objectId), key);
}

// Picks the world that is on screen: the opponent's in battle or replay, otherwise our own or the
// visited one. WorldValue above makes no such choice.
int32_t MapObject::ShownWorldValue(std::string_view section, int32_t object, std::string_view key) {
    if (Holder::AppGlobalState->BattleOrReplay())
        return Holder::LibModel->GetFromOpponentWorldNoDry(section, IntKey(object), key);
    return Holder::LibModel->GetOurOrVisitValue(section, IntKey(object), key);
}

int32_t MapObject::GetDirectionAngle() const {
    return ShownWorldValue(WorldSections::Map, _objectId, "direction");
}

// Levels

int32_t MapObject::GetMaxLevel() const {
    // Follows the UpgradeTo links to the last config in the chain. Without a chain, the present
    // level is taken as the highest.
    const Dictionary* last = ConfigSearchHelper::GetBuildingConfigChain("UpgradeTo", Properties());
    return last ? IntIn(last, "level") : GetLevel();
}

std::string MapObject::GetStringLevel() const {
    const bool isUpgrading = ObjStateIs<BuildingProcessState>() && UpgradeOrUpgShipClass();
    // During an upgrade the object already carries the config of the next level, so the level is
    // read from the item it came from: going from 3 to 4 still shows 3.
    const int32_t level = IntIn(isUpgrading ? ItemOf(ItemInt("UpgradeFrom")) : Properties(), "level");
    if (level < 1 || ClassId() == ClassIds::BrokenMilitaryBase) return {};
    // The leading space lets the caller append the text directly to a name.
    return " " + FormatOrAsIs(GlobalConstants::ShopStrings::LevelFormat, level);
}

// What it spawns

std::vector<UnitParams> MapObject::GetChildrenParams() const {
    std::vector<UnitParams> children;
    for (const std::string& key : GetPossibleSpawnConfigNames()) {
        // Keys without a value give code 0 and are left out without an error. The children carry
        // no skin.
        if (const auto child = CreateUnitParams(GetBuffedProperty(key), IsOpponent(), 0, 0)) children.push_back(*child);
    }
    return children;
}

std::optional<UnitParams> MapObject::CreateUnitParams(int32_t code, bool isOpponent, int32_t skinClass,
                                                      int32_t skinCode) const {
    // 0 means nothing to create and returns quietly, whereas an unknown code below is logged as an
    // error.
    if (code == 0) return {};
    ConfigSections section{};
    // Filled in by the lookup; the section where the code was found tells heroes and hero perks
    // from other units.
    if (!ConfigQueryHelper->GetConfigAllUnitsByCode(code, section)) {
        zoLog::Error(this, Format("CreateUnitParams -> error creating unit, code: {0}", code));
        return {};
    }
    return UnitParams{.UnitCode = code,
                      .Hero = section == ConfigSections::heroes,
                      .HeroPerk = section == ConfigSections::heroes_perks,
                      .DefendersArmy = isOpponent,
                      .SkinClass = skinClass,
                      .SkinCode = skinCode};
}

// Skins and modules

void MapObject::Initialize(const Dictionary& objData) {
    const int32_t skinClass = IntIn(&objData, "skin");
    int32_t skinCode = IntIn(&objData, "skin_code");
    // A skin without a code in the data takes the one from the world on screen. If that is 0 too,
    // the skin is left unchanged.
    if (skinCode == 0) skinCode = GetSkinCode(skinClass);
    if (skinClass > 0 && skinCode > 0) SetSkinCode(skinClass, skinCode, /*raiseSkinChanged=*/true);
    SetModuleOverridePrefabCodeByClassId(IntIn(&objData, "slot_1"));
}

int32_t MapObject::GetSkinCode(int32_t skinClass) {
    if (skinClass == 0) return 0;
    // In other app states neither world is shown, so the result is 0, meaning no skin.
    const bool showsMap = Holder::AppGlobalState->BuilderOrVisit() || Holder::AppGlobalState->BattleOrReplay();
    return showsMap ? ShownWorldValue(WorldSections::Cards, skinClass, "code") : 0;
}

void MapObject::SetSkinCode(int32_t skinClass, int32_t skinCode, bool raiseSkinChanged) {
    // The caches are emptied before anything is changed, since class id, hitpoints and config
    // values may have been read under the former skin.
    ResetCachedProperties();
    ClearConfigCache();
    SkinCode = skinCode;
    SkinClass = skinClass;
    if (skinCode < 1) {
        OverridePrefabCode.clear();
    } else if (const Dictionary* card = ConfigQueryHelper->GetConfigCardByCode(skinCode)) {
        if (GetObjectType() != MapObjectType::Perk) SetupSkinOverridePrefabCode(*card);
    }
    // Raised last, so that handlers see the new skin and prefab code.
    if (raiseSkinChanged) OnSkinChanged();
}

void MapObject::SetupSkinOverridePrefabCode(const Dictionary& skinConfig) {
    const std::string* code = skinConfig["hero_prefab"].AsText();
    // A card without a prefab name clears the override, and FindPrefabCode then uses the object's
    // own code unless a module sets one.
    OverridePrefabCode = code ? *code : "";
}

// Turns the card's class into a card code first; the flag makes a card without a level count as
// its first level.
void MapObject::SetModuleOverridePrefabCodeByClassId(int32_t moduleCardClassId) {
    SetModuleOverridePrefabCode(
        SkinsHelper::GetSkinCode(moduleCardClassId, /*returnFirstLevelIfZero=*/true, /*checkVisit=*/true));
}

bool MapObject::SetModuleOverridePrefabCode(int32_t moduleCode) {
    std::string code;
    const bool found = ModulesHelper::GetModuleOverridePrefabCode(moduleCode, GetLevel(), code);
    // Written in either case, so a module without an override also removes the one set before.
    ModuleOverridePrefabCode = found ? code : "";
    return found;
}

void MapObject::SetModulesOverridePrefabCode(std::span<const int32_t> modulesCodes) {
    // Needed for an empty list, where the loop would not touch the former override.
    ModuleOverridePrefabCode.clear();
    for (const int32_t code : modulesCodes) {
        // The first module with an override wins, and the rest are not looked at.
        if (SetModuleOverridePrefabCode(code)) return;
    }
}

std::string MapObject::FindPrefabCode(bool /*buildingProcessPrefab*/) const {
    // A module's prefab goes before a skin's, and the object's own code is used when both are
    // empty. With code 1203 and a suffix of "_b", the builder or visit view gets "1203_b" and a
    // battle gets "1203".
    std::string code = !ModuleOverridePrefabCode.empty() ? ModuleOverridePrefabCode : OverridePrefabCode;
    if (code.empty()) code = std::to_string(_code);
    return AppGlobalState->BuilderOrVisit() ? code + ItemText("builder_suffix") : code;
}

} // namespace orvanta
