#pragma once

#include "engine/base/text/Strings.h"

namespace orvanta {

struct RankedBy {
    int32_t Points = 0;
    std::string_view Name;
    int32_t Fame = 0; // of who is compared with his mates; 0: it does not count
};

// Who stands before whom, in a list as when prizes are given: no two share a place.
inline bool StandsBefore(const RankedBy& a, const RankedBy& b) {
    if (a.Points != b.Points) return a.Points > b.Points;
    if (a.Fame != b.Fame) return a.Fame > b.Fame;
    return Strings::CompareNames(a.Name, b.Name) < 0;
}

} // namespace orvanta
