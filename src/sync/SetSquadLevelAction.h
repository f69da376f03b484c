/*
 * Declares one static call that takes the level, so no object is needed.
 */
#pragma once

namespace orvanta {

class SetSquadLevelAction {
public:
    static void ExecuteAction(int32_t level);
};

} // namespace orvanta
