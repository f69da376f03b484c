#pragma once

namespace orvanta {

class TutorialInputLockHelper {}; // touches that the tutorial allows

} // namespace orvanta
