// These are the cards of the economy and of the base.

#include "battle/buildings/AuroraBuilderMapObject.h"
#include "battle/buildings/UnitsLabBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "config/ClassIds.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/upgrade/CardConfigs.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"
#include "localisation/L10N.h"
#include "visuals/cannon/CCWithCannonModuleVC.h"

namespace orvanta {

using namespace cards;
using Ids = GlobalConstants::ObjectsClassIds;
using Texts = GlobalConstants::FormBuildingUpgradeConstants;
using Description = Info::Description;
using Scroll = Info::InfoScroll;
using ScrollLabel = Info::ScrollLabelType;
using ButtonText = Info::CustomLabelType;

// This is the text height for cards whose description needs more room: the upgrade card of the
// units lab, both cards of the zerg lab and the card of the zerg factory.
constexpr int32_t longDescription = 160;

// Each call below registers the cards of one class or mode, and none of them reads a card that
// another has made. A new building needs its own call here, or its cards are never created.
void InfoUpgradeSetup::SetupBuildings() {
    UraniumReactorInit();
    MineralExtractorInit();
    GoldOreExtractorInit();
    // The spaceport storages go through the same functions as the ordinary ones with another class
    // number, so a change to such a function reaches both buildings.
    UraniumCollectorInit(Ids::UraniumCollector);
    UraniumCollectorInit(Ids::UraniumSpaceportStorage);
    MineralStorageInit(Ids::MineralStorage);
    MineralStorageInit(Ids::MineralSpaceportStorage);
    GoldOreStorageInit(Ids::GoldOreStorage);
    GoldOreStorageInit(Ids::GoldOreSpaceportStorage);
    DroneBayInit();
    LaboratoryInit();
    DronesLaboratoryInit();
    TechLabInit();
    SquadInit();
    SquadCannonModeInit();
    FactoryInit();
    ZergFactoryInit();
    UnitsLabInit();
    ZergUnitsLabInit();
    MilitaryBaseInit();
    ZergMilitaryBaseInit();
    AuroraInit();
    BarrierInit();
    WallInit();
    ShipInit();
    CommandCenterInit();
    CommandCenterWithCannonInit();
}

// ---- The economy. The toggle lets one tap collect from all of a kind.

void InfoUpgradeSetup::UraniumReactorInit() {
    // AddCards makes the info card and the upgrade card and returns references to both, so a
    // setting chained after it is written into the two cards themselves.
    AddCards(Ids::UraniumReactor, Rows({S::HitpointsRed, S::CapacityUraniumReactor, S::ProductionRateUranium}))
        .With(&Info::ToggleIsOn);
}

void InfoUpgradeSetup::MineralExtractorInit() {
    AddCards(Ids::MineralExtractor, Rows({S::HitpointsRed, S::CapacityMineralsExtractor, S::ProductionRateMinerals}))
        .With(&Info::ToggleIsOn);
}

void InfoUpgradeSetup::GoldOreExtractorInit() {
    AddCards(Ids::GoldOreExtractor, Rows({S::HitpointsRed, S::CapacityGoldOreExtractor, S::ProductionRateGoldOre}))
        .With(&Info::ToggleIsOn);
}

void InfoUpgradeSetup::UraniumCollectorInit(int32_t classId) {
    // A collector or storage produces nothing by itself, so it has a capacity bar and no bar for a
    // production rate, unlike the three above.
    AddCards(classId, Rows({S::HitpointsRed, S::CapacityUranium})).With(&Info::ToggleIsOn);
}

void InfoUpgradeSetup::MineralStorageInit(int32_t classId) {
    AddCards(classId, Rows({S::HitpointsRed, S::CapacityMinerals})).With(&Info::ToggleIsOn);
}

void InfoUpgradeSetup::GoldOreStorageInit(int32_t classId) {
    AddCards(classId, Rows({S::HitpointsRed, S::CapacityGoldOre})).With(&Info::ToggleIsOn);
}

// ---- Buildings that make, teach or keep

void InfoUpgradeSetup::DroneBayInit() {
    // Both cards share the short bars and the two fields. The description is replaced on the info
    // card alone, and the upgrade card keeps the usual one.
    const Pair cards = AddCards(Ids::DroneBay, Rows({S::HitpointsRed}), Rows({F::RangeDroneBay, F::IncreaseHPDroneBay}))
                           .With(&Info::LineScalesIsShort);
    // The text is looked up each time the getter is called, by a key made of the class number
    // followed by r8. Neither the object nor its configuration is used, so it is the same at every
    // level.
    cards.infoPart.GetCustomDescription = [](MapObject*, const Dictionary*) {
        return L10N::GetLocalizedL10NInfo(Format("{0}r8", Ids::DroneBay));
    };
}

void InfoUpgradeSetup::LaboratoryInit() {
    AddCards(Ids::Laboratory, Rows({S::HitpointsRed}));
}

void InfoUpgradeSetup::TechLabInit() {
    // The pair is a temporary, but infoPart refers to the card in the catalogue, so the flag stays
    // set after this statement.
    AddCards(Ids::TechLab, Rows({S::HitpointsRed, S::MaxStatues})).infoPart.ShowCrystalsInfoPanel = true;
}

void InfoUpgradeSetup::WallInit() {
    AddCards(Ids::Wall, Rows({S::HitpointsRed}));
}

// The list of the info card tells what the building has taught, and that of the upgrade card what comes next.
InfoUpgradeSetup::Pair InfoUpgradeSetup::AddUnlocker(int32_t classId, Scroll list) {
    // Description and list are the same on both cards, and the lines below set what differs. The
    // pair is returned so that each caller can add its own title, rows or text height.
    const Pair cards =
        AddCards(classId).Set(&Info::DescriptionType, Description::InsideBorderCenter).Set(&Info::ScrollType, list);
    // Only the info card takes the code for its model from the object itself.
    cards.infoPart.GetCodeForRendererFromObject = true;
    cards.infoPart.ScrollLabel = ScrollLabel::AvailableTechnology;
    cards.upgradePart.ScrollLabel = ScrollLabel::NewTechnology;
    return cards;
}

// The title asks to build for as long as the building exists but is not yet upgraded. A null
// object or one of another type makes the cast give null, and then the result is an empty text, as
// it is once the building has been upgraded. The type is a template parameter, so every instance
// is a plain function that fits GetCustomTitle.
template <class Building>
static std::string TitleUntilBuilt(MapObject* obj, const Dictionary*, const std::string& name) {
    const auto* building = dynamic_cast<Building*>(obj);
    return building && !building->IsUpgraded() ? FormatOrAsIs(Texts::BuildToTitleText, name) : "";
}

void InfoUpgradeSetup::DronesLaboratoryInit() {
    AddUnlocker(Ids::DronesLaboratory, Scroll::DronesLaboratory);
}

void InfoUpgradeSetup::UnitsLabInit() {
    // The reference leads to the card and not into the temporary pair, so it may be used after
    // this statement. The capacity row goes to both cards, the lines below to the upgrade card
    // alone.
    Info& upgrade = AddUnlocker(Ids::UnitsLab, Scroll::LabUnits)
                        .Set(&Info::LineScaleInfoDataList, Rows({S::UnitsCapacity}))
                        .upgradePart;
    upgrade.InfoBorderDescriptionTextHeight = longDescription;
    upgrade.GetCustomTitle = &TitleUntilBuilt<UnitsLabBuilderMapObject>;
}

// Unlike the ordinary lab, this one has no capacity row, and the larger text height goes to both
// cards. The title function is shared, as both labs are tested for the same builder type.
void InfoUpgradeSetup::ZergUnitsLabInit() {
    AddUnlocker(Ids::ZergUnitsLab, Scroll::LabUnits)
        .Set(&Info::InfoBorderDescriptionTextHeight, longDescription)
        .upgradePart.GetCustomTitle = &TitleUntilBuilt<UnitsLabBuilderMapObject>;
}

void InfoUpgradeSetup::AuroraInit() {
    // The title works as in the labs, but Aurora has a builder type of its own, and with the type
    // of the labs the cast would fail and the title stay empty.
    AddUnlocker(Ids::Aurora, Scroll::AuroraPerks).upgradePart.GetCustomTitle = &TitleUntilBuilt<AuroraBuilderMapObject>;
}

void InfoUpgradeSetup::FactoryInit() {
    // AddCard makes one card, under the bare class number, where AddCards would make two. The
    // settings are therefore written straight into it, with no pair to keep alike.
    Info& card = AddCard(std::to_string(Ids::Factory));
    card.LineScaleInfoDataList = Rows({S::UnitsCapacity});
    card.DescriptionType = Description::InsideBorderCenter;
    card.ScrollLabel = ScrollLabel::AvailableTechnology;
    card.ScrollType = Scroll::UnitsAndTechnologies;
}

void InfoUpgradeSetup::ZergFactoryInit() {
    // This too is a single card. It differs from the one of the ordinary factory in having no
    // capacity row and a larger text height.
    Info& card = AddCard(std::to_string(Ids::ZergBaseFactory));
    card.DescriptionType = Description::InsideBorderCenter;
    card.InfoBorderDescriptionTextHeight = longDescription;
    card.ScrollLabel = ScrollLabel::AvailableTechnology;
    card.ScrollType = Scroll::UnitsAndTechnologies;
}

// The list, the removal mode and the Remove button belong together, since the button speaks of the
// units that the list offers. It takes one card and not a pair: the callers use it for info cards,
// and their upgrade cards offer no removal.
static void ListRemovableUnits(Info& card, ScrollLabel label) {
    card.ScrollLabel = label;
    card.ScrollType = Scroll::UnitsAndTechnologies;
    card.RemoveAvailableTechnologyItemsMode = true;
    card.YesButtonText = ButtonText::Remove;
}

void InfoUpgradeSetup::AddMilitaryBase(int32_t classId) {
    const Pair cards =
        AddCards(classId, Rows({S::UnitsCapacity})).Set(&Info::DescriptionType, Description::UnderLineScales);
    // AddCards has given both cards the capacity row. This replaces it on the info card, which
    // tells the units that are ready, while the upgrade card goes on comparing capacities. It has
    // to come after AddCards to have that effect.
    cards.infoPart.LineScaleInfoDataList = Rows({S::UnitsReady});
    ListRemovableUnits(cards.infoPart, ScrollLabel::UnitsBuilt);
}

void InfoUpgradeSetup::MilitaryBaseInit() {
    AddMilitaryBase(Ids::MilitaryBase);
}

void InfoUpgradeSetup::ZergMilitaryBaseInit() {
    AddMilitaryBase(Ids::ZergMilitaryBase);
}

// ---- The squad's building, and the cannon that it can be

void InfoUpgradeSetup::SquadInit() {
    // Rows, short bars and the ability button go to both cards first. The info card then gets rows
    // that count the units inside, loses its description and offers removal, so those lines must
    // stay below this one.
    const Pair cards =
        AddCards(Ids::Squad, Rows({S::UnitsCapacitySquad, S::HitpointsRed}), Rows({F::SquadUnitsInsideTriggerRadius}))
            .With(&Info::LineScalesIsShort)
            .WithButton(ButtonText::Ability);
    cards.infoPart.LineScaleInfoDataList = Rows({S::UnitsInsideSquad, S::HitpointsRed});
    cards.infoPart.DescriptionType = Description::None;
    ListRemovableUnits(cards.infoPart, ScrollLabel::UnitsInside);
}

// The parameters are unused and stand here because the getter's type asks for them. The same title
// serves the info card and the upgrade card.
static std::string GetSquadCannonModeInfoTitle(MapObject*, const Dictionary*, const std::string&) {
    return Texts::InfoSquadCannonModeTitleText;
}

static std::string GetSquadCannonModeDescription(MapObject*, const Dictionary*) {
    return Texts::InfoSquadCannonModeDescriptionText;
}

void InfoUpgradeSetup::SquadCannonModeInit() {
    // The squad's ordinary cards already use its class number, so the cannon mode needs a key of
    // its own, or the two would meet under one key. The key is asked for without info, and
    // AddCards makes both cards from it.
    const std::string key = Info::GetKey(Ids::Squad, /*info=*/false, /*ccCannon=*/false, /*squadCannonMode=*/true);
    const Pair cards = AddCards(key, Rows({S::DamagePerSecondsSquadCannon, S::HitpointsBlue}),
                                Rows({F::DamageType, F::Targets, F::FavoriteTarget}))
                           .With(&Info::LineScalesIsShort)
                           .With(&Info::DontShowUpgradeTime)
                           .Set(&Info::GetCustomTitle, &GetSquadCannonModeInfoTitle)
                           .Set(&Info::GetCustomDescription, &GetSquadCannonModeDescription);
    // The trigger radius is appended after the pair is made, so it stands last and on the info
    // card alone; the upgrade card keeps three fields.
    cards.infoPart.FieldInfoDataList.emplace_back(Get(F::TriggerRadius));
    cards.infoPart.RemoveAvailableTechnologyItemsMode = true;
    // The upgrade time is already off for both cards, and without the button the upgrade card is
    // left as a mere comparison.
    cards.upgradePart.DontShowUpgradeButton = true;
}

// ---- The barrier and the ship

void InfoUpgradeSetup::BarrierInit() {
    // The chain sets what both cards share, and its last link steps to the info card for the
    // compact description. That text is looked up while the catalogue is being set up, whereas the
    // getters of other cards look theirs up when they are called.
    AddCards(Ids::Barrier, Rows({S::HitpointsBlue, S::LoadingCostMinerals}),
             Rows({F::Cooldown, F::Range, F::DamageType, F::Targets, F::FavoriteTarget}))
        .With(&Info::LineScalesIsShort)
        .With(&Info::GetCodeForRendererFromObject)
        .Set(&Info::DescriptionType, Description::None)
        .Set(&Info::ScrollLabel, ScrollLabel::BarrierPerks)
        .Set(&Info::ScrollType, Scroll::BarrierPerks)
        .infoPart.CompactDescription = L10N::GetLocalizedOrInputValue(std::to_string(Ids::Barrier));
}

void InfoUpgradeSetup::ShipInit() {
    // The assignment at the end takes effect after the chain has run, so the info card finishes
    // with the EnergyCapacityInfo row and the upgrade card keeps EnergyCapacity.
    AddCards(Ids::Ship, Rows({S::EnergyCapacity}))
        .With(&Info::ShipMode)
        .Set(&Info::DescriptionType, Description::ShipInfo)
        .Set(&Info::ScrollLabel, ScrollLabel::ShipSkins)
        .Set(&Info::ScrollType, Scroll::ShipInfo)
        .infoPart.LineScaleInfoDataList = Rows({S::EnergyCapacityInfo});
}

// ---- The command center. Its later levels have models of their own for cards.

static std::string PathOfCenter(int32_t level) {
    // Up to this level the path is empty. Level 11 gives an empty text, and level 12 gives
    // MapObjects/CC_12_forInfo.
    constexpr int32_t lastPlainLevel = 11;
    return level > lastPlainLevel ? Format("MapObjects/CC_{0}_forInfo", level) : "";
}

static void FillPathForModelCc12Info(MapObject* center, Info& card) {
    // The card is shared by whatever center is shown, so the path is written on every call, and an
    // empty one also clears what an earlier center left there.
    card.PathForModel = center ? PathOfCenter(center->GetLevel()) : "";
}

static void FillPathForModelCc12InfoUpgrade(MapObject* center, Info& card) {
    // At the top level there is no UpgradeTo, and the center's own code takes its place, so the
    // card shows the present model. A center of level 11 whose next level is 12 already gets the
    // path for 12.
    const int32_t next = center ? center->ItemInt("UpgradeTo", center->Code()) : 0;
    card.PathForModel = PathOfCenter(Number(Configs().GetConfigItemByCode(next), "level"));
}

void InfoUpgradeSetup::CommandCenterInit() {
    const Pair cards = AddCards(Ids::CommandCenter, Rows({S::HitpointsRed, S::ResourcesCapacityUnderAttack}));
    // The two cards need different functions, as one shows the level that stands and the other the
    // level to come.
    cards.infoPart.FillPathForModelDelegate = &FillPathForModelCc12Info;
    cards.upgradePart.FillPathForModelDelegate = &FillPathForModelCc12InfoUpgrade;
    cards.upgradePart.DescriptionType = Description::None;
    cards.upgradePart.ScrollLabel = ScrollLabel::NewTechnology;
    cards.upgradePart.ScrollType = Scroll::UnitsAndTechnologies;
}

// ---- Its cannon

static int32_t CannonCodeOf(const MapObject* center) {
    // The cannon is found by the object's id and not by its class or code. Without a center the
    // answer is 0, which the functions below treat as no cannon.
    return center ? CCWithCannonMapObjectHelper::GetCannonCode(center->ObjectId()) : 0;
}

static int32_t NextCannonCodeOf(const MapObject* center) {
    const int32_t code = CannonCodeOf(center);
    // The last argument is the fallback: a cannon at its top level has no UpgradeTo and counts as
    // its own next one.
    return Number(Configs().GetConfigItemByCode(code), "UpgradeTo", code);
}

static std::string GetCommandCenterWithCannonInfoTitle(MapObject*, const Dictionary*, const std::string&) {
    return Texts::InfoCcCannonTitleText;
}

static std::string GetCommandCenterWithCannonUpgradeTitle(MapObject*, const Dictionary*, const std::string&) {
    return Texts::UpgradeToCcCannonTitleText;
}

static std::string DescriptionOfCannon(int32_t code) {
    // The test for 0 keeps the number 0 from being looked up as if it were a text key. The key is
    // the cannon's code, so each level can have its own description.
    return code != 0 ? L10N::GetLocalizedOrInputValue(std::to_string(code)) : "";
}

static std::string GetCommandCenterWithCannonDescription(MapObject* center, const Dictionary*) {
    return DescriptionOfCannon(CannonCodeOf(center));
}

static std::string GetCommandCenterWithCannonDescriptionUpgrade(MapObject* center, const Dictionary*) {
    return DescriptionOfCannon(NextCannonCodeOf(center));
}

static std::string GetCannonModuleInfoPrefabNameByLevel(const MapObject& center, int32_t level) {
    // The name of the model is known to the view of the center on the map. If the controller is
    // missing or of another type, the cast gives null and the name is empty.
    const auto* view = dynamic_cast<const CCWithCannonModuleVC*>(center.EffectsController.Get());
    return view ? view->GetCannonModuleInfoPrefabNameByLevel(level) : "";
}

static std::string PathOfCannon(const MapObject* center, int32_t code) {
    // This has to stay ahead of the last line, which dereferences the center: for a null center
    // CannonCodeOf gives 0, and the function leaves here. A caller should pass a code that was
    // taken from the same center.
    if (code == 0) return {};
    const int32_t level = Number(Configs().GetConfigItemByCode(code), "level");
    return "MapObjects/" + GetCannonModuleInfoPrefabNameByLevel(*center, level);
}

static void FillPathForModelCcCannonInfo(MapObject* center, Info& card) {
    card.PathForModel = PathOfCannon(center, CannonCodeOf(center));
}

static void FillPathForModelCcCannonUpgrade(MapObject* center, Info& card) {
    card.PathForModel = PathOfCannon(center, NextCannonCodeOf(center));
}

void InfoUpgradeSetup::CommandCenterWithCannonInit() {
    // The center's class already has its plain cards, so the cannon gets a separate key from the
    // ccCannon flag.
    const std::string key =
        Info::GetKey(Ids::CommandCenter, /*info=*/false, /*ccCannon=*/true, /*squadCannonMode=*/false);
    const Pair cards = AddCards(key, Rows({S::DamageCcCannon, S::TargetsCountCcCannon}),
                                Rows({F::SplashRadiusDmgOnDeathCcCannon, F::DamageOnDeathCcCannon}))
                           .With(&Info::LineScalesIsShort)
                           .WithButton(ButtonText::Ability);
    // Title, description and model are set separately for each card. Those of the info card work
    // from the present cannon, and those of the upgrade card from the next one; mixing them would
    // show the text of one level beside the model of another.
    cards.infoPart.GetCustomTitle = &GetCommandCenterWithCannonInfoTitle;
    cards.infoPart.GetCustomDescription = &GetCommandCenterWithCannonDescription;
    cards.infoPart.FillPathForModelDelegate = &FillPathForModelCcCannonInfo;
    cards.upgradePart.GetCustomTitle = &GetCommandCenterWithCannonUpgradeTitle;
    cards.upgradePart.GetCustomDescription = &GetCommandCenterWithCannonDescriptionUpgrade;
    cards.upgradePart.FillPathForModelDelegate = &FillPathForModelCcCannonUpgrade;
}

} // namespace orvanta
