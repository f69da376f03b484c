#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

enum class StatueType : int32_t;

class TechLabViewController : public EffectsControllerBase {
public:
    void SetColorAndWorkingByCrystalType(StatueType type); // None: it rests
};

} // namespace orvanta
