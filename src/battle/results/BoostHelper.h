#pragma once

namespace orvanta {

class BoostHelper {}; // boosts of buildings and heroes

} // namespace orvanta
