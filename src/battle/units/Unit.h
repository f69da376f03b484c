#pragma once

#include "battle/objects/MapObject.h"

namespace orvanta {

enum class BUFF_HIGHLIGHT_TYPE_ENUM : int32_t;

class Unit : public MapObject {
public:
    // Whether units of this configuration glow by their level, and how.
    static bool IsLvlRimHiglightUsed(const Dictionary& in_properties, BUFF_HIGHLIGHT_TYPE_ENUM& out_type);
};

} // namespace orvanta
