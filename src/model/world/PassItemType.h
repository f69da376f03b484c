#pragma once

namespace orvanta {

enum class PassItemType : int32_t { Free = 0, Golden = 1, Diamond = 2 };
BOOST_DESCRIBE_ENUM(PassItemType, Free, Golden, Diamond)

} // namespace orvanta
