#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// What goes wrong on purpose, for tests: how many of the next answers to sync requests. Each happens once a count.
struct PracticeFaults {
    int32_t Late = 0;      // by three seconds
    int32_t Lost = 0;      // carried out, but never answered
    int32_t Twice = 0;     // the same answer comes again
    int32_t Malformed = 0; // broken off in the middle of its text
    int32_t Cut = 0;       // the connection ends in the middle of the frame
    int32_t Unheard = 0;   // the connection ends before the request is read
    int32_t Checksum = 0;  // the next downloads: a changed byte
    int32_t Slow = 0;      // the line for assets: bytes a second, until it is 0 again

    static bool Take(int32_t& count) { return count > 0 && count-- > 0; }
};
BOOST_DESCRIBE_STRUCT(PracticeFaults, (), (Late, Lost, Twice, Malformed, Cut, Unheard, Checksum, Slow))

} // namespace orvanta
