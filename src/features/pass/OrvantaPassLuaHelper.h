#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class OrvantaPassButtonModel;

class OrvantaPassLuaHelper { // the pass as scripts see it
public:
    bool DiamondPassPurchased();
    Ref<OrvantaPassButtonModel> GetOrvantaPassButtonData();
};

} // namespace orvanta
