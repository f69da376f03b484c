#pragma once

namespace orvanta {

class Benchmark { // plays recorded battles and measures them
public:
    static inline bool RUNNING_IN_BENCHMARK_MODE = false;
};

} // namespace orvanta
