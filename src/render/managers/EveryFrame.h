#pragma once

#include "engine/base/tasks/Frame.h"

namespace orvanta {

// Hands `step` the time of each frame, from the next one on, until the token ends it. A step that raises is logged.
Task<> EveryFrame(Callback<void(float)> step, CancellationToken token = {}, FramePhase phase = FramePhase::Update);

} // namespace orvanta
