/*
 * Describes one bar of an info card in two layers: a setup that stays with the row, such as its
 * name type, config property, colours and texts, and values that a filling overwrites, such as the
 * counters, their text and the visibility. The row is shared and mutable, so a reader gets what
 * the last filling left. The initial values below hold only for a new row; a filling must
 * therefore reset whatever it depends on. Colours are stored as enum entries and turned into real
 * ones on request. A snapshot of three counters can be kept beside the live ones without changing
 * them.
 */
#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Maths.h"
#include "ui/infolines/InfoParam.h"
#include "ui/results/AnimatedValueData.h"

namespace orvanta {

class LineScaleInfoData : public InfoParam { // This row of an info card is a bar.
public:
    // A colour travels as one of these entries, here and in the script models' ProgressInfo, and
    // becomes a Color through GetMappedColor. The entries are numbered by position: Red is 0 and
    // Green is 2, so a new entry put before Green would make it 3. Append new ones if the numbers
    // are kept anywhere outside the code.
    enum class ScaleColor : int32_t {
        Red,
        RedIncrease,
        Green,
        GreenIncrease,
        GreenDecrease,
        Blue,
        BlueIncrease,
        Purple,
        PurpleIncrease,
        Minerals,
        MineralsIncrease,
        Yellow,
        YellowIncrease,
        BlueGreen,
        BlueGreenIncrease
    };
    // Reflection knows only the entries listed here, so a new one has to be added to both lists.
    // The same holds for the other described enums of this class.
    BOOST_DESCRIBE_NESTED_ENUM(ScaleColor, Red, RedIncrease, Green, GreenIncrease, GreenDecrease, Blue, BlueIncrease,
                               Purple, PurpleIncrease, Minerals, MineralsIncrease, Yellow, YellowIncrease, BlueGreen,
                               BlueGreenIncrease)
    enum class IconType : int32_t {
        DamagePerShotOrSeconds,
        ZergDamagePerShotOrSeconds,
        Damage,
        DamageIncrease,
        DamageRadius,
        Hitpoints,
        ZergHitpoints,
        Uranium,
        Minerals,
        GoldOre,
        OnlineUnitsLimit,
        ProductionRateUranium,
        ProductionRateMinerals,
        ProductionRateGoldOre,
        Rearm,
        Energy,
        EnergyInfo,
        Units,
        Statue,
        Duration,
        AbilityDuration,
        HeroRegenTime,
        HeroPerkMoveSpeedIncrease,
        WallDamage,
        ZergAttackSpeed,
        HeroPerkDeployedUnits,
        HeroPerkDeployedUnitsPrometheus,
        HeroPerkDeployedUnitsKratos,
        HeroPerkDeployedUnitsHelios,
        DeathDamage,
        HeroControlUseCount,
        SeeresSpheres,
        MorosMinions,
        DisruptDistance,
        ResourcesCapacityUnderAttack,
        Heal,
        Larva,
        LarvaProduction,
        LarvaRecharge,
        DefenceFreezeTime,
        UnitsStunTime,
        SS9Raptor,
        TectonicPerkDamageBuildings,
        TectonicPerkDamageWalls,
        TectonicPerkDamageHeroes,
        TectonicPerkDamageUnits,
        ReplicantPerkUnitsMaxCount
    };
    BOOST_DESCRIBE_NESTED_ENUM(IconType, DamagePerShotOrSeconds, ZergDamagePerShotOrSeconds, Damage, DamageIncrease,
                               DamageRadius, Hitpoints, ZergHitpoints, Uranium, Minerals, GoldOre, OnlineUnitsLimit,
                               ProductionRateUranium, ProductionRateMinerals, ProductionRateGoldOre, Rearm, Energy,
                               EnergyInfo, Units, Statue, Duration, AbilityDuration, HeroRegenTime,
                               HeroPerkMoveSpeedIncrease, WallDamage, ZergAttackSpeed, HeroPerkDeployedUnits,
                               HeroPerkDeployedUnitsPrometheus, HeroPerkDeployedUnitsKratos,
                               HeroPerkDeployedUnitsHelios, DeathDamage, HeroControlUseCount, SeeresSpheres,
                               MorosMinions, DisruptDistance, ResourcesCapacityUnderAttack, Heal, Larva,
                               LarvaProduction, LarvaRecharge, DefenceFreezeTime, UnitsStunTime, SS9Raptor,
                               TectonicPerkDamageBuildings, TectonicPerkDamageWalls, TectonicPerkDamageHeroes,
                               TectonicPerkDamageUnits, ReplicantPerkUnitsMaxCount)
    enum class WidthType : int32_t { Long, Short, ShipMode };
    BOOST_DESCRIBE_NESTED_ENUM(WidthType, Long, Short, ShipMode)
    enum class LabelType : int32_t {
        // It must stay first: NameType is value-initialised, which gives the entry numbered 0.
        None,
        DamagePerShot,
        UnitsDamagePerShot,
        ZergDamagePerShot,
        DamagePerSeconds,
        ExplosionDamage,
        RepairsPerSecond,
        Damage,
        DamageRadius,
        Hitpoints,
        ZergHitpoints,
        Capacity,
        OnlineUnitsLimit,
        ProductionRate,
        Rearm,
        EnergyCapacity,
        LarvaCapacity,
        ProductionPerHour,
        UnitsReady,
        UnitsCapacity,
        UnitsInside,
        MaxStatues,
        LoadingCost,
        Cost,
        TotalDamageAirStrike,
        TotalRepairs,
        Duration,
        BuildingFreezeTime,
        PerkRadius,
        HeroRegenTime,
        HeroPerkDPSIncrease,
        MoveSpeedDecrease,
        AttackSpeed,
        ZergAttackSpeed,
        AttackSpeedDecrease,
        HeroPerkHeal,
        HeroPerkMoveSpeedIncrease,
        MoveSpeed,
        WallDamage,
        HeroPerkDeployedUnits,
        DefencePerkDuration,
        HeroPerkEmpFreezeDuration,
        HeroPerkEmpStunDuration,
        DamageAfterDeath,
        DamageAfterDeathPhaserCannon,
        EnemySlowSpeedAfterDeathPhaserCannon,
        MaxSpheres,
        MaxBats,
        MaxPulsars,
        MorosSpheres,
        HeroControlUseCount,
        RangeOfMotion,
        ResourcesCapacityUnderAttack,
        DpsDecreaseText,
        DefenceDpsIncreaseText,
        PerkCooldown,
        MaxDmgLimit,
        TargetsCount,
        RepairsPerSecondHero,
        SS9Raptor,
        ScorcherBaseDamagePerSeconds,
        ScorcherBonusDamage,
        PerkWallDamage,
        PerkDamageBuildings,
        PerkDamageWalls,
        PerkDamageHeroes,
        PerkDamageUnits
    };
    // How the numbers and the text are found.
    enum class LineScaleUniq : int32_t {
        // As the first entry it has the value 0, which makes it what a row gets when the catalogue
        // sets no UniqType.
        None,
        Universal,
        SquadUnitsCapacity,
        SquadUnitsInside,
        EnergyCapacityInfo,
        LarvaProductionPerHour,
        UnitsReady,
        LoadingCost,
        DividedByCellSize,
        CarpetBombPerkDamageRadius,
        TotalPerkDamage,
        MapSensingDamage,
        PoisonPerkDamage,
        PerkDuration,
        BuildingFreezeDuration,
        PrismaticDamage,
        ScorcherBonusDamage,
        GeneratorDamage,
        BoilerDamagePerSeconds,
        ZergWallDamage,
        HeroRegenTime,
        HeroPerkDPSIncrease,
        HeroPerkHeal,
        HeroPerkMoveSpeedIncrease,
        DefencePerkDuration,
        HeroPerkEmpFreezeDuration,
        HeroPerkEmpStunDuration,
        BlackHoleFieldValueInPercents,
        FieldValueInPercents,
        FieldValueInPercentsMultipliedBy100,
        FieldValueInPercentsNew,
        BoostedResourcePerHour,
        TotalAttacksTimePerks,
        PerkCooldown,
        TargetsCount,
        DamageCcCannon,
        TargetsCountCcCannon,
        HeroPerkDeployedUnitsCount,
        HeroControlUseCount,
        BlackHoleDamagePerShort,
        ZergDamagePerSeconds,
        ZergDamagePerShort,
        ZergAttackSpeed,
        RhinocerosDamagePerSeconds,
        SquadCannonDamagePerSeconds,
        RhinocerosHitpoints,
        DamageAllBuffs,
        DamagePerSecondAllBuffs,
        ApplyDamageReduce,
        NuclearTotalDamage,
        AnomalyPerkTotalSpawn,
        UnitPerkValueInPercent,
        TectonicPerkDamage,
        ReplicantPerkDamagePerSecond,
        ReplicantPerkHitpointsBlue,
        ReplicantPerkUnitsMaxCount,
        DamagePerSecondsBullet,
        DamageOnDeathPlusModules,
        SpiderModuleSpeedDecrease
    };

    // This is the setup side of the smaller value beside the bar: names and identifiers only. What
    // is shown for it lies in SubInfoData.
    struct SubInfoSetup {
        std::string SubInfoPropertyName, SubInfoPropertyInfoTextId, SubInfoIconId;
    };
    // This is the filled side of the same thing. It starts invisible, so a row without a sub value
    // needs no further step.
    struct SubInfoData {
        bool Visible = false;
        float Value = 0;
        std::string Icon;
    };
    // The field order matters, because RememberCountersValues fills this by position: the buffed
    // value comes first here, but last among that method's parameters.
    struct RememberedData {
        float BuffedValue = 0, CounterValue = 0, CounterNextValue = 0;
    };

    // In these formats {0} is the base value and the higher numbers are the additions. This one is
    // for a value that has no addition.
    static constexpr std::string_view infoUpgradeTextFormat = "{0}";
    // With 100 and 20 the result is "100#G+20##". The plus sign belongs to the format, so the
    // addition is passed without one.
    static constexpr std::string_view infoUpgradeOneBuffTextFormat = "{0}#G+{1}##";
    // The minus sign belongs to the format here, so the amount is passed as a positive number: 100
    // and 20 give "100#G-20##".
    static constexpr std::string_view infoUpgradeOneBuffMinusTextFormat = "{0}#G-{1}##";
    // No sign is added here, so the second value has to bring its own: 100 and -20 give
    // "100#R-20##".
    static constexpr std::string_view infoUpgradeOneBuffNoPlusRedTextFormat = "{0}#R{1}##";
    // Two additions stay apart and are not summed: 100, 20 and 5 give "100#G+20+5##".
    static constexpr std::string_view infoUpgradeTwoBuffTextFormat = "{0}#G+{1}+{2}##";

    // The catalogue sets these.
    LabelType NameType{};
    std::string ConfigPropertyName;
    // None means that the row has no sub value to set up; that differs from a setup whose strings
    // are empty.
    std::optional<SubInfoSetup> LineScaleSubInfoSetup;
    // IconType has no empty entry, so a row that leaves this unset holds DamagePerShotOrSeconds,
    // the entry numbered 0.
    IconType Icon{};
    // The callback gets the row as a mutable reference, so it can write the result, such as
    // OverriddenIconId, straight into it for the given unit class.
    Callback<void(LineScaleInfoData&, int32_t unitClass)> SetupOverriddenIconIdCallback;
    std::optional<float> ForceIconHeight;
    std::optional<Vector2> IconAnchoredPosition;
    std::string BuffCustomFormat, CounterTextValuePrefNotUniqType, ForceCounterTextValue;
    // The row holds a counted reference to another row of its own type. Do not let such references
    // form a circle, since the counts would then not reach zero and the rows would not be freed.
    Ref<LineScaleInfoData> PopupInfoData;
    LineScaleUniq UniqType{};
    // An empty optional and LineScaleUniq::None are two different states, so test for a value
    // before comparing.
    std::optional<LineScaleUniq> HeroNoSkinLinkedBaseType;
    // Left unset, both are Red, the entry numbered 0, so a bar has no state without a colour.
    ScaleColor CounterValueColor{}, CounterIncreaseValueColor{};
    bool OppositeValueColorType = false, CcCannonOnly = false, DamagePerShot = false, MinusNeeded = false;
    bool SetCounterTextValueByScaleValues = true, SetScalesInstantly = true;
    float SetScalesDefaultDuration = 0.5f;

    // Each filling sets these.
    float MaxCounterValue = 0, CounterValue = 0, CounterNextValue = 0;
    std::string CounterTextValue, OverriddenIconId;
    // Optional, so that a buffed value of 0 can be told from having no buffed value.
    std::optional<float> BuffedTempValue;
    std::optional<AnimatedValueData> CounterBuffValue;
    // The present and the next level have separate sub values, each with its own visibility.
    SubInfoData SubLineInfoData, SubLineInfoDataNext;
    std::optional<bool> Grows; // whether the levels differ in it; none: the configuration tells
    WidthType Width{};
    // A filling that changes one of these must be matched by one that sets it back, because the
    // next card gets the same row object.
    bool InfoMode = true, SavingSpace = false, Hidden = false;
    std::optional<RememberedData> RememberedCountersValues;

    static Color GetMappedColor(ScaleColor color);
    static Ref<LineScaleInfoData> Clone(const LineScaleInfoData& item); // the look, and no value
    // The colour is looked up at each call, so a change of CounterValueColor shows at the next
    // one.
    Color ScaleValueColor() const { return GetMappedColor(CounterValueColor); }
    Color ScaleIncreaseValueColor() const { return GetMappedColor(CounterIncreaseValueColor); }
    // The forced text is its own switch: an empty string means that there is none, so an empty
    // text cannot be forced.
    bool ShowPopupWithCounterTextValue() const { return !ForceCounterTextValue.empty(); }
    std::string GetTextInfo(std::string_view overridePropertyName) const override;
    std::string GetName() const;
    std::string ShownValue() const; // What an upgrade adds stands apart.
    // It replaces the whole earlier snapshot and leaves the live counters alone. The braces below
    // follow the field order of RememberedData, not the parameter order: a call with (10, 12, 3)
    // stores 3 as BuffedValue, 10 as CounterValue and 12 as CounterNextValue. All three are
    // floats, so the compiler would not notice a swap.
    void RememberCountersValues(float counterValue, float counterNextValue, float buffedValue) {
        RememberedCountersValues = {buffedValue, counterValue, counterNextValue};
    }
    void ClearRememberCountersValues();
};

} // namespace orvanta
