// The fields of a card get their texts here.

#include "battle/defences/IonCannon.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/defences/TrapWithUnitsBattleMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/infolines/FieldsInfoSettingsDic.h"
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

std::string SecondsText(int32_t seconds) {
    return FormUtility::FormatSecondsWithoutZeros(seconds, /*returnThree=*/true, /*shortTimeNames=*/false);
}

// Equal values give the bare number. Otherwise 5 and 7 give "5", an arrow and "#O7##". The caller
// says which direction is worse, since a longer range is good and a longer cooldown is not.
template <class T> std::string BeforeAndAfter(T before, T after, bool isWorse) {
    if (before == after) return Digits(before);
    const char* arrow =
        isWorse ? "<rotate=90><sprite name=debuff></rotate>" : "<rotate=-90><sprite name=buff></rotate>";
    return Format("{0} {1} #O{2}##", Digits(before), arrow, Digits(after));
}

// A next value of 0 means that there is nothing to compare with. 100 and 120 give "100#G+20##";
// 100 and 80 give "100#R-20##", where the minus comes from the difference itself.
std::string WithNext(int32_t value, int32_t next) {
    if (next == 0 || next == value) return Digits(value);
    return Format(next < value ? "{0}#R{1}##" : "{0}#G+{1}##", Digits(value), Digits(next - value));
}

// A unit with neither flag is shown as ground. The zerg wording differs only when both flags are
// set.
std::string TargetsText(bool air, bool ground, bool zergs = false) {
    if (air && ground) return zergs ? Texts::GroundAndAirNoSlashText : Texts::GroundAndAirText;
    return air ? Texts::AirText : Texts::GroundText;
}

bool Flag(const Dictionary* config, std::string_view key) {
    return DictionaryUtils::GetBoolOrDefault(config, key, false);
}

} // namespace

// One object serves one field: it looks up the writer for the field's type, and the writer puts
// its text straight into the field's data.
class InfoUpgradeSetupHelper::CardField { // It writes the value of one field.
public:
    // The text is a reference to CounterValue, so there is no result to hand back. The data, the
    // helper and its setup must outlive this object.
    CardField(InfoUpgradeSetupHelper& helper, FieldInfoData& data)
        : _helper(helper)
        , _data(data)
        , _text(data.CounterValue)
        , _setup(helper.Setup())
        , _current(_setup.CurrentObjectData.get())
        , _hero(helper.GetHeroObject()) {}

    void SetupFieldInfoDataText() {
        _data.InfoMode = _setup.Info;
        // Cleared first, so a type without a writer, or a writer that gives up early, leaves an
        // empty text and not that of the card shown before.
        _text.clear();
        if (const auto writer = Writers().find(_data.type); writer != Writers().end()) writer->second(*this);
        // The comparison needs the finished text, so it comes after the writer.
        if (_isCompared) ControlRememberedFieldInfoDataCountersValues();
    }

private:
    using Writer = std::function<void(CardField&)>;

    // The text is captured by reference and read when the field is written. As the writers live in
    // a static map, only texts that live as long may be passed.
    static Writer Text(const LocalizedText& text) {
        return [&text](CardField& field) { field.Write(text); };
    }
    // The key is kept as a view, so it must be a literal or something else that lasts as long as
    // the map.
    static Writer Counter(std::string_view key) {
        return [key](CardField& field) { field.SetupIntCounterValueForField(key); };
    }
    static Writer Radius(std::string_view key, bool inCells = false) {
        return [key, inCells](CardField& field) { field.SetupRangeRadius(key, inCells); };
    }
    // The config is looked up at the time of writing, because the map is built once while each
    // field brings its own. This also lets one setup method serve several configs.
    static Writer OfCurrent(void (CardField::*setup)(const Dictionary*)) {
        return [setup](CardField& field) { (field.*setup)(field._current); };
    }
    static Writer OfReplicant(void (CardField::*setup)(const Dictionary*)) {
        return [setup](CardField& field) { (field.*setup)(field.Replicant()); };
    }
    // Only these writers and that of the training time set Visible; the others leave it as it was.
    static Writer IfAny(bool (CardField::*setup)()) { // It gives whether there is anything to show.
        return [setup](CardField& field) { field._data.Visible = (field.*setup)(); };
    }

    static const std::map<FieldsInfoValueType, Writer>& Writers() {
        using enum FieldsInfoValueType;
        using Field = CardField;
        // Built at the first use and shared by all cards, so a writer must take everything about
        // the card from its argument. A type can have one writer: of two entries with the same key
        // the map would keep the first.
        static const std::map<FieldsInfoValueType, Writer> writers{
            {FavoriteTargetTurrelsDefence, Text(Texts::TurrelsDefenceText)},
            {EffectTypeSingle, Text(Texts::SingleText)},
            {EffectTypeSplash, Text(Texts::SplashText)},
            {GraderDamageType, Text(Texts::SplashText)},
            {HunterDamageType, Text(Texts::MultipleText)},
            {HunterRange, Text(Texts::AnyText)},
            {AffectTargetsGround, Text(Texts::GroundText)},
            {AffectTargetsExplosives, Text(Texts::PerkAffectsExplosivesText)},
            {AffectTargetsAll, Text(Texts::GroundAndAirText)},
            {AffectTargetsWallsAndBuildings, Text(Texts::WallsAndBuildingsText)},
            {AffectTargetsWalls, Text(Texts::WallsText)},
            {SkinRare, IfAny(&Field::SetupRarity)},

            {RuzozProductionCost, Counter("Cost")},
            {EnergyCost, Counter("base_energy")},
            {HousingSpace, Counter("HousingSpace")},
            {ZergPlacesToDonate, Counter("SacrificeHousingSpaceLimit")},
            {MovementSpeed, Counter("MoveSpeed")},
            {DroneBayRange, Counter("BuffRange")},
            {IncreaseHP, Counter("HPBuff")},
            {RhinocerosMovementSpeed, &Field::SetupRhinocerosMoveSpeed},

            {Range, &Field::SetupRange},
            {TriggerRadius, &Field::SetupRange},
            {SquadUnitsInsideRange, &Field::SetupSquadUnitsInsideRange},
            {IonCannonRange, &Field::SetupIonCannonRange},
            {SplashRadius, &Field::SetupSplashRadius},
            {RandomRadius, &Field::SetupRandomRadius},
            {DamageRadiusBombs, OfCurrent(&Field::SetupDamageRadiusBombs)},
            {BlackHoleDamageRadiusBombs, &Field::SetupBlackHoleDamageRadiusBombs},
            {DamageRadiusHeroPerk, OfCurrent(&Field::SetupDamageRadiusHeroPerk)},
            {DamageRadiusHeroPoisonPerk, &Field::SetupDamageRadiusHeroPoisonPerk},
            {HeroEmpPerkFreezeStunPerkBombRadius, &Field::SetupHeroEmpPerkFreezeStunPerkBombRadius},
            {HeroEmpPerkMapSensingRadius, &Field::SetupHeroEmpPerkMapSensingRadius},
            {AuraRadius, Radius("AuraRadius")},
            {Transformation, Radius("RageDamageAmp")},
            {CooldownBeforeDeathDmg, Radius("CooldownBeforeDeathDmg")},
            {SplashRadiusDmgOnDeath, Radius("SplashRadiusDmgOnDeath", /*inCells=*/true)},
            {SplashRadiusDmgOnDeathCcCannon, IfAny(&Field::SetupRangeRadiusCcCannon)},
            {TectonicSplashPerkRadius, &Field::SetupTectonicSplashPerkRadius},

            {DamageType, OfCurrent(&Field::SetupDamageType)},
            {BlackHoleDamageType, &Field::SetupBlackHoleDamageType},
            {DamageTypePrismatic, &Field::SetupDamageTypePrismatic},
            {FavoriteTarget, OfCurrent(&Field::SetupFavoriteTarget)},
            {Targets, OfCurrent(&Field::SetupTargets)},
            {RuzozTargets, OfCurrent(&Field::SetupTargetsOfZergs)},
            {TargetsHeroPoisonPerk, &Field::SetupTargetsHeroPoisonPerk},
            {HeroEmpPerkTargets, &Field::SetupTargetsHeroEmpPerk},
            {TargetsIonCannon, &Field::SetupTargetsIonCannon},
            {TargetsTrapWithUnits, &Field::SetupTargetsTrapWithUnits},
            {TargetsWithModules, &Field::SetupModuleTargets},

            {Cooldown, &Field::SetupCooldown},
            {TrainingTime, &Field::SetupTrainingTime},
            {RagePerkDuration, &Field::SetupTimeRagePerk},
            {PerkDuration, OfCurrent(&Field::SetupPerkDuration)},
            {PoisonPerkDuration, &Field::SetupPoisonPerkDuration},
            {TotalAttacksTimePerks, &Field::SetupTotalAttacksTimePerks},

            {HeroPerkUnitType, IfAny(&Field::SetupRagePerkUnitType)},
            {PrometheusRocketsCount, IfAny(&Field::SetupPrometheusRocketsCount)},
            {PrometheusOneRocketDamage, IfAny(&Field::SetupPrometheusOneRocketDamage)},
            {DamageOnDeath, IfAny(&Field::SetupDamageOnDeath)},
            {DamageOnDeathCcCannon, IfAny(&Field::SetupDamageOnDeathCcCannon)},
            {Stunning, IfAny(&Field::SetupStunning)},
            {ZeusHeroesDamage, IfAny(&Field::SetupZeusHeroesDamage)},

            {ReplicantPerkMovementSpeed, OfReplicant(&Field::SetupReplicantMoveSpeed)},
            {ReplicantPerkTargets, OfReplicant(&Field::SetupTargets)},
            {ReplicantPerkFavoriteTargets, OfReplicant(&Field::SetupFavoriteTarget)},
            {ReplicantPerkDamageType, OfReplicant(&Field::SetupReplicantDamageType)}};
        return writers;
    }

    // The text is remembered before OrangeIf may wrap it. Stored with the colour marks around it,
    // it would differ from the same value written plainly the next time.
    void ControlRememberedFieldInfoDataCountersValues() {
        if (_setup.AllowToRememberCounterValues) _data.RememberCountersValues(_text);
        if (_data.RememberedCountersValues) OrangeIf(_data.RememberedCountersValues->CounterValue != _text);
    }

    // ---- What the values are read from

    template <class T> const T* Object() const { return dynamic_cast<const T*>(_setup.SelectedObject.get()); }
    int32_t Read(std::string_view key, const Dictionary* config = nullptr) const {
        return _helper.GetPropertyIntValue(key, config);
    }
    // The value as ValueCalcType Raw gives it. Set against Read, it shows whether something has
    // changed the value.
    int32_t ReadRaw(std::string_view key) const { return _helper.GetPropertyIntValue(Raw, key); }
    // For perks that cast a unit, the radius, targets and duration are read from that unit. If its
    // code leads to no config, the current object's own config is used.
    const Dictionary* CastUnit() const {
        const Dictionary* unit = Configs().GetConfigAllUnitsByCode(Read("unit_code_on_cast"));
        return unit ? unit : _current;
    }
    const Dictionary* BlackHole() const { return _helper.GetBlackHoleBombPerkConfig(_current); }
    const Dictionary* Replicant() { // Another unit has nothing to be compared with.
        // This happens before the writer runs, so the comparison after it does not set the
        // replicant's text against values remembered for the unit itself.
        _data.ClearRememberCountersValues();
        return InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(_setup.SelectedObject.get());
    }

    void Write(std::string text) { _text = std::move(text); }
    void OrangeIf(bool changed) {
        if (changed) _text = Format("#O{0}##", _text);
    }
    // A custom format code, if the field has one, names the localised text into which the number
    // is put.
    void WriteFormatted(int32_t value) {
        _text = _data.CustomFormatStringCode.empty() ? Digits(value)
                                                     : L10N::Format(_data.CustomFormatStringCode, {Digits(value)});
    }

    // ---- Counters, ranges and radii

    void SetupIntCounterValue(int32_t value, int32_t valueNext) { Write(WithNext(value, valueNext)); }

    // Taken directly from the config and not through the helper. The 0 means that no next value is
    // shown.
    void SetupReplicantMoveSpeed(const Dictionary* unit) { SetupIntCounterValue(Number(unit, "MoveSpeed"), 0); }

    void SetupIntCounterValueForField(std::string_view key) {
        // Heroes and plain info cards show no step to the next level, so 0 is passed for it.
        SetupIntCounterValue(Read(key), _setup.Info || _hero ? 0 : Read(key, _setup.NextLevelItemConfig.get()));
    }

    // It tells the slowest and the fastest of the unit and of all that come out of it when it dies.
    void SetupRhinocerosMoveSpeed() {
        constexpr std::string_view key = "MoveSpeed";
        std::vector<int32_t> speeds, nextSpeeds;
        const Dictionary* next = _setup.NextLevelItemConfig.get();
        // The walk follows SpawnOnDeathCode until a unit has no successor. The next level's config
        // moves along its own chain in step, so each unit is set beside its counterpart.
        for (const Dictionary* unit = _current; unit;
             unit = UnitAt(unit, "SpawnOnDeathCode"), next = UnitAt(next, "SpawnOnDeathCode")) {
            speeds.push_back(Read(key, unit));
            nextSpeeds.push_back(_setup.Info || !next ? 0 : Read(key, next));
        }
        // Taking the extremes of an empty list is undefined, so without a unit the text stays
        // empty.
        if (speeds.empty()) return;
        const auto now = std::ranges::minmax(speeds), then = std::ranges::minmax(nextSpeeds);
        // Slowest and fastest are compared apart. Speeds 10 and 16 with next speeds 12 and 16 give
        // "10#G+2##-16".
        Write(WithNext(now.min, then.min) + "-" + WithNext(now.max, then.max));
    }

    // AttackDistance is already in cells and is added as it is, while the value under the key is
    // divided by the cell size first. A distance of 2 and a range worth 5 cells give 7.
    std::string GetRangeForField(std::string_view key) const {
        const int32_t range = Read("AttackDistance") + Read(key) / cellSize,
                      nearest = Read("MinAttackRange") / cellSize;
        // With a dead zone around the object, both bounds are shown. Only a nearer lower bound is
        // marked: 3 instead of 4, with a range of 11, gives "#O3 - 11##". A change of the upper
        // bound is not marked here.
        if (nearest != 0) {
            const bool isNearer = nearest < ReadRaw("MinAttackRange") / cellSize;
            return Format(isNearer ? "#O{0} - {1}##" : "{0} - {1}", Digits(nearest), Digits(range));
        }
        // Worked out in the same way from raw values, so a difference between the two can only
        // come from what Read adds.
        const int32_t raw = ReadRaw("AttackDistance") + ReadRaw(key) / cellSize;
        return BeforeAndAfter(raw, range, /*isWorse=*/raw > range);
    }

    void SetupRange() { Write(GetRangeForField("AttackRange")); }

    void SetupSquadUnitsInsideRange() {
        // Without a squad range of its own, the object shows its normal attack range.
        const bool hasOwn = _current && _current->Contains("AttackRangeSquadUnits");
        Write(GetRangeForField(hasOwn ? "AttackRangeSquadUnits" : "AttackRange"));
    }

    void SetupIonCannonRange() {
        const auto* cannon = Object<IonCannon>();
        // The ground range applies only when a cannon is selected and cannot attack everything.
        // Without such an object the field falls back to the normal range.
        Write(GetRangeForField(cannon && !cannon->CanAttackAll() ? "AttackRangeGround" : "AttackRange"));
    }

    void WriteCells(std::string_view key, const Dictionary* config) { Write(Digits(Read(key, config) / cellSize)); }

    void WriteCellsWithBuff(std::string_view key) {
        WriteCells(key, _current);
        // Both sides are divided before they are compared, so a change that does not alter the
        // number of whole cells shown is not marked.
        OrangeIf(ReadRaw(key) / cellSize != Read(key) / cellSize);
    }

    void SetupSplashRadius() { WriteCellsWithBuff("SplashRadius"); }
    void SetupRandomRadius() { WriteCellsWithBuff("RandomRadius"); }
    void SetupDamageRadiusBombs(const Dictionary* bomb) { WriteCells("SplashRadius", bomb); }
    void SetupBlackHoleDamageRadiusBombs() { SetupDamageRadiusBombs(BlackHole()); }
    void SetupDamageRadiusHeroPerk(const Dictionary* perk) { WriteCells("SplashRadius", perk); }
    void SetupDamageRadiusHeroPoisonPerk() { SetupDamageRadiusHeroPerk(CastUnit()); }
    void SetupHeroEmpPerkFreezeStunPerkBombRadius() { WriteCells("SplashRadius", CastUnit()); }
    void SetupHeroEmpPerkMapSensingRadius() { WriteCells("SplashRadiusMapSensing", CastUnit()); }

    // By default the value is written as it is; only the fields registered with inCells turn it
    // into cells.
    void SetupRangeRadius(std::string_view key, bool divideByCellSizeUnit = false) {
        WriteFormatted(divideByCellSizeUnit ? Read(key) / cellSize : Read(key));
    }

    // The value comes from the bullet of the Next config in the cannon's override. Without an
    // override it is 0, which both callers take as nothing to show.
    int32_t ReadFromCcCannonBullet(std::string_view key) const {
        const auto cannon = _helper.GetCcCannonOverrideConfigs(_setup.Info, _setup.SelectedObject.get());
        return cannon ? Number(UnitAt(cannon->Next, "BulletItemCode"), key) : 0;
    }

    bool SetupRangeRadiusCcCannon() {
        const int32_t radius = ReadFromCcCannonBullet("SplashRadiusDmgOnDeath");
        // The undivided radius decides whether the field is shown, so one smaller than a cell
        // still appears, as 0.
        if (radius != 0) WriteFormatted(radius / cellSize);
        return radius != 0;
    }

    void SetupTectonicSplashPerkRadius() {
        if (!_hero) return;
        const int32_t code = _hero->GetBuffedProperty("unit_code_after_cast_perk");
        // The sign of the radius is dropped, so only its size is shown.
        Write(Digits(std::abs(Number(Configs().GetConfigAllUnitsByCode(code), "SplashRadius")) / cellSize));
    }

    // ---- Kinds of damage and targets

    bool SetupMultipleDamageTypeByBulletCode(int32_t bulletItemCode) {
        const int32_t attacks = Number(Configs().GetConfigAllUnitsByCode(bulletItemCode), "AttacksBeforeDie");
        // Up to one attack nothing is written and false is returned, so that the caller can write
        // single or splash. With 4 attacks the text is the word for multiple with the count in
        // brackets.
        if (attacks > 1)
            Write(Format("{0} ({1})", Texts::MultipleText, FormatOrAsIs(DialogStrings::XCountFormat, attacks)));
        return attacks > 1;
    }

    void WriteSingleOrSplash(int32_t splashRadius) {
        // A radius that does not fill one cell counts as a single target.
        Write(splashRadius / cellSize == 0 ? Texts::SingleText : Texts::SplashText);
    }

    void SetupDamageType(const Dictionary* config) {
        // For a hero the bullet is read through the helper, for others directly from the config.
        // The bullet is tried first, because several attacks take precedence over the splash
        // radius.
        const int32_t bullet = _hero ? Read("BulletItemCode", config) : Number(config, "BulletItemCode");
        if (!SetupMultipleDamageTypeByBulletCode(bullet)) WriteSingleOrSplash(Read("SplashRadius", config));
    }

    void SetupBlackHoleDamageType() { SetupDamageType(BlackHole()); }

    void SetupReplicantDamageType(const Dictionary* unit) {
        // The text with the attack count is left out of the comparison with remembered values;
        // single and splash take part in it.
        _isCompared = !SetupMultipleDamageTypeByBulletCode(Number(unit, "BulletItemCode"));
        if (_isCompared) WriteSingleOrSplash(Number(unit, "SplashRadius"));
    }

    void SetupDamageTypePrismatic() {
        const auto* ray = Object<PrismaticRay>();
        Write(ray && ray->IsMultitargetingEnabled() ? Texts::MultipleText : Texts::SingleText);
    }

    void SetupTargets(const Dictionary* config) {
        Write(TargetsText(Flag(config, "AirTargets"), Flag(config, "GroundTargets")));
    }
    void SetupTargetsOfZergs(const Dictionary* config) {
        Write(TargetsText(Flag(config, "AirTargets"), Flag(config, "GroundTargets"), /*zergs=*/true));
    }

    void SetupTargetsHeroPoisonPerk() { SetupTargets(CastUnit()); }
    void SetupTargetsHeroEmpPerk() { SetupTargets(CastUnit()); }

    void SetupTargetsIonCannon() {
        const auto* cannon = Object<IonCannon>();
        // Without the live object only the config can tell the targets. With it, the cannon's
        // present abilities count and not the flags in the config.
        if (!cannon) return SetupTargets(_current);
        Write(TargetsText(cannon->CanAttackAirTargets(), cannon->CanAttackGroundTargets()));
    }

    void SetupTargetsTrapWithUnits() {
        const auto* trap = Object<TrapWithUnitsBattleMapObject>();
        if (!trap) return SetupTargets(_current);
        // A trap is shown with one kind of target: air if it can attack air, otherwise ground.
        Write(trap->CanAttackAirTargets() ? Texts::AirText : Texts::GroundText);
    }

    // The flags are asked for with modules and override cards included, and the config's own flags
    // serve as the defaults. For a ground unit that a module lets attack air, the text becomes
    // ground and air, in orange.
    void SetupModuleTargets() {
        const auto request =
            _helper.CreateRequest(_current, /*raw=*/false, /*includeModules=*/true, /*includeOverrideCardCodes=*/true);
        const bool rawAir = Flag(_current, "AirTargets"), rawGround = Flag(_current, "GroundTargets");
        const bool air = _helper.ValueSource().GetBoolValue("AirTargets", *request, rawAir);
        const bool ground = _helper.ValueSource().GetBoolValue("GroundTargets", *request, rawGround);
        // Unless both are possible, the config's own air flag chooses the word, not the changed
        // one.
        Write(air && ground ? Texts::GroundAndAirText : rawAir ? Texts::AirText : Texts::GroundText);
        OrangeIf(air != rawAir || ground != rawGround);
    }

    void SetupFavoriteTarget(const Dictionary* config) {
        const std::vector<std::string> names = DictionaryUtils::GetListOrEmpty(config, "PreferedTargetBuilding");
        // Only the first name in the list is shown. An empty list or a name that is no
        // MapObjectType gives the text for any target.
        const auto type = names.empty() ? std::nullopt : EnumNamed<MapObjectType>(names.front());
        if (!type) return Write(Texts::AnyText);
        const int32_t factor = Number(config, "PreferedTargetDamageMod");
        Write(FormatOrAsIs(Texts::TwoParamsFormat, L10N::GetLocalizedEnumTypeValueMapObjectType(*type),
                           factor >= 2 ? FormatOrAsIs(Texts::XParamFormat, factor) : ""));
    }

    bool SetupZeusHeroesDamage() {
        const int32_t factor = Number(UnitAt(_current, "BulletItemCode"), "PreferedTargetDamageMod");
        // The factor belongs to the bullet and not to the unit. At 0 nothing is written and the
        // field is hidden.
        if (factor != 0) Write(FormatOrAsIs(Texts::ZeusHeroesDamageCounter, factor));
        return factor != 0;
    }

    // ---- Times

    void SetupCooldown() {
        const float raw = _helper.CalculateAttackCoolDown(Raw),
                    buffed = _helper.CalculateAttackCoolDown(BuffedWithCards);
        // Here the larger value is the worse one: a cooldown that grows gets the debuff arrow, one
        // that shrinks the buff arrow.
        Write(BeforeAndAfter(raw, buffed, /*isWorse=*/raw < buffed));
    }

    void SetupTrainingTime() {
        // An object without a build time hides the field instead of showing zero seconds.
        _data.Visible = Read("BuildTime") > 0;
        Write(SecondsText(Read("BuildTime")));
    }

    // The value is in thousandths and the division drops the rest: 2500 becomes 2 seconds.
    void SetupTimeRagePerk() { Write(SecondsText(Read("AttackSpeed") / 1000)); }
    void SetupPerkDuration(const Dictionary* perk) { Write(SecondsText(_helper.GetPerkDurationValue(perk) / 1000)); }
    void SetupPoisonPerkDuration() { SetupPerkDuration(CastUnit()); }

    void SetupTotalAttacksTimePerks() {
        // The total leaves override cards out but is not raw; like the other durations, it is cut
        // to whole seconds.
        Write(SecondsText(_helper.GetPerkTotalDuration(_current, /*raw=*/false, /*includeOverrideCardCodes=*/false) /
                          1000));
    }

    // ---- Heroes. These tell whether the field has anything to show.

    bool SetupRarity() {
        Write(_setup.RarityValue);
        return !_setup.RarityValue.empty();
    }

    bool SetupRagePerkUnitType() {
        const int32_t classId = Read("summoned_units_class_id");
        // The text is written even for class id 0, but the field is then hidden.
        Write(L10N::GetLocalizedOrInputValue(Format("unit_{0}", classId)));
        return classId > 0;
    }

    // What the perk does not say is the hero's own, or that of his skin.
    int32_t ReadOfPerkOrHero(std::string_view key) const {
        // The hero's buffed value is handed over as the default. Without a hero the result is 0,
        // and that hides the rocket fields.
        return _hero ? _helper.GetPropertyIntValue(key, nullptr, _hero->GetBuffedProperty(key)) : 0;
    }
    int32_t RocketsCount() const { return ReadOfPerkOrHero("units_count_on_cast_perk"); }

    bool SetupPrometheusRocketsCount() {
        Write(std::to_string(RocketsCount()));
        return RocketsCount() > 0;
    }

    bool SetupPrometheusOneRocketDamage() {
        // The rocket's config is looked up only if there are rockets at all. A count of 0 or an
        // unknown code hides the field.
        const Dictionary* rocket = RocketsCount() != 0
                                       ? Configs().GetConfigAllUnitsByCode(ReadOfPerkOrHero("unit_code_on_cast_perk"))
                                       : nullptr;
        if (rocket) Write(Digits(Read("Damage", rocket)));
        return rocket;
    }

    // The fields for damage on death and stunning belong to certain skins, so both ask this before
    // they write anything.
    bool SuitsSkin() const { return _hero && _data.IsAvailableForClass(_hero->SkinClass); }

    bool SetupDamageOnDeath() {
        if (!SuitsSkin()) return false;
        // For a fitting skin, no damage is also an answer: the field stays visible and says no.
        Write(Read("DmgOnDeath") < 1 ? DialogStrings::No : Digits(Read("DmgOnDeath")));
        return true;
    }

    bool SetupDamageOnDeathCcCannon() {
        const int32_t damage = ReadFromCcCannonBullet("fixed_splash_damage");
        if (damage != 0) WriteFormatted(damage);
        return damage != 0;
    }

    bool SetupStunning() {
        if (!SuitsSkin()) return false;
        Write(Read("stun_time") < 1 ? DialogStrings::No : DialogStrings::Yes);
        return true;
    }

    InfoUpgradeSetupHelper& _helper;
    FieldInfoData& _data;
    std::string& _text;
    const SetupParameters& _setup;
    // Declared after _setup because its initialiser reads from it; members are initialised in the
    // order of their declaration.
    const Dictionary* _current;
    const Hero* _hero;
    // Only the replicant's damage type may switch this off.
    bool _isCompared = true;
};

void InfoUpgradeSetupHelper::SetValuesToFieldInfoDataItems(const Info::Fields& items) {
    // A new CardField for each item makes sure that no state, such as a comparison switched off,
    // passes from one field to the next.
    for (const Ref<FieldInfoData>& item : items) CardField(*this, *item).SetupFieldInfoDataText();
}

} // namespace orvanta
