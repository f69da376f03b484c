#pragma once

namespace orvanta {

class CinematicReplayCamera {}; // the moving camera of replays

} // namespace orvanta
