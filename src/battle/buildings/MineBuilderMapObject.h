#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

// Gathers a resource until the player collects it.
class MineBuilderMapObject : public BuilderMapObject {
public:
    ~MineBuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }
    bool CanHaveCollectAction() const override { return true; }
    bool NeedTranslateGameCameraSwitchCameraSignal() const override { return true; }
};

} // namespace orvanta
