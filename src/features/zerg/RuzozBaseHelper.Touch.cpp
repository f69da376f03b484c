// A tap selects a building of the zerg base, or none. Its map object may also be selected elsewhere: its model follows.
#include "features/zerg/RuzozBaseHelper.h"
#include "app/signals/ZergBaseSignals.h"
#include "battle/objects/MapObject.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/SignalBus.h"
#include "features/zerg/ConstractionDroneGroupHelper.h"
#include "features/zerg/MapObjectWrapper.h"

namespace orvanta {

using SelectionState = ZergBaseObjectHelper::SelectionStateEnum;

void RuzozBaseHelper::OnTouchDownHandler(const Ray& ray, float) {
    const int32_t hits =
        Physics::RaycastInto(_raycastHitBuffer, ray, Physics::Unlimited, 1 << ZergBaseCommonFactory::ZergBaseLayer());
    const auto buildings = _createdObjects; // Selecting one may end the base.
    Ref<ZergBaseObjectHelper> tapped;
    if (hits > 0) {
        const RaycastHit& nearest = _raycastHitBuffer.front();
        const auto found =
            std::ranges::find_if(buildings, [&](const auto& one) { return one->CheckObjectByRaycastHit(nearest); });
        if (found != buildings.end() && (*found)->SelectionState() != SelectionState::SELECTED) tapped = *found;
    }
    if (tapped) {
        tapped->SetSelectionState(SelectionState::SELECTED);
        tapped->WrapperObj().OnSelect();
    } else {
        StaticDependenciesHolder::Signals->Fire(ZergObjectsDeselectSignal{});
    }
    MapObjectWrapper::SetSelected(tapped ? &tapped->WrapperObj() : nullptr);
    for (const Ref<ZergBaseObjectHelper>& building : buildings)
        if (building != tapped) building->SetSelectionState(SelectionState::NONE);
}

void RuzozBaseHelper::DeselectObjects() {
    for (const Ref<ZergBaseObjectHelper>& building : _createdObjects) building->SetSelectionState(SelectionState::NONE);
}

void RuzozBaseHelper::OnSelectedChangedEventHandler(MapObject& mapObject) {
    if (ZergBaseObjectHelper* building = GetZergBaseObjectHelper(mapObject))
        building->SetSelectionState(mapObject.Selected() ? SelectionState::SELECTED : SelectionState::NONE);
}

} // namespace orvanta
