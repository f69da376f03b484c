/*
 * Fills the bars of an info or upgrade card with their current, next and maximum numbers, the text
 * beside them and the bonus or gain in that text. For each item a short-lived CardLine is made,
 * which picks a method by the item's UniqType and leaves its results in the item. A plain line
 * sets its counters from the configs, derives the values for the text from them, with buffs and
 * per second where needed, and then writes these together with any change since the remembered
 * values. The counters have to be set before the values are derived. Whether a bar can grow is
 * asked last, because the methods may replace the levels and the numbers that this depends on.
 */
#include "features/infolines/CardLine.h"

#include "battle/heroes/Hero.h"
#include "config/texts/FormUtilityConstants.h"
#include "engine/base/text/Format.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/L10N.h"
#include "scripting/lua/MapObjectValueRequest.h"
#include "scripting/lua/MapObjectValueSourceBase.h"
#include "ui/zerg/InfoItemData.h"

namespace orvanta {

using namespace cards;
using CardLine = InfoUpgradeSetupHelper::CardLine;
using Line = LineScaleInfoData;

void InfoUpgradeSetupHelper::SetValuesToLineScaleInfoDataItems(const Info::Lines& items,
                                                               bool setupZergBuffParamsInstantly,
                                                               ZergBuffData* contextParam) {
    for (const Ref<Line>& item : items) {
        // Such a line needs a cannon now or one in the coming upgrade. A skipped item keeps
        // whatever it held before.
        if (item->CcCannonOnly && !_setup.CcCannon && !_setup.NextCcWithCannonInUpgrade) continue;
        // Four lines or more are packed closer; three still get the full space.
        item->SavingSpace = items.size() > 3;
        item->InfoMode = _setup.Info;
        // Each item gets a line of its own, because some methods replace the levels of their line,
        // and that must not reach the next item.
        CardLine line(*this, *item, GetLevels(), setupZergBuffParamsInstantly, contextParam);
        line.SetupScalesTexts();
        // This must follow the texts, which reset Grows and may change the levels and counters
        // that CanGrow looks at.
        if (!line.CanGrow()) item->MaxCounterValue = 0; // It fills no bar.
    }
}

void InfoUpgradeSetupHelper::SetValuesForRuzozUniqueAbilitiesDataList(const Info::Abilities& items) {
    for (const Ref<ZergUniqueAbility>& ability : items) {
        // If an ability has both forms, only the line is filled. The list holds a single item, so
        // it never saves space.
        if (ability->ValueFormLineScaleInfo)
            SetValuesToLineScaleInfoDataItems({ability->ValueFormLineScaleInfo}, /*setupZergBuffParamsInstantly=*/true,
                                              nullptr);
        else if (ability->ValueFormFieldInfo)
            SetValuesToFieldInfoDataItems({ability->ValueFormFieldInfo});
    }
}

// The levels are taken by value, since a method may put others in their place. The helper and the
// data have to outlive the line.
InfoUpgradeSetupHelper::CardLine::CardLine(InfoUpgradeSetupHelper& helper, Line& data, Levels levels, bool instantly,
                                           ZergBuffData* contextParam)
    : _helper(helper)
    , _data(data)
    , _setup(helper.Setup())
    , _key(data.ConfigPropertyName)
    , _levels(levels)
    , _hero(helper.GetHeroObject())
    , _info(_setup.Info)
    , _instantly(instantly)
    , _contextParam(contextParam) {}

// The code of the first level follows the class_id directly: 3000 leads to 3001. Items are
// searched first, and all units only if no item has that code.
const Dictionary* InfoUpgradeSetupHelper::CardLine::FirstLevel(const Dictionary* last) {
    const int32_t code = Number(last, "class_id") + 1;
    const Dictionary* first = Configs().GetConfigItemByCode(code);
    return first ? first : Configs().GetConfigAllUnitsByCode(code);
}

bool InfoUpgradeSetupHelper::CardLine::CanGrow() const {
    // The bar of a zerg leaves room for what the forge may add.
    if (_setup.ZergInfoItem && _data.MaxCounterValue > _data.CounterValue) return true;
    // An answer given while the texts were set up goes before the comparison of configs below.
    if (_data.Grows) return *_data.Grows;
    // A bar is held to be fixed only when this can be shown: 500 at the first level and 500 at the
    // maximum empties it, 500 and 900 keeps it. With a maximum of 0 or no first level there is
    // nothing to compare, so the bar stays.
    const int32_t most = Number(_levels.Max, _key);
    const Dictionary* first = FirstLevel(_levels.Max);
    return most == 0 || !first || Number(first, _key) != most;
}

void InfoUpgradeSetupHelper::CardLine::SetupScalesTexts() {
    using Uniq = Line::LineScaleUniq;
    // The item outlives this line, so an answer from an earlier setup would otherwise still count
    // in CanGrow.
    _data.Grows.reset();
    if (_key == "Cost") ShowWhatItIsPaidWith();
    // There is no default case: a type without a case of its own would keep its old counters and
    // text, so a new type has to be added here.
    switch (_data.UniqType) {
    case Uniq::None:
    case Uniq::ZergDamagePerSeconds:
    case Uniq::ZergDamagePerShort:
        return SetupTextByPropertyName();
    case Uniq::BlackHoleDamagePerShort:
        return SetupBlackHoleDamagePerShot();
    case Uniq::SquadCannonDamagePerSeconds:
        // Only the name of the attack speed differs from the plain line; it sets the time by which
        // damage is divided.
        return SetupTextByPropertyName("CannonAttackSpeed");
    case Uniq::RhinocerosDamagePerSeconds:
    case Uniq::RhinocerosHitpoints:
        // The flag makes the counters a sum over the unit and what it leaves behind, in place of
        // the single property.
        return SetupTextByPropertyName("AttackSpeed", /*withSpawned=*/true);
    case Uniq::Universal:
        return SetupUniversal();
    case Uniq::DamageAllBuffs:
        return SetupDmgAllBuffs();
    case Uniq::DamagePerSecondAllBuffs:
        return SetupDamagePerSecondsAllBuffs();
    case Uniq::ZergWallDamage:
        return SetupWallDamage();
    case Uniq::ZergAttackSpeed:
        return SetupZergAtackSpeed();

    case Uniq::SquadUnitsCapacity:
        return SetupSquadUnitsCapacity();
    case Uniq::SquadUnitsInside:
        return SetupSquadUnitsInside();
    case Uniq::EnergyCapacityInfo:
        return SetupEnergyCapacityInfo();
    case Uniq::UnitsReady:
        return SetupUnitsReady();
    case Uniq::LarvaProductionPerHour:
        return SetupLarvaProductionPerHor();
    case Uniq::BoostedResourcePerHour:
        return SetupBoostedResourcePerHourX2();
    case Uniq::LoadingCost:
        return SetupLoadingCost();
    case Uniq::DividedByCellSize:
        return SetupPropertyDividedByRadius();

    case Uniq::CarpetBombPerkDamageRadius:
        return SetupCarpetBombPerkDamageRadius();
    case Uniq::TotalPerkDamage:
        return SetupTotalPerkDamage();
    case Uniq::MapSensingDamage:
        return SetupMapSensingDamage();
    case Uniq::PoisonPerkDamage:
        return SetupTotalPoisonPerkDamage();
    case Uniq::NuclearTotalDamage:
        return SetupNuclearStrikePerkTotalDamage();
    case Uniq::PerkDuration:
        return SetupPerkDuration();
    case Uniq::BuildingFreezeDuration:
        return SetupBuildingFreezeDuration();
    case Uniq::TotalAttacksTimePerks:
        return SetupTotalAttacksTimePerks();
    case Uniq::PerkCooldown:
        return SetupPerkCooldown();
    case Uniq::AnomalyPerkTotalSpawn:
        return SetupAnomalyPerk();
    case Uniq::UnitPerkValueInPercent:
        return SetupUnitPerkValueInPercent();
    case Uniq::ApplyDamageReduce:
        return SetupApplyDamageReduce();
    case Uniq::SpiderModuleSpeedDecrease:
        return SetupSpiderModuleSpeedDecreaseLineScaleValueInPercents();
    case Uniq::FieldValueInPercents:
        return SetupFieldValueInPercents(1);
    case Uniq::FieldValueInPercentsMultipliedBy100:
        return SetupFieldValueInPercents(100);
    case Uniq::BlackHoleFieldValueInPercents:
        return SetupBlackHoleFieldValueInPercents();
    case Uniq::FieldValueInPercentsNew:
        return SetupFieldValueInPercentsNew();

    case Uniq::HeroRegenTime:
        return SetupHeroRegenTime();
    case Uniq::HeroPerkDPSIncrease:
        return SetupHeroPerkDPSIncrease();
    case Uniq::HeroPerkMoveSpeedIncrease:
        return SetupHeroPerkMoveSpeedIncrease();
    case Uniq::HeroPerkHeal:
    case Uniq::HeroPerkDeployedUnitsCount:
    case Uniq::HeroControlUseCount:
        return GetHeroInfoItemByOverriddenProperty();
    case Uniq::HeroPerkEmpFreezeDuration:
    case Uniq::HeroPerkEmpStunDuration:
        return SetupHeroEmpPerkDuration();
    case Uniq::DefencePerkDuration:
        return SetupDefencePerkDuration();
    case Uniq::TectonicPerkDamage:
        return SetupLineScaleHeroSkinSummonedItemProperty("unit_code_after_cast_perk", "{0}%");
    case Uniq::ReplicantPerkDamagePerSecond:
    case Uniq::ReplicantPerkHitpointsBlue:
        return SetupReplicantPerkProperty(/*isReplicaUnit=*/true);
    case Uniq::ReplicantPerkUnitsMaxCount:
        return SetupReplicantPerkProperty(/*isReplicaUnit=*/false);

    case Uniq::DamagePerSecondsBullet:
        return SetupDamagePerSecondsBullet();
    case Uniq::PrismaticDamage:
        return SetupPrismaticDamage();
    case Uniq::ScorcherBonusDamage:
        return SetupScorcherBonusDamage();
    case Uniq::GeneratorDamage:
        return SetupGeneratorDamage();
    case Uniq::BoilerDamagePerSeconds:
        return SetupBoilerDamagePerSecondsOrShort();
    case Uniq::DamageOnDeathPlusModules:
        return SetupDamageOnDeathPlusModules();
    case Uniq::DamageCcCannon:
        return DamageCcCannon();
    case Uniq::TargetsCount:
        return SetupTargetsCount();
    case Uniq::TargetsCountCcCannon:
        return SetupTargetsCountCcCannon();
    }
}

// ---- Values

std::optional<CardLine> InfoUpgradeSetupHelper::CardLine::Popup() const {
    // The popup is handled as a line of its own, with its own data and key but the levels this
    // line holds at the moment. It may have a popup in turn, so such a chain must come to an end.
    if (!_data.PopupInfoData) return {};
    return CardLine(_helper, *_data.PopupInfoData, _levels, _instantly, _contextParam);
}

// The card of a black hole's trap tells the values of the hole.
CardLine InfoUpgradeSetupHelper::CardLine::OfBlackHole() const {
    // Only the levels are exchanged, each trap for its hole. The data stay the same, so what is
    // called on the result writes into the item of this line.
    const auto hole = [this](const Dictionary* trap) { return _helper.GetBlackHoleBombPerkConfig(trap); };
    return {
        _helper, _data, {hole(_levels.Current), hole(_levels.Next), hole(_levels.Max)}, /*instantly=*/true, nullptr};
}

int32_t InfoUpgradeSetupHelper::CardLine::Read(std::string_view key, const Dictionary* config,
                                               int32_t otherwise) const {
    // A null config stands for the current level, not for a missing value. A caller that reads a
    // next level which does not exist gets the current number, hence no gain.
    return _helper.GetPropertyIntValue(key, config ? config : _levels.Current, otherwise);
}

int32_t InfoUpgradeSetupHelper::CardLine::Own(Kind kind, const Dictionary* config, bool withCards) const {
    // Unlike Read, this hands a null config on as it is and does not turn to the current level.
    return _helper.GetPropertyIntValue(kind, _key, config, 0, withCards);
}

// The value comes from the caller and the key only says which buffs apply. So the prismatic line
// can raise its overheat_2_dmg by the buffs for Damage. The result has no sign.
int32_t InfoUpgradeSetupHelper::CardLine::ApplyBuff(int32_t value, std::string_view key,
                                                    const Dictionary* config) const {
    const auto request =
        _helper.CreateRequest(config, /*raw=*/false, /*includeModules=*/true, /*includeOverrideCardCodes=*/false);
    return std::abs(_helper.ValueSource().ApplyBuff(value, key, *request));
}

bool InfoUpgradeSetupHelper::CardLine::SetDroneBayBuff() const {
    // The bonus belongs to the line of hitpoints alone, and an amount of 0 or less counts as none.
    return _key == "Hitpoints" && _setup.UnderDroneBayBuff && _setup.HpDronBay > 0;
}

float InfoUpgradeSetupHelper::CardLine::BurstSeconds(std::string_view attackSpeedPropertyName) const {
    // A cycle is the attack speed, the delay and the whole burst: 1000 + 500 + 3 * 200 = 2100 goes
    // to SecondsOf. Speed and delay are read with buffs, the burst straight from the config, and
    // all of them from the current level.
    return SecondsOf(std::abs(Read(attackSpeedPropertyName)) + std::abs(Read("AttackDelay")) +
                     Number(_levels.Current, "BurstCount", 1) * Number(_levels.Current, "BurstSpeed"));
}

void InfoUpgradeSetupHelper::CardLine::SetCounters(float value, float next, float max) {
    _data.CounterValue = value;
    _data.CounterNextValue = next;
    _data.MaxCounterValue = max;
}

void InfoUpgradeSetupHelper::CardLine::SetCountersByPropertyName(std::string_view key) {
    // Some values may be stored as negative numbers, and a bar needs their size only.
    SetCounters([key](const Dictionary* config) { return std::abs(Number(config, key)); });
}

// It adds up the unit and all that come out of it when it dies.
void InfoUpgradeSetupHelper::CardLine::SetRhinoverosCountersValues() {
    // The sum goes down the chain of units. One of 1000 that leaves 2 of 300, each leaving 3 of
    // 50, gives 1000 + 2 * 300 + 6 * 50 = 1900.
    const auto total = [this](const Dictionary* unit, const auto& valueOf) {
        int32_t sum = 0, count = 1;
        // The current level sets how many steps are taken, so the chains of the next and the
        // maximum level are not followed further than its own. The chain of codes must end, or the
        // loop would not.
        for (const Dictionary* step = _levels.Current; step && unit; step = UnitAt(step, "SpawnOnDeathCode")) {
            sum += std::abs(valueOf(unit)) * count;
            // The count comes from the unit that dies, so it has to be read before unit moves on
            // to the one that appears.
            count *= std::abs(Number(unit, "SpawnOnDeathCount"));
            unit = UnitAt(unit, "SpawnOnDeathCode");
        }
        return float(sum);
    };
    SetCounters([&](const Dictionary* level) {
        return total(level, [this](const Dictionary* unit) { return Number(unit, _key); });
    });
    // The buffed sum is kept apart, because GetCounterAndBuffedValues would otherwise take the
    // buffed value of the first unit alone.
    _data.BuffedTempValue = total(_levels.Current, [this](const Dictionary* unit) { return Read(_key, unit); });
}

int32_t InfoUpgradeSetupHelper::CardLine::GetHeroBulletDamage() const {
    const Dictionary* bullet = Configs().GetConfigAllUnitsByCode(Read("BulletItemCode", nullptr, -1));
    if (DictionaryUtils::GetStringOrEmpty(bullet, "battle_class_name") != "HeroSpecialBullet") return 0;
    // The percentage is stored in hundredths: 2500 with a Damage of 800 gives 0.25 * 800 = 200.
    return Maths::FloorToInt(float(Read("BulletDamagePercent")) / 10000 * float(Read("Damage")));
}

// The bar must have its numbers already.
InfoUpgradeSetupHelper::CardLine::ValuesForOld
InfoUpgradeSetupHelper::CardLine::GetCounterAndBuffedValues(std::string_view attackSpeedPropertyName) {
    // A sum left by SetRhinoverosCountersValues goes before the ordinary buffed value.
    ValuesForOld values{_data.CounterValue, _data.CounterNextValue, _data.BuffedTempValue.value_or(GetBuffedValue())};
    // The extra bullet is added per strike, so it must come before the division by time below.
    if (_key == "Damage") values.buffedValue += float(GetHeroBulletDamage());
    const bool isPerSecond = _key == "Damage" && !_data.DamagePerShot;
    // Burst and time are taken once from the current level and serve all three values. Damage 70
    // with a burst of 3 and a time of 2 gives 70 * 3 / 2 = 105.
    const auto perSecond = [burst = float(Number(_levels.Current, "BurstCount", 1)),
                            time = isPerSecond ? BurstSeconds(attackSpeedPropertyName) : 1](float damage) {
        return std::floor(damage * burst / time);
    };
    if (isPerSecond) {
        // The aura goes into the buffed value only, so it shows up as a bonus and not as part of
        // the base.
        values.buffedValue += float(Aura());
        for (float* value : {&values.counterValue, &values.nextCounterValue, &values.buffedValue})
            *value = perSecond(*value);
    }
    _helper.SetupZergBuffProperty(_data, _instantly, _contextParam);
    if (isPerSecond && _data.CounterBuffValue) { // The forge counts damage by strike.
        // Only the copies in values were divided above, so both numbers of the forge still have to
        // be. With a burst of 1 and a time of 2, 100 and 130 become 50 and 65, which leaves a
        // bonus of 15.
        const float now = perSecond(_data.CounterValue), buffed = perSecond(_data.CounterBuffValue->FinalBuffValue);
        _data.CounterTextValue = Digits(now);
        _data.CounterBuffValue->Value = Maths::ToInt(buffed - now);
    }
    return values;
}

void InfoUpgradeSetupHelper::CardLine::ControlSubLineData() {
    if (!_data.LineScaleSubInfoSetup) return;
    const auto of = [&setup = *_data.LineScaleSubInfoSetup](const Dictionary* config) {
        // A factor of 0 or 1 multiplies nothing, so the flag is set from 2 upwards.
        const int32_t factor = std::abs(Number(config, setup.SubInfoPropertyName));
        return Line::SubInfoData{factor > 1, float(factor), setup.SubInfoIconId};
    };
    _data.SubLineInfoData = of(_levels.Current);
    _data.SubLineInfoDataNext = of(_levels.Next);
}

// ---- Texts

std::string InfoUpgradeSetupHelper::CardLine::SetCounterTextValueOneParameter(float value, Measure measure) {
    // Plain numbers go through Digits, while the others are printed as they are with their unit
    // behind them.
    if (measure == Measure::Plain) return Digits(value);
    return Format("{0}{1}", value, measure == Measure::Percent ? "%" : GlobalConstants::FormUtilityConstants::s.Text());
}

std::string InfoUpgradeSetupHelper::CardLine::WithGain(const std::string& value, const std::string& gain,
                                                       bool isShown) {
    // The caller decides whether a gain is shown, so a gain of 0 does not have to be printed.
    return isShown ? Format(Line::infoUpgradeOneBuffTextFormat, value, gain) : value;
}

void InfoUpgradeSetupHelper::CardLine::SetCounterTextValueTwoParameters(float first, float second, Measure measure) {
    // A loss is worse, unless the line turns the colours round because less is better. So -5 is
    // red on a usual line and green on a turned one, where +5 is red.
    const bool isWorse = (second < 0) != _data.OppositeValueColorType;
    // A plus is written only for a positive number; a negative one brings its own minus.
    const std::string_view format = second == 0  ? Line::infoUpgradeTextFormat
                                    : second > 0 ? isWorse ? "{0}#R+{1}##" : Line::infoUpgradeOneBuffTextFormat
                                    : isWorse    ? Line::infoUpgradeOneBuffNoPlusRedTextFormat
                                                 : "{0}#G{1}##";
    _data.CounterTextValue = Format(format, SetCounterTextValueOneParameter(first, measure),
                                    SetCounterTextValueOneParameter(second, measure));
}

void InfoUpgradeSetupHelper::CardLine::SetCounterTextValueTreeParameters(float first, float second, float third,
                                                                         Measure measure) {
    _data.CounterTextValue =
        Format(Line::infoUpgradeTwoBuffTextFormat, SetCounterTextValueOneParameter(first, measure),
               SetCounterTextValueOneParameter(second, measure), SetCounterTextValueOneParameter(third, measure));
}

int32_t InfoUpgradeSetupHelper::CardLine::SetupBuffedCounterTextValue(float counterValue, float buffedValue,
                                                                      Measure measure) {
    // A buffed value below the counter is cut to 0, so this never shows a loss.
    const float buff = std::max(buffedValue - counterValue, 0.f),
                droneBay = SetDroneBayBuff() ? float(_setup.HpDronBay) : 0;
    // With 1000, a buffed 1150 and 200 from the drone bay, both bonuses are written apart, as 150
    // and 200. If only one is above 0, the sum below is simply that one. The count is returned to
    // the caller.
    const int32_t count = (buff > 0) + (droneBay > 0);
    if (count == 2)
        SetCounterTextValueTreeParameters(counterValue, buff, droneBay, measure);
    else
        SetCounterTextValueTwoParameters(counterValue, buff + droneBay, measure);
    return count;
}

void InfoUpgradeSetupHelper::CardLine::SetCounterTextValueGreenIncrease() {
    const float gain = _data.CounterNextValue - _data.CounterValue;
    // An info card tells the present state, so it leaves out what the next level would add.
    _data.CounterTextValue = WithGain(Digits(_data.CounterValue), Digits(gain), !_info && gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::WriteBuffOrIncrease(const ValuesForOld& values, Measure measure) {
    // An info card compares with the buffed value, where a loss is cut to 0. An upgrade card
    // compares with the next level, and there a loss is shown, in the colour that suits the line.
    if (_info)
        SetupBuffedCounterTextValue(values.counterValue, values.buffedValue, measure);
    else
        SetCounterTextValueTwoParameters(values.counterValue, values.nextCounterValue - values.counterValue, measure);
}

// ---- Remembered values. A line that has changed shows the old values, and the change in orange.

float InfoUpgradeSetupHelper::CardLine::CalculateRememberCounterValuesDiffs(float buffedValue) const {
    // Only the buffed value decides whether a line has changed. With nothing remembered the change
    // is 0.
    return _data.RememberedCountersValues ? buffedValue - _data.RememberedCountersValues->BuffedValue : 0;
}

// It gives the change, and then puts the old values in place of the new ones.
float InfoUpgradeSetupHelper::CardLine::Remember(ValuesForOld& values) {
    if (_setup.AllowToRememberCounterValues)
        _data.RememberCountersValues(values.counterValue, values.nextCounterValue, values.buffedValue);
    const float change = CalculateRememberCounterValuesDiffs(values.buffedValue);
    const auto& old = _data.RememberedCountersValues;
    // A change other than 0 is possible only with remembered values, so old is set here. Without a
    // change the caller keeps its own values.
    if (change != 0) values = {old->CounterValue, old->CounterNextValue, old->BuffedValue};
    return change;
}

void InfoUpgradeSetupHelper::CardLine::WriteWithRemembered(ValuesForOld values, Measure measure) {
    // This comes before the return below, so the values are remembered even when the text is left
    // to the forge.
    const float change = Remember(values);
    const InfoItemData* zerg = _setup.ZergInfoItem;
    if (zerg && (measure == Measure::Seconds || zerg->PlacedInCell())) return; // The forge has written the text.
    // The bar moves on to the new state while the text keeps the old values. From a remembered 120
    // to 150 the counters rise by 30 and the text gets an orange +30.
    _data.CounterValue += change;
    _data.CounterNextValue += change;
    WriteBuffOrIncrease(values, measure);
    // The format is applied before the orange part is added, so that part stays behind the whole
    // text.
    if (!_data.CounterTextValuePrefNotUniqType.empty())
        _data.CounterTextValue = Format(_data.CounterTextValuePrefNotUniqType, _data.CounterTextValue);
    ControlTextValuesByRememberedCountersValuesDiffs({change, change});
}

InfoUpgradeSetupHelper::CardLine::Change
InfoUpgradeSetupHelper::CardLine::ControlParametersFormPlusMinusDisplay(int32_t& counterValue,
                                                                        int32_t& nextCounterValue) {
    // The buffed value is given as 0, because here the two counters are compared and not the
    // buffed value.
    if (_setup.AllowToRememberCounterValues)
        _data.RememberCountersValues(float(counterValue), float(nextCounterValue), 0);
    const auto& old = _data.RememberedCountersValues;
    // With nothing remembered the caller's numbers are left alone.
    if (!old) return {};
    // The changes must be taken before the parameters are overwritten below. With 40 and 50
    // remembered, 45 and 56 give changes of 5 and 6, and the caller goes on with 40 and 50.
    const Change change{float(counterValue) - old->CounterValue, float(nextCounterValue) - old->CounterNextValue};
    counterValue = Maths::ToInt(old->CounterValue);
    nextCounterValue = Maths::ToInt(old->CounterNextValue);
    return change;
}

bool InfoUpgradeSetupHelper::CardLine::ControlTextValuesByRememberedCountersValuesDiffs(Change change,
                                                                                        Measure measure) {
    // Each kind of card looks at its own number, so a change in the other one alone adds nothing.
    const float shown = _info ? change.Now : change.Next;
    if (shown == 0) return false;
    const std::string_view unit = measure == Measure::Seconds   ? GlobalConstants::FormUtilityConstants::s.Text()
                                  : measure == Measure::Percent ? "%"
                                                                : "";
    _data.CounterTextValue += Format("#O{0}{1}{2}##", change.Now >= 0 ? "+" : "-", Digits(std::abs(shown)), unit);
    return true;
}

// ---- Lines of one property

// Cards of one kind share this line, and not all units of a kind are paid with the same.
void InfoUpgradeSetupHelper::CardLine::ShowWhatItIsPaidWith() {
    using enum Line::ScaleColor;
    const std::string resource = DictionaryUtils::GetStringOrEmpty(_levels.Current, "Resource");
    // Other resources keep the look the line already has. For these two the icon and both colours
    // are always set, as a shared line may still hold those of the card before.
    if (resource != "uranium" && resource != "gold_ore") return;
    const bool isOre = resource == "gold_ore";
    _data.Icon = isOre ? Line::IconType::GoldOre : Line::IconType::Uranium;
    _data.CounterValueColor = isOre ? Yellow : Green;
    _data.CounterIncreaseValueColor = isOre ? YellowIncrease : GreenIncrease;
}

bool InfoUpgradeSetupHelper::CardLine::WroteForcedText() {
    // Callers stop when this gives true, so a forced text leaves the counters as they were.
    if (!_data.ShowPopupWithCounterTextValue()) return false;
    _data.CounterTextValue = L10N::GetLocalizedOrInputValue(_data.ForceCounterTextValue);
    return true;
}

void InfoUpgradeSetupHelper::CardLine::SetupTextByPropertyName(std::string_view attackSpeedPropertyName,
                                                               bool withSpawned) {
    // The popup comes first, so it is filled even if the line itself ends early with a forced text
    // or is hidden.
    if (auto popup = Popup()) popup->SetupTextByPropertyName(attackSpeedPropertyName);
    if (WroteForcedText()) return;
    // A sum from an earlier setup would otherwise be taken for the buffed value of this one.
    _data.BuffedTempValue.reset();
    if (withSpawned)
        SetRhinoverosCountersValues();
    else
        SetCountersByPropertyName(_key);
    const ValuesForOld values = GetCounterAndBuffedValues(attackSpeedPropertyName);
    // A property that is 0 now but comes with the next level, such as 0 and then 50, is still
    // shown.
    _data.Hidden = values.counterValue == 0 && values.nextCounterValue == 0;
    if (_data.Hidden) return;
    ControlSubLineData();
    WriteWithRemembered(values, Measure::Plain);
}

void InfoUpgradeSetupHelper::CardLine::SetupUniversal() {
    const auto with = [this](Kind kind, const Dictionary* config) {
        return float(Own(kind, config, /*withCards=*/true));
    };
    const float droneBay = SetDroneBayBuff() ? float(_setup.HpDronBay) : 0;
    // The drone bay raises the current value only; the next level and the maximum are counted
    // without it.
    SetCounters(with(Kind::BuffedWithCards, _levels.Current) + droneBay, with(Kind::BuffedWithCards, _levels.Next),
                with(Kind::BuffedWithCards, _levels.Max));
    Values text{with(Kind::Raw, _levels.Current), with(Kind::Buffed, _levels.Current) + droneBay, _data.CounterValue};
    // An upgrade card sets the present raw value against the next level, so the buffed numbers of
    // the current level are replaced here.
    if (!_info) {
        const int32_t ofModules = Own(Kind::BuffedWithCards, _levels.Next, /*withCards=*/false) -
                                  Own(Kind::Buffed, _levels.Next, /*withCards=*/false);
        text.Buffed = _data.CounterNextValue;
        text.BuffedWithCards = text.Buffed + float(ofModules);
    }
    text.BuffCustomFormat = _data.BuffCustomFormat;
    _data.CounterTextValue = text.GetString();
    ControlSubLineData();
}

// Both lines with all buffs share this, and each passes its own way to count damage. The parts are
// the raw current value, a green step, and on top of it what the cards and modules add.
template <class Damage>
static std::string WithAllBuffs(const Damage& damage, const InfoUpgradeSetupHelper::Levels& levels, bool info) {
    using enum InfoUpgradeSetupHelper::ValueCalcType;
    const Dictionary* shown = info ? levels.Current : levels.Next;
    // On an upgrade card the green step is the gain of the level alone. With 100 raw now and 110
    // raw, 130 buffed and 160 with cards at the next level, the modules add 160 - 130 = 30, so the
    // text gets 100, 110 and 140.
    const float green = damage(info ? Buffed : Raw, shown),
                ofModules = damage(BuffedWithCards, shown) - damage(Buffed, shown);
    return InfoUpgradeSetupHelper::Values{damage(Raw, levels.Current), green, green + ofModules}.GetString();
}

// The lines per shot and per second use this answer in opposite ways, so that of the two only the
// fitting one is visible. Modules are included in the request, so they can take part in the
// answer.
bool InfoUpgradeSetupHelper::CardLine::ShowDamagePerShot() const {
    const auto request = _helper.CreateRequest(_levels.Current, /*raw=*/false, /*includeModules=*/true,
                                               /*includeOverrideCardCodes=*/false);
    return _helper.ValueSource().GetBoolValue("attack_per_shot_in_form", *request, false);
}

void InfoUpgradeSetupHelper::CardLine::SetupDmgAllBuffs() {
    if (auto popup = Popup()) popup->SetupDmgAllBuffs();
    const auto damage = [this](Kind kind, const Dictionary* config) {
        return float(_helper.GetDamagePerShot(kind, config));
    };
    _data.CounterTextValue = WithAllBuffs(damage, _levels, _info);
    SetCounters(damage(Kind::Raw, _levels.Current), damage(Kind::BuffedWithCards, _levels.Next),
                damage(Kind::BuffedWithCards, _levels.Max));
    _data.Hidden = !ShowDamagePerShot();
}

void InfoUpgradeSetupHelper::CardLine::SetupDamagePerSecondsAllBuffs() {
    // The popup goes by its own UniqType here and need not count per second like this line.
    if (auto popup = Popup()) popup->SetupScalesTexts();
    const auto damage = [this](Kind kind, const Dictionary* config) {
        return float(_helper.GetDamagePerSecond(kind, config));
    };
    _data.CounterTextValue = WithAllBuffs(damage, _levels, _info);
    SetCounters([&](const Dictionary* config) { return damage(Kind::Raw, config); });
    _data.Hidden = ShowDamagePerShot();
}

void InfoUpgradeSetupHelper::CardLine::SetupWallDamage() {
    // This is a multiplier, so a value of 0 counts as 1 and the text does not say that walls take
    // nothing.
    SetCounters([this](const Dictionary* config) { return std::max(Number(config, _key), 1); });
    if (_info)
        SetupBuffedCounterTextValue(_data.CounterValue, GetBuffedValue());
    else
        SetCounterTextValueGreenIncrease();
    _helper.SetupZergBuffProperty(_data, _instantly, _contextParam, "WallsDmgMultiplerBuff");
    // The sign goes in last, because the steps above assign the text anew and would drop it.
    _data.CounterTextValue.insert(0, "<size=80%>X</size>");
}

void InfoUpgradeSetupHelper::CardLine::SetupZergAtackSpeed() {
    SetCountersByPropertyName(_key);
    const ValuesForOld values = GetCounterAndBuffedValues();
    ControlSubLineData();
    // The config counts in thousandths, so 1500 is written as 1.5. The measure also tells
    // WriteWithRemembered to leave the text alone when there is a zerg item.
    WriteWithRemembered({values.counterValue / 1000, values.nextCounterValue / 1000, values.buffedValue / 1000},
                        Measure::Seconds);
}

} // namespace orvanta
