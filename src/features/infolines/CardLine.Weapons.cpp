// These lines show the weapons that count their damage in ways of their own.

#include "features/infolines/CardLine.h"
#include "battle/defences/PrismaticRay.h"
#include "battle/defences/Scorcher.h"
#include "battle/heroes/Hero.h"
#include "engine/base/text/Format.h"
#include "features/upgrade/CardConfigs.h"
#include "localisation/TextHelper.h"
#include "model/rules/LibProcessor.h"
#include "model/world/ConfigSearchHelper.h"

namespace orvanta {

using namespace cards;
using CardLine = InfoUpgradeSetupHelper::CardLine;

// It turns the damage of a shot into that of a second, unless the line counts by shot.
float InfoUpgradeSetupHelper::CardLine::OverTime(float damage) const {
    // A line that counts by shot keeps the damage as it is, so callers can pass every value
    // through here without asking which kind of line they serve.
    if (_data.DamagePerShot) return damage;
    // The period is that of the current level, even when the damage passed in belongs to the next
    // one, so a faster attack at the next level does not show in the gain.
    return damage / SecondsOf(Number(_levels.Current, "AttackSpeed") + Number(_levels.Current, "AttackDelay"));
}

// Buffs raise the upper end, and so does the next level.
void InfoUpgradeSetupHelper::CardLine::SetupBuffedCounterTextValuePrismatic(float low, float raisedTop, float top) {
    // Both ends are rounded down before the subtraction, so that the gain agrees with the top that
    // is printed: 120.4 over 99.9 gives 120 - 99 = 21, written beside 99.
    const float gain = std::floor(raisedTop) - std::floor(top);
    _data.CounterTextValue =
        WithGain(Format("{0} - {1}", Digits(std::floor(low)), Digits(std::floor(top))), Digits(gain), gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupDamagePerSecondsBullet() {
    const Dictionary* bullet = _hero ? Configs().GetConfigAllUnitsByCode(_hero->BuffedBulletItemCode()) : nullptr;
    const std::string logic = DictionaryUtils::GetStringOrEmpty(bullet, "battle_class_name");
    // Bullets of other classes leave the line as it was, counters and text alike.
    if (logic != "HeliosBullet" && logic != "HunterBullet") return;
    const int32_t centerLevel = StaticDependenciesHolder::LibProcessor->cc_level(/*ourWorld=*/true);
    // The hero's damage is asked for once and then scaled by the Damage of each bullet level as a
    // percentage. With 500 from the hero, Damage 40, BaseDamage 50 and a FirstTargetMultiplier of
    // 2, a shot makes 2 * (50 + 500 * 40 / 100) = 500.
    const int32_t ofHero = _hero->GetHeliosBulletFromHeroDamage(100, centerLevel, /*force=*/true);
    const auto shotOf = [ofHero](const Dictionary* ofLevel) {
        return Number(ofLevel, "FirstTargetMultiplier", 1) *
               (Number(ofLevel, "BaseDamage") + ofHero * Number(ofLevel, "Damage") / 100);
    };
    // The popup gets the damage of a single shot, before any division by time.
    if (_data.PopupInfoData) _data.PopupInfoData->CounterTextValue = Digits(shotOf(bullet));
    // The bullet rises with its hero.
    const auto damageAt = [&](const Dictionary* hero) {
        // Codes of bullet levels follow the class_id: 5000 with a BulletItemLevel of 7 looks up
        // 5007.
        const Dictionary* ofLevel =
            Configs().GetConfigAllUnitsByCode(Number(bullet, "class_id") + Number(hero, "BulletItemLevel"));
        // An info card, or a level without a config, falls back to the bullet itself. On an info
        // card all three counters are therefore equal and no gain is written.
        return std::floor(float(shotOf(_info || !ofLevel ? bullet : ofLevel)) / BurstSeconds("AttackSpeed"));
    };
    SetCounters(damageAt(_levels.Current), damageAt(_levels.Next), damageAt(_levels.Max));
    const float gain = _data.CounterNextValue - _data.CounterValue;
    _data.CounterTextValue = WithGain(Digits(_data.CounterValue), Digits(gain), gain != 0);
}

void InfoUpgradeSetupHelper::CardLine::SetupPrismaticDamage() {
    if (auto popup = Popup()) popup->SetupPrismaticDamage();
    // Anything but a ray, a null object included, makes the cast null and counts as not spread.
    const auto* ray = dynamic_cast<const PrismaticRay*>(_setup.SelectedObject.get());
    const bool isSpread = ray && ray->IsMultitargetingEnabled();
    const std::string_view topKey = isSpread ? "multitarget_dmg" : "overheat_2_dmg";
    // When the ray is spread, the one value comes from topKey. Otherwise _key gives the low end of
    // a range and topKey its upper end.
    SetCountersByPropertyName(isSpread ? topKey : _key);
    const int32_t top = std::abs(Number(_levels.Current, topKey)), nextTop = std::abs(Number(_levels.Next, topKey));
    // The aura is added per strike, before the division by time, so it is spread over the period
    // like the damage itself.
    const float low = std::floor(OverTime(_data.CounterValue)),
                buffed = OverTime(float(ApplyBuff(top, "Damage") + Aura()));
    if (!isSpread)
        return SetupBuffedCounterTextValuePrismatic(low, _info ? buffed : OverTime(float(nextTop)),
                                                    OverTime(float(top)));
    WriteBuffOrIncrease(
        {low, std::floor(OverTime(float(ApplyBuff(nextTop, "Damage", _levels.Next)))), std::floor(buffed)});
}

void InfoUpgradeSetupHelper::CardLine::SetupScorcherBonusDamage() {
    if (auto popup = Popup()) popup->SetupScorcherBonusDamage();
    // The popup is filled before this check, so it gets its text even where the line itself stops
    // here.
    if (WroteForcedText() || !dynamic_cast<const Scorcher*>(_setup.SelectedObject.get())) return;
    SetCountersByPropertyName(_key);
    // Values are kept in thousandths of a percent: 12500 becomes 12.5 before the sign is added.
    const auto percent = [](float thousandths) {
        return TextHelper::WithDecimalSign(Format("{0:0.#}%", thousandths / 1000));
    };
    const float gain = _data.CounterNextValue - _data.CounterValue;
    _data.CounterTextValue = WithGain(percent(_data.CounterValue), percent(gain), !_info && gain != 0);
}

// Its damage grows with the distance.
void InfoUpgradeSetupHelper::CardLine::SetupGeneratorDamage() {
    if (auto popup = Popup()) popup->SetupGeneratorDamage();
    SetCountersByPropertyName(_key);
    // Ranges are turned into cells here, because the loss of damage below is counted by cell.
    const int32_t damage = std::abs(Number(_levels.Current, _key)),
                  range = std::abs(Number(_levels.Current, "AttackRange")) / cellSize;
    // The nearest target stands at least one cell away, so a missing minimum range does not bring
    // the lower end down to 0.
    const int32_t nearest = std::max(std::abs(Number(_levels.Current, "MinAttackRange")) / cellSize, 1);
    // Damage falls evenly towards the unit. With damage 1000, a range of 10 cells and a nearest
    // cell of 2, the least is 1000 - 8 * 1000 / 10 = 200. A range of 0 would divide by zero, so it
    // gives the full damage.
    const int32_t least = range == 0 ? damage : damage - std::max(range - nearest, 0) * damage / range;
    const auto shown = [this](float value) { return std::floor(OverTime(value)); };
    const float gain =
        shown(_info ? float(ApplyBuff(damage, "Damage")) : _data.CounterNextValue) - shown(float(damage));
    // The range is put in brackets only when a gain follows it. That gain belongs to the upper end
    // alone.
    _data.CounterTextValue =
        WithGain(Format(gain != 0 ? "({0}-{1})" : "{0}-{1}", Digits(shown(float(least))), Digits(shown(float(damage)))),
                 Digits(gain), gain != 0);
}

// It heats up from its own damage to that of its last step, which a buff raises, too.
void InfoUpgradeSetupHelper::CardLine::SetupBoilerDamagePerSecondsOrShort() {
    if (auto popup = Popup()) popup->SetupBoilerDamagePerSecondsOrShort();
    SetCountersByPropertyName(_key);
    constexpr std::string_view hot = "overheat_2_dmg";
    const auto shown = [this](int32_t damage) { return OverTime(float(std::abs(damage))); };
    // The sign is dropped before the aura is added: -300 with an aura of 50 must give 350, while
    // the abs in shown alone would make it 250.
    SetupBuffedCounterTextValuePrismatic(OverTime(_data.CounterValue),
                                         shown(_info ? std::abs(Read(hot)) + Aura() : Number(_levels.Next, hot)),
                                         shown(Number(_levels.Current, hot)));
}

void InfoUpgradeSetupHelper::CardLine::SetupDamageOnDeathPlusModules() {
    // Read takes the current level when a config is null, so without a next level the next counter
    // equals the current one.
    SetCounters([this](const Dictionary* config) { return Read("DmgOnDeath", config); });
    _data.CounterTextValue = Digits(_data.CounterValue);
    const int32_t code = Read("BulletItemCode");
    Dictionary* bullet = Configs().GetConfigAllUnitsByCode(code);
    // The raw code is compared with the one read with buffs. If they are the same, nothing has
    // swapped the bullet and the plain death damage stands.
    if (!bullet || code == _helper.GetPropertyIntValue(Kind::Raw, "BulletItemCode")) return;
    const float damage = float(Number(bullet, _key)), change = damage - _data.CounterValue;
    _data.CounterTextValue += Format(change > 0 ? "#O+{0}##" : "#O{0}##", Digits(change));
    // This must come before the counters are set again, since the new maximum is read from the
    // bullet's chain and no longer from the unit's.
    _levels.Max = ConfigSearchHelper::GetUnitConfigChain("UpgradeTo", bullet);
    // The next value moves by the same change: 400 now and 450 next with a bullet of 600 become
    // 600 and 650.
    SetCounters(damage, _data.CounterNextValue + change, float(Number(_levels.Max, _key)));
    FindGrowth([this](const Dictionary* level) { return Number(level, _key); });
}

float InfoUpgradeSetupHelper::CardLine::GetDamageCcValue(const Dictionary* cannon, bool buffed) const {
    const int32_t damage = std::abs(Number(cannon, _key));
    // The damage counts for all targets at once, and the aura is added for each of them, as it
    // joins before the multiplication.
    const auto shot = float((buffed ? ApplyBuff(damage, _key) + Aura() : damage) * Number(cannon, "max_targets"));
    if (_data.DamagePerShot) return shot;
    // Both times are buffed whatever the flag says, so the plain and the buffed value differ by
    // damage alone.
    const auto time = [&](std::string_view key) { return ApplyBuff(Number(cannon, key), key); };
    return std::floor(shot / SecondsOf(time("AttackSpeed") + time("AttackDelay")));
}

void InfoUpgradeSetupHelper::CardLine::DamageCcCannon() {
    if (auto popup = Popup()) popup->DamageCcCannon();
    const auto cannon = _helper.GetCcCannonOverrideConfigs(_info, _setup.SelectedObject.get());
    if (!cannon) return;
    // The bar ends at the best value found over the levels, not at that of the last one.
    float most = 0;
    for (const Dictionary* level : ConfigSearchHelper::BuildingLevels(
             ConfigSearchHelper::GetBuildingConfigChain("UpgradeFrom", cannon->Current))) {
        most = std::max(most, GetDamageCcValue(level, /*buffed=*/false));
    }
    SetCounters(GetDamageCcValue(cannon->Current, /*buffed=*/false), GetDamageCcValue(cannon->Next, /*buffed=*/false),
                most);
    if (!_info) return SetCounterTextValueGreenIncrease();
    SetupBuffedCounterTextValue(_data.CounterValue, GetDamageCcValue(cannon->Current, /*buffed=*/true));
}

void InfoUpgradeSetupHelper::CardLine::SetupTargetsCount() {
    SetCounters([](const Dictionary* config) { return Number(UnitAt(config, "BulletItemCode"), "AttacksBeforeDie"); });
    // The buffed value of 0 cannot exceed the count, so an info card shows no bonus from it.
    WriteBuffOrIncrease({_data.CounterValue, _data.CounterNextValue, 0});
}

void InfoUpgradeSetupHelper::CardLine::SetupTargetsCountCcCannon() {
    const auto cannon = _helper.GetCcCannonOverrideConfigs(_info, _setup.SelectedObject.get());
    if (!cannon) return;
    // The line goes over to the levels of the cannon, which CanGrow will then read as well.
    _levels = *cannon;
    SetCountersByPropertyName("max_targets");
    SetCounterTextValueGreenIncrease();
}

} // namespace orvanta
