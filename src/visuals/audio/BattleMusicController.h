#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

// Is told of what happens in battles, though their music does not follow it.
class BattleMusicController : public Component {
public:
    void Play() {}
    void Stop() {}
    void ControlDebugPanel(bool) {}
    void UnitMoved() {}
    void BuildingDestroyed() {}
    void UnitDestroyed(int32_t) {}
};

} // namespace orvanta
