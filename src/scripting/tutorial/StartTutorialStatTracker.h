#pragma once

namespace orvanta {

class StartTutorialStatTracker {}; // how players get through the start

} // namespace orvanta
