#pragma once

#include "battle/units/OverheatLevel.h"
#include "engine/scene/Component.h"

namespace orvanta {

// The boiler glows with its heat.
class PrismaticShipViewController : public Component {
public:
    void SetVisualPowerEffectTargetValue(OverheatLevel level);
};

} // namespace orvanta
