#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class MapObject;
class SceneObject;
class ZergCellData;

struct EvolutionWidgetData { // one kind of zerg in the evolution chamber
    enum class States : int32_t { None = 0, IsMaxed, IsLocked, ShowCost, TextInsteadOfCost, UnitIsUpgrading };
    States State{};
};

class RuzozBaseHelper { // the zerg base
public:
    SceneObject* GetGameObject(const MapObject& mapObject) const; // the model that it keeps for a zerg building
    std::vector<EvolutionWidgetData> GetEvolutionItemsData(bool checkLockedAtThisUnitLevel, bool fullLockedReason);
    enum class ZergBaseObjectPlaceType : int32_t { Incubator = 7, A_Factory = 10 };
    SceneObject* GetZergBaseObjectHelper(ZergBaseObjectPlaceType place) const; // It marks a place of the base.
    std::vector<Ref<ZergCellData>> GetRuzozPlacesScrollData() const;
    Task<> UnloadRuzozBaseAsync();
};

} // namespace orvanta
