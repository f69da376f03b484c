#pragma once

namespace orvanta {

class UnlockersHelper {}; // timed unlocks

} // namespace orvanta
