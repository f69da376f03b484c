#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class LuaHelper {
public:
    Ref<Dictionary> Execute(Dictionary& params, Dictionary& cmd); // a rule written as a script: none or an error
};

} // namespace orvanta
