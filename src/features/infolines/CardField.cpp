// The fields of a card get their texts here.

#include "battle/defences/IonCannon.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/infolines/CardRowKinds.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/L10N.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/MapObjectValueSourceBase.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

namespace {

using namespace cards;
using GlobalConstants::DialogStrings;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using enum InfoUpgradeSetupHelper::ValueCalcType;

std::string OrangeIf(bool changed, const std::string& text) {
    return changed ? Format("#O{0}##", text) : text;
}

std::string SecondsText(int32_t seconds) {
    return FormUtility::FormatSecondsWithoutZeros(seconds, /*returnThree=*/true, /*shortTimeNames=*/false);
}

template <class T> std::string BeforeAndAfter(T before, T after, bool isWorse) {
    if (before == after) return Digits(before);
    const char* arrow =
        isWorse ? "<rotate=90><sprite name=debuff></rotate>" : "<rotate=-90><sprite name=buff></rotate>";
    return Format("{0} {1} #O{2}##", Digits(before), arrow, Digits(after));
}

std::string WithNext(int32_t value, int32_t next) {
    if (next == 0 || next == value) return Digits(value);
    return Format(next < value ? "{0}#R{1}##" : "{0}#G+{1}##", Digits(value), Digits(next - value));
}

std::string TargetsText(bool air, bool ground, bool zergs = false) {
    if (air && ground) return zergs ? Texts::GroundAndAirNoSlashText : Texts::GroundAndAirText;
    return air ? Texts::AirText : Texts::GroundText;
}

bool Flag(const Dictionary* config, std::string_view key) {
    return DictionaryUtils::GetBoolOrDefault(config, key, false);
}

std::string TargetsOf(const Dictionary* config, bool zergs = false) {
    return TargetsText(Flag(config, "AirTargets"), Flag(config, "GroundTargets"), zergs);
}

std::string FavoriteTargetOf(const Dictionary* config) {
    const std::vector<std::string> names = DictionaryUtils::GetListOrEmpty(config, "PreferedTargetBuilding");
    const auto type = names.empty() ? std::nullopt : EnumNamed<MapObjectType>(names.front());
    if (!type || NameOf(*type) != names.front()) return Texts::AnyText;
    const int32_t factor = Number(config, "PreferedTargetDamageMod");
    return FormatOrAsIs(Texts::TwoParamsFormat, L10N::GetLocalizedEnumTypeValueMapObjectType(*type),
                        factor >= 2 ? FormatOrAsIs(Texts::XParamFormat, factor) : "");
}

int32_t AttacksOfBullet(int32_t bulletCode) {
    return Number(Configs().GetConfigAllUnitsByCode(bulletCode), "AttacksBeforeDie");
}

std::string DamageTypeText(int32_t bulletCode, int32_t splashRadius) {
    const int32_t attacks = AttacksOfBullet(bulletCode);
    if (attacks > 1)
        return Format("{0} ({1})", Texts::MultipleText, FormatOrAsIs(DialogStrings::XCountFormat, attacks));
    return splashRadius / cellSize == 0 ? Texts::SingleText : Texts::SplashText;
}

class CardField {
public:
    CardField(InfoUpgradeSetupHelper& helper, FieldInfoData& data)
        : _helper(helper)
        , _data(data)
        , _setup(helper.Setup())
        , _current(_setup.CurrentObjectData.get())
        , _hero(helper.GetHeroObject()) {}

    void SetupFieldInfoDataText() {
        _data.InfoMode = _setup.Info;
        _data.CounterValue = Text();
        if (_setup.AllowToRememberCounterValues && _isCompared) _data.RememberCountersValues(_data.CounterValue);
        const auto& before = _data.RememberedCountersValues;
        _data.CounterValue = OrangeIf(before && before->CounterValue != _data.CounterValue, _data.CounterValue);
    }

private:
    std::string Text() {
        using Type = FieldsInfoValueType;
        switch (_data.type) {
        case Type::None:
        case Type::RangeLength:
            return {};
        case Type::FavoriteTargetTurrelsDefence:
            return Texts::TurrelsDefenceText;
        case Type::EffectTypeSingle:
            return Texts::SingleText;
        case Type::EffectTypeSplash:
        case Type::GraderDamageType:
            return Texts::SplashText;
        case Type::HunterDamageType:
            return Texts::MultipleText;
        case Type::HunterRange:
            return Texts::AnyText;
        case Type::AffectTargetsGround:
            return Texts::GroundText;
        case Type::AffectTargetsExplosives:
            return Texts::PerkAffectsExplosivesText;
        case Type::AffectTargetsAll:
            return Texts::GroundAndAirText;
        case Type::AffectTargetsWallsAndBuildings:
            return Texts::WallsAndBuildingsText;
        case Type::AffectTargetsWalls:
            return Texts::WallsText;
        case Type::SkinRare:
            return ShownIf(!_setup.RarityValue.empty(), _setup.RarityValue);

        case Type::RuzozProductionCost:
            return Counter("Cost");
        case Type::EnergyCost:
            return Counter("base_energy");
        case Type::HousingSpace:
            return Counter("HousingSpace");
        case Type::ZergPlacesToDonate:
            return Counter("SacrificeHousingSpaceLimit");
        case Type::MovementSpeed:
            return Counter("MoveSpeed");
        case Type::DroneBayRange:
            return Counter("BuffRange");
        case Type::IncreaseHP:
            return Counter("HPBuff");
        case Type::RhinocerosMovementSpeed:
            return RhinocerosMoveSpeed();

        case Type::Range:
        case Type::TriggerRadius:
            return GetRangeForField("AttackRange");
        case Type::SquadUnitsInsideRange:
            return GetRangeForField(_current && _current->Contains("AttackRangeSquadUnits") ? "AttackRangeSquadUnits"
                                                                                            : "AttackRange");
        case Type::IonCannonRange:
            return GetRangeForField(Object<IonCannon>() && !Object<IonCannon>()->CanAttackAll() ? "AttackRangeGround"
                                                                                                : "AttackRange");
        case Type::DamageRadiusBombs:
        case Type::DamageRadiusHeroPerk:
            return Cells("SplashRadius", _current);
        case Type::BlackHoleDamageRadiusBombs:
            return Cells("SplashRadius", _helper.GetBlackHoleBombPerkConfig(_current));
        case Type::DamageRadiusHeroPoisonPerk:
        case Type::HeroEmpPerkFreezeStunPerkBombRadius:
            return Cells("SplashRadius", CastUnit());
        case Type::HeroEmpPerkMapSensingRadius:
            return Cells("SplashRadiusMapSensing", CastUnit());
        case Type::SplashRadius:
            return CellsWithChange("SplashRadius");
        case Type::RandomRadius:
            return CellsWithChange("RandomRadius");
        case Type::AuraRadius:
            return Formatted(Read("AuraRadius"));
        case Type::Transformation:
            return Formatted(Read("RageDamageAmp"));
        case Type::CooldownBeforeDeathDmg:
            return Formatted(Read("CooldownBeforeDeathDmg"));
        case Type::SplashRadiusDmgOnDeath:
            return Formatted(Read("SplashRadiusDmgOnDeath") / cellSize);
        case Type::SplashRadiusDmgOnDeathCcCannon:
            return OfCannonBullet("SplashRadiusDmgOnDeath", cellSize);
        case Type::DamageOnDeathCcCannon:
            return OfCannonBullet("fixed_splash_damage", 1);
        case Type::TectonicSplashPerkRadius:
            return TectonicRadius();

        case Type::FavoriteTarget:
            return FavoriteTargetOf(_current);
        case Type::Targets:
            return TargetsOf(_current);
        case Type::RuzozTargets:
            return TargetsOf(_current, /*zergs=*/true);
        case Type::TargetsHeroPoisonPerk:
        case Type::HeroEmpPerkTargets:
            return TargetsOf(CastUnit());
        case Type::TargetsIonCannon:
            return TargetsAsSet(Object<IonCannon>());
        case Type::TargetsTrapWithUnits:
            if (const auto* trap = Object<TrapWithUnitsBattleMapObject>())
                return TargetsText(trap->CanAttackAirTargets(), /*ground=*/!trap->CanAttackAirTargets());
            return TargetsOf(_current);
        case Type::TargetsWithModules:
            return ModuleTargets();
        case Type::DamageType:
            return DamageType(_current);
        case Type::BlackHoleDamageType:
            return DamageType(_helper.GetBlackHoleBombPerkConfig(_current));
        case Type::DamageTypePrismatic:
            return Object<PrismaticRay>() && Object<PrismaticRay>()->IsMultitargetingEnabled() ? Texts::MultipleText
                                                                                               : Texts::SingleText;

        case Type::Cooldown:
            return Cooldown();
        case Type::TrainingTime:
            return ShownIf(Read("BuildTime") > 0, SecondsText(Read("BuildTime")));
        case Type::RagePerkDuration:
            return SecondsText(Read("AttackSpeed") / 1000);
        case Type::PerkDuration:
            return SecondsText(_helper.GetPerkDurationValue(_current) / 1000);
        case Type::PoisonPerkDuration:
            return SecondsText(_helper.GetPerkDurationValue(CastUnit()) / 1000);
        case Type::TotalAttacksTimePerks:
            return SecondsText(
                _helper.GetPerkTotalDuration(_current, /*raw=*/false, /*includeOverrideCardCodes=*/false) / 1000);

        case Type::HeroPerkUnitType:
            return SummonedUnitName();
        case Type::PrometheusRocketsCount:
            return ShownIf(Rockets() > 0, std::to_string(Rockets()));
        case Type::PrometheusOneRocketDamage:
            return RocketDamage();
        case Type::DamageOnDeath:
            return ShownIf(SuitsSkin(), Read("DmgOnDeath") < 1 ? DialogStrings::No : Digits(Read("DmgOnDeath")));
        case Type::Stunning:
            return ShownIf(SuitsSkin(), Read("stun_time") < 1 ? DialogStrings::No : DialogStrings::Yes);
        case Type::ZeusHeroesDamage:
            return ZeusHeroesDamage();

        case Type::ReplicantPerkMovementSpeed:
            return Digits(Number(Replica(), "MoveSpeed"));
        case Type::ReplicantPerkTargets:
            return TargetsOf(Replica());
        case Type::ReplicantPerkFavoriteTargets:
            return FavoriteTargetOf(Replica());
        case Type::ReplicantPerkDamageType:
            _isCompared = AttacksOfBullet(Number(Replica(), "BulletItemCode")) <= 1;
            return DamageTypeText(Number(Replica(), "BulletItemCode"), Number(Replica(), "SplashRadius"));
        }
        return {};
    }

    template <class T> const T* Object() const { return dynamic_cast<const T*>(_setup.SelectedObject.get()); }
    int32_t Read(std::string_view key, const Dictionary* config = nullptr) const {
        return _helper.GetPropertyIntValue(key, config);
    }
    int32_t ReadRaw(std::string_view key) const { return _helper.GetPropertyIntValue(Raw, key); }
    std::string Cells(std::string_view key, const Dictionary* config) const {
        return Digits(Read(key, config) / cellSize);
    }
    int32_t Rockets() const { return _hero ? Read("units_count_on_cast_perk") : 0; }
    bool SuitsSkin() const { return _hero && _data.IsAvailableForClass(_hero->SkinClass); }

    const Dictionary* CastUnit() const {
        const Dictionary* unit = UnitAt(_current, "unit_code_on_cast");
        return unit ? unit : _current;
    }

    // Another unit has nothing to be compared with.
    const Dictionary* Replica() {
        _data.ClearRememberCountersValues();
        return InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(_setup.SelectedObject.get());
    }

    std::string ShownIf(bool visible, const std::string& text) {
        _data.Visible = visible;
        return visible ? text : "";
    }

    std::string Formatted(int32_t value) const {
        return _data.CustomFormatStringCode.empty() ? Digits(value)
                                                    : L10N::Format(_data.CustomFormatStringCode, {Digits(value)});
    }

    std::string Counter(std::string_view key) const {
        return WithNext(Read(key), _setup.Info || _hero ? 0 : Read(key, _setup.NextLevelItemConfig.get()));
    }

    std::string CellsWithChange(std::string_view key) const {
        return OrangeIf(ReadRaw(key) / cellSize != Read(key) / cellSize, Cells(key, _current));
    }

    std::string GetRangeForField(std::string_view key) const {
        const int32_t range = Read("AttackDistance") + Read(key) / cellSize,
                      nearest = Read("MinAttackRange") / cellSize;
        if (nearest != 0)
            return OrangeIf(nearest < ReadRaw("MinAttackRange") / cellSize,
                            Format("{0} - {1}", Digits(nearest), Digits(range)));
        const int32_t raw = ReadRaw("AttackDistance") + ReadRaw(key) / cellSize;
        return BeforeAndAfter(raw, range, /*isWorse=*/raw > range);
    }

    std::string Cooldown() const {
        const float raw = _helper.CalculateAttackCoolDown(Raw),
                    buffed = _helper.CalculateAttackCoolDown(BuffedWithCards);
        return BeforeAndAfter(raw, buffed, /*isWorse=*/raw < buffed);
    }

    std::string OfCannonBullet(std::string_view key, int32_t unit) {
        const auto cannon = _helper.GetCcCannonOverrideConfigs(_setup.Info, _setup.SelectedObject.get());
        const int32_t value = cannon ? Number(UnitAt(cannon->Next, "BulletItemCode"), key) : 0;
        return ShownIf(value != 0, Formatted(value / unit));
    }

    std::string TectonicRadius() const {
        if (!_hero) return {};
        const Dictionary* quake =
            Configs().GetConfigAllUnitsByCode(_hero->GetBuffedProperty("unit_code_after_cast_perk"));
        return Digits(std::abs(Number(quake, "SplashRadius")) / cellSize);
    }

    std::string TargetsAsSet(const AttackerBattleMapObject* tower) const {
        return tower ? TargetsText(tower->CanAttackAirTargets(), tower->CanAttackGroundTargets()) : TargetsOf(_current);
    }

    std::string ModuleTargets() const {
        const auto request =
            _helper.CreateRequest(_current, /*raw=*/false, /*includeModules=*/true, /*includeOverrideCardCodes=*/true);
        const bool rawAir = Flag(_current, "AirTargets"), rawGround = Flag(_current, "GroundTargets");
        const bool air = _helper.ValueSource().GetBoolValue("AirTargets", *request, rawAir);
        const bool ground = _helper.ValueSource().GetBoolValue("GroundTargets", *request, rawGround);
        return OrangeIf(air != rawAir || ground != rawGround,
                        air && ground ? TargetsText(air, ground) : TargetsText(rawAir, /*ground=*/false));
    }

    std::string DamageType(const Dictionary* config) const {
        return DamageTypeText(_hero ? Read("BulletItemCode", config) : Number(config, "BulletItemCode"),
                              Read("SplashRadius", config));
    }

    // It tells the slowest and the fastest of the unit and of all that come out of it when it dies.
    std::string RhinocerosMoveSpeed() const {
        std::vector<int32_t> speeds, nextSpeeds;
        const Dictionary* next = _setup.NextLevelItemConfig.get();
        for (const Dictionary* unit = _current; unit;
             unit = UnitAt(unit, "SpawnOnDeathCode"), next = UnitAt(next, "SpawnOnDeathCode")) {
            speeds.push_back(Read("MoveSpeed", unit));
            nextSpeeds.push_back(_setup.Info || !next ? 0 : Read("MoveSpeed", next));
        }
        if (speeds.empty()) return {};
        const auto now = std::ranges::minmax(speeds), then = std::ranges::minmax(nextSpeeds);
        return WithNext(now.min, then.min) + "-" + WithNext(now.max, then.max);
    }

    std::string SummonedUnitName() {
        const int32_t classId = Read("summoned_units_class_id");
        return ShownIf(classId > 0, classId > 0 ? L10N::GetLocalizedOrInputValue(Format("unit_{0}", classId)) : "");
    }

    std::string RocketDamage() {
        const Dictionary* rocket =
            Rockets() != 0 ? Configs().GetConfigAllUnitsByCode(Read("unit_code_on_cast_perk")) : nullptr;
        return ShownIf(rocket, rocket ? Digits(Read("Damage", rocket)) : "");
    }

    std::string ZeusHeroesDamage() {
        const int32_t factor = Number(UnitAt(_current, "BulletItemCode"), "PreferedTargetDamageMod");
        return ShownIf(factor != 0, FormatOrAsIs(Texts::ZeusHeroesDamageCounter, factor));
    }

    InfoUpgradeSetupHelper& _helper;
    FieldInfoData& _data;
    const SetupParameters& _setup;
    const Dictionary* _current;
    const Hero* _hero;
    bool _isCompared = true;
};

} // namespace

void InfoUpgradeSetupHelper::SetValuesToFieldInfoDataItems(const Info::Fields& items) {
    for (const Ref<FieldInfoData>& item : items) CardField(*this, *item).SetupFieldInfoDataText();
}

} // namespace orvanta
