/*
 * Fills the object pool and prepares destroy effects before the fighting needs them. The work is
 * awaited piece by piece, and the tasks that take a token stop between pieces once it is
 * cancelled, keeping what is already done.
 */
#include "views/battle/BattleMapView.h"

#include "assets/prewarm/PrewarmDataHolder.h"
#include "assets/resources/ResourcesManager.h"
#include "battle/defences/WallMapObject.h"
#include "engine/base/tasks/Frame.h"
#include "render/pools/ObjectsPool.h"
#include "render/quality/DeviceFeatures.h"
#include "views/battle/BattleViewHelperBase.h"
#include "views/map/MapLists.h"

namespace orvanta {

namespace {

// Models are known to the pool by their path; everything else by a code of its own.
Task<> AddOneToPool(const PrewarmMappingData& entry, CancellationToken token) {
    using enum ObjectPrefabType;
    const bool isModel = IsOneOf(entry.TemplateType, MapObject, Unit, Unknown);
    // The two names change places: a Unit with path "p" and code "c" is added as ("c", "p"), an
    // effect as ("p", "c").
    return ObjectsPool::instance().add_to_pool(isModel ? entry.PoolRequestCode : entry.Path,
                                               isModel ? entry.Path : entry.PoolRequestCode, 1, std::move(token));
}

} // namespace

Task<> BattleMapView::PreparePoolForBattle(std::vector<std::string> unitsPrewarmLabels, Token cancellationToken) {
    if (!DeviceFeatures::FillPoolByUnitsBeforeBattle) co_return;
    for (const std::string& label : unitsPrewarmLabels) {
        const std::optional<PrewarmMappings> entries = _resourcesManager->GetPrewarmData(label, MapState::Battle);
        if (!entries) continue;
        for (const auto& [address, entry] : *entries) {
            if (cancellationToken.IsCancelled()) co_return;
            co_await AddOneToPool(entry, cancellationToken);
        }
        // One frame passes between labels, so the filling does not hold up a single frame.
        // Cancellation ends the wait without an exception.
        if (co_await Frame::Next(cancellationToken).Quietly()) co_return;
    }
}

// Takes its own list, since the caller may go on while this task is suspended.
Task<> BattleMapView::PrewarmUnitsDestroyEffects(MapObjectList allUnits, Token cancellationToken) {
    for (const Ref<MapObject>& unit : allUnits) {
        co_await unit->PrewarmDestroyEffects();
        if (cancellationToken.IsCancelled()) co_return;
    }
}

Task<> BattleMapView::CustomPrewarmMapObject(Ref<MapObject> obj) {
    co_await obj->PrewarmDestroyEffects();
}

void BattleMapView::PrewarmWallsConfigs() {
    for (const Ref<WallMapObject>& wall : Walls) wall->CacheConfigs(ViewHelper->TimeForCollect, /*reset=*/false);
}

} // namespace orvanta
