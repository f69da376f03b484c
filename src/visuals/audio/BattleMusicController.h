#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class BattleMusicController : public Component { // told of what happens in battles; their music does not follow it
public:
    void Play() {}
    void Stop() {}
    void ControlDebugPanel(bool) {}
    void UnitMoved() {}
    void BuildingDestroyed() {}
    void UnitDestroyed(int32_t) {}
};

} // namespace orvanta
