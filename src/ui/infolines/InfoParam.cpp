// The three kinds of rows of info cards stand here together.

#include "config/GlobalConstants.h"
#include "config/Icons.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/Format.h"
#include "localisation/L10N.h"
#include "ui/infolines/ZergUniqueAbility.h"

namespace orvanta {

using Texts = GlobalConstants::FormBuildingUpgradeConstants;

InfoParam::~InfoParam() = default;

// A non-empty override replaces the row's own name: "Range" with the value "5" gives "Range 5".
std::string FieldInfoData::GetTextInfo(std::string_view overridePropertyName) const {
    // The conditional yields a string_view, which may point into the temporary string from
    // GetName(). That temporary lives until the end of this statement, so the choice must not be
    // moved into a string_view variable of its own.
    return Format("{0} {1}", overridePropertyName.empty() ? GetName() : overridePropertyName, CounterValue);
}

std::string FieldInfoData::GetName() const {
    // Built once, on the first call. It stores pointers to the texts rather than copies, so the
    // string is taken from the LocalizedText at each call. Two labels may point to the same text,
    // as HeroPerkDuration and TotalAttacksTimePerks do.
    static const std::map<LabelType, const LocalizedText*> names = {
        {LabelType::FavoriteTarget, &Texts::FavouriteTargetText},
        {LabelType::EffectType, &Texts::EffectTypeLabelText},
        {LabelType::AffectTargets, &Texts::AffectsTargetsLabelText},
        {LabelType::Range, &Texts::RangeLabelText},
        {LabelType::RangeLength, &Texts::Range},
        {LabelType::Targets, &Texts::TargetsText},
        {LabelType::ZergTargets, &Texts::RuzozTargetsText},
        {LabelType::RocketsCount, &Texts::RocketsCountText},
        {LabelType::OneRocketDamage, &Texts::OneRocketDamageText},
        {LabelType::TriggerRadius, &Texts::TriggerRadiusText},
        {LabelType::RuzozProductionCost, &Texts::ProductionCostText},
        {LabelType::DamageType, &Texts::DamageTypeText},
        {LabelType::EnergyCost, &Texts::PerkEnergyCostText},
        {LabelType::HousingSpace, &Texts::HousingSpaceText},
        {LabelType::MovementSpeed, &Texts::MovementSpeedText},
        {LabelType::TrainingTime, &Texts::TraningTimeText},
        {LabelType::CooldownBeforeDeathDmg, &Texts::CooldownBeforeDeathDmgText},
        {LabelType::SplashRadiusDmgOnDeath, &Texts::SplashRadiusDmgOnDeathText},
        {LabelType::IncreaseHP, &Texts::BuffLabelText},
        {LabelType::DamageRadius, &Texts::DamageRadiusText},
        {LabelType::HeroPerkUnitType, &Texts::HeroPerkUnitTypeText},
        {LabelType::HeroPerkDuration, &Texts::HeroPerkDurationText},
        {LabelType::TotalAttacksTimePerks, &Texts::HeroPerkDurationText},
        {LabelType::Transformation, &Texts::TransformationText},
        {LabelType::DamageOnDeath, &Texts::DmgOnDeathText},
        {LabelType::Stunning, &Texts::StunningText},
        {LabelType::ZeusHeroesDamage, &Texts::ZeusHeroesDamageText},
        {LabelType::ZergPlacesToDonate, &Texts::PlacesToDonateText},
        {LabelType::FreezePerkBombRadius, &Texts::FreezePerkBombRadiusText},
        {LabelType::MapSensingRadius, &Texts::MapSensingRadiusText},
        {LabelType::Rare, &Texts::SkinRareLabel},
        {LabelType::Cooldown, &Texts::ColldownTimeText},
        {LabelType::FreezingRadius, &Texts::FreezingRadiusText},
    };
    // A label without an entry, such as None, gives an empty name instead of an error. A new
    // LabelType therefore shows no name until it is added to the table.
    const auto name = names.find(Label);
    return name == names.end() ? std::string() : *name->second;
}

// With the list {1, 3}, class 3 gives true and class 2 false. An empty list gives false for any
// id, and a duplicate id changes nothing.
bool FieldInfoData::IsAvailableForClass(int32_t classId) const {
    return std::ranges::count(AvailableForClasses, classId) > 0;
}

// Differs from the field row by the colon: "Damage" with the text "120" gives "Damage: 120". It
// takes CounterTextValue as it stands, without the spaces that ShownValue() adds.
std::string LineScaleInfoData::GetTextInfo(std::string_view overridePropertyName) const {
    return Format("{0}: {1}", overridePropertyName.empty() ? GetName() : overridePropertyName, CounterTextValue);
}

// Puts a space before each coloured increase, so that it does not stick to the number in front:
// "100#g+20" becomes "100 #g+20". The work is done on a copy, and CounterTextValue keeps its form.
std::string LineScaleInfoData::ShownValue() const {
    std::string text = CounterTextValue;
    // The index runs from the last character down to 3. Walking backwards matters because an
    // insertion shifts just the characters behind it, and those still to be checked keep their
    // places. The lower bound keeps plus - 2 at 1 or more, so a text that begins with its colour,
    // like "#g+20", gets no leading space. A text of three characters or fewer, the empty one
    // included, never enters the body.
    for (size_t plus = text.size(); plus-- > 3;) // It stands behind "#" and the letter of its colour.
        if (text[plus] == '+' && text[plus - 2] == '#') text.insert(plus - 2, " ");
    return text;
}

std::string LineScaleInfoData::GetName() const {
    // Works like the table of the field rows, but the key is NameType. Several types share one
    // text on purpose of display, for example DamagePerShot and Damage, or PerkWallDamage and
    // PerkDamageWalls, so a name does not identify its type.
    static const std::map<LabelType, const LocalizedText*> names = {
        {LabelType::DamagePerShot, &Texts::DamageText},
        {LabelType::UnitsDamagePerShot, &Texts::UnitsDamageText},
        {LabelType::ZergDamagePerShot, &Texts::ZergDamagePerShortLabelText},
        {LabelType::DamagePerSeconds, &Texts::DamagePerSecondsLabelText},
        {LabelType::ExplosionDamage, &Texts::ExplosionDamageLabelText},
        {LabelType::RepairsPerSecond, &Texts::RepairsPerSecond},
        {LabelType::Damage, &Texts::DamageText},
        {LabelType::DamageRadius, &Texts::DamageRadiusWithoutDoublePointsText},
        {LabelType::Hitpoints, &Texts::HitpointsLabelText},
        {LabelType::ZergHitpoints, &Texts::ZergHitpointsLabelText},
        {LabelType::Capacity, &Texts::CapacityLabelText},
        {LabelType::OnlineUnitsLimit, &Texts::OnlineUnitsLimitLabelText},
        {LabelType::ProductionRate, &Texts::ProductionRateLabelText},
        {LabelType::Rearm, &Texts::ReArmCostText},
        {LabelType::EnergyCapacity, &Texts::EnergyCapacityLabelText},
        {LabelType::LarvaCapacity, &Texts::LarvaCapacityLabelText},
        {LabelType::ProductionPerHour, &Texts::ProductionPerHourLabelText},
        {LabelType::UnitsReady, &Texts::UnitsReadyLabelText},
        {LabelType::UnitsCapacity, &Texts::UnitsCapacityLabelText},
        {LabelType::UnitsInside, &Texts::UnitsInsideLabelText},
        {LabelType::MaxStatues, &Texts::MaxStatuesLabelText},
        {LabelType::LoadingCost, &Texts::LoadingCostLabelText},
        {LabelType::Cost, &Texts::CostText},
        {LabelType::TotalDamageAirStrike, &Texts::TotalDamageText},
        {LabelType::TotalRepairs, &Texts::TotalRepairsText},
        {LabelType::Duration, &Texts::DurationText},
        {LabelType::BuildingFreezeTime, &Texts::BuildFreezeTimeText},
        {LabelType::PerkRadius, &Texts::RadiusText},
        {LabelType::HeroRegenTime, &Texts::HeroRegenTimeText},
        {LabelType::HeroPerkDPSIncrease, &Texts::HeroPerkDpsIncreaseText},
        {LabelType::MoveSpeedDecrease, &Texts::MoveSpeedDecrease},
        {LabelType::AttackSpeed, &Texts::AttackSpeed},
        {LabelType::ZergAttackSpeed, &Texts::ZergAttackSpeed},
        {LabelType::AttackSpeedDecrease, &Texts::AttackSpeedDecrease},
        {LabelType::HeroPerkHeal, &Texts::HeroPerkHealText},
        {LabelType::HeroPerkMoveSpeedIncrease, &Texts::HeroPerkSpeedIncreaseText},
        {LabelType::MoveSpeed, &Texts::MoveSpeedText},
        {LabelType::WallDamage, &Texts::WallDamageText},
        {LabelType::HeroPerkDeployedUnits, &Texts::HeroPerkDeployedUnitsText},
        {LabelType::DefencePerkDuration, &Texts::DefencePerkDurationText},
        {LabelType::HeroPerkEmpFreezeDuration, &Texts::HeroPerkEmpFreezeDurationText},
        {LabelType::HeroPerkEmpStunDuration, &Texts::HeroPerkEmpStunDurationText},
        {LabelType::DamageAfterDeath, &Texts::DamageAfterDeathText},
        {LabelType::DamageAfterDeathPhaserCannon, &Texts::DamageAfterDeathPhaserCannonText},
        {LabelType::EnemySlowSpeedAfterDeathPhaserCannon, &Texts::EnemySpeedOnDeathText},
        {LabelType::MaxSpheres, &Texts::MaxSpheresText},
        {LabelType::MaxBats, &Texts::MaxBatsText},
        {LabelType::MaxPulsars, &Texts::MaxPulsarsText},
        {LabelType::MorosSpheres, &Texts::MorosSpheresText},
        {LabelType::HeroControlUseCount, &Texts::HeroControlUseCount},
        {LabelType::RangeOfMotion, &Texts::RangeOfMotion},
        {LabelType::ResourcesCapacityUnderAttack, &Texts::ResourcesCapacityUnderAttack},
        {LabelType::DpsDecreaseText, &Texts::DpsDecreaseText},
        {LabelType::DefenceDpsIncreaseText, &Texts::DpsDefenceIncreaseText},
        {LabelType::PerkCooldown, &Texts::RechargeTime},
        {LabelType::MaxDmgLimit, &Texts::MaxDmgLimitText},
        {LabelType::TargetsCount, &Texts::TargetsCount},
        {LabelType::RepairsPerSecondHero, &Texts::RepairsPerSecondHero},
        {LabelType::SS9Raptor, &Texts::Ss9RaptorCount},
        {LabelType::ScorcherBaseDamagePerSeconds, &Texts::BaseDamageText},
        {LabelType::ScorcherBonusDamage, &Texts::BonusDamageText},
        {LabelType::PerkWallDamage, &Texts::UniqAbilityWallsDamage},
        {LabelType::PerkDamageBuildings, &Texts::UniqAbilityBuildingsDamage},
        {LabelType::PerkDamageWalls, &Texts::UniqAbilityWallsDamage},
        {LabelType::PerkDamageHeroes, &Texts::UniqAbilityHeroesDamage},
        {LabelType::PerkDamageUnits, &Texts::UniqAbilityUnitsDamage},
    };
    // An unlisted type gives an empty name here too; GetTextInfo() would then begin with the colon
    // unless an override is passed.
    const auto name = names.find(NameType);
    return name == names.end() ? std::string() : *name->second;
}

// Turns the colour key of a bar into the shared constant. The Increase keys are separate cases,
// not computed from their base colours, so a new pair needs two entries.
Color LineScaleInfoData::GetMappedColor(ScaleColor color) {
    switch (color) {
    case ScaleColor::Red:
        return GlobalConstants::RedScaleColor;
    case ScaleColor::RedIncrease:
        return GlobalConstants::RedScaleIncreaseColor;
    case ScaleColor::Green:
        return GlobalConstants::GreenScaleColor;
    case ScaleColor::GreenIncrease:
        return GlobalConstants::GreenScaleIncreaseColor;
    case ScaleColor::Blue:
        return GlobalConstants::BlueScaleColor;
    case ScaleColor::BlueIncrease:
        return GlobalConstants::BlueScaleIncreaseColor;
    case ScaleColor::Purple:
        return GlobalConstants::PurpleScaleColor;
    case ScaleColor::PurpleIncrease:
        return GlobalConstants::PurpleScaleIncreaseColor;
    case ScaleColor::Minerals:
        return GlobalConstants::MineralsScaleColor;
    case ScaleColor::MineralsIncrease:
        return GlobalConstants::MineralsScaleIncreaseColor;
    case ScaleColor::Yellow:
        return GlobalConstants::YellowScaleColor;
    case ScaleColor::BlueGreen:
        return GlobalConstants::BlueGreenScaleColor;
    case ScaleColor::BlueGreenIncrease:
        return GlobalConstants::BlueGreenScaleIncreaseColor;
    // Takes whatever has no case above, including a key added later. Because of this branch the
    // compiler does not warn about a forgotten enumerator.
    default:
        return GlobalConstants::YellowScaleIncreaseColor;
    }
}

// Makes a new row with the look and identity of item but not its numbers. The current, next and
// maximum values, the counter text, the buff and the popup data are not copied and stay as New
// leaves them, so the caller has to fill in what it needs. A field added to the class is carried
// over only if it gets a line here.
Ref<LineScaleInfoData> LineScaleInfoData::Clone(const LineScaleInfoData& item) {
    const auto clone = New<LineScaleInfoData>();
    clone->Icon = item.Icon;
    clone->ForceIconHeight = item.ForceIconHeight;
    clone->IconAnchoredPosition = item.IconAnchoredPosition;
    clone->Width = item.Width;
    clone->NameType = item.NameType;
    // This name is half of the key under which the bar view keeps its standings. A clone shown in
    // the same list therefore moves from where the bar of the original stood.
    clone->ConfigPropertyName = item.ConfigPropertyName;
    clone->CounterValueColor = item.CounterValueColor;
    clone->CounterIncreaseValueColor = item.CounterIncreaseValueColor;
    clone->SetCounterTextValueByScaleValues = item.SetCounterTextValueByScaleValues;
    return clone;
}

// Drops the icon override together with the remembered values, so the two do not outlast each
// other.
void LineScaleInfoData::ClearRememberCountersValues() {
    OverriddenIconId.clear();
    RememberedCountersValues.reset();
    // The popup is optional. Just its remembered values are reset, directly, and the rest of its
    // data stays.
    if (PopupInfoData) PopupInfoData->RememberedCountersValues.reset();
}

// Gives the sprite name that the ability view looks up in the atlas. The names are strings even
// where they consist of digits, and must match the atlas exactly.
std::string ZergUniqueAbility::IconId() const {
    switch (Type) {
    case Types::TargetSquad:
        return "45200";
    case Types::TargetCc:
        return "10100"; // A Command Centre with a cannon is hunted as the towers are.
    case Types::TargetResources:
        return "ui_icon_resources";
    case Types::WallsJump:
        return "ui_icon_zerg_jump";
    case Types::PuddleAfterDeath:
        return "icon_zerg_bio_material";
    // Both kinds of damage share one picture, so the description has to tell them apart.
    case Types::HugeDamage:
    case Types::WallsDamage:
        return "2700";
    case Types::GivesBirthToFly:
        return "8097";
    // A type without a picture gives an empty name. The view shows the icon only if the atlas
    // lookup succeeds.
    default:
        return {};
    }
}

std::string ZergUniqueAbility::Description() const {
    // The localisation key is the fixed prefix followed by Type as Format writes it. Renaming the
    // prefix, or changing how Type is written, changes the keys and separates the abilities from
    // their texts.
    return L10N::GetLocalizedL10NInfo(Format("fbu_uniq_ability_{0}", Type));
}

} // namespace orvanta
