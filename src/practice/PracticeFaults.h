#pragma once

#include "engine/base/Describe.h"

namespace orvanta {

// What goes wrong on purpose, for tests: how many of the next answers to sync requests. Each happens once a count.
struct PracticeFaults {
    // These answers come three seconds late.
    int32_t Late = 0;
    // These requests are carried out, but never answered.
    int32_t Lost = 0;
    // The same answer comes again.
    int32_t Twice = 0;
    // These answers are broken off in the middle of their text.
    int32_t Malformed = 0;
    // The connection ends in the middle of the frame.
    int32_t Cut = 0;
    // The connection ends before the request is read.
    int32_t Unheard = 0;
    // The next downloads have a changed byte.
    int32_t Checksum = 0;
    // The line for assets takes so many bytes a second, until it is 0 again.
    int32_t Slow = 0;

    static bool Take(int32_t& count) { return count > 0 && count-- > 0; }
};
BOOST_DESCRIBE_STRUCT(PracticeFaults, (), (Late, Lost, Twice, Malformed, Cut, Unheard, Checksum, Slow))

} // namespace orvanta
