// The scripts compute the values that a card shows. This file asks them.

#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "app/root/AppGlobalState.h"
#include "battle/buildings/HeroplaceBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/heroes/Hero.h"
#include "config/ConfigLoader.h"
#include "config/Names.h"
#include "config/texts/FormUtilityConstants.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/text/Format.h"
#include "features/skins/WorldCardsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "features/zerg/ZergForgeBuffName.h"
#include "localisation/TextHelper.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/MapObjectValueSource.h"
#include "tools/zerg/ZikkuratTutorial.h"
#include "ui/zerg/InfoItemData.h"

namespace orvanta {

using namespace cards;
using cards::Configs;
using Helper = InfoUpgradeSetupHelper;

// Gives null for a null place, for a place that isn't a heroplace and for a heroplace without a
// hero. The hero still belongs to the place.
Hero* cards::HeroOf(const MapObject* place) {
    const auto* heroplace = dynamic_cast<const HeroplaceBuilderMapObject*>(place);
    return heroplace ? heroplace->LinkedHero.Get() : nullptr;
}

bool cards::IsVisiting() {
    return StaticDependenciesHolder::AppGlobalState->AppState == AppState::Visit;
}

// Tests for one state and isn't the negation of IsVisiting: in a state other than Visit and
// Builder both give false.
bool cards::IsAtHome() {
    return StaticDependenciesHolder::AppGlobalState->AppState == AppState::Builder;
}

namespace {

// One filling reads hundreds of values from a handful of records, and the world stands still meanwhile.
class AskingOnce : public MapObjectValueSourceBase {
public:
    explicit AskingOnce(MapObjectValueSource& scripts) : _scripts(scripts) {}

    // This way of asking isn't remembered; it goes to the scripts each time.
    MapObjectCache LoadConfig(const MapObject& mapObject, bool raw) override {
        return _scripts.LoadConfig(mapObject, raw);
    }
    MapObjectCache LoadConfig(MapObjectValueRequest& request) override {
        // The question is copied before the scripts get the request by reference, so the key holds
        // what was asked even if they alter the request. The object, hero and cell aren't part of
        // it: CreateRequest takes them from the one setup of the helper, and the section follows
        // from the code. A request that differs in anything else would get a remembered answer
        // that isn't its own.
        const Question question{request.Code, request.Raw, request.ModulesCodes, request.ActiveCardsCodes};
        const auto known = _answers.find(question);
        return known != _answers.end() ? known->second
                                       : _answers.emplace(question, _scripts.LoadConfig(request)).first->second;
    }

private:
    using Question = std::tuple<int32_t, bool, std::vector<int32_t>, std::optional<std::vector<int32_t>>>;
    MapObjectValueSource& _scripts;
    std::map<Question, MapObjectCache> _answers;
};

} // namespace

// The source is kept by reference inside AskingOnce, so it has to outlive the helper. Each helper
// starts with no remembered answers.
InfoUpgradeSetupHelper::InfoUpgradeSetupHelper(SetupParameters setup, MapObjectValueSource& valueSource,
                                               ConfigQueryHelpers& configQueryHelpers,
                                               WorldCardsHelper& worldCardsHelper, AppGlobalState& appGlobalState,
                                               LibModel& libModel)
    : _setup(std::move(setup))
    , _valueSource(std::make_unique<AskingOnce>(valueSource))
    , _configQueryHelpers(configQueryHelpers)
    , _worldCardsHelper(worldCardsHelper)
    , _appGlobalState(appGlobalState)
    , _libModel(libModel) {}

InfoUpgradeSetupHelper::~InfoUpgradeSetupHelper() = default;

Ref<Helper> InfoUpgradeSetupHelper::Create(SetupParameters setup) {
    return FactorySlot<Helper>().Create(std::move(setup));
}

// Joins the raw value and the two gains on top of it, leaving out parts that are zero. Raw 100,
// Buffed 120 and BuffedWithCards 150 give 100, then +20 in the first format and +30 in the second.
// If all three are zero the text is empty.
std::string InfoUpgradeSetupHelper::Values::GetString() const {
    std::string text;
    const auto add = [&](float part, std::string_view format, bool withPlus) {
        if (part == 0) return;
        // Minus puts a "-" before each part that is shown, the raw one included. Otherwise only a
        // positive gain gets a sign here, and the sign is formatted on its own, apart from the
        // number.
        if (Minus || (withPlus && part > 0)) text += Format(format, Minus ? "-" : "+");
        // Seconds skip the whole-number path even when the part is whole, so that they keep their
        // own format.
        const bool isWhole = !Seconds && part == std::round(part);
        text += Format(format, isWhole ? Digits(int32_t(part))
                                       : TextHelper::WithDecimalSign(Format(Seconds ? "{0:0.#}" : "{0}", part)));
        if (Seconds) text += Format(format, GlobalConstants::FormUtilityConstants::s);
        if (Percentage) text += Format(format, "%");
    };
    add(Raw, "{0}", /*withPlus=*/false);
    // Each gain is measured from the step before it, so the parts add up to BuffedWithCards. A
    // custom format replaces both default ones.
    add(Buffed - Raw, BuffCustomFormat.empty() ? "#G{0}##" : BuffCustomFormat, /*withPlus=*/true);
    add(BuffedWithCards - Buffed, BuffCustomFormat.empty() ? "#O{0}##" : BuffCustomFormat, /*withPlus=*/true);
    return text;
}

// The pointers are borrowed from the setup and are valid only while it holds these records.
InfoUpgradeSetupHelper::Levels InfoUpgradeSetupHelper::GetLevels() const {
    return {_setup.CurrentObjectData.get(), _setup.NextLevelItemConfig.get(), _setup.MaxLevelItemConfig.get()};
}

Hero* InfoUpgradeSetupHelper::GetHeroObject() const {
    return HeroOf(_setup.SelectedObject.get());
}

// The first section that knows the code wins, so the order matters if a code stands in several. A
// code that none of them knows counts as a unit.
ConfigSections InfoUpgradeSetupHelper::GetConfigSection(int32_t code) const {
    if (_configQueryHelpers.GetConfigItemByCode(code)) return ConfigSections::items;
    if (_configQueryHelpers.GetConfigHeroByCode(code)) return ConfigSections::heroes;
    if (_configQueryHelpers.GetConfigHeroPerkByCode(code)) return ConfigSections::heroes_perks;
    return _configQueryHelpers.GetConfigUnitSpecialByCode(code) ? ConfigSections::units_specials
                                                                : ConfigSections::units;
}

// Builds the question for the scripts. The data only supplies the code, and without data the
// current object's record does. Three kinds of request exist: for a zerg in a cell, for a hero and
// for anything else.
Ref<MapObjectValueRequest> InfoUpgradeSetupHelper::CreateRequest(const Dictionary* data, bool raw, bool includeModules,
                                                                 bool includeOverrideCardCodes) const {
    const int32_t code = Number(data ? data : _setup.CurrentObjectData.get(), "code");
    // Only logs: the request is still built and returned with code 0.
    if (code == 0) zoLog::Error(this, "Try create request with code 0");
    const MapObject* object = _setup.SelectedObject.get();
    const ConfigSections section = _setup.ZergInfoItem ? ConfigSections::units : GetConfigSection(code);

    Ref<MapObjectValueRequest> request;
    if (_setup.ZergInfoItem) {
        const auto zerg = New<ZergValueRequest>();
        zerg->ZergCellId = _setup.ZergInfoItem->CellId;
        request = zerg;
    } else if (section == ConfigSections::heroes) {
        const auto ofHero = New<HeroValueRequest>();
        // Without a hero in the selected place, the hero's id and skin keep their defaults and the
        // request rests on the code alone.
        if (const Hero* hero = GetHeroObject()) {
            ofHero->HeroId = hero->ObjectId();
            ofHero->SkinCode = hero->SkinCode;
        }
        request = ofHero;
    } else {
        request = New<MapObjectValueRequest>();
        request->MapId = object ? object->ObjectId() : 0;
    }
    // For a zerg the code of its cell item wins over the code of the data passed in.
    request->Code = _setup.ZergInfoItem ? _setup.ZergInfoItem->Code : code;
    request->ConfigSection = section;
    request->Raw = raw;
    // Modules belong to the selected object, so without one, or for a zerg, the list stays as the
    // request made it.
    if (includeModules && object && !_setup.ZergInfoItem) request->ModulesCodes = object->Modules();
    if (includeOverrideCardCodes) {
        // On a visit the cards of the visited world count, not our own. Without
        // includeOverrideCardCodes the field isn't set at all, which AskingOnce keeps apart from
        // an empty list.
        const Ref<Dictionary>& world =
            _appGlobalState.AppState == AppState::Visit ? _libModel.visit_world : _libModel.our_world;
        request->ActiveCardsCodes = _worldCardsHelper.GetActiveCardCodes(world.get());
    }
    return request;
}

int32_t InfoUpgradeSetupHelper::GetPropertyIntValue(std::string_view fieldName, const Dictionary* config,
                                                    int32_t defaultValue) const {
    return GetPropertyIntValue(ValueCalcType::BuffedWithCards, fieldName, config, defaultValue);
}

// Raw asks for the plain value, Buffed for the changed one without modules, and BuffedWithCards
// adds the modules. Cards follow their own flag whatever the kind.
int32_t InfoUpgradeSetupHelper::GetPropertyIntValue(ValueCalcType valueCalcType, std::string_view fieldName,
                                                    const Dictionary* config, int32_t defaultValue,
                                                    bool includeOverrideCardCodes) const {
    const auto request = CreateRequest(config, valueCalcType == ValueCalcType::Raw,
                                       valueCalcType == ValueCalcType::BuffedWithCards, includeOverrideCardCodes);
    return _valueSource->GetIntValue(fieldName, *request, defaultValue);
}

// Only AttackSpeed goes through the scripts; the other three numbers come straight from the
// record. AttackSpeed 500, AttacksBeforeDie 10, ActivationTime 1000 and TimeToLiveAfterDestroy 200
// give 500 * 10 + 1000 + 200 = 6200.
int32_t InfoUpgradeSetupHelper::GetPerkDurationValue(const Dictionary* config) const {
    return GetPropertyIntValue("AttackSpeed", config) * Number(config, "AttacksBeforeDie") +
           Number(config, "ActivationTime") + Number(config, "TimeToLiveAfterDestroy");
}

// Unlike GetPerkDurationValue, it asks the scripts for both factors and leaves out the time before
// and after the attacks. If either property is missing the result is 0.
int32_t InfoUpgradeSetupHelper::GetPerkTotalDuration(const Dictionary* data, bool raw,
                                                     bool includeOverrideCardCodes) const {
    const auto request = CreateRequest(data, raw, /*includeModules=*/true, includeOverrideCardCodes);
    return _valueSource->GetIntValue("AttackSpeed", *request, 0) *
           _valueSource->GetIntValue("AttacksBeforeDie", *request, 0);
}

// A record without BurstCount counts as a single hit, because a default of 0 would wipe out the
// damage.
int32_t InfoUpgradeSetupHelper::GetDamagePerShot(ValueCalcType kind, const Dictionary* config) const {
    return GetPropertyIntValue(kind, "Damage", config) * GetPropertyIntValue(kind, "BurstCount", config, 1);
}

// Rounds down: 60 damage in a cycle of 1.1 seconds gives 54.
int32_t InfoUpgradeSetupHelper::GetDamagePerSecond(ValueCalcType kind, const Dictionary* config) const {
    return Maths::FloorToInt(float(GetDamagePerShot(kind, config)) / CalculateAttackCoolDown(kind, config));
}

// The parts are in milliseconds and the result in seconds. AttackDelay 500, AttackSpeed 300 and 3
// bursts of BurstSpeed 100 make 1100, hence 1.1. A cycle of 0 gives 1 second, which keeps
// GetDamagePerSecond from dividing by zero.
float InfoUpgradeSetupHelper::CalculateAttackCoolDown(ValueCalcType kind, const Dictionary* config) const {
    const auto read = [&](std::string_view key, int32_t otherwise = 0) {
        return GetPropertyIntValue(kind, key, config, otherwise);
    };
    const int32_t cycle = read("AttackDelay") + read("AttackSpeed") + read("BurstCount", 1) * read("BurstSpeed");
    return cycle == 0 ? 1 : float(cycle) / 1000;
}

// A record that names a perk leads to the perk's record; one without is looked up by its own code.
Dictionary* InfoUpgradeSetupHelper::GetBlackHoleBombPerkConfig(const Dictionary* config) const {
    const int32_t perkCode = Number(config, "perk_code");
    return _configQueryHelpers.GetConfigAllUnitsByCode(perkCode != 0 ? perkCode : Number(config, "code"));
}

// Goes from the hero to the perk, and from there to the unit named by the perk's SpecialsCode.
// Null if the place has no hero.
Dictionary* InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(const MapObject* heroplace) {
    const Hero* hero = HeroOf(heroplace);
    return hero ? UnitAt(Configs().GetConfigAllUnitsByCode(hero->PerkCode()), "SpecialsCode") : nullptr;
}

Dictionary* InfoUpgradeSetupHelper::GetCcCannonConfig(int32_t cannonCode) {
    return cannonCode != 0 ? Configs().GetConfigItemByCode(cannonCode) : nullptr;
}

// Looks one level ahead: the code is read from the record that config upgrades to, and only if
// that record has the cannon class. Otherwise it is 0, which GetCcCannonConfig turns into null.
int32_t InfoUpgradeSetupHelper::GetFirstCcCannonCode(const Dictionary* config) {
    const Dictionary* next = ItemAt(config, "UpgradeTo");
    return Holds(DictionaryUtils::GetListOrEmpty(next, "classes"), ObjectClasses::CommandCenterCannon)
               ? Number(next, "first_cc_cannon_code")
               : 0;
}

// Gives the levels of the cannon rather than of the building it stands on. The result is empty if
// no object is selected, if no cannon is found, or if an upgrade is asked for and the cannon has
// no next level.
std::optional<InfoUpgradeSetupHelper::Levels>
InfoUpgradeSetupHelper::GetCcCannonOverrideConfigs(bool info, const MapObject* selectedObject) const {
    if (!selectedObject) return {};
    const Dictionary* center = _configQueryHelpers.GetConfigItemByCode(
        _libModel.GetCodeFromUpgradesSectionByClass(selectedObject->ClassId(), /*ourWorld=*/true));
    // The building has no cannon yet, so the one that its next level brings is shown.
    const bool isNew =
        DictionaryUtils::GetStringOrEmpty(center, "builder_class_name") != "CCWithCannonBuilderMapObject";
    Dictionary* current =
        GetCcCannonConfig(isNew ? GetFirstCcCannonCode(center)
                                : CCWithCannonMapObjectHelper::CannonCodeOrDefault(selectedObject->ObjectId(), center));
    // For plain information, or for a cannon still to come, there is nothing to compare, so both
    // levels are the same record.
    Dictionary* next = info || isNew ? current : ItemAt(current, "UpgradeTo");
    if (!current || !next) return {};
    return Levels{current, next, ConfigSearchHelper::GetBuildingConfigChain("UpgradeTo", current)};
}

// ---- The forge of the zergs

ZergForgeBuffName InfoUpgradeSetupHelper::GetZergBuffKey(std::string_view propertyName) {
    using enum ZergForgeBuffName;
    // Searches ForgeBuffNameToPropertyName backwards, so the two can't drift apart. AttackSpeed
    // and AttackDelay both lead to as; a property that the forge doesn't change gives none. A new
    // buff has to be added to this list as well.
    for (const auto buff : {dmg, hp, wall_x, ms, as})
        if (Holds(ForgeBuffNameToPropertyName(buff), propertyName)) return buff;
    return none;
}

std::vector<std::string> InfoUpgradeSetupHelper::ForgeBuffNameToPropertyName(ZergForgeBuffName buff) {
    switch (buff) {
    case ZergForgeBuffName::dmg:
        return {"Damage"};
    case ZergForgeBuffName::hp:
        return {"Hitpoints"};
    case ZergForgeBuffName::wall_x:
        return {"WallsDmgMultiplerBuff"};
    case ZergForgeBuffName::ms:
        return {"MoveSpeed"};
    case ZergForgeBuffName::as:
        return {"AttackSpeed", "AttackDelay"};
    default:
        return {};
    }
}

bool InfoUpgradeSetupHelper::IsPercent(ZergForgeBuffName buff) {
    return buff == ZergForgeBuffName::as;
}

// The stored number is in hundredths for these kinds: 1250 of as means 12.5 percent, and 150 of
// wall_x means 1.5.
bool InfoUpgradeSetupHelper::IsMultipliedBy100(ZergForgeBuffName buff) {
    return IsPercent(buff) || buff == ZergForgeBuffName::wall_x;
}

// Turns a stored change into units of the property. With both flags, 1250 on a counter of 1000 is
// 12.5 percent, so 125; with the first flag alone, 150 is 1.5.
float InfoUpgradeSetupHelper::GetZergBuffAbsoluteValue(int32_t buffValue, bool isMultipliedBy100, bool isPercent,
                                                       float counterValue) {
    const float value = isMultipliedBy100 ? float(buffValue) / 100 : float(buffValue);
    return isPercent ? value * counterValue / 100 : value;
}

// A percentage comes in hundredths, so 10000 is the whole: 1000 with 1250 gives 1125, cut toward
// zero. The product is taken in 64 bits because 300000 * 10000 wouldn't fit into 32.
int32_t InfoUpgradeSetupHelper::GetZergBuffedValue(int32_t origValue, int32_t buffValue, ZergForgeBuffName buff) {
    return origValue + (IsPercent(buff) ? int32_t(int64_t(origValue) * buffValue / 10000) : buffValue);
}

int32_t InfoUpgradeSetupHelper::GetZergForgeBuffValue(int32_t cellId, ZergForgeBuffName type) const {
    return _libModel.Get(WorldSections::ZergCells, std::to_string(cellId), NameOf(type));
}

// While the tutorial runs, its own numbers replace those of the world. The tutorial reads the kind
// from the context, so Property has to be set before it is asked.
int32_t InfoUpgradeSetupHelper::GetZergBuffValue(int32_t cellId, ZergForgeBuffName buff,
                                                 ZergBuffData* contextParam) const {
    if (!contextParam || !contextParam->TutorIsStarted())
        return _libModel.GetFromOurWorldNoDry(WorldSections::ZergCells, std::to_string(cellId), NameOf(buff));
    contextParam->Property = buff;
    return contextParam->Tutor->GetBuffValue(*contextParam);
}

static void SetZergBuffDataBaseValue(const LineScaleInfoData& data, ZergBuffData* contextParam) {
    if (contextParam && contextParam->TutorIsStarted()) contextParam->BaseValue = data.CounterValue;
}

// Fills in the forge's part of a line: the raw value, the change and the end value. The override
// only decides which buff applies; the value itself is still read under the line's own property.
void InfoUpgradeSetupHelper::SetupZergBuffProperty(LineScaleInfoData& data, bool instantly, ZergBuffData* contextParam,
                                                   std::string_view configPropertyNameOverride) {
    // Cleared before the early return, so a line used again doesn't keep an old buff when the
    // property has none or the zerg isn't in a cell.
    data.CounterBuffValue.reset();
    const std::string& key = data.ConfigPropertyName;
    const ZergForgeBuffName kind =
        GetZergBuffKey(configPropertyNameOverride.empty() ? key : configPropertyNameOverride);
    if (kind == ZergForgeBuffName::none || !_setup.ZergInfoItem || !_setup.ZergInfoItem->PlacedInCell()) return;

    // Must come before the tutorial is asked and before CounterValue is overwritten below, as the
    // context takes its base from the counter.
    SetZergBuffDataBaseValue(data, contextParam);
    if (contextParam) contextParam->Property = kind;
    // wall_x multiplies damage, so a missing value means 1, not 0.
    const int32_t raw = GetPropertyIntValue(ValueCalcType::Raw, key, /*config=*/nullptr,
                                            /*defaultValue=*/kind == ZergForgeBuffName::wall_x ? 1 : 0);
    int32_t change = 0; // It counts as the forge does: hundredths of a percent, or of a blow at a wall.
    // Without a context, kinds in hundredths are read as stored, since the difference of two
    // values would be in other units. The rest use that difference: Damage 57 with a raw 50 gives
    // 7.
    if (contextParam)
        change = GetZergBuffValue(contextParam->CellId, kind, contextParam);
    else
        change = IsMultipliedBy100(kind) ? GetZergForgeBuffValue(_setup.ZergInfoItem->CellId, kind)
                                         : GetPropertyIntValue(key) - raw;
    data.CounterValue = float(raw);
    data.CounterTextValue = Digits(raw);
    // The end value is in units of the property while Value stays as stored: raw 1000 with an as
    // change of 1250 ends at 1125.
    data.CounterBuffValue = {.InPercentage = IsPercent(kind),
                             .Value = change,
                             .Instantly = instantly,
                             .ShouldDivideBy100 = IsMultipliedBy100(kind),
                             .FinalBuffValue = float(raw) + GetZergBuffAbsoluteValue(change, IsMultipliedBy100(kind),
                                                                                     IsPercent(kind), float(raw))};
    // The change shown last time becomes the starting point of this one. It has to be read before
    // the next statement overwrites it; on the first showing there is none and FromValue isn't
    // set.
    if (!instantly && _currentZergBuffValues.contains(kind))
        data.CounterBuffValue->FromValue = _currentZergBuffValues[kind];
    _currentZergBuffValues[kind] = change;
    data.MaxCounterValue = CorrectValuesByZergBuffs(data, kind);
}

// The bar leaves room for the largest change that the forge allows.
float InfoUpgradeSetupHelper::CorrectValuesByZergBuffs(const LineScaleInfoData& data,
                                                       ZergForgeBuffName property) const {
    // With 2000 at the highest level and a limit of 2000 for as, the change is 20 percent or 400,
    // so the bar reaches to 2400. A larger maximum already in the line is kept.
    const auto top = float(Number(_setup.MaxLevelItemConfig, data.ConfigPropertyName));
    const int32_t most = GetZergPropertyChangeLimit(Number(_setup.CurrentObjectData, "class_id"), property).y;
    const float change = GetZergBuffAbsoluteValue(most, IsMultipliedBy100(property), IsPercent(property), top);
    return std::max(data.MaxCounterValue, top + change);
}

// Finds the unit's code for this class in our own world first, then the record of that code, so
// the limits below follow what our world holds.
static const Dictionary* ZergOfClass(int32_t classId) {
    return Configs().GetConfigAllUnitsByCode(
        StaticDependenciesHolder::LibModel->GetUnitCodeByClassFromWorld(classId, /*opponentWorld=*/false));
}

// The least goes to x and the most to y, an order that CorrectValuesByZergBuffs counts on when it
// takes y.
static Int2 LeastAndMost(int32_t classId, std::string_view least, std::string_view most) {
    const Dictionary* zerg = ZergOfClass(classId);
    return {Number(zerg, least), Number(zerg, most)};
}

Int2 InfoUpgradeSetupHelper::UnitDamageChangeLimits(int32_t classId) {
    return LeastAndMost(classId, "min_dmg_limit", "max_dmg_limit");
}

Int2 InfoUpgradeSetupHelper::UnitHPChangeLimits(int32_t classId) {
    return LeastAndMost(classId, "min_hp_limit", "max_hp_limit");
}

Int2 InfoUpgradeSetupHelper::UnitWallDmgChangeLimits(int32_t classId) {
    return LeastAndMost(classId, "min_wall_dmg_mult_limit", "max_wall_dmg_mult_limit");
}

Int2 InfoUpgradeSetupHelper::UnitMoveSpeedChangeLimits(int32_t classId) {
    return LeastAndMost(classId, "min_ms_limit", "max_ms_limit");
}

Int2 InfoUpgradeSetupHelper::UnitAttackSpeedChangeLimits(int32_t classId) {
    return LeastAndMost(classId, "min_as_limit", "max_as_limit");
}

// The intervals come from the same record as the limits but under keys without the "_limit"
// ending, so the two mustn't be exchanged.
Int2 InfoUpgradeSetupHelper::UnitDamageChangeInterval(int32_t classId) {
    return LeastAndMost(classId, "min_dmg", "max_dmg");
}

Int2 InfoUpgradeSetupHelper::UnitHPChangeInterval(int32_t classId) {
    return LeastAndMost(classId, "min_hp", "max_hp");
}

Int2 InfoUpgradeSetupHelper::UnitWallDmgChangeInterval(int32_t classId) {
    return LeastAndMost(classId, "min_wall_dmg_mult", "max_wall_dmg_mult");
}

// Speed has one number in the record instead of a least and a most, hence no pair here or for the
// attack speed.
int32_t InfoUpgradeSetupHelper::UnitMoveSpeedChangeInterval(int32_t classId) {
    return Number(ZergOfClass(classId), "move_speed");
}

int32_t InfoUpgradeSetupHelper::UnitAttackSpeedChangeInterval(int32_t classId) {
    return Number(ZergOfClass(classId), "attack_speed");
}

// A kind that the forge doesn't know gets zeros, which adds no room to a bar.
Int2 InfoUpgradeSetupHelper::GetZergPropertyChangeLimit(int32_t zergClassId, ZergForgeBuffName buff) {
    switch (buff) {
    case ZergForgeBuffName::dmg:
        return UnitDamageChangeLimits(zergClassId);
    case ZergForgeBuffName::hp:
        return UnitHPChangeLimits(zergClassId);
    case ZergForgeBuffName::wall_x:
        return UnitWallDmgChangeLimits(zergClassId);
    case ZergForgeBuffName::ms:
        return UnitMoveSpeedChangeLimits(zergClassId);
    case ZergForgeBuffName::as:
        return UnitAttackSpeedChangeLimits(zergClassId);
    default:
        return {};
    }
}

Dictionary* InfoUpgradeSetupHelper::GetReforgeConfig() {
    return StaticDependenciesHolder::ConfigLoader->Section({"ZergReforge"});
}

// The sections under ZergReforge are keyed by the unit's code written as text.
Dictionary* InfoUpgradeSetupHelper::GetReforgeConfigForUnit(int32_t unitCode) {
    return StaticDependenciesHolder::ConfigLoader->Section({"ZergReforge", std::to_string(unitCode)});
}

} // namespace orvanta
