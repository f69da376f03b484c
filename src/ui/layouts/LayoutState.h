#pragma once

namespace orvanta {

enum class LayoutState : int32_t { Empty = 0, ValidNotActive = 1, Active = 2, NotFinishedOrOld = 3 }; // of a saved base
BOOST_DESCRIBE_ENUM(LayoutState, Empty, ValidNotActive, Active, NotFinishedOrOld)

} // namespace orvanta
