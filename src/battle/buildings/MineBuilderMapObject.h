#pragma once

#include "battle/buildings/BuilderMapObject.h"

namespace orvanta {

class MineBuilderMapObject : public BuilderMapObject { // gathers a resource until the player collects it
public:
    ~MineBuilderMapObject() override;
    MapObjectType GetObjectType() const override { return MapObjectType::Resource; }
    bool CanHaveCollectAction() const override { return true; }
    bool NeedTranslateGameCameraSwitchCameraSignal() const override { return true; }
};

} // namespace orvanta
