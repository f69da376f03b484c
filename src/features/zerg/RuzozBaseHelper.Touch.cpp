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
    for (int32_t i = 0; i < hits && !tapped; ++i) { // A drone may fly in front of the building.
        const auto found = std::ranges::find_if(
            buildings, [&](const auto& one) { return one->CheckObjectByRaycastHit(_raycastHitBuffer[i]); });
        if (found != buildings.end()) tapped = *found;
    }
    if (tapped && tapped->SelectionState() == SelectionState::SELECTED) tapped = nullptr;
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
