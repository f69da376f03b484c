#pragma once

namespace orvanta {

enum class PassItemType : int32_t { Free = 0, Golden = 1, Diamond = 2 }; // the lines of the season pass
BOOST_DESCRIBE_ENUM(PassItemType, Free, Golden, Diamond)

} // namespace orvanta
