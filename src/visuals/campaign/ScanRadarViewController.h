#pragma once

#include "engine/scene/Component.h"

namespace orvanta {

class ScanRadarViewController : public Component { // the disc around the player's asteroid
public:
    void SetRadius(float radius);
    void SwitchWireframeObjectsForScan(bool active, float radius);
};

} // namespace orvanta
