// These are the cards of zergs and of their base.

#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/FormatOrAsIs.h"
#include "features/upgrade/InfoUpgradeDeskPair.h"

namespace orvanta {

using Buildings = GlobalConstants::ZergBuildingClassIds;
using Zergs = GlobalConstants::ZergUnitsClassIds;

// Each call registers its own pair of cards, so the order of the buildings and units among
// themselves is free, but a class id listed twice would make AddCard throw.
void InfoUpgradeSetup::SetupZergs() {
    SetupRuzozGeneticLab();
    SetupRuzozEvolutionChamber();
    SetupIncubator();
    SetupZergUnit(Zergs::Amaat, GetAmaatUniqAbilities());
    SetupZergUnit(Zergs::Arataan, GetArataanUniqAbilities());
    SetupZergUnit(Zergs::Soobek, GetSoobekUniqAbilities());
    SetupZergUnit(Zergs::Vimmana, GetVimmanaUniqAbilities());
    // The empty list means no unique abilities. SetupZergUnit has already given both cards the
    // common field list for the unique abilities mode, so the Set that follows has to come after
    // it to put the extended one in its place.
    SetupZergUnit(Zergs::ZergFly, {})
        .Apply(&SetZergFlySpecialCustomInfo)
        .Set(&Info::FieldInfoWithUniqueAbilitiesModeDataList, GetZergFlyUnitFieldListExtended());
}

// ---- Their buildings

static void FillPathForRuzozGeneticLabModel(MapObject* lab, Info& card) {
    // A card can be opened without an object on the map, and then level 1 is drawn. A lab of level
    // 3 gives "ZergBase/GeneticLab/GeneticLab_3", and a null lab gives
    // "ZergBase/GeneticLab/GeneticLab_1".
    card.PathForModel = Format("ZergBase/GeneticLab/GeneticLab_{0}", lab ? lab->GetLevel() : 1);
}

void InfoUpgradeSetup::SetupRuzozGeneticLab() {
    Info& upgrade = AddCards(Buildings::GeneticLaboratory)
                        .Set(&Info::FillPathForModelDelegate, &FillPathForRuzozGeneticLabModel)
                        .Set(&Info::InvariantContentInfoType, "UIRuzozGeneticLabInfoContentWidget")
                        .upgradePart;
    // AddCard has placed the description under the borders of both cards. On the upgrade card it
    // makes way for the widget named next, while the info card keeps it.
    upgrade.DescriptionType = Info::Description::None;
    upgrade.InvariantContentUnderBordersInfoType = "UIRuzozGeneticLabUnderBordersInfoContentWidget";
}

static void FillPathForRuzozEvolutionChamberModel(MapObject* chamber, Info& card) {
    // The path follows the level of the chamber, with level 1 when there is no object.
    card.PathForModel = Format("ZergBase/EvolutionChamber/EvolutionChamber_{0}", chamber ? chamber->GetLevel() : 1);
}

void InfoUpgradeSetup::SetupRuzozEvolutionChamber() {
    AddCards(Buildings::EvolutionChamber)
        .Set(&Info::FillPathForModelDelegate, &FillPathForRuzozEvolutionChamberModel)
        .Set(&Info::InvariantContentInfoType, "UIRuzozEvolutionChamberInfoContentWidget");
}

static void FillPathForRuzozIncubatorModel(MapObject*, Info& card) {
    // One model serves every level, so the object is not looked at and may be null.
    card.PathForModel = "ZergBase/Incubator/Incubator";
}

void InfoUpgradeSetup::SetupIncubator() {
    AddCards(Buildings::Incubator, Rows({S::LarvaCapacity, S::LarvaProductionPerHour}))
        .Set(&Info::FillPathForModelDelegate, &FillPathForRuzozIncubatorModel);
}

// ---- Units

static std::string GetCustomZergUnitTitleHandler(MapObject*, const Dictionary*, const std::string& localizedObjName) {
    // GetLocalizedItemName takes a title that is not empty as it stands, so this one replaces the
    // usual upgrade title instead of being wrapped in it.
    return FormatOrAsIs(GlobalConstants::FormBuildingUpgradeConstants::UpgradeDnaTitleText, localizedObjName);
}

InfoUpgradeSetup::Pair InfoUpgradeSetup::SetupZergUnit(int32_t classId, const Abilities& abilities) {
    // Everything set here is common to the unit classes. The pair is returned so that a caller can
    // go on and override single settings, as is done for ZergFly.
    return AddCards(classId, GetZergUnitScaleList(), GetZergUnitFieldList())
        .With(&Info::LineScalesIsShort)
        .Set(&Info::GetCustomTitle, &GetCustomZergUnitTitleHandler)
        .Set(&Info::LineScaleInfoExtendedDataList, GetZergUnitScaleListExtended())
        .Set(&Info::FieldInfoWithUniqueAbilitiesModeDataList, GetZergUnitFieldListExtended())
        .Set(&Info::RuzozUniqueAbilitiesDataList, abilities);
}

} // namespace orvanta
