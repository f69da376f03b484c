#pragma once

namespace orvanta {

enum class SquadWarVisualStates : int32_t;

class SquadWarHelper {
public:
    SquadWarVisualStates CurrentSquadWarVisualState() const;
};

} // namespace orvanta
