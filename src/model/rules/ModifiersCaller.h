#pragma once

#include "model/modifiers/LibModifiers.h"

namespace orvanta {

class ModifiersCaller {
public:
    // The modifier of exactly this name; an unknown one is an error that is raised.
    static Ref<Dictionary> Call(std::string_view method, Dictionary& params, Dictionary& cmd, const Dictionary* item);
    static bool Knows(std::string_view method);
};

} // namespace orvanta
