/*
 * Decides when the laboratory hints that a drone can be upgraded, and adapts its progress icon and
 * its actions. The drones' data comes from the scripts and is kept between hints; a change of
 * state drops it, so the next question fetches it again.
 */
#include "battle/buildings/DronesLaboratoryBuilderMapObject.h"

#include "battle/ai/BuildingStates.h"
#include "battle/objects/ObjectHelpers.h"
#include "config/Names.h"
#include "engine/base/ClassInfo.h"
#include "features/drones/HeroDronesModel.h"
#include "scripting/lua/LuaHelper.h"
#include "visuals/bubbles/ProgressBubble.h"

namespace orvanta {

using namespace objects;

static const Registered<DronesLaboratoryBuilderMapObject> registered;

DronesLaboratoryBuilderMapObject::~DronesLaboratoryBuilderMapObject() = default;

std::shared_ptr<HeroDronesModel> DronesLaboratoryBuilderMapObject::GetHeroDronesData() const {
    auto model =
        Holder::LuaHelper->CallFunction<HeroDronesModel>("zo.getHeroDronesModel", LuaHelper::Twice(ServerTimeSec()));
    return model ? std::make_shared<HeroDronesModel>(std::move(*model)) : nullptr;
}

bool DronesLaboratoryBuilderMapObject::CanDroneUpgrade() {
    // A failed call leaves the field empty, so the scripts are asked again next time and the
    // answer until then is no.
    if (!_heroDronesData) _heroDronesData = GetHeroDronesData();
    return _heroDronesData && std::ranges::any_of(_heroDronesData->DroneWidgetModels, [](const auto& drone) {
               return !drone.IsMaxLevel && drone.CanUpgrade && drone.State == HeroDroneWidgetState::Available &&
                      HasEnoughResources(drone.Code);
           });
}

bool DronesLaboratoryBuilderMapObject::CanShowUpgradeBubble() {
    // The cheap checks come first, so the scripts are not asked while the building is busy or may
    // not hint.
    return !IsBusy() && MayHintAt(ObjectTransform()) && CanDroneUpgrade();
}

bool DronesLaboratoryBuilderMapObject::HasEnoughResources(int32_t droneCode) {
    const Dictionary* drone = Holder::ConfigQueryHelpers->GetConfigAllUnitsByCode(droneCode);
    // Having exactly the cost is enough: 50 held for a cost of 50 passes.
    return Holder::LibModel->Get(WorldSections::User, "resources", TextIn(drone, "UpgradeResource")) >=
           IntIn(drone, "UpgradeCost");
}

// An upgrade of a drone or of the laboratory has begun or ended.
void DronesLaboratoryBuilderMapObject::OnStateChanged() {
    // Dropped before the base reacts, so that nothing it triggers can use the old data.
    ClearDronesData();
    BuilderMapObject::OnStateChanged();
}

void DronesLaboratoryBuilderMapObject::UpdateHintBubble() {
    ShowResearchHint(CanShowUpgradeBubble(), nullptr);
}

void DronesLaboratoryBuilderMapObject::SetupIconForProgress() {
    if (ProgressWidget() && ObjStateIs<WorkingProcessState>()) ProgressWidget()->SetupIcon(WorldValue("upgrade_class"));
}

MapObject::Names DronesLaboratoryBuilderMapObject::GetAvailableActions() {
    Names actions = BuilderMapObject::GetAvailableActions();
    std::erase(actions, ActionNames::Move);
    std::erase(actions, ActionNames::Research);
    // The drones' action is not offered in states 0 and 1.
    if (State() > 1) actions.emplace_back(ActionNames::HeroesDrones);
    return actions;
}

} // namespace orvanta
