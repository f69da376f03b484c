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

// Registers unit cards, each pair made by SetupUnit from a key, a field list and a scale list.
// Plain units come from a table, and those that need other settings follow it. Units that call
// others get a button to the card of what they call, and the called units have their own cards
// with their own setters. Keys are either logic class names or unit ids written as text.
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
        {Logic::Arc, GeArcFieldList(), GetArcScaleList()},
        {Logic::Boiler, GeBoilerFieldList(), GetBoilerScaleList()},
        {Logic::Zeus, GetZeusFieldList(), GetUnitGoldOreCostScaleList()},
        {Logic::Marauder, GetMarauderFieldList(), GetMarauderScaleList()},
    };
    // The flag goes to all units of the table. Those set up below the loop are kept out because
    // they do not get it, so moving one into the table would change its cards.
    for (const auto& unit : units)
        SetupUnit(unit.Name, unit.FieldList, unit.ScaleList).With(&Info::CheckSubInfoPropertyName);
    SetupUnit(Logic::Tank, GetUnitFieldList(), GetTankScaleList());
    SetupUnit(Logic::Rhinoceros, GetRhinocerosFieldList(), GetRhinocerosScaleList());
    SetupUnit(std::to_string(Units::Volcano), GetUnitFieldList(), GetVolcanoScaleList());
    SetupUnit(std::to_string(Units::Snowman), GetUnitFieldList(), GetSnowmanScaleList());
    // It lends its hero these two, and nothing else of it counts.
    SetupUnit(HeroDroneClass, {}, GetTrapUnitsScaleList());
    SetupSummoners();
    SetupSummonedUnits();
    SetupHercules();
}

// ---- Units that call others. The button under their fields leads to the card of those.

static void ShowSummoned(Info& card, ButtonText what) {
    // The three settings belong together: the button, its text, and the tighter spacing that
    // leaves room for it.
    card.ShowUnderFieldsInfoButton = true;
    card.UnderFieldsInfoButtonText = what;
    card.OffsetBetweenFieldInfoWidgets = InfoUpgradeSetup::OffsetBetween6FieldsInfoWidgetsWithButton;
}

// Apply takes a function of the card alone, so each summoner has a small setter that fixes its
// button text.
static void SetMedicCustomInfo(Info& card) {
    ShowSummoned(card, ButtonText::MedicKid);
}

static void SetSS9CustomInfo(Info& card) {
    ShowSummoned(card, ButtonText::SS9Raptor);
}

static void SetSeeresCustomInfo(Info& card) {
    ShowSummoned(card, ButtonText::Spheres);
}

static void SetWitchSeeresCustomInfo(Info& card) {
    ShowSummoned(card, ButtonText::Bats);
}

static void SetMorosCustomInfo(Info& card) {
    ShowSummoned(card, ButtonText::MorosSpheres);
}

void InfoUpgradeSetup::SetupSummoners() {
    // Medic is the one summoner here that also gets the flag the table units have. It shares its
    // scales with Healer.
    SetupUnit(Logic::Medic, GetUnitFieldList(), GetUnitHealerScaleList())
        .Apply(&SetMedicCustomInfo)
        .With(&Info::CheckSubInfoPropertyName);
    SetupUnit(std::to_string(Units::SS9), GetUnitFieldList(), GetSS9ScaleList()).Apply(&SetSS9CustomInfo);
    SetupUnit(Logic::Seeres, GetSeeresFieldList(), GetSeeresScaleList()).Apply(&SetSeeresCustomInfo);
    SetupUnit(std::to_string(Units::WitchSeeres), GetWitchSeeresFieldList(), GetWitchSeeresScaleList())
        .Apply(&SetWitchSeeresCustomInfo);
    SetupUnit(Logic::Moros, GetMorosFieldList(), GetMorosScaleList()).Apply(&SetMorosCustomInfo);
}

// ---- What they call. Nobody upgrades these: they are as strong as what brings them.

void InfoUpgradeSetup::TrapUnitsCustomInfo(Info& card) {
    // Hides the upgrade on both cards of the pair, whereas HerculesSpecialInfoSetter spares the
    // info card.
    HideUpgrade(card);
    card.GetCustomTitle = &GetStandartInfoTitle;
}

void InfoUpgradeSetup::SetupSummonedUnits() {
    SetupUnit(std::to_string(Units::MedicKid), GetUnitFieldList(), GetUnitScaleList()).Apply(&SetMedicKidCustomInfo);
    SetupUnit(std::to_string(Units::SS9Raptor), GetUnitFieldList(), GetUnitScaleList()).Apply(&SetSS9RaptorCustomInfo);
    // The three spheres have separate ids but share lists and setter, so a change here reaches all
    // of them.
    for (const int32_t id : {Units::SeeresSpecial, Units::SuperSeeresSphere, Units::SeeresPerkSpecial})
        SetupUnit(std::to_string(id), GetSeeresSpecialFieldList(), GetSeeresSpecialScaleList())
            .Apply(&SetSeeresSpecialCustomInfo);
    // The bats use the same two lists as WitchSeeres, who calls them; only the setter differs.
    SetupUnit(std::to_string(Units::WitchSeeresBats), GetWitchSeeresFieldList(), GetWitchSeeresScaleList())
        .Apply(&SetWitchSeeresBatsCustomInfo);
    SetupUnit(std::to_string(Units::MorosSpecial), GetMorosSpecialFieldList(), GetMorosSpecialScaleList())
        .Apply(&SetMorosSpecialCustomInfo);
    for (const int32_t id : {Units::TrapGroundSpecial, Units::TrapAirSpecial})
        SetupUnit(std::to_string(id), GetTrapUnitsFieldList(), GetTrapUnitsScaleList())
            .Apply(&TrapUnitsCustomInfo)
            .With(&Info::CheckSubInfoPropertyName);
}

// ---- Hercules shows with his shield, and on the card behind without it.

static HerculesViewController* HerculesIn(const UIRenderer3D& renderer) {
    // Gives null when nothing is being rendered or the object is not Hercules, and both callers
    // then leave the model alone.
    return renderer.ObjectToRender() ? renderer.ObjectToRender()->GetComponent<HerculesViewController>() : nullptr;
}

// Both pairs of cards draw the Hercules model, so the state with the shield is set outright here
// and not taken for granted.
static void SetupHerculesWithShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = HerculesIn(renderer)) hercules->ShowNormalState_UI();
}

static void SetupHerculesWithoutShieldModel(UIRenderer3D& renderer, MapObject*) {
    if (auto* hercules = HerculesIn(renderer)) hercules->ShowDamagedState_UI();
}

static void SetHerculesCustomInfo(Info& card) {
    // Nothing is summoned here: the same button simply leads to the card without the shield.
    ShowSummoned(card, ButtonText::WithoutShield);
}

void InfoUpgradeSetup::HerculesSpecialInfoSetter(Info& card) {
    // The setter runs on both cards and tells them apart by key: one that ends with InfoPostFix is
    // the info card and stays as it is.
    if (!card.Key.ends_with(Info::InfoPostFix)) HideUpgrade(card);
}

void InfoUpgradeSetup::SetupHercules() {
    SetupUnit(Logic::Hercules, GetUnitFieldList(), GetHerculesScaleList())
        .Apply(&SetHerculesCustomInfo)
        .Set(&Info::SetupModelDelegate, &SetupHerculesWithShieldModel);
    // This id has cards of its own but borrows the model of Units::Hercules, and the delegate then
    // puts that model into its damaged state.
    SetupUnit(std::to_string(Units::HerculesSpecial), GetUnitFieldList(), GetHerculesSpecialScaleList())
        .Apply(&HerculesSpecialInfoSetter)
        .Set(&Info::SetupModelDelegate, &SetupHerculesWithoutShieldModel)
        .Set(&Info::ClassForModel, Units::Hercules);
}

} // namespace orvanta
