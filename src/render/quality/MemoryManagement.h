#pragma once

#include "engine/base/tasks/Task.h"

namespace orvanta {

class SceneObject;

// Holds a quantity with its extremes and its mean.
class LongHolderWithStat {
public:
    explicit LongHolderWithStat(uint32_t windowSize = 0) : _windowSize(windowSize) {}
    int64_t AddValue(int64_t value);
    int64_t Value() const { return _value; }
    // Both extremes start at 0.
    int64_t Min() const { return _min; }
    int64_t Max() const { return _max; }
    int64_t Average() const { return _count != 0 ? _sum / _count : 0; }
    // Counts the latest values, as many as the window has.
    std::vector<int32_t> Histogram(int32_t totalBuckets) const;

private:
    const uint32_t _windowSize;
    std::deque<int64_t> _window;
    int64_t _value = 0, _min = 0, _max = 0, _count = 0, _sum = 0;
};

// Gives the engine's counters of this moment, in bytes.
class ProfilerData {
public:
    static int64_t GetTotalReservedMemoryLong();
    static int64_t GetTotalAllocatedMemoryLong();
    static int64_t GetTotalUnusedReservedMemoryLong();
    static int64_t GetAllocatedMemoryForGraphicsDriver();
    static int64_t GetManagedHeapSizeLong();
    static int64_t GetManagedUsedSizeLong();
    static int64_t GetTempAllocatorSize();
};

// It is filled on the web build alone.
struct WebGLMemoryStats {
    uint32_t TotalMemorySize = 0, TotalStackSize = 0, StaticMemorySize = 0, DynamicMemorySize = 0;
    uint32_t TotalUsedMemory = 0, FreeMemory = 0;
    std::string ToString() const;
};

// Samples the engine's memory for as long as the program runs.
class MemoryManagement {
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

    // The interval counts seconds of real time.
    Task<> Start(float updateInterval);
    void Update();
    // It is always the same object.
    const Stat& CurrentStat() const { return _currentStat; }
    // Includes the graphics memory, and counts megabytes.
    static int32_t GetSystemMemorySize();

private:
    Stat _currentStat;
};

class MemoryProfiler {
public:
    // Includes all objects below it.
    static int64_t GetRuntimeMemorySize(const SceneObject& object, std::string& report);
};

} // namespace orvanta
