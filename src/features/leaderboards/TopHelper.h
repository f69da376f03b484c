#pragma once

namespace orvanta {

class TopHelper {}; // leaderboards

} // namespace orvanta
