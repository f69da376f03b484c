#pragma once

namespace orvanta {

class RuzozHelper {}; // how far the zerg campaign has come

} // namespace orvanta
