// An info card lists what a building offers, an upgrade card what its next level adds.

#include "tools/upgrade/UpgradeBuildingTool.h"
#include "battle/objects/MapObject.h"
#include "config/ClassIds.h"
#include "config/ConfigConstants.h"
#include "config/texts/FormBuildingUpgradeConstants.h"
#include "config/texts/ShopStrings.h"
#include "features/upgrade/CardConfigs.h"
#include "model/world/LibModel.h"
#include "ui/army/AvailableTechnologyItem.h"
#include "ui/upgrade/UIFormInfoAndUpgrade.h"
#include "views/map/MapView.h"

namespace orvanta {

using namespace cards;
using Ids = GlobalConstants::ObjectsClassIds;

// The upgrade branch compares the object's present config with form.NextLevelItemConfig, so
// SetLevels must have filled the form first. The info branch reads only the present config and can
// be repeated at any time.
void UpgradeBuildingTool::SetAvailableTechnologyData(Form& form) {
    const Dictionary* config = _selectedObject->Properties();
    form.AvailableTechnologyData = IsInfoMode() ? InfoUpgradeSetupHelper::GetTechnologyItems(*View(), config)
                                                : GetNewTechnologyItems(config, form.NextLevelItemConfig.get());
}

static int32_t ReachedOrFirstCode(int32_t classId) {
    return StaticDependenciesHolder::LibModel->GetCodeFromUpgradesSectionByClass(classId, /*ourWorld=*/false);
}

// Every item starts out marked as new and with the matching text. AddBuildings takes both back for
// a class that the player could already build.
static Ref<AvailableTechnologyItem> NewItem(int32_t classId, int32_t code, bool isBuilding) {
    const auto item = New<AvailableTechnologyItem>();
    item->class_id = classId;
    item->code = code;
    item->isBuilding = isBuilding;
    item->isNew = true;
    item->SetText(GlobalConstants::ShopStrings::NewText);
    return item;
}

// The item appears for one step only: a next level of 5 adds it, while 4 or 6 adds nothing. It
// carries code 0, so its icon and description are set here by hand.
void UpgradeBuildingTool::ControlModuleItem(const Dictionary* nextItem, TechnologyItems& items) {
    constexpr int32_t slotClassId = 31, levelWithModules = 5;
    if (ConfigConstants::modules_available == 0 || Number(nextItem, "level", 1) != levelWithModules) return;
    const auto slot = NewItem(slotClassId, 0, /*isBuilding=*/false);
    slot->Icon = "ui_icon_module_available";
    slot->Description = GlobalConstants::FormBuildingUpgradeConstants::ModuleElementInfo;
    items.push_back(slot);
}

// Equal cannon codes on both levels mean that the upgrade brings no other cannon, and the list
// stays as it is.
void UpgradeBuildingTool::ControlCcCannonItem(const Dictionary* currentItem, const Dictionary* nextItem,
                                              TechnologyItems& items) {
    const int32_t cannon = Number(nextItem, "first_cc_cannon_code");
    if (cannon == Number(currentItem, "first_cc_cannon_code")) return;
    const int32_t classId = Number(InfoUpgradeSetupHelper::GetCcCannonConfig(cannon), "class_id"),
                  code = ReachedOrFirstCode(classId);
    // A cannon without a class, or a class whose code has no config, is left out instead of giving
    // an item with nothing behind it.
    if (classId != 0 && Configs().GetConfigItemByCode(code))
        items.push_back(NewItem(classId, code, /*isBuilding=*/true));
}

// The numbers under class ids tell how many buildings of a class a command center allows.
static void AddBuildings(const Dictionary* currentItem, const Dictionary* nextItem,
                         std::vector<Ref<AvailableTechnologyItem>>& items) {
    // Items come out in the order of IdsList, not in that of the config.
    for (const int32_t classId : Ids::IdsList) {
        if (classId == Ids::GalacticPort) continue; // It is told of on its own.
        const std::string key = std::to_string(classId);
        const int32_t before = Number(currentItem, key), after = Number(nextItem, key),
                      code = ReachedOrFirstCode(classId);
        // Only growth counts. With 2 before and 5 after, the item reads "3" and is not new; with 0
        // before and 2 after, it keeps the text for new items and the 2 is not shown. Equal or
        // smaller numbers add nothing.
        if (after <= before || !Configs().GetConfigItemByCode(code)) continue;
        items.push_back(NewItem(classId, code, /*isBuilding=*/true));
        if (before == 0) continue;
        items.back()->isNew = false;
        items.back()->SetText(std::to_string(after - before));
    }
}

// Units that need an unlocker do not come with a level.
static void AddUnits(const Dictionary* currentItem, const Dictionary* nextItem,
                     std::vector<Ref<AvailableTechnologyItem>>& items) {
    const std::vector<int32_t> known = UnitsMadeBy(currentItem);
    for (const int32_t classId : UnitsMadeBy(nextItem)) {
        const int32_t code = ReachedOrFirstCode(classId);
        const Dictionary* unit = Configs().GetConfigAllUnitsByCode(code);
        // The config is tested first because the unlocker is read from it. An UnlockerCode of 0 or
        // less passes, and 1 or more keeps the unit off the card.
        if (unit && !Holds(known, classId) && Number(unit, "UnlockerCode") < 1)
            items.push_back(NewItem(classId, code, /*isBuilding=*/false));
    }
}

// The calls fix the order on the card: units, module slot, cannon, galactic port, then the other
// buildings. Any building but the command center gets its units alone.
UpgradeBuildingTool::TechnologyItems UpgradeBuildingTool::GetNewTechnologyItems(const Dictionary* currentItem,
                                                                                const Dictionary* nextItem) {
    TechnologyItems items;
    AddUnits(currentItem, nextItem, items);
    if (Number(currentItem, "class_id") != Ids::CommandCenter) return items;
    ControlModuleItem(nextItem, items);
    ControlCcCannonItem(currentItem, nextItem, items);
    // The port has its own test here, and AddBuildings skips its class, so it cannot be listed
    // twice. Its code is the class id plus one and is not looked up in the upgrades section.
    if (MapView::GalacticPortShouldBeShownAsNewItem(nextItem))
        items.push_back(NewItem(Ids::GalacticPort, Ids::GalacticPort + 1, /*isBuilding=*/true));
    AddBuildings(currentItem, nextItem, items);
    return items;
}

} // namespace orvanta
