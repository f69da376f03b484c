#pragma once

namespace orvanta {

enum class SquadWarVisualStates : int32_t;

class SquadWarHelper {
public:
    static bool IsSquadWarBattle(); // played or watched
    SquadWarVisualStates CurrentSquadWarVisualState() const;
    SquadWarVisualStates CurrentSquadWarVisualStateNoOverride() const; // whatever the debug console says
};

} // namespace orvanta
