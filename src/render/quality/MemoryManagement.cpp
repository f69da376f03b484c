/*
 * Keeps running figures of the engine's memory and works out how much a scene object takes up.
 * Start calls Update at intervals, and Update feeds one reading into the holders of the current
 * Stat, from which the values, averages and histograms come. MemoryProfiler is separate: it walks
 * an object's tree on demand and writes a text report.
 */
#include "render/quality/MemoryManagement.h"

#include "core/collections/EnumerableUtils.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/text/Format.h"
#include "engine/draw/DrawSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SystemInfo.h"
#include "engine/scene/Transform.h"

namespace orvanta {

// The smallest, largest, count and sum go on over all values, while the window keeps only the
// latest ones. With a window of 3, the values 1, 2, 3, 4 leave 2, 3, 4 in it, though the 1 still
// counts in the sum. A window size of 0 keeps no values.
int64_t LongHolderWithStat::AddValue(int64_t value) {
    _value = value;
    _min = std::min(_min, value);
    _max = std::max(_max, value);
    ++_count;
    _sum += value;
    if (_windowSize != 0) {
        if (_window.size() == _windowSize) {
            _window.pop_front();
        }
        _window.push_back(value);
    }
    return value;
}

// Covers only the values still in the window, not everything ever added.
std::vector<int32_t> LongHolderWithStat::Histogram(int32_t totalBuckets) const {
    return EnumerableUtils::Bucketize(std::vector<double>(_window.begin(), _window.end()), totalBuckets,
                                      BucketizeDirectionEnum::UpperBoundInclusive);
}

int64_t ProfilerData::GetTotalReservedMemoryLong() {
    return SystemInfo::Memory().TotalReserved;
}

int64_t ProfilerData::GetTotalAllocatedMemoryLong() {
    return SystemInfo::Memory().TotalAllocated;
}

int64_t ProfilerData::GetTotalUnusedReservedMemoryLong() {
    return SystemInfo::Memory().ReservedUnused;
}

int64_t ProfilerData::GetAllocatedMemoryForGraphicsDriver() {
    return SystemInfo::Memory().GraphicsDriver;
}

int64_t ProfilerData::GetManagedHeapSizeLong() {
    return SystemInfo::Memory().HeapSize;
}

int64_t ProfilerData::GetManagedUsedSizeLong() {
    return SystemInfo::Memory().HeapUsed;
}

int64_t ProfilerData::GetTempAllocatorSize() {
    return SystemInfo::Memory().TemporarySize;
}

std::string WebGLMemoryStats::ToString() const {
    return Format("STK:{0}. S:{1}. D:{2} | T:{3}. TU:{4}. F:{5}", TotalStackSize, StaticMemorySize, DynamicMemorySize,
                  TotalMemorySize, TotalUsedMemory, FreeMemory);
}

int64_t MemoryManagement::Stat::GetMemoryMb() const {
    const int64_t reserved = Engine.TotalReservedMemoryLong.Value();
    // Where no reserved memory is reported, the heap size stands in. The division drops the
    // remainder: 1,572,864 bytes, one and a half megabytes, give 1.
    return (reserved != 0 ? reserved : Engine.ManagedHeapSizeLong.Value()) / 1'048'576;
}

// Has no end of its own. The first update comes before the first wait, so figures are there at
// once, and real time keeps the pace steady when the game's time is changed.
Task<> MemoryManagement::Start(float updateInterval) {
    for (;;) {
        Update();
        co_await Frame::Delay(updateInterval, TimeKind::Real);
    }
}

void MemoryManagement::Update() {
    // One reading serves all seven holders, so their values belong to the same moment.
    const MemoryCounters memory = SystemInfo::Memory();
    EngineData& engine = _currentStat.Engine;
    engine.TotalReservedMemoryLong.AddValue(memory.TotalReserved);
    engine.TotalAllocatedMemoryLong.AddValue(memory.TotalAllocated);
    engine.TotalUnusedReservedMemoryLong.AddValue(memory.ReservedUnused);
    engine.AllocatedMemoryForGraphicsDriver.AddValue(memory.GraphicsDriver);
    engine.ManagedHeapSizeLong.AddValue(memory.HeapSize);
    engine.ManagedUsedSizeLong.AddValue(memory.HeapUsed);
    engine.TempAllocatorSize.AddValue(memory.TemporarySize);
}

// Adds main and graphics memory, both in megabytes.
int32_t MemoryManagement::GetSystemMemorySize() {
    return SystemInfo::SystemMemorySize() + DrawSystem::Facts().MemoryMegabytes;
}

static double Megabytes(int64_t bytes) {
    return static_cast<double>(static_cast<float>(bytes) / 1024 / 1024);
}

// Writes an object before its components and its children, depth first, and returns the bytes of
// all of them together. The report is only appended to.
static int64_t Visit(const SceneObject& object, std::string& report, const std::string& indent) {
    int64_t total = object.SizeInMemory();
    report += Format("\n{0}          gameObject : {1} : {2}", indent, object.Name(), Megabytes(total));
    for (const Component* component : object.GetComponents<Component>()) {
        const int64_t size = component->SizeInMemory();
        total += size;
        report +=
            Format("\n{0}                    component : {1} : {2}", indent, LogTag(component).Text(), Megabytes(size));
    }
    const Transform& transform = object.GetTransform();
    for (int32_t i = 0; i < transform.ChildCount(); ++i) {
        // The indent doubles with each level, from 10 spaces to 20 and then 40, so deep trees make
        // very wide lines.
        total += Visit(transform.Child(i).GetSceneObject(), report, indent + indent);
    }
    return total;
}

// The result is in bytes, while the report gives megabytes. Text already in the report stays in
// front.
int64_t MemoryProfiler::GetRuntimeMemorySize(const SceneObject& object, std::string& report) {
    report += Format("Start Computing Memory Size Of Form : {0}", object.Name());
    const int64_t total = Visit(object, report, std::string(10, ' '));
    report += Format("\nForm Runtime Memory Size (MB): {0} : {1}", object.Name(), Megabytes(total));
    return total;
}

static const RegisteredService<MemoryManagement> service;

} // namespace orvanta
