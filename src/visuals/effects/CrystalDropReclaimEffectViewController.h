#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"
#include "model/world/CrystalType.h"

namespace orvanta {

class CrystalDropReclaimEffectViewController : public Component { // a crystal that rises from where it was found
public:
    Task<> SetupAnimationByCrystalType(CrystalType type, bool in_isForReclaim);
};

} // namespace orvanta
