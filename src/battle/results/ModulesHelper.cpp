/*
 * Keeps, for one map view, the modules installed in its buildings, and rebuilds them from the
 * world's data. A full update passes through all objects, while at home a change of a card
 * rebuilds just the building concerned, using the world remembered from the last full update; that
 * update therefore has to come first. A rebuild clears the old modules, sets up the new ones and
 * then refreshes the codes and look of the building. Dispose ends both the subscription and the
 * modules.
 */
#include "battle/results/ModulesHelper.h"

#include "app/signals/BaseSignals.h"
#include "battle/ai/BuildingStates.h"
#include "battle/objects/MapObject.h"
#include "battle/results/WorldModules.h"
#include "config/ConfigQueryHelpers.h"
#include "config/Names.h"
#include "core/collections/DictionaryUtils.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/world/LibModel.h"
#include "scripting/lua/MapObjectCachedValueSource.h"
#include "views/base/HomeMapView.h"

namespace orvanta {

ModulesHelper::ModulesHelper(MapView* mapView, MapObjectCachedValueSource& valueSource, WorldModules& worldModules,
                             LibModel& libModel, SignalBus& signalBus)
    : _mapView(*mapView)
    , _valueSourceLua(valueSource)
    , _worldModules(worldModules)
    , _libModel(libModel)
    , _signalBus(signalBus) {
    if (auto* home = dynamic_cast<HomeMapView*>(mapView)) {
        home->OnApplyChanges.Add(this, &ModulesHelper::OnMapViewApplyChanges);
    }
}

bool ModulesHelper::GetModuleOverridePrefabCode(int32_t moduleCode, int32_t buildingLevel, std::string& prefabCode) {
    prefabCode.clear();
    if (moduleCode == 0 || buildingLevel == 0) return false;
    const Dictionary* card = StaticDependenciesHolder::ConfigQueryHelpers->GetConfigCardByCode(moduleCode);
    const auto levels = DictionaryUtils::GetListOrEmpty(card, "target_levels");
    const auto codes = DictionaryUtils::GetListOrEmpty(card, "target_prefabs");
    if (levels.size() != codes.size()) return false;
    for (size_t i = 0; i < levels.size(); ++i) { // The last one that fits counts.
        // With levels 1, 5, 10 and looks a, b, c, a building of level 7 takes a, then b, and 10
        // does not fit, so b remains. In a list that does not ascend, a lower level further back
        // would win.
        if (const auto level = Strings::ParseInt(levels[i]); level && *level <= buildingLevel) prefabCode = codes[i];
    }
    return !prefabCode.empty();
}

Task<> ModulesHelper::UpdateModules(Ref<Dictionary> world, CancellationToken token) {
    _world = world;
    std::vector<int32_t> ids;
    // The ids are copied because setting up a module waits and can add objects to the map, which
    // would disturb a walk over MapObjects. An object that is gone by its turn is skipped.
    for (const auto& [id, object] : _mapView.MapObjects) ids.push_back(id);
    for (const int32_t id : ids) co_await UpdateModules(world, id, token, /*updateMapObject=*/false);
}

Task<> ModulesHelper::UpdateModules(Ref<Dictionary> world, int32_t mapId, CancellationToken token,
                                    bool updateMapObject) {
    const Ref<MapObject> object(_mapView.FindObjectById(mapId));
    if (!object) co_return;
    co_await ReplaceModules(object, _worldModules.CreateModules(world, mapId), token, updateMapObject);
    _valueSourceLua.ClearCache(*object);
}

Task<> ModulesHelper::ReplaceModules(Ref<MapObject> mapObject, Modules newModules, CancellationToken token,
                                     bool updateMapObject) {
    const Ref view(&_mapView);
    const int32_t id = mapObject->ObjectId();
    // The new list is stored before any wait, so that a clearing or another replacement meanwhile
    // reaches these modules.
    for (const auto& old : std::exchange(_modules[id], newModules)) old->Clear();
    for (const auto& module : newModules) co_await module->Setup(view, mapObject, token);

    std::vector<int32_t> codes;
    // Read again from `_modules`, which may have been replaced during the setup, so the codes
    // match what is installed now.
    for (const auto& module : ModulesOf(id)) codes.push_back(module->Code);
    mapObject->SetModules(codes);
    const std::string oldLook = mapObject->ModuleOverridePrefabCode;
    mapObject->SetModulesOverridePrefabCode(codes);

    auto* home = dynamic_cast<HomeMapView*>(view.get());
    // The model is rebuilt at home alone, and not when the look stayed the same.
    if (!updateMapObject || !home || oldLook == mapObject->ModuleOverridePrefabCode) co_return;
    co_await home->UpdateObjAfterUpgrade(id, nullptr, {}, /*checkModuleOverridePrefabCode=*/false);
    if (!token.IsCancelled()) mapObject->SyncModelPositionWithPosition();
}

ModulesHelper::Modules ModulesHelper::ModulesOf(int32_t mapId) const {
    return DictionaryUtils::GetValueOrDefault(_modules, mapId);
}

void ModulesHelper::OnMapViewApplyChanges(const Changes& changes) {
    const auto holderOf = [this](const ChangeValue& change) {
        return _libModel.Get(WorldSections::Cards, change.Object, "map_id");
    };
    std::set<int32_t> changed;
    std::vector<int32_t> rearmed;
    for (const Ref<ChangeValue>& change : changes) {
        if (change->Class != "cards") continue;
        if (change->Name == "code") changed.insert(holderOf(*change));
        // Taking a card out of building 12 (old 12, new 0) and putting it in (old 0, new 12) both
        // mark 12.
        if (change->Name == "map_id") changed.insert(change->OldValue > 0 ? change->OldValue : change->Value);
        if (change->Name == "state") rearmed.push_back(holderOf(*change));
    }
    // Cards outside a building yield no positive id; there is nothing to rebuild for them.
    std::erase_if(changed, [](int32_t id) { return id <= 0; });
    for (const int32_t id : changed)
        UpdateModules(_world, id, _mapView.CancellationToken, /*updateMapObject=*/true).Forget();
    for (const int32_t id : rearmed) RearmBombsOf(id);
    if (!changed.empty()) _signalBus.Fire(ModulesChangedSignal{std::move(changed)});
}

void ModulesHelper::RearmBombsOf(int32_t mapId) {
    for (const auto& module : ModulesOf(mapId)) {
        for (const auto* behavior : module->GetBehaviours<IModuleMapObjectCreatable>()) {
            // Null until Setup has received its bomb.
            if (MapObject* bomb = behavior->GetModuleMapObject()) bomb->SetObjState(New<NormalState>(*bomb));
        }
    }
}

std::vector<std::string> ModulesHelper::GetActions(int32_t mapId) const {
    std::vector<std::string> actions;
    for (const auto& module : ModulesOf(mapId)) module->AddActionsForSelectedObjectPanel(actions);
    return actions;
}

void ModulesHelper::ClearAllModules() {
    for (const auto& [id, modules] : std::exchange(_modules, {})) {
        for (const auto& module : modules) module->Clear();
    }
}

void ModulesHelper::Dispose() {
    // Unsubscribed first, so that a change cannot start another rebuild after the clearing.
    if (auto* home = dynamic_cast<HomeMapView*>(&_mapView))
        home->OnApplyChanges.Remove(this, &ModulesHelper::OnMapViewApplyChanges);
    ClearAllModules();
}

} // namespace orvanta
