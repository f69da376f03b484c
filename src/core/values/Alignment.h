#pragma once

namespace orvanta {

// Where a dialog or a web page stands; data names the members.
enum class Alignment : int32_t { center, left, right, top, bottom, lefttop, leftbottom, righttop, rightbottom };
BOOST_DESCRIBE_ENUM(Alignment, center, left, right, top, bottom, lefttop, leftbottom, righttop, rightbottom)

} // namespace orvanta
