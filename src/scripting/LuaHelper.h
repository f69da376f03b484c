#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class RearmAllCost;

class LuaHelper {
public:
    // The first result of a script's function as a dictionary; none when it has none or failed, which is told and
    // logged.
    Ref<Dictionary> CallFunction(std::string_view function, const Ref<Dictionary>& params);
    void CallWithAnswer(std::string_view function, const Ref<RearmAllCost>& answer); // the script calls its AddCost
    Ref<Dictionary> Execute(Dictionary& params, Dictionary& cmd); // a rule written as a script: none or an error
};

} // namespace orvanta
