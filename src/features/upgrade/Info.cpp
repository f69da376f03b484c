/*
 * Answers what a card should show from the data in an Info: its lookup key, its rows, its label
 * texts and its toggle. Rows come by two routes, through callbacks that may override them for the
 * selected object, or through an InfoParamsModes value that chooses among the stored lists. The
 * default toggle handlers read and write one stored preference per class id.
 */
#include "features/upgrade/Info.h"

#include "config/ClassIds.h"
#include "config/texts/DialogStrings.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "engine/base/text/Format.h"
#include "engine/ui/Toggle.h"
#include "features/upgrade/CardConfigs.h"
#include "platform/prefs/PlayerPrefsManager.h"
#include "ui/text/ZoText.h"

namespace orvanta {

using Texts = GlobalConstants::FormBuildingUpgradeConstants;

// The parts join in a fixed order: class id, cannon suffixes, then the info suffix. For class 12
// with info and ccCannon set, the key is "12CcCannoninfo"; with no flag set it is "12".
std::string Info::GetKey(int32_t classId, bool info, bool ccCannon, bool squadCannonMode) {
    return GetKey(
        Format("{0}{1}{2}", classId, ccCannon ? CcCannonPostFix : "", squadCannonMode ? SquadCannonPostFix : ""), info);
}

std::string Info::GetKey(std::string_view logicClassName, bool info) {
    return std::string(logicClassName).append(info ? InfoPostFix : "");
}

// The vector is a copy, but its Refs point to the same row objects as the stored list, so changing
// a row changes the layout itself.
Info::Lines Info::GetLineScaleInfoDataList(MapObject* selectedMapObject) const {
    return GetMapObjectSpecificLineScaleInfoDataList(selectedMapObject).value_or(LineScaleInfoDataList);
}

Info::Lines Info::GetLineScaleExtendedInfoDataList(MapObject* selectedMapObject) const {
    return GetMapObjectSpecificLineScaleExtendedInfoDataList(selectedMapObject).value_or(LineScaleInfoExtendedDataList);
}

Info::Fields Info::GetFieldInfoDataList(MapObject* selectedMapObject) const {
    return GetMapObjectSpecificFieldsInfoDataList(selectedMapObject).value_or(FieldInfoDataList);
}

Info::Fields Info::GetFieldInfoParams(InfoParamsModes mode) const {
    if (mode == InfoParamsModes::Feeding) return {};
    // An empty joined list means that the card has none, and the plain fields show instead.
    const bool isJoined = mode != InfoParamsModes::Default && !FieldInfoWithUniqueAbilitiesModeDataList.empty();
    return isJoined ? FieldInfoWithUniqueAbilitiesModeDataList : FieldInfoDataList;
}

Info::Lines Info::GetLineScalesInfoParams(InfoParamsModes mode) const {
    // As with the fields, an empty extended list falls back to the plain one.
    const bool isExtended = mode == InfoParamsModes::Feeding && !LineScaleInfoExtendedDataList.empty();
    return isExtended ? LineScaleInfoExtendedDataList : LineScaleInfoDataList;
}

Info::Abilities Info::GetZergUniqueAbilityInfoParams(InfoParamsModes mode) const {
    return mode == InfoParamsModes::Feeding ? Abilities() : RuzozUniqueAbilitiesDataList;
}

std::string Info::GetScrollLabelText() const {
    switch (ScrollLabel) {
    case ScrollLabelType::AvailableTechnology:
        return Texts::AvailableTechnologyLabelText;
    case ScrollLabelType::NewTechnology:
        return Texts::NewTechnologyLabelText;
    case ScrollLabelType::UnitsInside:
        return Texts::UnitsInsideLabelText;
    case ScrollLabelType::UnitsBuilt:
        return Texts::UnitsBuiltLabelText;
    case ScrollLabelType::HeroSkins:
        return Texts::HeroSkinsLabelText;
    case ScrollLabelType::ShipSkins:
        return Texts::ShipSkinLabelText;
    case ScrollLabelType::BarrierPerks:
        return Texts::BarrierPerksLabelText;
    // ScrollLabelType::None ends here and gives an empty text.
    default:
        return {};
    }
}

std::string Info::GetCustomLabelText(CustomLabelType value) {
    using GlobalConstants::DialogStrings;
    switch (value) {
    case CustomLabelType::Ability:
        return DialogStrings::Ability;
    case CustomLabelType::WithoutShield:
        return DialogStrings::WithoutShield;
    case CustomLabelType::Spheres:
        return DialogStrings::Spheres;
    case CustomLabelType::Bats:
        return DialogStrings::Bats;
    case CustomLabelType::MorosSpheres:
        return DialogStrings::MorosSpheres;
    case CustomLabelType::Pulsar:
        return DialogStrings::Pulsar;
    case CustomLabelType::TrapUnits:
        return DialogStrings::TrapUnits;
    case CustomLabelType::Cancel:
        return DialogStrings::Cancel;
    case CustomLabelType::Remove:
        return DialogStrings::Remove;
    case CustomLabelType::Yes:
        return DialogStrings::Yes;
    case CustomLabelType::SS9Raptor:
        return DialogStrings::SS9Raptor;
    case CustomLabelType::MedicKid:
        return DialogStrings::MedicKid;
    // Each current enumerator has a case above; one added without a case would give an empty text.
    default:
        return {};
    }
}

// A storage or collector answers with the class that produces its resource, so both can share one
// toggle setting. Other classes answer with their own id, and a record without class_id gives 0.
int32_t Info::GetClassIdForToggleItem(const Dictionary* currentObjectData) {
    using Ids = GlobalConstants::ObjectsClassIds;
    switch (const int32_t classId = cards::Number(currentObjectData, "class_id")) {
    case Ids::MineralStorage:
        return Ids::MineralExtractor;
    case Ids::UraniumCollector:
        return Ids::UraniumReactor;
    case Ids::GoldOreStorage:
        return Ids::GoldOreExtractor;
    default:
        return classId;
    }
}

// Reading and writing must use the same key. Class 12 gives "OneClickResources12"; another format
// would orphan the settings already stored.
static std::string OneClickKey(int32_t classId) {
    return Format("OneClickResources{0}", classId);
}

void Info::SetupToggleDefaultAction(Info&, int32_t classId, Toggle* toggle, ZoText* label, bool) {
    // A setting never stored reads as 1, so the toggle starts on. It is set without notifying, so
    // that filling the card does not count as a tap. Toggle and label may each be null.
    if (toggle)
        toggle->SetIsOnWithoutNotify(StaticDependenciesHolder::StoredPrefsManager->GetInt(OneClickKey(classId), 1) ==
                                     1);
    if (label) label->SetText(Texts::ObtainResourcesByOneClick);
}

void Info::ToggleDefaultAction(Info&, int32_t classId, bool on) {
    StaticDependenciesHolder::StoredPrefsManager->SetInt(OneClickKey(classId), on ? 1 : 0);
}

} // namespace orvanta
