#pragma once

#include "battle/results/Module.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace orvanta {

class Changes;
class LibModel;
class MapObjectCachedValueSource;
class SignalBus;
class WorldModules;

// The modules of one map view's buildings. At home it follows the changes of the cards.
class ModulesHelper : public RefCounted {
public:
    ModulesHelper(MapView* mapView, MapObjectCachedValueSource& valueSource, WorldModules& worldModules,
                  LibModel& libModel, SignalBus& signalBus);

    // What a module looks like on a building of that level, when that is not its usual look.
    static bool GetModuleOverridePrefabCode(int32_t moduleCode, int32_t buildingLevel, std::string& prefabCode);

    Task<> UpdateModules(Ref<Dictionary> world, CancellationToken token);
    Task<> UpdateModules(Ref<Dictionary> world, int32_t mapId, CancellationToken token, bool updateMapObject);
    std::vector<std::string> GetActions(int32_t mapId) const; // for the panel of the selected object
    void ClearAllModules();
    void Dispose();

private:
    using Modules = std::vector<Ref<Module>>;
    Task<> ReplaceModules(Ref<MapObject> mapObject, Modules newModules, CancellationToken token, bool updateMapObject);
    Modules ModulesOf(int32_t mapId) const;
    void OnMapViewApplyChanges(const Changes& changes);
    void RearmBombsOf(int32_t mapId);

    MapView& _mapView;
    MapObjectCachedValueSource& _valueSourceLua;
    WorldModules& _worldModules;
    LibModel& _libModel;
    SignalBus& _signalBus;
    OrderedMap<int32_t, Modules> _modules; // by map object id
    Ref<Dictionary> _world;
};

} // namespace orvanta
