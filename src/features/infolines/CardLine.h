/*
 * Computes a card bar by running one reader function over several levels of the same thing. The
 * SetCounters templates pass the current, next and last level through that function, hand the
 * three results to the plain SetCounters, and then FindGrowth compares the first level with the
 * last. Text is written by separate methods that take a ValuesForOld bundle and a Measure. Popup
 * and OfBlackHole give further lines by value, so a setup can run on another line's terms, as the
 * BlackHole wrappers do.
 */
#pragma once

#include "features/upgrade/InfoUpgradeSetupHelper.h"

namespace orvanta {

// Fills one bar of a card: the numbers of this, the next and the last level, and the text. The numbers of a bar are
// often not those of its text: a bar of damage counts by shot, and its text by second.
class InfoUpgradeSetupHelper::CardLine {
public:
    // The line refers to the helper and the row data instead of copying them, so both must outlive
    // it.
    CardLine(InfoUpgradeSetupHelper& helper, LineScaleInfoData& data, Levels levels, bool instantly,
             ZergBuffData* contextParam);
    void SetupScalesTexts();
    bool CanGrow() const;

private:
    using Kind = ValueCalcType;
    // Writers that declare a default use Plain; the others make the caller name the measure.
    enum class Measure { Plain, Percent, Seconds };
    // Starts at zero in each part. Remember takes it by reference and may change the caller's
    // figures, while WriteWithRemembered works on its own copy.
    struct ValuesForOld {
        float counterValue = 0, nextCounterValue = 0, buffedValue = 0;
    };
    struct Change { // how far the values are from the remembered ones
        float Now = 0, Next = 0;
    };

    // ---- What all lines share (CardLine.cpp)

    static const Dictionary* FirstLevel(const Dictionary* last);
    // May come back empty, so check the result before using the line in it.
    std::optional<CardLine> Popup() const;
    CardLine OfBlackHole() const;
    int32_t Read(std::string_view key, const Dictionary* config = nullptr, int32_t otherwise = 0) const;
    int32_t Own(Kind kind, const Dictionary* config, bool withCards) const; // the line's own property
    int32_t ApplyBuff(int32_t value, std::string_view key, const Dictionary* config = nullptr) const;
    // A negative buff counts as none: -5 gives 0, and 20 stays 20.
    int32_t Aura() const { return std::max(_setup.AuraDmgIncreaseBuff, 0); }
    float GetBuffedValue() const { return float(std::abs(Read(_key))); } // What a healer does counts below zero.
    bool SetDroneBayBuff() const;
    // Milliseconds to seconds, divided as floats so that 1500 gives 1.5 and not 1. A cycle of 0
    // counts as one second, so damage divided by the result stays finite and equals the damage
    // itself.
    static float SecondsOf(int32_t attackCycle) { return attackCycle == 0 ? 1 : float(attackCycle) / 1000; }
    float BurstSeconds(std::string_view attackSpeedPropertyName) const;

    void SetCounters(float value, float next, float max);
    // The function is called for three levels in no fixed order, and again in FindGrowth, so it
    // must depend on nothing but the level it is given. No level is checked for null here before
    // the call.
    template <class Of> void SetCounters(const Of& of) {
        SetCounters(of(_levels.Current), of(_levels.Next), of(_levels.Max));
        FindGrowth(of);
    }
    // Differs from SetCounters when _info is set: the next value becomes 0. Readings of 100, 120
    // and 200 are then passed on as 100, 0 and 200. The last level and the growth are read in both
    // modes.
    template <class Of> void SetCountersOfMode(const Of& of) {
        SetCounters(of(_levels.Current), _info ? 0 : of(_levels.Next), of(_levels.Max));
        FindGrowth(of);
    }
    // Compares just the two ends: 50 at the first level and 50 at the last means no growth,
    // whatever the levels between hold. When there is no first level, Grows keeps the value it
    // had. Both readings are turned into floats first, so integer and float readers are compared
    // in the same way.
    template <class Of> void FindGrowth(const Of& of) {
        const Dictionary* first = FirstLevel(_levels.Max);
        if (first) _data.Grows = float(of(first)) != float(of(_levels.Max));
    }
    void SetCountersByPropertyName(std::string_view key);
    void SetRhinoverosCountersValues();
    ValuesForOld GetCounterAndBuffedValues(std::string_view attackSpeedPropertyName = "AttackSpeed");
    int32_t GetHeroBulletDamage() const;
    void ControlSubLineData();

    static std::string SetCounterTextValueOneParameter(float value, Measure measure = Measure::Plain);
    static std::string WithGain(const std::string& value, const std::string& gain, bool isShown);
    void SetCounterTextValueTwoParameters(float first, float second, Measure measure = Measure::Plain);
    void SetCounterTextValueTreeParameters(float first, float second, float third, Measure measure);
    // Gives how many buffs it wrote.
    int32_t SetupBuffedCounterTextValue(float counterValue, float buffedValue, Measure measure = Measure::Plain);
    void SetCounterTextValueGreenIncrease();
    void WriteBuffOrIncrease(const ValuesForOld& values, Measure measure = Measure::Plain);
    void WriteWithRemembered(ValuesForOld values, Measure measure);
    float CalculateRememberCounterValuesDiffs(float buffedValue) const;
    float Remember(ValuesForOld& values);
    Change ControlParametersFormPlusMinusDisplay(int32_t& counterValue, int32_t& nextCounterValue);
    bool ControlTextValuesByRememberedCountersValuesDiffs(Change change, Measure measure = Measure::Plain);

    void ShowWhatItIsPaidWith();
    bool WroteForcedText();
    void SetupTextByPropertyName(std::string_view attackSpeedPropertyName = "AttackSpeed", bool withSpawned = false);
    // The temporary line is gone when this statement ends, so a setup run on it must not leave
    // behind a pointer or reference to the line itself.
    void SetupBlackHoleDamagePerShot() { OfBlackHole().SetupTextByPropertyName(); }
    void SetupUniversal();
    void SetupDmgAllBuffs();
    void SetupDamagePerSecondsAllBuffs();
    bool ShowDamagePerShot() const;
    void SetupWallDamage();
    void SetupZergAtackSpeed();

    // ---- Capacities, perks, heroes and percentages (CardLine.Perks.cpp)

    void SetShare(int32_t have, int32_t limit);
    void SetupSquadUnitsCapacity();
    void SetupSquadUnitsInside();
    void SetupEnergyCapacityInfo();
    // The occupied count goes first and the limit second. Both are plain integers, so the compiler
    // won't notice a swap.
    void SetupUnitsReady() { SetShare(_setup.SpaceportCurrentUnits, _setup.SpaceportUnitsLimit); }
    void SetupLarvaProductionPerHor();
    void SetupBoostedResourcePerHourX2();
    void AppendBoost(int32_t factor, int32_t buffsShown);
    void SetupLoadingCost();
    void SetupPropertyDividedByRadius();
    void SetupCarpetBombPerkDamageRadius();
    float GetTotalDamage(const Dictionary* config, bool raw, bool withCards) const;
    void SetupTotalPerkDamage();
    void SetupMapSensingDamage();
    void SetupTotalPoisonPerkDamage();
    void SetupNuclearStrikePerkTotalDamage();
    void WriteDuration(float milliseconds, float nextMilliseconds);
    void SetupPerkDuration();
    void SetupBuildingFreezeDuration();
    void SetupTotalAttacksTimePerks();
    void SetupPerkCooldown();
    void SetupAnomalyPerk();
    void WritePercentages();
    void SetupUnitPerkValueInPercent();
    void SetupApplyDamageReduce();
    void SetupSpiderModuleSpeedDecreaseLineScaleValueInPercents();
    void SetupTectonicPerkDamage(Dictionary* unit, std::string_view format);
    void SetupLineScaleHeroSkinSummonedItemProperty(std::string_view summonedItemCodePropertyName,
                                                    std::string_view format);
    void SetupReplicantPerkProperty(bool isReplicaUnit);
    void SetupHeroRegenTime();
    Levels LevelsOfHero() const;
    void SetupHeroPerkDPSIncrease();
    void SetupHeroPerkMoveSpeedIncrease();
    void SetupHeroPerkDuration(std::string_view property, const Levels& levels);
    void SetupDefencePerkDuration();
    void SetupHeroEmpPerkDuration();
    void GetHeroInfoItemByOverriddenProperty();
    void SetupFieldValueInPercents(float divisor);
    void SetupBlackHoleFieldValueInPercents() { OfBlackHole().SetupFieldValueInPercents(1); }
    void SetupFieldValueInPercentsNew();

    // ---- Weapons (CardLine.Weapons.cpp)

    float OverTime(float damage) const;
    void SetupBuffedCounterTextValuePrismatic(float low, float raisedTop, float top);
    void SetupDamagePerSecondsBullet();
    void SetupPrismaticDamage();
    void SetupScorcherBonusDamage();
    void SetupGeneratorDamage();
    void SetupBoilerDamagePerSecondsOrShort();
    void SetupDamageOnDeathPlusModules();
    float GetDamageCcValue(const Dictionary* cannon, bool buffed) const;
    void DamageCcCannon();
    void SetupTargetsCount();
    void SetupTargetsCountCcCannon();

    // Reference members let a line be copied, which returning it in an optional relies on, but
    // rule out assigning one line to another.
    InfoUpgradeSetupHelper& _helper;
    LineScaleInfoData& _data;
    const SetupParameters& _setup;
    // Refers to a string held elsewhere, which has to stay alive as long as the line does.
    const std::string& _key;
    // Held by value, so a line made from this one can carry other levels without disturbing it.
    Levels _levels;
    Hero* _hero;
    bool _info, _instantly;
    ZergBuffData* _contextParam;
};

} // namespace orvanta
