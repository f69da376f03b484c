#include "features/upgrade/InfoUpgradeSetup.h"

#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/heroes/Hero.h"
#include "config/ClassIds.h"
#include "config/Feature.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/Container.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "features/skins/SkinsHelper.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/CardRowLists.h"
#include "features/upgrade/InfoUpgradeSetupHelper.h"
#include "localisation/L10N.h"
#include "model/world/ConfigSearchHelper.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/graphics/UIRenderer3D.h"
#include "ui/text/ZoText.h"
#include "visuals/cannon/CCWithCannonModuleVC.h"
#include "visuals/controllers/HeroViewControllerBase.h"
#include "visuals/heroes/HerculesViewController.h"

namespace orvanta {

namespace {

using namespace cards;
using namespace GlobalConstants;
using Texts = FormBuildingUpgradeConstants;
using Ids = ObjectsClassIds;
using Description = Info::Description;
using Scroll = Info::InfoScroll;
using ScrollLabel = Info::ScrollLabelType;
using Button = Info::CustomLabelType;

// ---- Cards ask these for their titles, descriptions and models.

std::string GetStandartInfoTitle(MapObject*, const Dictionary* config, const std::string& localizedObjName) {
    return localizedObjName.empty() ? DictionaryUtils::GetValueOrDefault(config, "Name").ToText() : localizedObjName;
}

auto FixedTitle(const LocalizedText& text) {
    return [&text](MapObject*, const Dictionary*, const std::string&) -> std::string { return text; };
}

template <class Building> std::string TitleUntilBuilt(MapObject* obj, const Dictionary*, const std::string& name) {
    const auto* building = dynamic_cast<Building*>(obj);
    return building && !building->IsUpgraded() ? FormatOrAsIs(Texts::BuildToTitleText, name) : "";
}

std::string NameOfUnit(const Dictionary* config) {
    return L10N::GetLocalizedL10NInfo(Format("unit_{0}", Number(config, "class_id")));
}

int32_t CannonCodeOf(const MapObject* center, bool next) {
    const int32_t code = center ? CCWithCannonMapObjectHelper::GetCannonCode(center->ObjectId()) : 0;
    return next && code != 0 ? Number(Configs().GetConfigItemByCode(code), "UpgradeTo", code) : code;
}

std::string PathOfCannon(MapObject* center, bool next) {
    const int32_t code = CannonCodeOf(center, next);
    if (code == 0) return {};
    const auto* view = dynamic_cast<CCWithCannonModuleVC*>(center->EffectsController.Get());
    const int32_t level = Number(Configs().GetConfigItemByCode(code), "level");
    return "MapObjects/" + (view ? view->GetCannonModuleInfoPrefabNameByLevel(level) : "");
}

std::string PathOfCenter(const MapObject* center, bool next) {
    constexpr int32_t lastPlainLevel = 11;
    if (!center) return {};
    const int32_t level =
        next ? Number(Configs().GetConfigItemByCode(center->ItemInt("UpgradeTo", center->Code())), "level")
             : center->GetLevel();
    return level > lastPlainLevel ? Format("MapObjects/CC_{0}_forInfo", level) : "";
}

auto PathByLevel(std::string_view format) {
    return [format](MapObject* obj, Info& card) { card.PathForModel = Format(format, obj ? obj->GetLevel() : 1); };
}

template <class View> View* ViewIn(const UIRenderer3D& renderer) {
    return renderer.ObjectToRender() ? renderer.ObjectToRender()->GetComponent<View>() : nullptr;
}

void SetAbilityStateForUIRender(UIRenderer3D& renderer, MapObject*) {
    if (auto* hero = ViewIn<HeroViewControllerBase>(renderer))
        hero->SetupAbilityStateForUIRender(/*abilityEnable=*/true);
}

void SetupHerculesWithShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = ViewIn<HerculesViewController>(renderer)) hercules->ShowNormalState_UI();
}

void SetupHerculesWithoutShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = ViewIn<HerculesViewController>(renderer)) hercules->ShowDamagedState_UI();
}

int32_t SkinOfHero(const MapObject* place) {
    const Hero* hero = HeroOf(place);
    return hero ? hero->SkinClass : 0;
}

std::string GetCustomSkinDescription(MapObject* place, const Dictionary*) {
    const int32_t skin = SkinOfHero(place);
    if (skin == HeliosSkinsClassIds::Grader || skin == HeliosSkinsClassIds::Hunter)
        return L10N::GetLocalizedL10NInfo(std::to_string(HeroOf(place)->ClassId()));
    if (skin != HeliosSkinsClassIds::Replicant) return {};
    const Dictionary* replica = InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(place);
    return L10N::GetLocalizedL10NInfo(std::to_string(Number(replica, "class_id")));
}

std::string GetReplicantPerkTitle(MapObject*, const Dictionary* perk, const std::string&) {
    return NameOfUnit(UnitAt(perk, "SpecialsCode"));
}

void GetReplicantPerkModelPath(MapObject* place, Info& card) {
    if (!HeroOf(place)) return;
    Dictionary* replica = InfoUpgradeSetupHelper::GetReplicantPerkUnitConfig(place);
    const Dictionary* first = replica ? ConfigSearchHelper::GetUnitConfigChain("UpgradeFrom", replica) : nullptr;
    if (first) card.PathForModel = Format("Units/{0}.1", Number(first, "code"));
}

std::string GetTectonicPerkTitle(MapObject* place, const Dictionary*, const std::string&) {
    const Hero* hero = HeroOf(place);
    const int32_t code = hero ? hero->GetBuffedProperty("unit_code_after_cast_perk") : 0;
    return code != 0 ? NameOfUnit(Configs().GetConfigAllUnitsByCode(code)) : "";
}

std::string UseInBattleKey(int32_t classId) {
    return Format("use_in_battle_{0}", classId);
}

void TogglePerksAction(Info&, int32_t classId, bool on) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(UseInBattleKey(classId), on ? 1 : 0);
}

void SetupTogglePerkUseInBattleAction(Info& info, int32_t classId, Toggle* toggle, ZoText* label, bool profile) {
    const bool isShown = !profile && info.ToggleIsOn &&
                         Holds(InfoUpgradeSetupHelper::GetAvailablePerksForBuilder(), std::to_string(classId));
    if (toggle) toggle->GetSceneObject().SetActive(isShown);
    if (!isShown) return;
    if (toggle)
        toggle->SetIsOnWithoutNotify(StaticDependenciesHolder::StoredPrefsManager->GetInt(UseInBattleKey(classId), 1) ==
                                     1);
    if (label) label->SetText(Texts::UsePerkInBattleLabel);
}

// ---- The cards

class InfoUpgradeDeskPair { // The info card and the upgrade card of one class are mostly alike.
public:
    Info &infoPart, &upgradePart;

    template <class T, class V> InfoUpgradeDeskPair Set(T Info::*field, const V& value) const {
        infoPart.*field = value;
        upgradePart.*field = value;
        return *this;
    }
    InfoUpgradeDeskPair With(bool Info::*flag) const { return Set(flag, true); }
    InfoUpgradeDeskPair WithButton(Button text) const {
        return With(&Info::ShowUnderFieldsInfoButton).Set(&Info::UnderFieldsInfoButtonText, text);
    }
    InfoUpgradeDeskPair NotUpgradeable() const {
        return With(&Info::DontShowUpgradeTime).With(&Info::DontShowUpgradeButton);
    }
    // Something else raises its level, so the upgrade card only compares.
    InfoUpgradeDeskPair Dependent() const {
        upgradePart.DontShowUpgradeTime = upgradePart.DontShowUpgradeButton = true;
        return *this;
    }
};

class CardMaker {
public:
    explicit CardMaker(InfoUpgradeSetup& catalogue) : _catalogue(catalogue) {}

    void AddAll() {
        AddEconomy();
        AddArmyBuildings();
        AddSquad();
        AddCommandCenter();
        AddTowers();
        AddTraps();
        AddUnits();
        AddSummoners();
        AddPerks();
        AddHeroes();
        AddHeroPerks();
        AddZergs();
    }

private:
    using Pair = InfoUpgradeDeskPair;

    template <class Row, class Kind>
    static std::vector<Ref<Row>> RowsOf(const InfoUpgradeSetup& catalogue, const std::vector<Kind>& kinds) {
        std::vector<Ref<Row>> rows;
        for (const Kind kind : kinds) rows.emplace_back(catalogue.Get(kind));
        return rows;
    }
    Info::Lines LinesOf(const Scales& scales) const { return RowsOf<LineScaleInfoData>(_catalogue, scales); }
    Info::Fields FieldsOf(const Fields& fields) const { return RowsOf<FieldInfoData>(_catalogue, fields); }

    // Most cards show a model, and their description below it.
    Info& Card(const std::string& key, const Scales& scales = {}, const Fields& fields = {}) {
        const auto card = New<Info>();
        card->Key = key;
        card->DescriptionType = Description::UnderBorders;
        card->ShowModel = true;
        card->LineScaleInfoDataList = LinesOf(scales);
        card->FieldInfoDataList = FieldsOf(fields);
        if (!_catalogue.ClassesInfo.emplace(key, card).second)
            throw InvalidOperationError("two cards are named " + key);
        return *card;
    }
    Info& InfoCard(int32_t classId, const Scales& scales = {}, const Fields& fields = {}) {
        return Card(Info::GetKey(std::to_string(classId), /*info=*/true), scales, fields);
    }
    template <class Name> Pair Building(const Name& name, const Scales& scales = {}, const Fields& fields = {}) {
        const std::string key = Format("{0}", name);
        return {Card(Info::GetKey(key, /*info=*/true), scales, fields), Card(key, scales, fields)};
    }
    template <class Name> Pair Fighter(const Name& name, const Scales& scales, const Fields& fields) {
        return Building(name, scales, fields).With(&Info::LineScalesIsShort);
    }

    void AddEconomy() {
        const auto add = [this](int32_t classId, const Scales& scales) {
            Building(classId, scales).With(&Info::ToggleIsOn);
        };
        add(Ids::UraniumReactor, {S::HitpointsRed, S::CapacityUraniumReactor, S::ProductionRateUranium});
        add(Ids::MineralExtractor, {S::HitpointsRed, S::CapacityMineralsExtractor, S::ProductionRateMinerals});
        add(Ids::GoldOreExtractor, {S::HitpointsRed, S::CapacityGoldOreExtractor, S::ProductionRateGoldOre});
        for (const int32_t id : {Ids::UraniumCollector, Ids::UraniumSpaceportStorage})
            add(id, {S::HitpointsRed, S::CapacityUranium});
        for (const int32_t id : {Ids::MineralStorage, Ids::MineralSpaceportStorage})
            add(id, {S::HitpointsRed, S::CapacityMinerals});
        for (const int32_t id : {Ids::GoldOreStorage, Ids::GoldOreSpaceportStorage})
            add(id, {S::HitpointsRed, S::CapacityGoldOre});

        Info& droneBay = InfoCard(Ids::DroneBay, {S::HitpointsRed}, {F::RangeDroneBay, F::IncreaseHPDroneBay});
        droneBay.LineScalesIsShort = true;
        droneBay.GetCustomDescription = [](MapObject*, const Dictionary*) {
            return L10N::GetLocalizedL10NInfo(Format("{0}r8", Ids::DroneBay));
        };
        Building(Ids::Laboratory, {S::HitpointsRed});
        Building(Ids::Wall, {S::HitpointsRed});
        Building(Ids::TechLab, {S::HitpointsRed, S::MaxStatues}).infoPart.ShowCrystalsInfoPanel = true;
        for (const int32_t id : {Ids::EntityStatue, Ids::ImpulseStatue, Ids::SpiritStatue, Ids::ShadowStatue})
            InfoCard(id).DescriptionType = Description::StatueBuffWithUnderBorders;
    }

    Pair Unlocker(int32_t classId, Scroll list) {
        const Pair cards =
            Building(classId).Set(&Info::DescriptionType, Description::InsideBorderCenter).Set(&Info::ScrollType, list);
        cards.infoPart.GetCodeForRendererFromObject = true;
        cards.infoPart.ScrollLabel = ScrollLabel::AvailableTechnology;
        cards.upgradePart.ScrollLabel = ScrollLabel::NewTechnology;
        return cards;
    }

    static void ListRemovableUnits(Info& card, ScrollLabel label) {
        card.ScrollLabel = label;
        card.ScrollType = Scroll::UnitsAndTechnologies;
        card.RemoveAvailableTechnologyItemsMode = true;
        card.YesButtonText = Button::Remove;
    }

    void AddArmyBuildings() {
        constexpr int32_t longDescription = 160;
        for (const int32_t id : {Ids::Factory, Ids::ZergBaseFactory}) {
            Info& card = Card(std::to_string(id));
            card.DescriptionType = Description::InsideBorderCenter;
            card.ScrollLabel = ScrollLabel::AvailableTechnology;
            card.ScrollType = Scroll::UnitsAndTechnologies;
            if (id == Ids::ZergBaseFactory) card.InfoBorderDescriptionTextHeight = longDescription;
        }
        Unlocker(Ids::DronesLaboratory, Scroll::DronesLaboratory);
        Unlocker(Ids::Aurora, Scroll::AuroraPerks).upgradePart.GetCustomTitle =
            &TitleUntilBuilt<AuroraBuilderMapObject>;
        for (const int32_t id : {Ids::UnitsLab, Ids::ZergUnitsLab}) {
            const Pair lab = Unlocker(id, Scroll::LabUnits);
            lab.upgradePart.GetCustomTitle = &TitleUntilBuilt<UnitsLabBuilderMapObject>;
            lab.upgradePart.InfoBorderDescriptionTextHeight = longDescription;
            if (id == Ids::ZergUnitsLab) lab.infoPart.InfoBorderDescriptionTextHeight = longDescription;
        }
        for (const int32_t id : {Ids::MilitaryBase, Ids::ZergMilitaryBase}) {
            const Pair base =
                Building(id, {S::UnitsCapacity}).Set(&Info::DescriptionType, Description::UnderLineScales);
            base.infoPart.LineScaleInfoDataList = LinesOf({S::UnitsReady});
            ListRemovableUnits(base.infoPart, ScrollLabel::UnitsBuilt);
        }
        Building(Ids::Ship, {S::EnergyCapacity})
            .With(&Info::ShipMode)
            .Set(&Info::DescriptionType, Description::ShipInfo)
            .Set(&Info::ScrollLabel, ScrollLabel::ShipSkins)
            .Set(&Info::ScrollType, Scroll::ShipInfo)
            .infoPart.LineScaleInfoDataList = LinesOf({S::EnergyCapacityInfo});
    }

    void AddSquad() {
        const Pair squad =
            Fighter(Ids::Squad, {S::UnitsCapacitySquad, S::HitpointsRed}, {F::SquadUnitsInsideTriggerRadius})
                .WithButton(Button::Ability);
        squad.infoPart.LineScaleInfoDataList = LinesOf({S::UnitsInsideSquad, S::HitpointsRed});
        squad.infoPart.DescriptionType = Description::None;
        ListRemovableUnits(squad.infoPart, ScrollLabel::UnitsInside);

        const std::string key = Info::GetKey(Ids::Squad, /*info=*/false, /*ccCannon=*/false, /*squadCannonMode=*/true);
        const Pair cannon = Fighter(key, {S::DamagePerSecondsSquadCannon, S::HitpointsBlue},
                                    {F::DamageType, F::Targets, F::FavoriteTarget});
        cannon.Dependent()
            .With(&Info::DontShowUpgradeTime)
            .Set(&Info::GetCustomTitle, FixedTitle(Texts::InfoSquadCannonModeTitleText));
        cannon.Set(&Info::GetCustomDescription, [](MapObject*, const Dictionary*) -> std::string {
            return Texts::InfoSquadCannonModeDescriptionText;
        });
        cannon.infoPart.FieldInfoDataList.emplace_back(_catalogue.Get(F::TriggerRadius));
        cannon.infoPart.RemoveAvailableTechnologyItemsMode = true;
    }

    void AddCommandCenter() {
        const Pair center = Building(Ids::CommandCenter, {S::HitpointsRed, S::ResourcesCapacityUnderAttack});
        center.upgradePart.DescriptionType = Description::None;
        center.upgradePart.ScrollLabel = ScrollLabel::NewTechnology;
        center.upgradePart.ScrollType = Scroll::UnitsAndTechnologies;

        const std::string key =
            Info::GetKey(Ids::CommandCenter, /*info=*/false, /*ccCannon=*/true, /*squadCannonMode=*/false);
        const Pair cannon = Fighter(key, {S::DamageCcCannon, S::TargetsCountCcCannon},
                                    {F::SplashRadiusDmgOnDeathCcCannon, F::DamageOnDeathCcCannon})
                                .WithButton(Button::Ability);
        cannon.infoPart.GetCustomTitle = FixedTitle(Texts::InfoCcCannonTitleText);
        cannon.upgradePart.GetCustomTitle = FixedTitle(Texts::UpgradeToCcCannonTitleText);
        for (const bool next : {false, true}) {
            (next ? center.upgradePart : center.infoPart).FillPathForModelDelegate =
                [next](MapObject* obj, Info& card) { card.PathForModel = PathOfCenter(obj, next); };
            Info& card = next ? cannon.upgradePart : cannon.infoPart;
            card.FillPathForModelDelegate = [next](MapObject* obj, Info& shown) {
                shown.PathForModel = PathOfCannon(obj, next);
            };
            card.GetCustomDescription = [next](MapObject* obj, const Dictionary*) {
                const int32_t code = CannonCodeOf(obj, next);
                return code != 0 ? L10N::GetLocalizedOrInputValue(std::to_string(code)) : "";
            };
        }

        const Pair perk = Effect(PerksClassIds::CcCannonDefencePerk,
                                 {S::CcCannonDefencePerkDamagePerShort, S::CcCannonDefencePerkAttackSpeedDecrease,
                                  S::CcCannonDefencePerkMoveSpeedDecrease},
                                 {F::PerkDuration, F::SplashRadius, F::DamageType, F::Targets, F::FavoriteTarget});
        perk.Dependent().upgradePart.GetCustomTitle = [](MapObject*, const Dictionary* config, const std::string&) {
            return L10N::GetLocalizedOrInputValue(Format("unit_{0}", Number(config, "class_id")));
        };
    }

    void AddTowers() {
        for (const int32_t id : {Ids::Cannon, Ids::LaserTower, Ids::Artillery, Ids::MissileTurret, Ids::PhaserCannon}) {
            Info& withModules = Fighter(id, TowerScaleList, TowerFieldList).infoPart;
            withModules.LineScaleInfoDataList =
                LinesOf(id == Ids::PhaserCannon ? PhaserCannonScaleListWithModules : TowerWithModulesScaleList);
            withModules.FieldInfoDataList = FieldsOf(TowerWithModulesFieldList);
        }
        Fighter(Ids::GatlingTower, TowerScaleList, TowerFieldList);
        Fighter(Ids::SentryCannon, TowerScaleList, TowerFieldList);
        Fighter(Ids::IonCannon, IonCannonScaleList, IonCannonFieldList);
        Fighter(Ids::Scorcher, ScorcherCannonScaleList, ScorcherCannonFieldList);
        Fighter(Ids::AirDisruptor, AirDisruptorScaleList, AirDisruptorFieldList);
        Fighter(Ids::Generator, GeneratorScaleList, GeneratorFieldList);
        Fighter(Ids::Bouncer, BouncerScaleList, TowerFieldList);
        Fighter(Ids::Prismatic, PrismaticScaleList, PrismaticFieldList);
        Fighter(Ids::DefDevastator, {S::DevastatorDamage, S::HitpointsBlue, S::LoadingCost}, TowerFieldList);

        const Pair barrier = Fighter(Ids::Barrier, {S::HitpointsBlue, S::LoadingCostMinerals},
                                     {F::Cooldown, F::Range, F::DamageType, F::Targets, F::FavoriteTarget});
        barrier.Set(&Info::DescriptionType, Description::None).With(&Info::GetCodeForRendererFromObject);
        barrier.Set(&Info::ScrollLabel, ScrollLabel::BarrierPerks).Set(&Info::ScrollType, Scroll::BarrierPerks);
        barrier.infoPart.CompactDescription = L10N::GetLocalizedOrInputValue(std::to_string(Ids::Barrier));
    }

    void AddTraps() {
        const Fields withoutRadius{F::TriggerRadius, F::DamageType, F::Targets, F::FavoriteTarget};
        Fighter(Ids::Mine, BombScaleList, BombFieldList);
        Fighter(Ids::RocketCharge, BombScaleList, BombFieldList);
        Fighter(Ids::ElectronicWarfare, ElectronicWarfareScaleList, BombFieldList);
        Fighter(Ids::HalloweenBomb, HalloweenBombScaleList, BombFieldList);
        Fighter(Ids::BlackHoleBomb, BlackHoleBombScaleList, BlackHoleBombFieldList);
        Fighter(Ids::BallisticMissile, BombScaleList, withoutRadius);
        Fighter(Ids::Bombshell, {S::DamagePerShort, S::DamageRadius, S::Rearm}, withoutRadius);
        Fighter(Ids::TrapWithUnits, TrapWithUnitsScaleList, TrapWithUnitsFieldList)
            .WithButton(Button::TrapUnits)
            .Set(&Info::ShowModel, Feature::EnableCinemaDirector());
        for (const int32_t id : {UnitCLassIds::TrapGroundSpecial, UnitCLassIds::TrapAirSpecial})
            PlainUnit(id, TrapUnitsScaleList, TrapUnitsFieldList)
                .NotUpgradeable()
                .Set(&Info::GetCustomTitle, &GetStandartInfoTitle);
    }

    template <class Name> Pair PlainUnit(const Name& name, const Scales& scales, const Fields& fields = UnitFieldList) {
        return Fighter(name, scales, fields).With(&Info::CheckSubInfoPropertyName);
    }

    void AddUnits() {
        using Logic = LogicClasses;
        PlainUnit(Logic::Unit, UnitScaleList);
        PlainUnit(Logic::Lurker, UnitScaleList);
        PlainUnit(Logic::C4, UnitC4ScaleList);
        PlainUnit(Logic::Healer, UnitHealerScaleList);
        PlainUnit(Logic::Raven, UnitScaleList, RavenFieldList);
        for (const std::string_view name : {Logic::Dragonfly, Logic::Berserk, Logic::Maverick})
            PlainUnit(name, UnitGoldOreCostScaleList);
        PlainUnit(Logic::Blast, UnitGoldOreCostScaleList, BlastFieldList);
        PlainUnit(Logic::Arc, ArcScaleList);
        PlainUnit(Logic::Boiler, BoilerScaleList);
        PlainUnit(Logic::Zeus, UnitGoldOreCostScaleList, ZeusFieldList);
        PlainUnit(Logic::Marauder, MarauderScaleList, MarauderFieldList);
        Fighter(Logic::Tank, TankScaleList, UnitFieldList);
        Fighter(Logic::Rhinoceros, RhinocerosScaleList, RhinocerosFieldList);
        Fighter(UnitCLassIds::Volcano, VolcanoScaleList, UnitFieldList);
        Fighter(UnitCLassIds::Snowman, SnowmanScaleList, UnitFieldList);
    }

    static Pair Summons(const Pair& cards, Button what) {
        return cards.WithButton(what).Set(&Info::OffsetBetweenFieldInfoWidgets,
                                          InfoUpgradeSetup::OffsetBetween6FieldsInfoWidgetsWithButton);
    }

    // The button of these cards leads to the card of what the unit calls, or turns into.
    void AddSummoners() {
        using Logic = LogicClasses;
        using Units = UnitCLassIds;
        Summons(PlainUnit(Logic::Medic, UnitHealerScaleList), Button::MedicKid);
        Summons(Fighter(Units::SS9, SS9ScaleList, UnitFieldList), Button::SS9Raptor);
        for (const int32_t id : {Units::MedicKid, Units::SS9Raptor})
            Fighter(id, UnitScaleList, UnitFieldList).NotUpgradeable();

        Summons(Fighter(Logic::Seeres, SeeresScaleList, UnitFieldList), Button::Spheres);
        for (const int32_t id : {Units::SeeresSpecial, Units::SuperSeeresSphere, Units::SeeresPerkSpecial})
            Fighter(id, SeeresSpecialScaleList, SeeresSpecialFieldList).NotUpgradeable();
        Summons(Fighter(Units::WitchSeeres, WitchSeeresScaleList, UnitFieldList), Button::Bats);
        Fighter(Units::WitchSeeresBats, WitchSeeresScaleList, UnitFieldList).NotUpgradeable();
        Summons(Fighter(Logic::Moros, MorosScaleList, MorosFieldList), Button::MorosSpheres);
        for (const int32_t id : {Units::MorosSpecial, Units::MorosSpheresPerkSpecial})
            Fighter(id, MorosSpecialScaleList, SeeresSpecialFieldList).NotUpgradeable();

        Summons(Fighter(Logic::Hercules, HerculesScaleList, UnitFieldList), Button::WithoutShield)
            .Set(&Info::SetupModelDelegate, &SetupHerculesWithShieldModel);
        Fighter(Units::HerculesSpecial, HerculesSpecialScaleList, UnitFieldList)
            .Dependent()
            .Set(&Info::SetupModelDelegate, &SetupHerculesWithoutShieldModel)
            .Set(&Info::ClassForModel, Units::Hercules);
    }

    Pair Effect(int32_t classId, const Scales& scales, const Fields& fields) {
        return Fighter(classId, scales, fields)
            .Set(&Info::ShowModel, false)
            .Set(&Info::PathForModel, Format("Cutscenes/{0}", classId));
    }

    Pair Perk(int32_t classId, const Scales& scales, const Fields& fields) {
        return Effect(classId, scales, fields)
            .With(&Info::ToggleIsOn)
            .Set(&Info::OnToggleAction, &TogglePerksAction)
            .Set(&Info::SetupToggleAction, &SetupTogglePerkUseInBattleAction);
    }

    // Only the info card has the last row.
    static Pair DropLastField(const Pair& cards) {
        cards.upgradePart.FieldInfoDataList.pop_back();
        return cards;
    }

    void AddPerks() {
        using Perks = PerksClassIds;
        const auto splash = [](const Fields& more) {
            Fields fields{F::EffectTypeSplash, F::EnergyCost};
            fields.insert(fields.end(), more.begin(), more.end());
            return fields;
        };
        const Scales nuclear{S::NuclearTotalDamage, S::AttackSpeedDecrease, S::MoveSpeedDecrease, S::AllyDamageReduce};
        DropLastField(
            Perk(Perks::AirStrikePerk, {S::AirStrikeAndSpotDamage}, splash({F::AffectTarget, F::RandomRadius})));
        Perk(Perks::AirSpotPerk, {S::AirStrikeAndSpotDamage}, splash({F::AffectTarget}));
        Perk(Perks::AreaHealingPerk, {S::TotalHealing},
             {F::EffectType, F::EnergyCost, F::AffectTarget, F::TotalAttacksTimePerks});
        DropLastField(
            Perk(Perks::FreezeBombPerk, {S::Duration}, splash({F::AffectTargetGround, F::FreezingSplashRadius})));
        Perk(Perks::MapSensingPerk, {S::MapSensingRadius}, splash({F::AffectTargetPerkAffectsExplosives}))
            .infoPart.LineScaleInfoDataList = LinesOf({S::MapSensingDamage, S::MapSensingRadius});
        Perk(Perks::StimpackPerk, {S::DamageIncreaseInPercents, S::MoveIncreaseInPercents},
             splash({F::AffectTarget, F::TotalAttacksTimePerks}));
        Perk(Perks::AcceleratorPerk, {S::MoveSpeedIncrease, S::TotalAttacksTimePerks},
             splash({F::AffectTarget, F::DamageRadiusHeroPerk}));
        DropLastField(Perk(Perks::NuclearStrikePerk, nuclear, splash({F::AffectTarget, F::SplashRadius})))
            .upgradePart.LineScaleInfoDataList.pop_back();
        Perk(Perks::DestabilizePerk, {S::DamageInPercents}, splash({F::AffectTargetsWalls, F::DamageRadiusBombs}))
            .infoPart.LineScaleInfoDataList = LinesOf({S::DamageInPercentsNew});
        Perk(Perks::PulsarsPerk, {S::SpawnPulsars}, splash({})).WithButton(Button::Pulsar);
        Perk(Perks::CarpetBombPerk, {S::CarpetBombPerkDamage, S::CarpetBombPerkDamageRadius},
             splash({F::AffectTargetGroundAndAir}));
        Perk(Perks::Anomaly, {S::AnomalyPerkTotalSpawn}, splash({})).WithButton(Button::Spheres);
        Perk(Perks::FocusPerk, {}, {})
            .Set(&Info::ShowModel, Feature::EnableCinemaDirector())
            .Set(&Info::LineScalesIsShort, false)
            .infoPart.LineScaleInfoDataList = LinesOf({S::PerkCooldown});

        Effect(Perks::BarrierAirStrike, {S::AirStrikeAndSpotDamage},
               {F::EffectTypeSplash, F::AffectTarget, F::RandomRadius})
            .Dependent();
        Effect(Perks::BarrierNuclearStrike, nuclear, {F::EffectTypeSplash, F::AffectTarget, F::SplashRadius})
            .Dependent()
            .upgradePart.LineScaleInfoDataList.pop_back();
        Effect(Perks::BarrierBlackHole, BlackHoleBombScaleList,
               {F::BlackHoleDamageRadiusBombs, F::BlackHoleDamageType, F::Targets, F::FavoriteTarget})
            .Dependent();
    }

    Pair SetupHero(int32_t classId, const Fields& fields) {
        const Pair cards = Fighter(classId, HeliosLineScalesList, fields).WithButton(Button::Ability);
        cards.infoPart.GetCustomSkinDescription = &GetCustomSkinDescription;
        if (SkinsHelper::CardsClassIdsForHero(classId).empty()) return cards;
        return cards.Set(&Info::DescriptionType, Description::None)
            .Set(&Info::ScrollLabel, ScrollLabel::HeroSkins)
            .Set(&Info::ScrollType, Scroll::HeroSkins);
    }

    void AddHeroes() {
        using Heroes = HeroesClassIds;
        using Skins = HeliosSkinsClassIds;
        SetupHero(Heroes::Voded, HeroFieldList);
        SetupHero(Heroes::Prometheus, HeroFieldList);
        for (const int32_t id : {Heroes::Helios, Heroes::Atlas, Heroes::Kratos})
            Summons(SetupHero(id, HeliosFieldList), Button::Ability);

        Info& helios = *_catalogue.ClassesInfo.at(Info::GetKey(std::to_string(Heroes::Helios), /*info=*/true));
        helios.GetMapObjectSpecificFieldsInfoDataList =
            [hunter = FieldsOf(HunterSkinFieldList),
             grader = FieldsOf(GraderSkinFieldList)](MapObject* place) -> std::optional<Info::Fields> {
            if (SkinOfHero(place) == Skins::Hunter) return hunter;
            if (SkinOfHero(place) == Skins::Grader) return grader;
            return {};
        };
        helios.GetMapObjectSpecificLineScaleInfoDataList =
            [bullet = LinesOf(HeliosBulletLineScalesList)](MapObject* place) -> std::optional<Info::Lines> {
            if (SkinOfHero(place) == Skins::Hunter || SkinOfHero(place) == Skins::Grader) return bullet;
            return {};
        };
    }

    template <class Name>
    Pair HeroPerk(const Name& name, int32_t heroClassId, const Scales& scales, const Fields& fields) {
        return Fighter(name, scales, fields)
            .Set(&Info::ClassForModel, heroClassId)
            .Set(&Info::SetupModelDelegate, &SetAbilityStateForUIRender);
    }

    static Pair BaseAbility(const Pair& cards) {
        cards.upgradePart.GetCustomTitle = &GetStandartInfoTitle;
        return cards.Dependent();
    }

    void AddHeroPerks() {
        using Heroes = HeroesClassIds;
        using Logic = LogicClasses;
        using Perks = HeroesPerksClassIds;
        BaseAbility(
            HeroPerk(Logic::FollowPerk, 0, {S::HeliosDuration}, {F::EffectTypeSplash, F::AffectTargetGroundAndAir}))
            .Set(&Info::ShowModel, false)
            .upgradePart.FieldInfoDataList = FieldsOf({F::EffectTypeSplash, F::AffectTargetGround});
        HeroPerk(Perks::HeroOnlyCastingPerk, Heroes::Helios,
                 {S::TectonicPerkDamageBuildings, S::TectonicPerkDamageWalls, S::TectonicPerkDamageUnits,
                  S::TectonicPerkDamageHeroes},
                 {F::EffectTypeSplash, F::AffectTarget, F::TectonicSplashPerkRadius})
            .Set(&Info::GetCustomTitle, &GetTectonicPerkTitle)
            .With(&Info::ShowOnlyTitle)
            .With(&Info::DontShowPropertiesChangesByVisualStyle);
        const Pair replicant = HeroPerk(Perks::ReplicantPerk, Heroes::Helios,
                                        {S::ReplicantPerkDamagePerSecond, S::ReplicantPerkHitpointsBlue},
                                        {F::ReplicantPerkMovementSpeed, F::ReplicantPerkDamageType,
                                         F::ReplicantPerkTargets, F::ReplicantPerkFavoriteTargets})
                                   .Set(&Info::GetCustomTitle, &GetReplicantPerkTitle);
        replicant.infoPart.SetupModelDelegate = nullptr;
        replicant.infoPart.FillPathForModelDelegate = &GetReplicantPerkModelPath;
        replicant.upgradePart.GetCustomSkinDescription = &GetCustomSkinDescription;
        replicant.upgradePart.DontShowUpgradeButton = true;

        BaseAbility(
            HeroPerk(Logic::RagePerk, 0,
                     {S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::HeroPerkMoveSpeedIncrease, S::HeroPerkDeployedUnits},
                     {F::HeroPerkUnitType, F::RagePerkDuration}));
        BaseAbility(
            HeroPerk(Logic::DefencePerk, Heroes::Kratos,
                     {S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::DefencePerkDuration, S::HeroPerkDeployedUnitsKratos},
                     {F::HeroPerkUnitType}));
        BaseAbility(HeroPerk(Logic::PolarizationPerk, Heroes::Voded,
                             {S::AuraDmgReductionInPercents, S::AuraDmgIncreaseInPercents, S::DefencePerkDuration},
                             {F::AuraRadius}));
        HeroPerk(Logic::FreezePerk, Heroes::Voded, {S::Duration},
                 {F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTargetGround});

        BaseAbility(HeroPerk(Perks::PrometheusRagePerk, Heroes::Prometheus,
                             {S::HeroPerkDPSIncrease, S::HeroPerkHeal, S::HeroPerkMoveSpeedIncrease},
                             {F::RagePerkDuration, F::PrometheusRocketsCount, F::PrometheusOneRocketDamage}));
        HeroPerk(Perks::HeroHealPerk, Heroes::Prometheus, {S::TotalHealing},
                 {F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTarget, F::PerkDuration});
        HeroPerk(Perks::HeroPoisonPerk, Heroes::Prometheus, {S::PoisonTotalDamage},
                 {F::EffectTypeSplash, F::DamageRadiusHeroPerk, F::AffectTarget, F::PoisonPerkDuration})
            .infoPart.FieldInfoDataList = FieldsOf(
            {F::EffectTypeSplash, F::DamageRadiusHeroPoisonPerk, F::AffectTargetHeroPoisonPerk, F::PoisonPerkDuration});
        HeroPerk(Perks::HeroEmpPerk, Heroes::Prometheus, {S::HeroPerkEmpFreezeDuration, S::HeroPerkEmpStunDuration},
                 {F::EffectTypeSplash, F::AffectTarget, F::HeroEmpPerkFreezeStunPerkBombRadius,
                  F::HeroEmpPerkMapSensingRadius});
    }

    Pair SetupZergUnit(int32_t classId, const std::vector<ZergUniqueAbility::Types>& abilities) {
        const auto title = [](MapObject*, const Dictionary*, const std::string& name) {
            return FormatOrAsIs(Texts::UpgradeDnaTitleText, name);
        };
        return Fighter(classId, ZergUnitScaleList, ZergUnitFieldList)
            .Set(&Info::GetCustomTitle, title)
            .Set(&Info::LineScaleInfoExtendedDataList, LinesOf(ZergUnitScaleListExtended))
            .Set(&Info::FieldInfoWithUniqueAbilitiesModeDataList, FieldsOf(ZergUnitFieldListExtended))
            .Set(&Info::RuzozUniqueAbilitiesDataList, RowsOf<ZergUniqueAbility>(_catalogue, abilities));
    }

    void AddZergs() {
        const Pair lab =
            Building(Ids::GeneticLaboratory).Set(&Info::InvariantContentInfoType, "UIRuzozGeneticLabInfoContentWidget");
        lab.Set(&Info::FillPathForModelDelegate, PathByLevel("ZergBase/GeneticLab/GeneticLab_{0}"));
        lab.upgradePart.DescriptionType = Description::None;
        lab.upgradePart.InvariantContentUnderBordersInfoType = "UIRuzozGeneticLabUnderBordersInfoContentWidget";
        Building(Ids::EvolutionChamber)
            .Set(&Info::InvariantContentInfoType, "UIRuzozEvolutionChamberInfoContentWidget")
            .Set(&Info::FillPathForModelDelegate, PathByLevel("ZergBase/EvolutionChamber/EvolutionChamber_{0}"));
        Building(Ids::Incubator, {S::LarvaCapacity, S::LarvaProductionPerHour})
            .Set(&Info::FillPathForModelDelegate, PathByLevel("ZergBase/Incubator/Incubator"));

        using enum ZergUniqueAbility::Types;
        using Zergs = ZergUnitsClassIds;
        SetupZergUnit(Zergs::Amaat, {TargetResources, WallsDamage, WallsJump});
        SetupZergUnit(Zergs::Arataan, {TargetSquad, PuddleAfterDeath, WallsJump});
        SetupZergUnit(Zergs::Soobek, {TargetCc, HugeDamage});
        SetupZergUnit(Zergs::Vimmana, {GivesBirthToFly});
        SetupZergUnit(Zergs::ZergFly, {})
            .NotUpgradeable()
            .Set(&Info::FieldInfoWithUniqueAbilitiesModeDataList, FieldsOf(ZergFlyUnitFieldListExtended));
    }

    InfoUpgradeSetup& _catalogue;
};

} // namespace

InfoUpgradeSetup::InfoUpgradeSetup() {
    MakeLineScales();
    MakeFields();
    MakeAbilities();
    LinkPopups();
}

void InfoUpgradeSetup::InitializeClassesInfo() {
    if (_initialized) return;
    ClassesInfo.clear();
    CardMaker(*this).AddAll();
    _initialized = true;
}

void InfoUpgradeSetup::ReinitializeClassesInfo() {
    _initialized = false;
    InitializeClassesInfo();
}

Info* InfoUpgradeSetup::Find(std::string_view key) {
    InitializeClassesInfo();
    return In(ClassesInfo, key);
}

Info* InfoUpgradeSetup::FindByConfig(const Dictionary* config, bool info, bool ccCannon, bool squadCannonMode) {
    Info* card = Find(Info::GetKey(Number(config, "class_id"), info, ccCannon, squadCannonMode));
    return card ? card : Find(Info::GetKey(DictionaryUtils::GetStringOrEmpty(config, "battle_class_name"), info));
}

void InfoUpgradeSetup::ReplaceFieldInfoOrAdd(Info::Fields& fieldsInfo, FieldsSetups target,
                                             FieldsSetups replacement) const {
    FieldInfoData* row = Get(replacement);
    if (!row) return;
    const auto place = std::ranges::find(fieldsInfo, Ref(Get(target)));
    (place != fieldsInfo.end() ? *place : fieldsInfo.emplace_back()) = row;
}

static const RegisteredService<InfoUpgradeSetup> service;

} // namespace orvanta
