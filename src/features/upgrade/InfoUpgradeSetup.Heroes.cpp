// These are the cards of heroes and of what they cast.

#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "engine/scene/SceneObject.h"
#include "features/skins/SkinsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/L10N.h"
#include "model/world/ConfigSearchHelper.h"
#include "ui/graphics/UIRenderer3D.h"
#include "visuals/controllers/HeroViewControllerBase.h"

namespace orvanta {

using namespace cards;
using Logic = GlobalConstants::LogicClasses;
using Heroes = GlobalConstants::HeroesClassIds;
using Perks = GlobalConstants::HeroesPerksClassIds;
using Skins = GlobalConstants::HeliosSkinsClassIds;
using ButtonText = Info::CustomLabelType;

// Their long lists of fields need room for the button below.
static void SetAtlasHeroCustomInfo(Info& card) {
    // Helios gets this spacing too, because he is set up with the field list of Atlas.
    card.OffsetBetweenFieldInfoWidgets = InfoUpgradeSetup::OffsetBetween6FieldsInfoWidgetsWithButton;
}

static void SetKratosHeroCustomInfo(Info& card) {
    card.OffsetBetweenFieldInfoWidgets = InfoUpgradeSetup::OffsetBetween6FieldsInfoWidgetsWithButton;
}

// Builds the cards hero by hero, each followed by the perks that hero casts. SetupHero gives all
// of them the same scales and an ability button, and only the fields differ. Perks go through
// AddHeroPerk, or through AddBaseAbility when they have no level of their own. Helios needs more
// than the rest, since his fields, scales and texts depend on the skin he wears.
void InfoUpgradeSetup::SetupHeroes() {
    const Pair helios = SetupHero(Heroes::Helios, GetAtlasFieldList()).Apply(&SetAtlasHeroCustomInfo);
    // Pointers are used so that the callbacks land on the two cards themselves and not on copies
    // of them.
    for (Info* card : {&helios.infoPart, &helios.upgradePart}) {
        // Both callbacks are bound to this object, so it has to live as long as the cards may call
        // them.
        card->GetMapObjectSpecificFieldsInfoDataList = {this, &InfoUpgradeSetup::GetHeliosFieldsInfo};
        card->GetMapObjectSpecificLineScaleInfoDataList = {this, &InfoUpgradeSetup::GetHeliosLineScales};
    }
    SetupFollowPerk();
    SetupHeliosTectonicPerk();
    SetupHeliosReplicantPerk();

    SetupHero(Heroes::Atlas, GetAtlasFieldList()).Apply(&SetAtlasHeroCustomInfo);
    SetupRagePerk();

    SetupHero(Heroes::Kratos, GetHeroKratosFieldList()).Apply(&SetKratosHeroCustomInfo);
    SetupDefencePerk();

    SetupHero(Heroes::Voded, GetHeroFieldList());
    SetupPolarizationPerk();
    SetupVodedFreezePerk();

    SetupHero(Heroes::Prometheus, GetHeroFieldList());
    SetupPrometheusRagePerk();
    SetupHeroHealPerk();
    SetupHeroPoisonPerk();
    SetupHeroEmpPerk();
}

// ---- Heroes

static int32_t SkinOfHero(const MapObject* place) {
    // Gives 0 when the place holds no hero, so callers can compare skins without a null check of
    // their own.
    const Hero* hero = HeroOf(place);
    return hero ? hero->SkinClass : 0;
}

// Follows SpecialsCode in the perk's config to the unit it brings, and gives the class_id of that
// unit, not of the perk.
static int32_t GetReplicantPerkUnitClassId(const Dictionary* perk) {
    return Number(UnitAt(perk, "SpecialsCode"), "class_id");
}

// The cases read hero without a check. That holds as long as no skin id is 0, because 0 is what
// SkinOfHero gives when there is no hero.
static std::string GetCustomSkinDescription(MapObject* place, const Dictionary*) {
    const Hero* hero = HeroOf(place);
    switch (SkinOfHero(place)) {
    case Skins::Grader:
    case Skins::Hunter:
        return L10N::GetLocalizedL10NInfo(std::to_string(hero->ClassId()));
    case Skins::Replicant:
        // The text belongs to the unit the perk brings: the hero's perk code leads to the perk's
        // config, that to the unit, and its class_id is the key.
        return L10N::GetLocalizedL10NInfo(
            std::to_string(GetReplicantPerkUnitClassId(Configs().GetConfigAllUnitsByCode(hero->PerkCode()))));
    // Other skins, and a place without a hero, get an empty string.
    default:
        return {};
    }
}

// The scales of Helios serve every hero set up here; what a caller chooses is the fields.
InfoUpgradeSetup::Pair InfoUpgradeSetup::SetupHero(int32_t classId, const Fields& fields) {
    const Pair cards = AddCards(classId, GetHeliosLineScalesList(), fields)
                           .With(&Info::LineScalesIsShort)
                           .WithButton(ButtonText::Ability);
    // Only the info card gets this callback. The replicant perk sets it on its upgrade card by
    // itself.
    cards.infoPart.GetCustomSkinDescription = &GetCustomSkinDescription;
    // A hero without skin cards stops here and keeps his description. For the others the list of
    // skins replaces it on both cards.
    if (SkinsHelper::CardsClassIdsForHero(classId).empty()) return cards;
    return cards.Set(&Info::DescriptionType, Info::Description::None)
        .Set(&Info::ScrollLabel, Info::ScrollLabelType::HeroSkins)
        .Set(&Info::ScrollType, Info::InfoScroll::HeroSkins);
}

// Two skins of Helios fight with other weapons.
std::optional<Info::Fields> InfoUpgradeSetup::GetHeliosFieldsInfo(MapObject* place) {
    // A place without a hero has skin 0 and, like any other skin, falls through to the plain
    // Helios fields.
    if (SkinOfHero(place) == Skins::Hunter) return GetHunterSkinFieldList();
    return SkinOfHero(place) == Skins::Grader ? GetGraderSkinFieldList() : GetHeliosFieldList();
}

std::optional<Info::Lines> InfoUpgradeSetup::GetHeliosLineScales(MapObject* place) {
    // Hunter and Grader share one scale list, although GetHeliosFieldsInfo gives each of them its
    // own fields.
    const bool hasBullet = SkinOfHero(place) == Skins::Hunter || SkinOfHero(place) == Skins::Grader;
    return hasBullet ? GetHeliosBulletLineScalesList() : GetHeliosLineScalesList();
}

// ---- Their perks. The model is the hero who casts them.

static void SetAbilityStateForUIRender(UIRenderer3D& renderer) {
    // Nothing happens when the renderer has no object yet or the object has no hero controller, so
    // the delegates below can be called in either case.
    auto* hero =
        renderer.ObjectToRender() ? renderer.ObjectToRender()->GetComponent<HeroViewControllerBase>() : nullptr;
    if (hero) hero->SetupAbilityStateForUIRender(/*abilityEnable=*/true);
}

// The model delegate also passes a map object, which the ability pose does not need. The wrappers
// below do the same work, and some serve more than one perk: this one is also set for the follow
// perk and for the rage of Prometheus.
static void SetupRagePerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupDefencePerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupPolarizationPerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupHeroHealPerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupHeroPoisonPerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupHeroEmpPerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

static void SetupHeroHeliosTectonicPerkHeroModel(UIRenderer3D& renderer, MapObject*) {
    SetAbilityStateForUIRender(renderer);
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::AddHeroPerk(std::string_view name, int32_t heroClassId, const Lines& scales,
                                                     const Fields& fields) {
    // ClassForModel points the model at the hero, since the card's own key names a perk.
    return AddCards(name, scales, fields).With(&Info::LineScalesIsShort).Set(&Info::ClassForModel, heroClassId);
}

// For perks keyed by number: the id becomes text, so 42 is stored under "42", and the overload
// above does the rest.
InfoUpgradeSetup::Pair InfoUpgradeSetup::AddHeroPerk(int32_t classId, int32_t heroClassId, const Lines& scales,
                                                     const Fields& fields) {
    return AddHeroPerk(std::to_string(classId), heroClassId, scales, fields);
}

// Every hero knows one of these, which grows with him.
InfoUpgradeSetup::Pair InfoUpgradeSetup::AddBaseAbility(std::string_view name, int32_t heroClassId, const Lines& scales,
                                                        const Fields& fields) {
    // Dependent is what sets these apart from perks made with AddHeroPerk alone. The standard info
    // title then goes to the upgrade card only.
    const Pair cards = AddHeroPerk(name, heroClassId, scales, fields).Dependent();
    cards.upgradePart.GetCustomTitle = &GetStandartInfoTitle;
    return cards;
}

void InfoUpgradeSetup::SetupFollowPerk() {
    // The chain ends on upgradePart because its last step is for one card: the info card keeps
    // ground and air as targets, while the upgrade card names ground only. Settings meant for both
    // cards must come before it.
    AddBaseAbility(Logic::FollowPerk, 0, Rows({S::HeliosDuration}),
                   Rows({F::EffectTypeSplash, F::AffectTargetGroundAndAir}))
        .Set(&Info::SetupModelDelegate, &SetupRagePerkHeroModel)
        .Set(&Info::ShowModel, false)
        .upgradePart.FieldInfoDataList = Rows({F::EffectTypeSplash, F::AffectTargetGround});
}

static std::string GetTectonicPerkTitle(MapObject* place, const Dictionary*, const std::string&) {
    const Hero* hero = HeroOf(place);
    // This is a unit code, not a class_id, so it has to be looked up in the configs before it can
    // form a title key. Code 300 with class_id 42 leads to "unit_42".
    const int32_t code = hero ? hero->GetBuffedProperty("unit_code_after_cast_perk") : 0;
    // Reached both without a hero and when the property is 0; the title is then empty.
    if (code == 0) return {};
    return L10N::GetLocalizedL10NInfo(Format("unit_{0}", Number(Configs().GetConfigAllUnitsByCode(code), "class_id")));
}

void InfoUpgradeSetup::SetupHeliosTectonicPerk() {
    // Uses AddHeroPerk, so the perk is not marked as dependent. The title callback is set on both
    // cards, unlike the one in AddBaseAbility.
    AddHeroPerk(Perks::HeroOnlyCastingPerk, Heroes::Helios,
                Rows({S::TectonicPerkDamageBuildings, S::TectonicPerkDamageWalls, S::TectonicPerkDamageUnits,
                      S::TectonicPerkDamageHeroes}),
                Rows({F::EffectTypeSplash, F::AffectTarget, F::TectonicSplashPerkRadius}))
        .Set(&Info::SetupModelDelegate, &SetupHeroHeliosTectonicPerkHeroModel)
        .Set(&Info::GetCustomTitle, &GetTectonicPerkTitle)
        .With(&Info::ShowOnlyTitle)
        .With(&Info::DontShowPropertiesChangesByVisualStyle);
}

// Works from the perk's config alone, so unlike GetTectonicPerkTitle it needs no hero on the map.
static std::string GetReplicantPerkTitle(MapObject*, const Dictionary* perk, const std::string&) {
    return L10N::GetLocalizedL10NInfo(Format("unit_{0}", GetReplicantPerkUnitClassId(perk)));
}

static void GetReplicantPerkModelPath(MapObject* place, Info& card) {
    // There is none while he wears another skin.
    Dictionary* unit = InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(place);
    // The path is built from the config found by following UpgradeFrom, not from the unit's
    // current one, so upgraded units share one model path.
    const Dictionary* first = unit ? ConfigSearchHelper::GetUnitConfigChain("UpgradeFrom", unit) : nullptr;
    // With a code of 300 the path is "Units/300.1". Without a config the card keeps the path it
    // had.
    if (first) card.PathForModel = Format("Units/{0}.1", Number(first, "code"));
}

void InfoUpgradeSetup::SetupHeliosReplicantPerk() {
    // The two cards part ways below: the info card shows the unit that is called, the upgrade card
    // shows Helios casting.
    const Pair cards = AddHeroPerk(Perks::ReplicantPerk, Heroes::Helios,
                                   Rows({S::ReplicantPerkDamagePerSecond, S::ReplicantPerkHitpointsBlue}),
                                   Rows({F::ReplicantPerkMovementSpeed, F::ReplicantPerkDamageType,
                                         F::ReplicantPerkTargets, F::ReplicantPerkFavoriteTargets}))
                           .Set(&Info::GetCustomTitle, &GetReplicantPerkTitle);
    // Clears the hero that AddHeroPerk has just set, as this card takes its model from the path
    // delegate. It must come after AddHeroPerk.
    cards.infoPart.ClassForModel = 0;
    cards.infoPart.FillPathForModelDelegate = &GetReplicantPerkModelPath;
    cards.upgradePart.SetupModelDelegate = &SetupHeroHeliosTectonicPerkHeroModel;
    cards.upgradePart.GetCustomSkinDescription = &GetCustomSkinDescription;
    cards.upgradePart.DontShowUpgradeButton = true;
}

void InfoUpgradeSetup::SetupRagePerk() {
    // Passes 0 as the hero, as the follow perk does, so ClassForModel is 0 on both cards; the
    // other perks name their hero.
    AddBaseAbility(
        Logic::RagePerk, 0,
        Rows({S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::HeroPerkMoveSpeedIncrease, S::HeroPerkDeployedUnits}),
        Rows({F::HeroPerkUnitType, F::RagePerkDuration}))
        .Set(&Info::SetupModelDelegate, &SetupRagePerkHeroModel);
}

void InfoUpgradeSetup::SetupDefencePerk() {
    // Duration is a scale here, whereas the rage perk lists it among the fields. The deployed
    // units also have a scale made for Kratos.
    AddBaseAbility(
        Logic::DefencePerk, Heroes::Kratos,
        Rows({S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::DefencePerkDuration, S::HeroPerkDeployedUnitsKratos}),
        Rows({F::HeroPerkUnitType}))
        .Set(&Info::SetupModelDelegate, &SetupDefencePerkHeroModel);
}

void InfoUpgradeSetup::SetupPolarizationPerk() {
    AddBaseAbility(Logic::PolarizationPerk, Heroes::Voded,
                   Rows({S::AuraDmgReductionInPercents, S::AuraDmgIncreaseInPercents, S::DefencePerkDuration}),
                   Rows({F::AuraRadius}))
        .Set(&Info::SetupModelDelegate, &SetupPolarizationPerkHeroModel);
}

void InfoUpgradeSetup::SetupVodedFreezePerk() {
    // Not a base ability, so it is neither dependent nor given the standard title. It borrows the
    // polarization delegate, which only switches on the ability pose.
    AddHeroPerk(Logic::FreezePerk, Heroes::Voded, Rows({S::Duration}),
                Rows({F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTargetGround}))
        .Set(&Info::SetupModelDelegate, &SetupPolarizationPerkHeroModel);
}

void InfoUpgradeSetup::SetupPrometheusRagePerk() {
    // AddBaseAbility takes a name, so the id is turned into text here; AddHeroPerk has an overload
    // that does this itself.
    AddBaseAbility(std::to_string(Perks::PrometheusRagePerk), Heroes::Prometheus,
                   Rows({S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::HeroPerkMoveSpeedIncrease}),
                   Rows({F::RagePerkDuration, F::PrometheusRocketsCount, F::PrometheusOneRocketDamage}))
        .Set(&Info::SetupModelDelegate, &SetupRagePerkHeroModel);
}

void InfoUpgradeSetup::SetupHeroHealPerk() {
    AddHeroPerk(Perks::HeroHealPerk, Heroes::Prometheus, Rows({S::TotalHealing}),
                Rows({F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTarget, F::PerkDuration}))
        .Set(&Info::SetupModelDelegate, &SetupHeroHealPerkHeroModel);
}

void InfoUpgradeSetup::SetupHeroPoisonPerk() {
    // The first field list stays on the upgrade card only. The info card gets a full replacement,
    // in which radius and targets are the poison perk's own.
    AddHeroPerk(Perks::HeroPoisonPerk, Heroes::Prometheus, Rows({S::PoisonTotalDamage}),
                Rows({F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTarget, F::PoisonPerkDuration}))
        .Set(&Info::SetupModelDelegate, &SetupHeroPoisonPerkHeroModel)
        .infoPart.FieldInfoDataList = Rows(
        {F::EffectTypeSplash, F::DamageRadiusHeroPoisonPerk, F::AffectTargetHeroPoisonPerk, F::PoisonPerkDuration});
}

void InfoUpgradeSetup::SetupHeroEmpPerk() {
    AddHeroPerk(Perks::HeroEmpPerk, Heroes::Prometheus,
                Rows({S::HeroPerkEmpFreezeDuration, S::HeroPerkEmpStunDuration}),
                Rows({F::EffectTypeSplash, F::AffectTarget, F::HeroEmpPerkFreezeStunPerkBombRadius,
                      F::HeroEmpPerkMapSensingRadius}))
        .Set(&Info::SetupModelDelegate, &SetupHeroEmpPerkHeroModel);
}

} // namespace orvanta
