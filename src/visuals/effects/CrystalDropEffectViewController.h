#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/scene/Component.h"

namespace orvanta {

enum class CrystalType : int32_t;

class CrystalDropEffectViewController : public Component { // It shows the crystal that a battle has won.
public:
    Task<> SetupAnimationByCrystalType(CrystalType type, int32_t buildingHeight);
    void Release();
};

} // namespace orvanta
