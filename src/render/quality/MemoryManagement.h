#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;

class LongHolderWithStat { // a quantity with its extremes and its mean
public:
    explicit LongHolderWithStat(uint32_t windowSize = 0) : _windowSize(windowSize) {}
    int64_t AddValue(int64_t value);
    int64_t Value() const { return _value; }
    int64_t Min() const { return _min; } // both start at 0
    int64_t Max() const { return _max; }
    int64_t Average() const { return _count != 0 ? _sum / _count : 0; }
    std::vector<int32_t> Histogram(int32_t totalBuckets) const; // of the latest values, as many as the window has

private:
    const uint32_t _windowSize;
    std::deque<int64_t> _window;
    int64_t _value = 0, _min = 0, _max = 0, _count = 0, _sum = 0;
};

class ProfilerData { // the engine's counters of this moment, in bytes
public:
    static int64_t GetTotalReservedMemoryLong();
    static int64_t GetTotalAllocatedMemoryLong();
    static int64_t GetTotalUnusedReservedMemoryLong();
    static int64_t GetAllocatedMemoryForGraphicsDriver();
    static int64_t GetManagedHeapSizeLong();
    static int64_t GetManagedUsedSizeLong();
    static int64_t GetTempAllocatorSize();
};

struct WebGLMemoryStats { // filled on the web build alone
    uint32_t TotalMemorySize = 0, TotalStackSize = 0, StaticMemorySize = 0, DynamicMemorySize = 0;
    uint32_t TotalUsedMemory = 0, FreeMemory = 0;
    std::string ToString() const;
};

class MemoryManagement { // samples the engine's memory for as long as the program runs
public:
    struct EngineData {
        LongHolderWithStat TotalReservedMemoryLong, TotalAllocatedMemoryLong, TotalUnusedReservedMemoryLong;
        LongHolderWithStat AllocatedMemoryForGraphicsDriver, ManagedHeapSizeLong, ManagedUsedSizeLong,
            TempAllocatorSize;
    };
    struct WebGLData {
        LongHolderWithStat TotalMemorySize, TotalStackSize, StaticMemorySize, DynamicMemorySize;
    };
    struct Stat {
        EngineData Engine;
        WebGLData WebGL;
        int64_t GetMemoryMb() const;
    };

    Task<> Start(float updateInterval); // seconds of real time
    void Update();
    const Stat& CurrentStat() const { return _currentStat; } // always the same object
    static int32_t GetSystemMemorySize();                    // with the graphics memory, in megabytes

private:
    Stat _currentStat;
};

class MemoryProfiler {
public:
    static int64_t GetRuntimeMemorySize(const SceneObject& object, std::string& report); // with all below it
};

} // namespace orvanta
