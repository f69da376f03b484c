/*
 * Describes one row of an info card as plain data. Label selects the name through GetName(),
 * CounterValue is text ready to be shown, and Icon is the key of the picture. A remembered value
 * is stored beside the current one, so changing either leaves the other as it was.
 */
#pragma once

#include "ui/infolines/InfoParam.h"

namespace orvanta {

enum class FieldsInfoValueType : int32_t;

class FieldInfoData : public InfoParam { // This row of an info card has a name and a value.
public:
    enum class IconType : int32_t {
        FavoriteTarget,
        Target,
        DamageArea,
        DamageType,
        Energy,
        HousingSpace,
        MovementSpeed,
        TrainingTime,
        Unit,
        Larva,
        Rare
    };
    // Boost.Describe knows just the enumerators listed here, so a new IconType belongs in both
    // places.
    BOOST_DESCRIBE_NESTED_ENUM(IconType, FavoriteTarget, Target, DamageArea, DamageType, Energy, HousingSpace,
                               MovementSpeed, TrainingTime, Unit, Larva, Rare)
    enum class LabelType : int32_t {
        // The default; GetName() has no entry for it and returns an empty name.
        None,
        FavoriteTarget,
        EffectType,
        AffectTargets,
        Range,
        RangeLength,
        Targets,
        ZergTargets,
        RocketsCount,
        OneRocketDamage,
        TriggerRadius,
        RuzozProductionCost,
        DamageType,
        EnergyCost,
        HousingSpace,
        MovementSpeed,
        TrainingTime,
        CooldownBeforeDeathDmg,
        SplashRadiusDmgOnDeath,
        IncreaseHP,
        DamageRadius,
        HeroPerkUnitType,
        HeroPerkDuration,
        // Shares its text with HeroPerkDuration.
        TotalAttacksTimePerks,
        Transformation,
        DamageOnDeath,
        Stunning,
        ZeusHeroesDamage,
        ZergPlacesToDonate,
        FreezePerkBombRadius,
        MapSensingRadius,
        Rare,
        Cooldown,
        FreezingRadius
    };
    struct RememberedData {
        std::string CounterValue;
    };

    FieldsInfoValueType type{};
    bool InfoMode = true;
    LabelType Label{};
    std::string CounterValue;
    IconType Icon{};
    std::string CustomFormatStringCode;
    std::optional<FieldsInfoValueType> HeroNoSkinLinkedBaseType; // A skin's value is compared with that field.
    // The view switches the scene object of the whole row by this flag.
    bool Visible = true;
    // An empty list means no class, not every class.
    std::vector<int32_t> AvailableForClasses;
    // No value means nothing was remembered, which differs from a remembered empty text.
    std::optional<RememberedData> RememberedCountersValues;

    std::string GetTextInfo(std::string_view overridePropertyName) const override;
    std::string GetName() const;
    bool IsAvailableForClass(int32_t classId) const;
    void RememberCountersValues(std::string counterValue) { RememberedCountersValues = {std::move(counterValue)}; }
    void ClearRememberCountersValues() { RememberedCountersValues.reset(); }
};

} // namespace orvanta
