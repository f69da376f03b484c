#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// The keys in lower case that a node of a template may have. content/short_forms.json says what each stands for, so
// the engine need not know the game's classes.
class ShortForms {
public:
    // The record of classes and further short forms that the key stands for, with the value put in for "$".
    // Throws a FormatError that says what was expected.
    static Ref<Dictionary> Expand(std::string_view key, const Value& value);
};

} // namespace orvanta
