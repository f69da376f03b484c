#pragma once

namespace orvanta {

class TargetWatcher {}; // tells when the camera reaches its target

} // namespace orvanta
