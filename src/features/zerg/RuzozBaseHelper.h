#pragma once

namespace orvanta {

class RuzozBaseHelper {}; // the zerg base

} // namespace orvanta
