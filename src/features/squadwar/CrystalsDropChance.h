#pragma once

#include "engine/base/Ref.h"

namespace orvanta {

class CrystalsDropChance : public RefCounted { // filled by a script for a visit in a squad war
public:
    static constexpr bool IsData = false; // The script gets the object itself, not a table.
    int32_t CrystalDropChance = 0, Buf = 0;
    void SetDropChance(int32_t dropChance, int32_t buf) {
        CrystalDropChance = dropChance;
        Buf = buf;
    }
    BOOST_DESCRIBE_CLASS(CrystalsDropChance, (), (CrystalDropChance, Buf, SetDropChance), (), ())
};

} // namespace orvanta
