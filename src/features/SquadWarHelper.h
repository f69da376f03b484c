#pragma once

namespace orvanta {

enum class SquadWarVisualStates : int32_t;

class SquadWarHelper {
public:
    SquadWarVisualStates CurrentSquadWarVisualState() const;
    SquadWarVisualStates CurrentSquadWarVisualStateNoOverride() const; // whatever the debug console says
};

} // namespace orvanta
