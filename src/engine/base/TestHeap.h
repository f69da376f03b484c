#pragma once

namespace orvanta {

// Counts what new has given and delete has not taken back. The system's own statistics walk all gaps of the heap, which
// takes minutes after many tests, and count freed memory that a thread keeps at hand.
struct TestHeap {
    static std::atomic<int64_t> Bytes;
};

} // namespace orvanta
