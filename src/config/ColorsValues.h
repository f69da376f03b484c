#pragma once

namespace orvanta {

// Buttons and indicators have these colours.
enum class ColorsValues : int32_t { Red, Green, Blue, Gray, Yellow, None };
BOOST_DESCRIBE_ENUM(ColorsValues, Red, Green, Blue, Gray, Yellow, None)

} // namespace orvanta
