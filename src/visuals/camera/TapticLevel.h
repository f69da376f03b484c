#pragma once

namespace orvanta {

enum class TapticLevel : int32_t { None = 0, Minimal = 1, Full = 2 }; // how much a phone answers touches by vibrating
BOOST_DESCRIBE_ENUM(TapticLevel, None, Minimal, Full)

} // namespace orvanta
