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

std::string FieldInfoData::GetTextInfo(std::string_view overridePropertyName) const {
    return Format("{0} {1}", overridePropertyName.empty() ? GetName() : overridePropertyName, CounterValue);
}

std::string FieldInfoData::GetName() const {
    switch (Label) {
    case LabelType::FavoriteTarget:
        return Texts::FavouriteTargetText;
    case LabelType::EffectType:
        return Texts::EffectTypeLabelText;
    case LabelType::AffectTargets:
        return Texts::AffectsTargetsLabelText;
    case LabelType::Range:
        return Texts::RangeLabelText;
    case LabelType::RangeLength:
        return Texts::Range;
    case LabelType::Targets:
        return Texts::TargetsText;
    case LabelType::ZergTargets:
        return Texts::RuzozTargetsText;
    case LabelType::RocketsCount:
        return Texts::RocketsCountText;
    case LabelType::OneRocketDamage:
        return Texts::OneRocketDamageText;
    case LabelType::TriggerRadius:
        return Texts::TriggerRadiusText;
    case LabelType::RuzozProductionCost:
        return Texts::ProductionCostText;
    case LabelType::DamageType:
        return Texts::DamageTypeText;
    case LabelType::EnergyCost:
        return Texts::PerkEnergyCostText;
    case LabelType::HousingSpace:
        return Texts::HousingSpaceText;
    case LabelType::MovementSpeed:
        return Texts::MovementSpeedText;
    case LabelType::TrainingTime:
        return Texts::TraningTimeText;
    case LabelType::CooldownBeforeDeathDmg:
        return Texts::CooldownBeforeDeathDmgText;
    case LabelType::SplashRadiusDmgOnDeath:
        return Texts::SplashRadiusDmgOnDeathText;
    case LabelType::IncreaseHP:
        return Texts::BuffLabelText;
    case LabelType::DamageRadius:
        return Texts::DamageRadiusText;
    case LabelType::HeroPerkUnitType:
        return Texts::HeroPerkUnitTypeText;
    case LabelType::HeroPerkDuration:
        return Texts::HeroPerkDurationText;
    case LabelType::TotalAttacksTimePerks:
        return Texts::HeroPerkDurationText;
    case LabelType::Transformation:
        return Texts::TransformationText;
    case LabelType::DamageOnDeath:
        return Texts::DmgOnDeathText;
    case LabelType::Stunning:
        return Texts::StunningText;
    case LabelType::ZeusHeroesDamage:
        return Texts::ZeusHeroesDamageText;
    case LabelType::ZergPlacesToDonate:
        return Texts::PlacesToDonateText;
    case LabelType::FreezePerkBombRadius:
        return Texts::FreezePerkBombRadiusText;
    case LabelType::MapSensingRadius:
        return Texts::MapSensingRadiusText;
    case LabelType::Rare:
        return Texts::SkinRareLabel;
    case LabelType::Cooldown:
        return Texts::ColldownTimeText;
    case LabelType::FreezingRadius:
        return Texts::FreezingRadiusText;
    default:
        return {};
    }
}

bool FieldInfoData::IsAvailableForClass(int32_t classId) const {
    return std::ranges::count(AvailableForClasses, classId) > 0;
}

std::string LineScaleInfoData::GetTextInfo(std::string_view overridePropertyName) const {
    return Format("{0}: {1}", overridePropertyName.empty() ? GetName() : overridePropertyName, CounterTextValue);
}

std::string LineScaleInfoData::GetName() const {
    switch (NameType) {
    case LabelType::DamagePerShot:
        return Texts::DamageText;
    case LabelType::UnitsDamagePerShot:
        return Texts::UnitsDamageText;
    case LabelType::ZergDamagePerShot:
        return Texts::ZergDamagePerShortLabelText;
    case LabelType::DamagePerSeconds:
        return Texts::DamagePerSecondsLabelText;
    case LabelType::ExplosionDamage:
        return Texts::ExplosionDamageLabelText;
    case LabelType::RepairsPerSecond:
        return Texts::RepairsPerSecond;
    case LabelType::Damage:
        return Texts::DamageText;
    case LabelType::DamageRadius:
        return Texts::DamageRadiusWithoutDoublePointsText;
    case LabelType::Hitpoints:
        return Texts::HitpointsLabelText;
    case LabelType::ZergHitpoints:
        return Texts::ZergHitpointsLabelText;
    case LabelType::Capacity:
        return Texts::CapacityLabelText;
    case LabelType::OnlineUnitsLimit:
        return Texts::OnlineUnitsLimitLabelText;
    case LabelType::ProductionRate:
        return Texts::ProductionRateLabelText;
    case LabelType::Rearm:
        return Texts::ReArmCostText;
    case LabelType::EnergyCapacity:
        return Texts::EnergyCapacityLabelText;
    case LabelType::LarvaCapacity:
        return Texts::LarvaCapacityLabelText;
    case LabelType::ProductionPerHour:
        return Texts::ProductionPerHourLabelText;
    case LabelType::UnitsReady:
        return Texts::UnitsReadyLabelText;
    case LabelType::UnitsCapacity:
        return Texts::UnitsCapacityLabelText;
    case LabelType::UnitsInside:
        return Texts::UnitsInsideLabelText;
    case LabelType::MaxStatues:
        return Texts::MaxStatuesLabelText;
    case LabelType::LoadingCost:
        return Texts::LoadingCostLabelText;
    case LabelType::Cost:
        return Texts::CostText;
    case LabelType::TotalDamageAirStrike:
        return Texts::TotalDamageText;
    case LabelType::TotalRepairs:
        return Texts::TotalRepairsText;
    case LabelType::Duration:
        return Texts::DurationText;
    case LabelType::BuildingFreezeTime:
        return Texts::BuildFreezeTimeText;
    case LabelType::PerkRadius:
        return Texts::RadiusText;
    case LabelType::HeroRegenTime:
        return Texts::HeroRegenTimeText;
    case LabelType::HeroPerkDPSIncrease:
        return Texts::HeroPerkDpsIncreaseText;
    case LabelType::MoveSpeedDecrease:
        return Texts::MoveSpeedDecrease;
    case LabelType::AttackSpeed:
        return Texts::AttackSpeed;
    case LabelType::ZergAttackSpeed:
        return Texts::ZergAttackSpeed;
    case LabelType::AttackSpeedDecrease:
        return Texts::AttackSpeedDecrease;
    case LabelType::HeroPerkHeal:
        return Texts::HeroPerkHealText;
    case LabelType::HeroPerkMoveSpeedIncrease:
        return Texts::HeroPerkSpeedIncreaseText;
    case LabelType::MoveSpeed:
        return Texts::MoveSpeedText;
    case LabelType::WallDamage:
        return Texts::WallDamageText;
    case LabelType::HeroPerkDeployedUnits:
        return Texts::HeroPerkDeployedUnitsText;
    case LabelType::DefencePerkDuration:
        return Texts::DefencePerkDurationText;
    case LabelType::HeroPerkEmpFreezeDuration:
        return Texts::HeroPerkEmpFreezeDurationText;
    case LabelType::HeroPerkEmpStunDuration:
        return Texts::HeroPerkEmpStunDurationText;
    case LabelType::DamageAfterDeath:
        return Texts::DamageAfterDeathText;
    case LabelType::DamageAfterDeathPhaserCannon:
        return Texts::DamageAfterDeathPhaserCannonText;
    case LabelType::EnemySlowSpeedAfterDeathPhaserCannon:
        return Texts::EnemySpeedOnDeathText;
    case LabelType::MaxSpheres:
        return Texts::MaxSpheresText;
    case LabelType::MaxBats:
        return Texts::MaxBatsText;
    case LabelType::MaxPulsars:
        return Texts::MaxPulsarsText;
    case LabelType::MorosSpheres:
        return Texts::MorosSpheresText;
    case LabelType::HeroControlUseCount:
        return Texts::HeroControlUseCount;
    case LabelType::RangeOfMotion:
        return Texts::RangeOfMotion;
    case LabelType::ResourcesCapacityUnderAttack:
        return Texts::ResourcesCapacityUnderAttack;
    case LabelType::DpsDecreaseText:
        return Texts::DpsDecreaseText;
    case LabelType::DefenceDpsIncreaseText:
        return Texts::DpsDefenceIncreaseText;
    case LabelType::PerkCooldown:
        return Texts::RechargeTime;
    case LabelType::MaxDmgLimit:
        return Texts::MaxDmgLimitText;
    case LabelType::TargetsCount:
        return Texts::TargetsCount;
    case LabelType::RepairsPerSecondHero:
        return Texts::RepairsPerSecondHero;
    case LabelType::SS9Raptor:
        return Texts::Ss9RaptorCount;
    case LabelType::ScorcherBaseDamagePerSeconds:
        return Texts::BaseDamageText;
    case LabelType::ScorcherBonusDamage:
        return Texts::BonusDamageText;
    case LabelType::PerkWallDamage:
        return Texts::UniqAbilityWallsDamage;
    case LabelType::PerkDamageBuildings:
        return Texts::UniqAbilityBuildingsDamage;
    case LabelType::PerkDamageWalls:
        return Texts::UniqAbilityWallsDamage;
    case LabelType::PerkDamageHeroes:
        return Texts::UniqAbilityHeroesDamage;
    case LabelType::PerkDamageUnits:
        return Texts::UniqAbilityUnitsDamage;
    default:
        return {};
    }
}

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
    default:
        return GlobalConstants::YellowScaleIncreaseColor;
    }
}

Ref<LineScaleInfoData> LineScaleInfoData::Clone(const LineScaleInfoData& item) {
    const auto clone = New<LineScaleInfoData>();
    clone->Icon = item.Icon;
    clone->ForceIconHeight = item.ForceIconHeight;
    clone->IconAnchoredPosition = item.IconAnchoredPosition;
    clone->Width = item.Width;
    clone->NameType = item.NameType;
    clone->ConfigPropertyName = item.ConfigPropertyName;
    clone->CounterValueColor = item.CounterValueColor;
    clone->CounterIncreaseValueColor = item.CounterIncreaseValueColor;
    clone->SetCounterTextValueByScaleValues = item.SetCounterTextValueByScaleValues;
    return clone;
}

void LineScaleInfoData::ClearRememberCountersValues() {
    OverriddenIconId.clear();
    RememberedCountersValues.reset();
    if (PopupInfoData) PopupInfoData->RememberedCountersValues.reset();
}

std::string ZergUniqueAbility::IconId() const {
    switch (Type) {
    case Types::TargetSquad:
        return "45200";
    case Types::TargetCc:
        return "40100";
    case Types::TargetResources:
        return "ui_icon_resources";
    case Types::WallsJump:
        return "ui_icon_zerg_jump";
    case Types::PuddleAfterDeath:
        return "icon_zerg_bio_material";
    case Types::HugeDamage:
    case Types::WallsDamage:
        return "2700";
    case Types::GivesBirthToFly:
        return "8097";
    default:
        return {};
    }
}

std::string ZergUniqueAbility::Description() const {
    return L10N::GetLocalizedL10NInfo(Format("fbu_uniq_ability_{0}", Type));
}

} // namespace orvanta
