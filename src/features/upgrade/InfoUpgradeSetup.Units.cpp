// These are the cards of units.

#include "config/ClassIds.h"
#include "engine/scene/SceneObject.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"
#include "ui/graphics/UIRenderer3D.h"
#include "visuals/heroes/HerculesViewController.h"

namespace orvanta {

using Logic = GlobalConstants::LogicClasses;
using Units = GlobalConstants::UnitCLassIds;
using ButtonText = Info::CustomLabelType;

InfoUpgradeSetup::Pair InfoUpgradeSetup::SetupUnit(std::string_view logicClassName, const Fields& fields,
                                                   const Lines& scales) {
    return AddCards(logicClassName, scales, fields).With(&Info::LineScalesIsShort);
}

void InfoUpgradeSetup::SetupUnits() {
    const struct {
        std::string_view Name;
        Fields FieldList;
        Lines ScaleList;
    } units[] = {
        {Logic::Unit, GetUnitFieldList(), GetUnitScaleList()},
        {Logic::C4, GetUnitFieldList(), GetUnitC4ScaleList()},
        {Logic::Healer, GetUnitFieldList(), GetUnitHealerScaleList()},
        {Logic::Raven, GetRavenFieldList(), GetUnitScaleList()},
        {Logic::Lurker, GetUnitFieldList(), GetUnitScaleList()},
        {Logic::Dragonfly, GetUnitFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Berserk, GetUnitFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Maverick, GetUnitFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Blast, GeBlastFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Arc, GetUnitFieldList(), GetArcScaleList()},
        {Logic::Boiler, GetUnitFieldList(), GetBoilerScaleList()},
        {Logic::Zeus, GetZeusFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Marauder, GetMarauderFieldList(), GetMarauderScaleList()},
    };
    for (const auto& unit : units)
        SetupUnit(unit.Name, unit.FieldList, unit.ScaleList).With(&Info::CheckSubInfoPropertyName);
    SetupUnit(Logic::Tank, GetUnitFieldList(), GetTankScaleList());
    SetupUnit(Logic::Rhinoceros, GetRhinocerosFieldList(), GetRhinocerosScaleList());
    SetupUnit(std::to_string(Units::Volcano), GetUnitFieldList(), GetVolcanoScaleList());
    SetupUnit(std::to_string(Units::Snowman), GetUnitFieldList(), GetSnowmanScaleList());
    SetupSummoners();
    SetupSummonedUnits();
    SetupHercules();
}

void InfoUpgradeSetup::SetupSummoners() {
    SetupUnit(Logic::Medic, GetUnitFieldList(), GetUnitHealerScaleList())
        .Summons(ButtonText::MedicKid)
        .With(&Info::CheckSubInfoPropertyName);
    SetupUnit(std::to_string(Units::SS9), GetUnitFieldList(), GetSS9ScaleList()).Summons(ButtonText::SS9Raptor);
    SetupUnit(Logic::Seeres, GetUnitFieldList(), GetSeeresScaleList()).Summons(ButtonText::Spheres);
    SetupUnit(std::to_string(Units::WitchSeeres), GetUnitFieldList(), GetWitchSeeresScaleList())
        .Summons(ButtonText::Bats);
    SetupUnit(Logic::Moros, GetMorosFieldList(), GetMorosScaleList()).Summons(ButtonText::MorosSpheres);
}

// Nobody upgrades these: they are as strong as what brings them.
void InfoUpgradeSetup::SetupSummonedUnits() {
    for (const int32_t id : {Units::MedicKid, Units::SS9Raptor})
        SetupUnit(std::to_string(id), GetUnitFieldList(), GetUnitScaleList()).NotUpgradeable();
    for (const int32_t id : {Units::SeeresSpecial, Units::SuperSeeresSphere, Units::SeeresPerkSpecial})
        SetupUnit(std::to_string(id), GetSeeresSpecialFieldList(), GetSeeresSpecialScaleList()).NotUpgradeable();
    SetupUnit(std::to_string(Units::WitchSeeresBats), GetUnitFieldList(), GetWitchSeeresScaleList()).NotUpgradeable();
    SetupUnit(std::to_string(Units::MorosSpecial), GetMorosSpecialFieldList(), GetMorosSpecialScaleList())
        .NotUpgradeable();
    for (const int32_t id : {Units::TrapGroundSpecial, Units::TrapAirSpecial})
        SetupUnit(std::to_string(id), GetTrapUnitsFieldList(), GetTrapUnitsScaleList())
            .NotUpgradeable()
            .With(&Info::CheckSubInfoPropertyName)
            .Set(&Info::GetCustomTitle, &GetStandartInfoTitle);
}

// ---- Hercules shows with his shield, and on the card behind without it.

static HerculesViewController* HerculesIn(const UIRenderer3D& renderer) {
    return renderer.ObjectToRender() ? renderer.ObjectToRender()->GetComponent<HerculesViewController>() : nullptr;
}

static void SetupHerculesWithShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = HerculesIn(renderer)) hercules->ShowNormalState_UI();
}

static void SetupHerculesWithoutShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = HerculesIn(renderer)) hercules->ShowDamagedState_UI();
}

void InfoUpgradeSetup::SetupHercules() {
    SetupUnit(Logic::Hercules, GetUnitFieldList(), GetHerculesScaleList())
        .Summons(ButtonText::WithoutShield)
        .Set(&Info::SetupModelDelegate, &SetupHerculesWithShieldModel);
    SetupUnit(std::to_string(Units::HerculesSpecial), GetUnitFieldList(), GetHerculesSpecialScaleList())
        .Dependent()
        .Set(&Info::SetupModelDelegate, &SetupHerculesWithoutShieldModel)
        .Set(&Info::ClassForModel, Units::Hercules);
}

} // namespace orvanta
