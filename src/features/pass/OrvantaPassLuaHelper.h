#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class LuaHelper;
class OrvantaPassButtonModel;
class OrvantaPassData;
struct OrvantaPassActivateData;

class OrvantaPassLuaHelper { // asks the scripts what the screens of the pass show; the answers are never none
public:
    explicit OrvantaPassLuaHelper(LuaHelper& luaHelper) : _luaHelper(luaHelper) {}
    Ref<OrvantaPassData> GetOrvantaPassLuaData();
    Ref<OrvantaPassButtonModel> GetOrvantaPassButtonData();
    OrvantaPassActivateData GetOrvantaPassActivateData();
    bool DiamondPassPurchased();

private:
    LuaHelper& _luaHelper;
};

} // namespace orvanta
