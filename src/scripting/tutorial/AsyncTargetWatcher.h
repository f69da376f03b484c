#pragma once

namespace orvanta {

class AsyncTargetWatcher {}; // lets the tutorial wait until the camera is there

} // namespace orvanta
