#pragma once

namespace orvanta {

class OrvantaPassLuaHelper { // the pass as scripts see it
public:
    bool DiamondPassPurchased();
};

} // namespace orvanta
