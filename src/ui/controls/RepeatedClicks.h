#pragma once

#include "engine/base/tasks/Routine.h"

namespace orvanta {

class Component;

// What an element that is held down does: it clicks after a while, and again and again until its job is killed, at most
// once a frame. `click` returns the seconds to the next one.
Routine RepeatedClicks(Ref<Component> element, float delay, Callback<float()> click);

} // namespace orvanta
