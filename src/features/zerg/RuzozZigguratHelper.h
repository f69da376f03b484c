#pragma once

namespace orvanta {

class RuzozZigguratHelper {}; // the ziggurat

} // namespace orvanta
