/*
 * Turns statue configs into records with cost, reclaim value and build time. If a tech lab is
 * given, a dry run of the create action also decides whether the statue is locked and which texts
 * explain it. GetAllStatues groups the records by type in a static catalogue, which is filled once
 * and then handed out whatever lab is passed, until Reset empties it.
 */
#include "features/army/AllStatues.h"

#include "battle/objects/MapObject.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigLoader.h"
#include "config/GlobalConstants.h"
#include "config/Names.h"
#include "config/texts/FormTechLabConstants.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Enums.h"
#include "engine/base/Value.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Strings.h"
#include "features/squadwar/SquadWarHelper.h"
#include "localisation/L10N.h"
#include "model/world/CrystalCost.h"
#include "model/world/CrystalType.h"
#include "sync/commands/DefenceActions.h"

namespace orvanta {

using namespace objects;
using namespace GlobalConstants;

// A crystal name that the enum does not know gives CrystalType::none instead of an error.
static Ref<CrystalCost> CrystalsIn(const Dictionary* item, std::string_view amountKey, std::string_view kindKey) {
    return New<CrystalCost>(IntIn(item, amountKey),
                            EnumNamed<CrystalType>(TextIn(item, kindKey)).value_or(CrystalType::none));
}

// Needs ItemCode and Cost filled in beforehand: the action is made from the one, the text about
// missing crystals from the other.
static void TryToCreate(StatueItemData& statue, MapObject& techLab) {
    const auto create = New<CreateAction>(techLab.Code(), techLab.State(), techLab.ObjectId(), statue.ItemCode);
    // An empty result of the dry run means that nothing forbids the creation.
    statue.Locked = !create->DryRun().empty();
    statue.BuildTime = create->BuildTime();
    if (!statue.Locked) return;
    statue.LockedTextBlue = create->Result; // He may have the crystals, but no place for it.
    // Only the first error is looked at. Unless it is a lack of resources, the action's own result
    // stays as the text.
    if (ActionBase::ErrorCode(create->GetFirstError().get()) != ActionsErrorsCodes::InsufficientResource) return;
    statue.LockedTextBlue = ActionsErrorsCodes::GetLocalizedValue(ActionsErrorsCodes::InsufficientResources);
    // The number itself is left out of the text, so INT32_MAX serves only to choose the plural
    // form.
    const std::string crystals =
        L10N::GetPluralOfCrystalTypeEnum(INT32_MAX, statue.Cost->Type, /*withoutDigitalValue=*/true, /*genetive=*/true);
    statue.LockedTextWhite = L10N::Format(FormTechLabConstants::StatueWidgetErrorDescription, {crystals});
}

Ref<StatueItemData> AllStatues::GetStatueDataByCode(int32_t code, MapObject* techLab) {
    const Dictionary* item = ItemOf(code);
    if (!item) return nullptr;
    const auto statue = New<StatueItemData>();
    statue->ItemCode = code;
    statue->ClassId = IntIn(item, "class_id");
    statue->Type = StatueType(statue->ClassId);
    statue->ItemName =
        L10N::GetLocalizedL10NInfoClassIdOrCode("", IntKey(code), GlobalConstants::ItemsNamesLocalizationPrefix);
    statue->Cost = CrystalsIn(item, "CrystalCost", "RequiredCrystal");
    statue->ReclaimCrystal = CrystalsIn(item, "ReclaimValue", "ReclaimCrystal");
    statue->BuildTime = IntIn(item, "BuildTime");
    // Comes last because it reads the fields above and replaces the configured build time with
    // that of the action.
    if (techLab) TryToCreate(*statue, *techLab);
    return statue;
}

const AllStatues::Catalogue& AllStatues::GetAllStatues(MapObject* techLab) {
    const auto* codes = Holder::ConfigLoader->ClassToCode.Find(ObjectClasses::Statue);
    // Without a lab nothing is built, so records without locks never get into the catalogue. An
    // empty list counts as not built and is tried again at the next call.
    if (!techLab || !codes || _statuesList.Count() > 0) return _statuesList;
    for (const std::string& code : *codes)
        if (const auto statue = GetStatueDataByCode(Strings::ParseInt(code).value_or(0), techLab))
            _statuesList[statue->Type].push_back(statue);
    return _statuesList;
}

AllStatues::Statues AllStatues::GetAllStatuesByType(StatueType type, MapObject* techLab) {
    // The caller gets his own vector, but the records in it are shared with the catalogue.
    const Statues* statues = GetAllStatues(techLab).Find(type);
    return statues ? *statues : Statues();
}

// The first group that holds the buff decides. For statue 500 and buff 7 the result is "500.7" for
// production, loot and crystal drop, "500a" for damage, "500d" for hit points, and "500" if no
// group has it.
std::string AllStatues::GetTemplateCode(int32_t statueCode, int32_t buffCode) {
    const auto isIn = [buffCode](const auto&... lists) { return (... || (std::ranges::count(lists, buffCode) > 0)); };
    if (isIn(ResourcesProductionBuffsCodes, BattleLootBuffsCodes, CrystalDropBuffsCodes))
        return Format("{0}.{1}", statueCode, buffCode);
    if (isIn(UnitsDMGBuffsCodes, BuildingsDMGBuffsCodes)) return Format("{0}a", statueCode);
    if (isIn(UnitsHPBuffsCodes, BuildingsHPBuffsCodes)) return Format("{0}d", statueCode);
    return std::to_string(statueCode);
}

bool AllStatues::UseObeliskBuffs() {
    return !SquadWarHelper::IsSquadWarBattle();
}

} // namespace orvanta
