#include "battle/units/Unit.h"

#include "core/tasks/Job.h"
#include "visuals/selection/BuffHighlightColorSchemeHolder.h"

namespace orvanta {

Unit::Unit() = default;
Unit::~Unit() = default;

bool Unit::IsLvlRimHiglightUsed(const Dictionary& in_properties, BUFF_HIGHLIGHT_TYPE_ENUM& out_type) {
    const Value* rim = in_properties.Find("rim");
    const int32_t level = rim ? rim->ToInt() : 0;
    out_type = BuffHighlightColorSchemeHolder::HiLvlToBuffHighlightType(level);
    return level >= 1;
}

} // namespace orvanta
