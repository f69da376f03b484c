#pragma once

#include "engine/base/Callback.h"
#include "engine/base/Ref.h"
#include "features/zerg/ZergBaseTypes.h"

namespace orvanta {

class MapObject;
class SignalBus;

// The rules' side of what stands on the zerg base. Decorations have no map object: they are always at level 1, unless
// the debug panel changes that.
class MapObjectWrapper : public RefCounted {
public:
    MapObjectWrapper(Ref<orvanta::MapObject> mapObject, orvanta::SignalBus& signalBus);
    ~MapObjectWrapper() override;

    const Ref<orvanta::MapObject> MapObject;
    orvanta::SignalBus& SignalBus;
    ZergBaseObjectType ObjectType{};
    ZergBaseObjectPlaceType ObjectPlaceType{};
    Callback<void()> OnSelectAction;

    int32_t Level() const;
    bool IsUpgading() const;
    void OnSelect();

    // For the debug panel; they change what has no map object.
    static inline Handle<MapObjectWrapper> s_selectedObject; // the last one that was tapped
    static bool IsSelected() { return bool(s_selectedObject); }
    static void SetSelected(MapObjectWrapper* wrapper) { s_selectedObject = wrapper; }
    static void ResetLevelToFirst();
    static void NextUpgradeStage();
    static std::string GetDebugInfo();

private:
    int32_t _level = 1;
    bool _isUpgading = false;
};

} // namespace orvanta
