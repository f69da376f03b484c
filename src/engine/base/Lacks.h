#pragma once

#include "engine/base/Event.h"

namespace orvanta {

// The game goes on without a template, a sound or a text that it has asked for. Whoever checks the content listens
// here.
struct Lacks {
    inline static Event<std::string_view, std::string_view> Noticed; // kind and name; main thread
};

} // namespace orvanta
