/*
 * Reports the level and upgrade state of an object on the zerg base, from its map object if there
 * is one, else from two local fields. OnSelect runs the object's callback, then fires a signal.
 * The static functions change only the local fields of the selected wrapper.
 */
#include "features/zerg/MapObjectWrapper.h"

#include "app/signals/ZergBaseSignals.h"
#include "battle/objects/MapObject.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

MapObjectWrapper::MapObjectWrapper(Ref<orvanta::MapObject> mapObject, orvanta::SignalBus& signalBus)
    : MapObject(std::move(mapObject))
    , SignalBus(signalBus) {}

MapObjectWrapper::~MapObjectWrapper() = default;

int32_t MapObjectWrapper::Level() const {
    return MapObject ? MapObject->GetLevel() : _level;
}

bool MapObjectWrapper::IsUpgading() const {
    return MapObject ? MapObject->IsZergBuildingUpgrading() : _isUpgading;
}

void MapObjectWrapper::OnSelect() {
    // Keeps the wrapper alive if the callback drops the last other reference, as the signal still
    // needs it.
    const Ref self(this);
    OnSelectAction();
    SignalBus.Fire(ZergObjectSelectedSignal{this});
}

void MapObjectWrapper::ResetLevelToFirst() {
    if (!s_selectedObject) return;
    s_selectedObject->_level = 1;
    s_selectedObject->_isUpgading = false;
}

void MapObjectWrapper::NextUpgradeStage() {
    if (!s_selectedObject) return;
    // One level takes two calls: 1 idle, 1 upgrading, 2 idle.
    if (s_selectedObject->_isUpgading) ++s_selectedObject->_level;
    s_selectedObject->_isUpgading = !s_selectedObject->_isUpgading;
}

std::string MapObjectWrapper::GetDebugInfo() {
    const MapObjectWrapper* selected = s_selectedObject.Get();
    return !selected
               ? "Selected: empty"
               : Format("Selected: lvl_{0} | upgrading {1}", selected->_level, selected->_isUpgading ? "YES" : "NO");
}

} // namespace orvanta
