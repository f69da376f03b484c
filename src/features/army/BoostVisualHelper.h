#pragma once

namespace orvanta {

class BoostVisualHelper {}; // how boosts are shown

} // namespace orvanta
