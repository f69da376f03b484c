#pragma once

namespace orvanta {

class TaskAnimationHelper {}; // flying rewards of quests

} // namespace orvanta
