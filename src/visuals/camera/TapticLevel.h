#pragma once

namespace orvanta {

// Tells how much a phone answers touches by vibrating.
enum class TapticLevel : int32_t { None = 0, Minimal = 1, Full = 2 };
BOOST_DESCRIBE_ENUM(TapticLevel, None, Minimal, Full)

} // namespace orvanta
