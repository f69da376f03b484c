// libmpack's tokens, for the writer and the reader alone.
#pragma once

#include "engine/outside/MessageReader.h"

extern "C" {
#define bool bool // its header would make it an int otherwise
#include <mpack.h>
#undef bool
}

namespace orvanta {

inline constexpr int32_t MessageLevels = 64, TimestampType = -1;
inline constexpr int64_t TicksPerSecond = 10'000'000, UnixEpochTicks = 621'355'968'000'000'000;

inline uint32_t MessageLength(size_t length) {
    if (length > std::numeric_limits<uint32_t>::max()) throw MessageError("too long for a message");
    return static_cast<uint32_t>(length);
}

} // namespace orvanta
