// These lines show capacities, perks, heroes and percentages.

#include "features/infolines/CardLine.h"
#include "battle/buildings/SquadBuilderMapObject.h"
#include "battle/heroes/Hero.h"
#include "config/Names.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/FormUtilityConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/base/text/Strings.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/TextHelper.h"
#include "model/world/ConfigSearchHelper.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

using namespace cards;
using CardLine = InfoUpgradeSetupHelper::CardLine;

// Fills one line of a card with bar counters and a text, both worked out from config values of the
// current, next and last level. A setup method mostly writes CounterValue, CounterNextValue and
// MaxCounterValue in _data first and builds CounterTextValue afterwards, because the text is often
// computed from those counters. The _info flag picks the kind of text: when set, the current level
// with its buffs, otherwise the current level with what the next one adds. Durations come from the
// configs in milliseconds and are divided by 1000 for display. Marks such as #G...## in the texts
// are colour markup and have to stay paired.
static std::string InSeconds(float milliseconds, std::string_view format = "{0:0.#}{1}") {
    return TextHelper::WithDecimalSign(Format(format, milliseconds / 1000, GlobalConstants::FormUtilityConstants::s));
}

// The value is already a percentage and is not multiplied by 100: 12.5 gives 12.5% and 12 gives
// 12% without a decimal.
static std::string InPercent(float value) {
    return TextHelper::WithDecimalSign(Format("{0:0.#}%", value));
}

// ---- Buildings

void InfoUpgradeSetupHelper::CardLine::SetShare(int32_t have, int32_t limit) {
    // Bar and text come from the same pair, so 30 of 50 fills the bar to 30 against 50 and reads
    // 30/50. A have above the limit is not clamped.
    _data.CounterValue = float(have);
    _data.MaxCounterValue = float(limit);
    _data.CounterTextValue = Format("{0}/{1}", have, limit);
}

void InfoUpgradeSetupHelper::CardLine::SetupSquadUnitsCapacity() {
    SetCountersByPropertyName("max_donated_units");
    // The gain is read back from the counters, so they have to be filled first. It is shown
    // whenever it is not 0, whatever _info says.
    const float gain = _data.CounterNextValue - _data.CounterValue;
    _data.CounterTextValue = WithGain(Digits(_data.CounterValue), Digits(gain), gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupSquadUnitsInside() {
    using Squad = SquadBuilderMapObject;
    // Only the occupied space depends on the war visit; the limit below is the same call in both
    // cases.
    const int32_t inside = StaticDependenciesHolder::LibModel->SquadWarVisit
                               ? Squad::SquadCurrentArmyHousingSpaceSquadwar()
                               : Squad::SquadCurrentArmyHousingSpace();
    SetShare(inside, Squad::SquadDonateLimit());
    // Reaching the limit exactly already counts as full, and so does 0 of 0.
    _setup.SquadHQIsFullCallback(inside >= Squad::SquadDonateLimit());
}

void InfoUpgradeSetupHelper::CardLine::SetupEnergyCapacityInfo() {
    // On a visit the amount is looked up in the world model, because UserInfo is the source for
    // the player's own energy. The limit comes from the current level's config either way.
    const int32_t energy = IsVisiting() ? StaticDependenciesHolder::LibModel->GetOurOrVisitValue(WorldSections::User,
                                                                                                 "resources", "energy")
                                        : StaticDependenciesHolder::UserInfo->energy;
    SetShare(energy, Number(_levels.Current, "energy_limit"));
}

// Adds the boost factor behind a text that is already written, so it has to run last. Nothing is
// added outside info mode, for a factor below 1, without a selected object or when its BoostTill
// is not positive. If buffs are shown, the text is bracketed first so that the factor visibly
// applies to the whole sum: 100+20 becomes (100+20) followed by the factor.
void InfoUpgradeSetupHelper::CardLine::AppendBoost(int32_t factor, int32_t buffsShown) {
    if (!_info || factor < 1 || !_setup.SelectedObject || _setup.SelectedObject->BoostTill() <= 0) return;
    const std::string times = FormatOrAsIs(GlobalConstants::FormBuildingUpgradeConstants::XParamFormat, factor);
    _data.CounterTextValue = Format(buffsShown > 0 ? "({0})#G{1}##" : "{0}#G{1}##", _data.CounterTextValue, times);
}

void InfoUpgradeSetupHelper::CardLine::SetupLarvaProductionPerHor() {
    // The field is the number of seconds for one item, turned into items per hour by integer
    // division: 43 gives 3600 / 43 = 83. A 0 is answered with 0 to avoid dividing by it.
    SetCountersOfMode(
        [this](const Dictionary* config) { return Number(config, _key) == 0 ? 0 : 3600 / Number(config, _key); });
    SetCounterTextValueGreenIncrease();
    AppendBoost(Number(_levels.Current, "boost_amp"), 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupBoostedResourcePerHourX2() {
    SetCountersByPropertyName(_key);
    const ValuesForOld values = GetCounterAndBuffedValues();
    // The inner call is an argument and so finishes first: it writes the text, and its result
    // tells AppendBoost whether brackets are needed. Swapping the two would add the factor to a
    // text that is then replaced.
    if (_info)
        AppendBoost(2, SetupBuffedCounterTextValue(values.counterValue, values.buffedValue));
    else
        WriteBuffOrIncrease(values);
}

void InfoUpgradeSetupHelper::CardLine::SetupLoadingCost() {
    // Both factors come from the same level, so either can cause the gain: 50 for 4 attacks is
    // 200, and 50 for 5 attacks is 250.
    SetCountersOfMode(
        [this](const Dictionary* config) { return Number(config, _key) * Number(config, "max_attacks"); });
    SetCounterTextValueGreenIncrease();
}

// ---- Perks

void InfoUpgradeSetupHelper::CardLine::SetupPropertyDividedByRadius() {
    // Dividing by cellSize turns the radius into cells. The bar uses the plain config value, while
    // buffs and cards enter only the text below.
    SetCountersOfMode([this](const Dictionary* config) { return Number(config, _key) / cellSize; });
    const auto buffed = float(Own(Kind::BuffedWithCards, _levels.Current, /*withCards=*/true) / cellSize);
    _data.CounterTextValue =
        Values{float(Own(Kind::Raw, _levels.Current, /*withCards=*/false) / cellSize), buffed, buffed}.GetString();
}

void InfoUpgradeSetupHelper::CardLine::SetupCarpetBombPerkDamageRadius() {
    // Takes the last entry of the list, not the greatest, so a list has to end with the radius to
    // show. An empty list or an unreadable entry gives no value.
    const auto widest = [this](const Dictionary* config) {
        const std::vector<std::string> radii = DictionaryUtils::GetListOrEmpty(config, _key);
        return radii.empty() ? std::nullopt : Strings::ParseInt(radii.back());
    };
    // All three levels must have a radius, because the lambda below dereferences the result
    // without a test. If one is missing, the line keeps its earlier data.
    if (!widest(_levels.Current) || !widest(_levels.Next) || !widest(_levels.Max)) return;
    SetCountersOfMode([&](const Dictionary* config) { return *widest(config) / cellSize; });
    SetCounterTextValueGreenIncrease();
}

// Multiplies the damage of one attack by the number of attacks. The absolute value makes negative
// damage show as a positive amount: -30 with 4 attacks gives 120. The raw flag picks the kind of
// value, and withCards is passed on separately.
float InfoUpgradeSetupHelper::CardLine::GetTotalDamage(const Dictionary* config, bool raw, bool withCards) const {
    const auto read = [&](std::string_view key) {
        return _helper.GetPropertyIntValue(raw ? Kind::Raw : Kind::BuffedWithCards, key, config, 0, withCards);
    };
    return float(std::abs(read("Damage") * read("AttacksBeforeDie")));
}

void InfoUpgradeSetupHelper::CardLine::SetupTotalPerkDamage() {
    // The counters start out raw. Outside info mode that is all the line needs, and the method
    // ends on the next statement.
    SetCounters([this](const Dictionary* config) { return GetTotalDamage(config, /*raw=*/true, /*withCards=*/false); });
    if (!_info) return SetCounterTextValueGreenIncrease();
    const float buffed = GetTotalDamage(_levels.Current, /*raw=*/false, /*withCards=*/true);
    _data.CounterTextValue = Values{.Raw = _data.CounterValue,
                                    .Buffed = buffed,
                                    .BuffedWithCards = buffed,
                                    .BuffCustomFormat = _data.BuffCustomFormat}
                                 .GetString();
    // The bar is to show the buffed damage, but the text above takes its raw part from
    // CounterValue. This assignment therefore has to stay after it.
    _data.CounterValue = buffed;
}

// It finds what the player's card of a perk makes of a field at its last level.
static std::optional<int32_t> GetPerkMaxValue(int32_t perkClassId, std::string_view fieldName) {
    const Ref<Dictionary> owned = StaticDependenciesHolder::LibModel->GetPartWorld("cards");
    if (!owned) return {};
    for (const auto& [classId, entry] : *owned) {
        Dictionary* card = Configs().GetConfigCardByCode(Number(entry.AsDictionary(), "code"));
        // Entries without a card config, or whose card belongs to another perk class, are skipped.
        if (!card || Number(card, "perk_class_id") != perkClassId) continue;
        // Follows UpgradeTo from the owned card to the end of its chain, so the level the player
        // has reached does not matter.
        const int32_t last = Number(ConfigSearchHelper::GetCardConfigChain("UpgradeTo", card), "code");
        // A matching card whose last level lacks the field does not end the search; the loop goes
        // on to the next entry.
        if (const auto value = InfoUpgradeSetupHelper::GetSkinSpecialParam(last, fieldName)) return value;
    }
    return {};
}

void InfoUpgradeSetupHelper::CardLine::SetupMapSensingDamage() {
    const float damage = GetTotalDamage(_levels.Current, /*raw=*/false, /*withCards=*/false);
    // Without damage the line is hidden and its counters and text are left as they were.
    _data.Hidden = damage == 0;
    if (_data.Hidden) return;
    _data.CounterValue = damage;
    _data.CounterTextValue = Format("#Y{0}##", damage);
    // If no owned card gives a maximum, the current damage takes its place and the bar is full:
    // 300 of 300.
    _data.MaxCounterValue =
        float(GetPerkMaxValue(Number(_levels.Current, "class_id"), _key).value_or(Maths::ToInt(damage)));
}

void InfoUpgradeSetupHelper::CardLine::SetupTotalPoisonPerkDamage() {
    // The damage is not on the perk but on the unit it casts, so each level is first resolved
    // through unit_code_on_cast.
    const auto poisonOf = [](const Dictionary* perk) { return UnitAt(perk, "unit_code_on_cast"); };
    const Dictionary* poison = poisonOf(_levels.Current);
    if (!poison) return;
    SetCounters([&](const Dictionary* perk) {
        return Number(poisonOf(perk), "AttacksBeforeDie") * std::abs(Number(poisonOf(perk), "Damage"));
    });
    if (!_info) return SetCounterTextValueGreenIncrease();
    // Only the damage goes through Read here; the number of attacks stays as configured. With 8
    // attacks, -15 in the config gives 120, and if Read returns -18 the second value is 144.
    SetupBuffedCounterTextValue(_data.CounterValue,
                                float(Number(poison, "AttacksBeforeDie") * std::abs(Read(_key, poison))));
}

void InfoUpgradeSetupHelper::CardLine::SetupNuclearStrikePerkTotalDamage() {
    SetCounters([this](const Dictionary* config) { return GetTotalDamage(config, /*raw=*/false, /*withCards=*/true); });
    // Outside info mode the next level with buffs and cards is set against the raw current level,
    // so the difference in the text holds the upgrade and the buffs together.
    const float shown = _info ? _data.CounterValue : _data.CounterNextValue;
    _data.CounterTextValue =
        Values{GetTotalDamage(_levels.Current, /*raw=*/true, /*withCards=*/false), shown, shown}.GetString();
    ControlSubLineData();
}

// Takes milliseconds, because InSeconds does the division, and keeps up to two decimals. From 1500
// to 1750 the text has 1.5 and a gain of 0.25; in info mode or without a change the gain is left
// out.
void InfoUpgradeSetupHelper::CardLine::WriteDuration(float milliseconds, float nextMilliseconds) {
    const float gain = nextMilliseconds - milliseconds;
    _data.CounterTextValue =
        WithGain(InSeconds(milliseconds, "{0:0.##}{1}"), InSeconds(gain, "{0:0.##}{1}"), !_info && gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupPerkDuration() {
    // Rounds to tenths of a second before the gain is taken, so that the numbers on screen add up.
    // 1260 and 1840 become 13 and 18 tenths, shown as 1.3 with a gain of 0.5, although the exact
    // difference is 0.58.
    const auto tenths = [](int32_t milliseconds) { return float(Maths::RoundToInt(milliseconds / 100.0)); };
    const int32_t raw = Own(Kind::Raw, _levels.Current, /*withCards=*/false);
    _data.MaxCounterValue = float(Own(Kind::Raw, _levels.Max, /*withCards=*/false)) / 1000;
    if (!_info) {
        const float now = tenths(raw), next = tenths(Own(Kind::Raw, _levels.Next, /*withCards=*/true));
        SetCounters(now / 10, next / 10, _data.MaxCounterValue);
        return WriteDuration(now * 100, next * 100);
    }
    // In info mode only the bar is rounded to tenths; the text gets the raw and the buffed
    // duration unrounded.
    const int32_t buffed = Own(Kind::Buffed, _levels.Current, /*withCards=*/true);
    _data.CounterValue = tenths(buffed) / 10;
    _data.CounterTextValue = Values{.Raw = float(raw) / 1000,
                                    .Buffed = float(buffed) / 1000,
                                    .BuffedWithCards = float(buffed) / 1000,
                                    .Seconds = true,
                                    .BuffCustomFormat = _data.BuffCustomFormat}
                                 .GetString();
}

void InfoUpgradeSetupHelper::CardLine::SetupBuildingFreezeDuration() {
    SetCountersOfMode([this](const Dictionary* config) { return float(Number(config, _key)) / 1000; });
    // The bar above is in seconds, but WriteDuration divides by itself and so needs the
    // milliseconds.
    WriteDuration(float(Number(_levels.Current, _key)), float(Number(_levels.Next, _key)));
}

void InfoUpgradeSetupHelper::CardLine::SetupTotalAttacksTimePerks() {
    SetCountersOfMode([this](const Dictionary* config) {
        return _helper.GetPerkTotalDuration(config, /*raw=*/true, /*includeOverrideCardCodes=*/false);
    });
    // Replaces the maximum set just above with the buffed duration of the last level, so this has
    // to come second.
    _data.MaxCounterValue =
        float(_helper.GetPerkTotalDuration(_levels.Max, /*raw=*/false, /*includeOverrideCardCodes=*/false));
    const float buffed =
        float(_helper.GetPerkTotalDuration(_levels.Current, /*raw=*/false, /*includeOverrideCardCodes=*/true)) / 1000;
    // Only the text is in seconds. The counters all stay in milliseconds, which keeps the bar's
    // proportions right.
    _data.CounterTextValue = Values{.Raw = _data.CounterValue / 1000,
                                    .Buffed = buffed,
                                    .BuffedWithCards = buffed,
                                    .Seconds = true,
                                    .BuffCustomFormat = _data.BuffCustomFormat}
                                 .GetString();
}

// A longer wait is worse, so the bar is mirrored at the wait of the last level.
void InfoUpgradeSetupHelper::CardLine::SetupPerkCooldown() {
    SetCountersByPropertyName(_key);
    // The real waits are copied out because the next statement overwrites the counters with
    // mirrored ones, and the text needs the originals.
    const float now = _data.CounterValue, next = _data.CounterNextValue, best = _data.MaxCounterValue;
    // With waits of 60 now, 50 next and 40 at the last level, the bar gets 20, 30 and 40, so it
    // grows as the wait shrinks.
    SetCounters(best - std::abs(best - now), best - std::abs(best - next), best);
    _data.CounterTextValue = _info ? InSeconds(now)
                                   : Format(LineScaleInfoData::infoUpgradeOneBuffMinusTextFormat,
                                            InSeconds(now, "{0:0.#}"), InSeconds(std::abs(next - now)));
}

void InfoUpgradeSetupHelper::CardLine::SetupAnomalyPerk() {
    // Both factors are read for the same level: 3 units with 5 attacks each count as 15.
    SetCounters([this](const Dictionary* config) {
        return Read("spawn_units_count", config) * Read("AttacksBeforeDie", config);
    });
    const float next = _data.CounterNextValue;
    _data.CounterTextValue =
        _info ? Format("{0}", _data.CounterValue) : Values{_data.CounterValue, next, next}.GetString();
}

// ---- Percentages

void InfoUpgradeSetupHelper::CardLine::WritePercentages() {
    const float gain = _data.CounterNextValue - _data.CounterValue;
    _data.CounterTextValue = WithGain(InPercent(_data.CounterValue), InPercent(gain), !_info && gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupUnitPerkValueInPercent() {
    // The levels here are units, and the percentage belongs to the perk named by each unit's
    // perk_code.
    SetCounters([this](const Dictionary* unit) {
        return Read(_key, Configs().GetConfigAllUnitsByCode(Read("perk_code", unit)));
    });
    // In info mode the next value is pulled back to the current one, so the counters hold no
    // growth.
    if (_info) _data.CounterNextValue = _data.CounterValue;
    WritePercentages();
}

void InfoUpgradeSetupHelper::CardLine::SetupApplyDamageReduce() {
    // The maximum is a fixed 100 because the value is a percentage, not the value of the last
    // level. The text shows the current level alone.
    SetCounters(float(Own(Kind::Buffed, _levels.Current, /*withCards=*/true)),
                float(Own(Kind::Buffed, _levels.Next, /*withCards=*/true)), 100);
    _data.CounterTextValue = Format("#Y{0}%##", _data.CounterValue);
    ControlSubLineData();
}

void InfoUpgradeSetupHelper::CardLine::SetupSpiderModuleSpeedDecreaseLineScaleValueInPercents() {
    const Dictionary* web = Configs().GetConfigAllUnitsByCode(Read("PerkItemCode"));
    _data.Hidden = !web; // Only a module spins one.
    if (_data.Hidden) return;
    // The field holds the speed that is left, and the line shows what is taken away: 35 gives 65.
    // Values over 100 are held at 0 instead of turning negative.
    SetCounters(float(std::max(100 - Number(web, _key), 0)), 0, 100);
    FindGrowth([this](const Dictionary* config) { return Number(UnitAt(config, "PerkItemCode"), _key); });
    _data.CounterTextValue = InPercent(_data.CounterValue);
}

void InfoUpgradeSetupHelper::CardLine::SetupFieldValueInPercents(float divisor) {
    SetCountersByPropertyName(_key);
    ValuesForOld values = GetCounterAndBuffedValues();
    // The local copies and the counters are scaled together so that they stay in one unit; with a
    // divisor of 10, a 125 becomes 12.5 in both. The divisor must not be 0.
    for (float* value : {&values.counterValue, &values.nextCounterValue, &values.buffedValue, &_data.CounterValue,
                         &_data.CounterNextValue, &_data.MaxCounterValue})
        *value /= divisor;
    // Has to follow the scaling, because the change is added to the scaled values below. A change
    // of 0 needs no buff text and takes the plain percentage path.
    const float change = Remember(values);
    if (change == 0) return WritePercentages();
    SetCounters(values.counterValue + change, values.nextCounterValue + change, _data.MaxCounterValue);
    WriteBuffOrIncrease(values, _info ? Measure::Percent : Measure::Plain);
    ControlTextValuesByRememberedCountersValuesDiffs({change, change}, Measure::Percent);
}

void InfoUpgradeSetupHelper::CardLine::SetupFieldValueInPercentsNew() {
    SetCounters([this](const Dictionary* config) { return Own(Kind::Raw, config, /*withCards=*/true); });
    const auto shown = [this](Kind kind) {
        return _info ? float(Own(kind, _levels.Current, /*withCards=*/true)) : _data.CounterNextValue;
    };
    // Outside info mode both buffed values are the next level's counter. Minus and
    // BuffCustomFormat are taken from _data, so a caller has to set them before this method runs.
    _data.CounterTextValue = Values{.Raw = _data.CounterValue,
                                    .Buffed = shown(Kind::Buffed),
                                    .BuffedWithCards = shown(Kind::BuffedWithCards),
                                    .Percentage = true,
                                    .Minus = _data.MinusNeeded,
                                    .BuffCustomFormat = _data.BuffCustomFormat}
                                 .GetString();
}

// ---- Heroes and their perks

void InfoUpgradeSetupHelper::CardLine::SetupTectonicPerkDamage(Dictionary* unit, std::string_view format) {
    if (!unit) return;
    // Replaces the levels of this line for good: whatever reads _levels afterwards sees the given
    // unit and no longer its owner. A null unit returns before that and changes nothing.
    _levels = InfoUpgradeSetupHelper::LevelsOfUnit(unit);
    SetCountersOfMode([this](const Dictionary* config) { return std::abs(Number(config, _key)); });
    const float now = _data.CounterValue, next = _info ? now : _data.CounterNextValue;
    _data.CounterTextValue = Format(format, Values{now, next, next}.GetString());
    // The current level alone decides, so a value that starts only at the next level stays hidden.
    _data.Hidden = now == 0;
}

void InfoUpgradeSetupHelper::CardLine::SetupLineScaleHeroSkinSummonedItemProperty(
    std::string_view summonedItemCodePropertyName, std::string_view format) {
    // The unit's code is itself a hero property read with buffs, so a buff on that property
    // changes which unit is shown.
    if (_hero)
        SetupTectonicPerkDamage(
            Configs().GetConfigAllUnitsByCode(_hero->GetBuffedProperty(summonedItemCodePropertyName)), format);
}

void InfoUpgradeSetupHelper::CardLine::SetupReplicantPerkProperty(bool isReplicaUnit) {
    if (!_hero) return;
    Dictionary* perk = Configs().GetConfigAllUnitsByCode(_hero->PerkCode());
    // The replica is one step further on: hero to perk, then perk to the unit in its SpecialsCode.
    // The called method returns early if there is no unit.
    SetupTectonicPerkDamage(isReplicaUnit ? UnitAt(perk, "SpecialsCode") : perk, "{0}");
}

void InfoUpgradeSetupHelper::CardLine::SetupHeroRegenTime() {
    SetCountersOfMode([this](const Dictionary* config) { return Number(config, _key); });
    const auto time = [](int32_t seconds) {
        return FormUtility::FormatSecondsTwoMaxNoZeros(seconds, /*fullName=*/false, /*includeSeconds=*/true);
    };
    // From 600 to 660 seconds the gain is 60 and gets the #R text; from 600 to 540 it is -60 and
    // goes to WithGain.
    const int32_t now = Number(_levels.Current, _key), gain = Number(_levels.Next, _key) - now;
    // Who is away for longer has gained nothing.
    _data.CounterTextValue = !_info && gain > 0 ? Format("{0}#R+{1}##", time(now), time(gain))
                                                : WithGain(time(now), time(gain), !_info && gain != 0);
}

// Uses _hero without a test, so callers have to check it first, as both perk methods below do.
InfoUpgradeSetupHelper::Levels InfoUpgradeSetupHelper::CardLine::LevelsOfHero() const {
    return InfoUpgradeSetupHelper::LevelsOfUnit(_hero->Properties());
}

void InfoUpgradeSetupHelper::CardLine::SetupHeroPerkDPSIncrease() {
    if (!_hero) return;
    // Each rate is rounded down before subtracting, so the result is the difference of two whole
    // numbers. With damage 100, 30 more and a time of 1.5, it is 86 - 66 = 20.
    const auto increase = [this](const Dictionary* hero, const Dictionary* perk) {
        const float time = SecondsOf(Number(hero, "AttackSpeed") + Number(hero, "AttackDelay"));
        const int32_t damage = Number(hero, "Damage"), more = Own(Kind::BuffedWithCards, perk, /*withCards=*/true);
        return Maths::FloorToInt(float(damage + more) / time) - Maths::FloorToInt(float(damage) / time);
    };
    const Levels hero = LevelsOfHero();
    int32_t now = increase(hero.Current, _levels.Current);
    // If the perk has no other next level, the current result is reused. Otherwise growth of the
    // hero alone would show as a gain of the perk.
    int32_t next = _levels.Next == _levels.Current ? now : increase(hero.Next, _levels.Next);
    const Change change = ControlParametersFormPlusMinusDisplay(now, next);
    SetCounters(float(now), _info ? 0 : float(next), float(increase(hero.Max, _levels.Max)));
    _data.CounterTextValue = WithGain(Digits(now), Digits(next - now), !_info && next > now);
    ControlTextValuesByRememberedCountersValuesDiffs(change);
}

void InfoUpgradeSetupHelper::CardLine::SetupHeroPerkMoveSpeedIncrease() {
    if (!_hero) return;
    // The perk holds the resulting speed, not the bonus, so the hero's own speed of the same level
    // is subtracted: 250 against 200 gives 50.
    const auto increase = [this](const Dictionary* hero, const Dictionary* perk) {
        return float(Number(perk, _key) - Number(hero, "MoveSpeed"));
    };
    const Levels hero = LevelsOfHero();
    SetCounters(increase(hero.Current, _levels.Current), _info ? 0 : increase(hero.Next, _levels.Next),
                increase(hero.Max, _levels.Max));
    SetCounterTextValueGreenIncrease();
}

// The levels are a parameter because the duration may sit on another unit than the perk, as with
// the cast unit below. Counters stay in milliseconds.
void InfoUpgradeSetupHelper::CardLine::SetupHeroPerkDuration(std::string_view property, const Levels& levels) {
    int32_t now = std::abs(Number(levels.Current, property)), next = std::abs(Number(levels.Next, property));
    const Change change = ControlParametersFormPlusMinusDisplay(now, next);
    SetCounters(float(now), _info ? 0 : float(next), float(std::abs(Number(levels.Max, property))));
    _data.CounterTextValue = _info || next == now ? InSeconds(float(now))
                                                  : WithGain(InSeconds(float(now), "{0:0.#}"),
                                                             InSeconds(float(next - now)), /*isShown=*/true);
    // The remembered change is in milliseconds like the counters, while the finished text is in
    // seconds, so 500 is passed as 0.5.
    ControlTextValuesByRememberedCountersValuesDiffs({change.Now / 1000, change.Next / 1000}, Measure::Seconds);
}

void InfoUpgradeSetupHelper::CardLine::SetupDefencePerkDuration() {
    if (_hero) SetupHeroPerkDuration("AttackSpeed", _levels);
}

void InfoUpgradeSetupHelper::CardLine::SetupHeroEmpPerkDuration() {
    const auto cast = [](const Dictionary* perk) { return UnitAt(perk, "unit_code_on_cast"); };
    SetupHeroPerkDuration(_key, {cast(_levels.Current), cast(_levels.Next), cast(_levels.Max)});
    // _levels still holds the perk, so the growth lookup has to step to the cast unit itself.
    FindGrowth([&](const Dictionary* perk) { return Number(cast(perk), _key); });
}

void InfoUpgradeSetupHelper::CardLine::GetHeroInfoItemByOverriddenProperty() {
    if (!_hero) return;
    const bool countsUnits = _key == "summoned_units_count";
    if (countsUnits && _data.SetupOverriddenIconIdCallback)
        _data.SetupOverriddenIconIdCallback(_data, _hero->GetDeployedUnitCode());
    // If a level's config lacks the field, the value from Read stands in for it. The sign is
    // dropped.
    const auto of = [this](const Dictionary* config) { return std::abs(Number(config, _key, Read(_key))); };
    int32_t now = of(_levels.Current), next = of(_levels.Next);
    Change change = ControlParametersFormPlusMinusDisplay(now, next);
    // Must be worked out before change is emptied below, since it is the only trace of a buff that
    // a unit count keeps.
    const bool isOrange = countsUnits && (change.Now != 0 || change.Next != 0);
    if (countsUnits) {
        // Counts are read afresh and the change is cleared, so a buff on them shows only as the
        // orange colour and not as a separate difference.
        now = of(_levels.Current);
        next = of(_levels.Next);
        change = {};
    }
    SetCounters(float(now), _info ? 0 : float(next), float(of(_levels.Max)));
    _data.CounterTextValue =
        WithGain(Format(isOrange ? "#O{0}##" : "{0}", Digits(now)), Digits(next - now), !_info && next > now);
    ControlTextValuesByRememberedCountersValuesDiffs(change);
    // Both have to be 0, so a property that appears only at a later level still gets its line.
    _data.Hidden = _data.CounterValue == 0 && _data.MaxCounterValue == 0;
}

} // namespace orvanta
