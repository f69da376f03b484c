#pragma once

namespace orvanta {

class UpgradeBubbles {}; // arrows over what can be upgraded

} // namespace orvanta
