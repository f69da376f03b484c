#pragma once

namespace orvanta {

enum class ColorsValues : int32_t { Red, Green, Blue, Gray, Yellow, None }; // of buttons and indicators
BOOST_DESCRIBE_ENUM(ColorsValues, Red, Green, Blue, Gray, Yellow, None)

} // namespace orvanta
