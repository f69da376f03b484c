/*
 * Builds the list of commands a map object offers and tells which resource it stores or uses up.
 * GetAvailableActions adds commands from fixed rules, from a factory's research center and from
 * the configuration, then lets two filters change the finished list. The resource methods choose
 * by the object's state and class and read the name of the resource from its properties or from a
 * unit's configuration.
 */
#include "battle/objects/MapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/buildings/FactoryBuilderMapObject.h"
#include "battle/buildings/MineBuilderMapObject.h"
#include "battle/buildings/SpaceportStorageBuilderMapObject.h"
#include "battle/buildings/StorageBuilderMapObject.h"
#include "battle/defences/CCWithCannonMapObjectHelper.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "config/Names.h"
#include "features/skins/LandSkinsHelper.h"
#include "model/rules/LibProcessor.h"
#include "sync/queue/ActionType.h"

namespace orvanta {

using namespace objects;
using GlobalConstants::ActionNames;

MapObject::Names MapObject::GetAvailableActions() {
    Names actions;
    if (InfoActionAvailable()) actions.push_back(GetInfoAction());
    AddFactoryActions(actions);
    AddCommandCenterActions(actions);
    AddConfiguredActions(actions);
    // The filters must follow all additions, or a command added later would escape them.
    FilterCcCannonAction(actions);
    FilterRuzozObjectsAction(actions);
    return actions;
}

// The exclusions come first and hold in every state. An object that passes them has the info
// action unless it is under construction, where only upgrades keep it.
bool MapObject::InfoActionAvailable() const {
    const int32_t classId = ClassId();
    if (!LibModel->TutorialCompleted() || IsOneOf(GetObjectType(), MapObjectType::Obstacle, MapObjectType::Decor))
        return false;
    if (IsOneOf(classId, ClassIds::FactoryResearchCenter, ClassIds::ZergFactoryResearchCenter, ClassIds::Factory,
                ClassIds::ZergBaseFactory))
        return false;
    if (classId == ClassIds::BrokenShip && AppGlobalState->AppState == AppState::Visit) return false;
    if (HasClass(ObjectClasses::BrokenMilitaryBase)) return false;
    if (!ObjStateIs<BuildingProcessState>()) return true;
    // A ship needs UpgShip instead: one under construction with the Upgrade class alone gets no
    // info action.
    if (classId != ClassIds::Ship && HasClass(ObjectClasses::Upgrade)) return true;
    return IsOneOf(classId, ClassIds::Ship, ClassIds::Incubator) &&
           (HasClass(ObjectClasses::UpgShip) || HasClass(ObjectClasses::UpgradeIncubator));
}

std::string MapObject::GetInfoAction() const {
    return std::string(ActionNames::Info);
}

bool MapObject::CcCannonInfoActionAvailable() const {
    return LibModel->TutorialCompleted() && GetObjectType() == MapObjectType::CommandCenter && IsCCCannon() &&
           !ObjStateIs<BuildingProcessState>();
}

std::string MapObject::GetCcCannonInfoAction() const {
    return std::string(ActionNames::InfoCcCannon);
}

void MapObject::AddFactoryActions(Names& actions) {
    const auto* factory = As<FactoryBuilderMapObject>(this);
    if (!factory || LibModel->PreviewMode) return;
    if (factory->GetReinforce().Count() > 0) actions.emplace_back(ActionNames::Reinforce);
    if (!factory->ResearchCenter()) return;
    // The factory offers its research center's commands as its own; a command already listed is
    // not repeated.
    for (const std::string& action : factory->ResearchCenter()->GetAvailableActions()) AddOnce(actions, action);
}

void MapObject::AddCommandCenterActions(Names& actions) const {
    if (GetObjectType() != MapObjectType::CommandCenter || AppGlobalState->AppState != AppState::Builder ||
        !LibModel->TutorialCompleted())
        return;
    // The minimum level itself is enough.
    if (LibModel->GetCommandCenterLevel() >= ConfigConstants::min_cc_lvl_base_edit)
        actions.emplace_back(ActionNames::EditBase);
    if (Feature::InventoryItems()) actions.emplace_back(ActionNames::Inventory);
    if (LandSkinsHelper->AsteroidActionIsAvailable()) actions.emplace_back(ActionNames::LandSkins);
    if (ConfigConstants::colonization_way_enabled == 1) actions.emplace_back(ActionNames::ColonizationWay);
}

// The commands of the present state come first, then those of every state.
void MapObject::AddConfiguredActions(Names& actions) const {
    for (const std::string& word : _classes) {
        // The key -1 holds the commands for every state. In state 2, each class word is looked up
        // under 2 and then under -1 before the next word's turn.
        for (const int32_t state : {_state, -1}) {
            const Value* commands = FindPath(ConfigQueryHelper->GetConfigs(), {"actions", word, IntKey(state)});
            if (!commands || !commands->AsDictionary()) continue;
            for (const auto& [command, rules] : *commands->AsDictionary()) {
                // Commands of the types auto_ and server are left out. One found under several
                // words or states keeps its first place.
                if (!IsOneOf(ConfigQueryHelper->GetActionType(command), ActionType::auto_, ActionType::server))
                    AddOnce(actions, command);
            }
        }
    }
}

// When the cannon has nothing to upgrade to, the upgrade gives way to the cannon's info action at
// the same place in the list. Without a configuration for the cannon the upgrade stays.
void MapObject::FilterCcCannonAction(Names& actions) const {
    const auto upgrade = std::ranges::find(actions, ActionNames::UpgradeCcCannon);
    if (upgrade == actions.end()) return;
    const Dictionary* cannon = ItemOf(CCWithCannonMapObjectHelper::CannonCode(*this));
    if (cannon && IntIn(cannon, "UpgradeTo") == 0) *upgrade = ActionNames::InfoCcCannon;
}

void MapObject::FilterRuzozObjectsAction(Names& actions) const {
    // Zerg buildings cannot be moved, whatever the configuration offers.
    if (IsZergBuilding()) std::erase(actions, ActionNames::Move);
}

// Resources

ResourceType MapObject::GetStoringResource() const {
    const bool stores = dynamic_cast<const StorageBuilderMapObject*>(this) ||
                        dynamic_cast<const SpaceportStorageBuilderMapObject*>(this) ||
                        dynamic_cast<const MineBuilderMapObject*>(this);
    return stores ? ResourceIn(Properties(), "Resource") : ResourceType::none;
}

ResourceType MapObject::GetConsumingResource() const {
    // Construction is tested before work and uses the build resource. A video obstacle is
    // excepted.
    if (ObjStateIs<BuildingProcessState>() && ClassId() != ClassIds::VideoObstacle)
        return ResourceIn(Properties(), "BuildResource");
    if (!ObjStateIs<WorkingProcessState>() || !IsConsumingResourceWhileWorking()) return ResourceType::none;
    if (IsShipClass()) return ResourceIn(Properties(), "recharge_res");
    if (IsOneOf(ClassId(), ClassIds::Factory, ClassIds::ZergBaseFactory, ClassIds::Laboratory))
        return GetConsumingResourceInWorkingState();
    // A working heroplace uses gold ore by a fixed rule, not by its properties.
    return IsHeroplace() ? ResourceType::gold_ore : ResourceType::none;
}

bool MapObject::IsConsumingResourceWhileWorking() const {
    return IsOneOf(ClassId(), ClassIds::Ship, ClassIds::Factory, ClassIds::Laboratory) || IsHeroplace();
}

// The parameter names a field of the object's map record that holds a unit class. The user's
// upgrades turn that class into the present unit code, whose configuration names the resource: if
// class 5 stands at code 12, unit 12 decides. Uranium is the default.
ResourceType MapObject::GetConsumingResourceByUnitByParamName(std::string_view outParamName) const {
    const int32_t unitClass = LibModel->GetOurOrVisitValue(WorldSections::Map, IntKey(_objectId), outParamName);
    const int32_t code = LibModel->GetOurOrVisitValue(WorldSections::User, "upgrades", IntKey(unitClass));
    return ResourceIn(ConfigQueryHelper->GetConfigUnitByCode(code), "Resource", ResourceType::uranium);
}

std::string_view MapObject::GetFactoryUnitsSectionName(bool zergBuilding) {
    using GlobalConstants::WorldSections;
    return zergBuilding ? WorldSections::ZergBaseFactoryUnits : WorldSections::FactoryUnits;
}

} // namespace orvanta
