// Taps into a full base whose colliders have all just moved, and the yardstick: testing the bounds of every collider
// one after the other. The rays also pay for handing the moved colliders over; a jump means that something is built
// anew.
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"
#include "engine/world/Collider.h"
#include "engine/world/Physics.h"

#include <benchmark/benchmark.h>

namespace orvanta {

namespace {

struct Base {
    FrameOfTest Frames;
    std::vector<BoxCollider*> Colliders;
    float Shift = 0;

    Base() {
        for (int32_t i = 0; i < 1000; ++i) {
            BoxCollider& box = SceneObject::Create("Building").AddComponent<BoxCollider>();
            box.SetSize({1, 2, 1});
            Colliders.push_back(&box);
        }
        MoveAll();
    }
    void MoveAll() {
        Shift = 0.01f - Shift;
        for (size_t i = 0; i < Colliders.size(); ++i) {
            Colliders[i]->GetTransform().SetPosition({float(i % 32) * 1.5f + Shift, 0, float(i / 32) * 1.5f});
        }
    }
    static Ray Tap(int32_t index) { // from a camera that looks down at 45 degrees
        return {{float(index * 7 % 32) * 1.5f, 30, float(index * 5 % 32) * 1.5f - 30}, {0, -1, 1}};
    }
};

bool Meets(const Ray& ray, const Bounds& box) {
    Vector3 low = box.center - box.extents - ray.origin, high = box.center + box.extents - ray.origin;
    float enter = 0, leave = std::numeric_limits<float>::max();
    for (auto [a, b, way] : {std::tuple(low.x, high.x, ray.direction.x), std::tuple(low.y, high.y, ray.direction.y),
                             std::tuple(low.z, high.z, ray.direction.z)}) {
        if (way == 0) {
            if (a > 0 || b < 0) return false;
            continue;
        }
        enter = std::max(enter, std::min(a / way, b / way));
        leave = std::min(leave, std::max(a / way, b / way));
    }
    return enter <= leave;
}

} // namespace

static void TapsIntoAMovedBase(benchmark::State& state) {
    Base base;
    int32_t tap = 0;
    std::array<RaycastHit, 8> hits;
    for (auto _ : state) {
        state.PauseTiming();
        base.MoveAll();
        state.ResumeTiming();
        for (int32_t i = 0; i < state.range(0); ++i)
            benchmark::DoNotOptimize(Physics::RaycastInto(hits, Base::Tap(++tap)));
    }
}
BENCHMARK(TapsIntoAMovedBase)->Arg(1)->Arg(20)->Unit(benchmark::kMicrosecond);

static void TapsYardstickEveryBounds(benchmark::State& state) {
    Base base;
    int32_t tap = 0;
    for (auto _ : state) {
        state.PauseTiming();
        base.MoveAll();
        state.ResumeTiming();
        for (int32_t i = 0; i < state.range(0); ++i) {
            Ray ray = Base::Tap(++tap);
            int32_t met = 0;
            for (const BoxCollider* collider : base.Colliders) met += Meets(ray, collider->WorldBounds());
            benchmark::DoNotOptimize(met);
        }
    }
}
BENCHMARK(TapsYardstickEveryBounds)->Arg(1)->Arg(20)->Unit(benchmark::kMicrosecond);

} // namespace orvanta
