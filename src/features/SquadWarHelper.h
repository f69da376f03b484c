#pragma once

namespace orvanta {

class SquadWarHelper {}; // wars between squads

} // namespace orvanta
