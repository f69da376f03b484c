#pragma once

namespace orvanta {

enum class PackOpenModeType : int32_t { // what the window of a pack offers
    InfoFragments = 0,
    InfoFragmentsWithRestpoints = 1,
    Open = 2,
    OpenWithRestpoints = 3,
    OpenContent = 4,
    None = 5
};

} // namespace orvanta
