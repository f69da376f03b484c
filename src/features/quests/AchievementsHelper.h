#pragma once

namespace orvanta {

class AchievementsHelper {}; // groups of achievements, as scripts give them

} // namespace orvanta
