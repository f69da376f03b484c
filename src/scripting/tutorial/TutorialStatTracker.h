#pragma once

namespace orvanta {

class TutorialStatTracker {}; // how players get through tutorials

} // namespace orvanta
