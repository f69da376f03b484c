#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class DemoReplayData {
public:
    struct Unit {
        std::string Code;
        // Counts milliseconds after the start of the battle.
        int32_t At = 0;
        int32_t X = 0, Y = 0;
        BOOST_DESCRIBE_CLASS(Unit, (), (Code, At, X, Y), (), ())
    };
    std::vector<Unit> Units;
    int32_t Length = 0;
    // Maps each unit key to its deployments.
    Ref<Dictionary> ToReplayData() const;
    BOOST_DESCRIBE_CLASS(DemoReplayData, (), (Units, Length), (), ())
};

} // namespace orvanta
