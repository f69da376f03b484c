#pragma once

#include "engine/base/Value.h"

namespace orvanta {

class DemoReplayData { // a battle that the tutorial shows
public:
    struct Unit {
        std::string Code;
        int32_t At = 0; // milliseconds after the start of the battle
        int32_t X = 0, Y = 0;
        BOOST_DESCRIBE_CLASS(Unit, (), (Code, At, X, Y), (), ())
    };
    std::vector<Unit> Units;
    int32_t Length = 0;
    Ref<Dictionary> ToReplayData() const; // unit key to its deployments
    BOOST_DESCRIBE_CLASS(DemoReplayData, (), (Units, Length), (), ())
};

} // namespace orvanta
