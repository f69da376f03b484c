/*
 * Measures two pairs with Google Benchmark: one frame of 5000 waiting coroutines against 5000
 * virtual calls, and raising an event with ten listeners against calling ten std::function
 * objects. Both sides of a pair do the same number of increments or additions, so their times can
 * be compared directly.
 */
#include <benchmark/benchmark.h>

#include "engine/base/Event.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {
namespace {

// Every unit, turret and effect keeps a wait going. The yardstick: as many plain virtual updates.
constexpr int32_t walkers = 5000;

Task<> Walk(int64_t& steps) {
    while (true) {
        co_await Frame::Next();
        ++steps;
    }
}

void WaitsOfOneFrame(benchmark::State& state) {
    ManualTime time;
    int64_t steps = 0;
    // Each call runs at once up to its first wait, so the 5000 starts lie outside the timed loop.
    // A frame then adds 5000 to `steps`, which the coroutines hold by reference.
    for (int32_t i = 0; i < walkers; ++i) Walk(steps).Forget();
    for (auto _ : state) time.RunFrame(0.016f);
    state.SetItemsProcessed(steps);
}
BENCHMARK(WaitsOfOneFrame);

struct Walker {
    virtual ~Walker() = default;
    virtual void Update(int64_t& steps) { benchmark::DoNotOptimize(++steps); }
};

void UpdatesOfOneFrame(benchmark::State& state) {
    std::vector<std::unique_ptr<Walker>> all;
    for (int32_t i = 0; i < walkers; ++i) all.push_back(std::make_unique<Walker>());
    int64_t steps = 0;
    for (auto _ : state) {
        for (auto& walker : all) walker->Update(steps);
    }
    state.SetItemsProcessed(steps);
}
BENCHMARK(UpdatesOfOneFrame);

struct Listener : RefCounted {
    void On(int32_t number) { benchmark::DoNotOptimize(sum += number); }
    int64_t sum = 0;
};

void EventRaise(benchmark::State& state) {
    std::vector<Ref<Listener>> listeners;
    Event<int32_t> event;
    // The vector keeps a Ref to each listener while the event is given the bare pointer.
    for (int32_t i = 0; i < 10; ++i) event.Add(listeners.emplace_back(New<Listener>()).get(), &Listener::On);
    for (auto _ : state) event(1);
}
BENCHMARK(EventRaise);

void FunctionListCalls(benchmark::State& state) {
    std::vector<Ref<Listener>> listeners;
    std::vector<std::function<void(int32_t)>> functions;
    for (int32_t i = 0; i < 10; ++i) {
        listeners.push_back(New<Listener>());
        functions.push_back([listener = listeners.back()](int32_t number) { listener->On(number); });
    }
    for (auto _ : state) {
        for (auto& function : functions) function(1);
    }
}
BENCHMARK(FunctionListCalls);

} // namespace
} // namespace orvanta
