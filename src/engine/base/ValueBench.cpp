/*
 * Times two jobs of the engine's dynamic values beside a plain library doing the same: looking up
 * one field by path beside nested unordered maps, and reading JSON beside a rapidjson document.
 * The lookup pair builds its data before its loop, with equal keys and an equal walk over them.
 * The reading pair shares one text, which is written by the engine's own Json. A change to the
 * data or the loop of one half has to be made in the other, or the two times no longer compare.
 */
#include "engine/base/text/Json.h"

#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

namespace orvanta {

namespace {

constexpr int32_t records = 20'000;

Ref<Dictionary> Configuration() {
    auto items = New<Dictionary>(), configs = New<Dictionary>(), root = New<Dictionary>();
    for (int32_t i = 0; i < records; ++i) {
        auto record = New<Dictionary>();
        for (const char* key : {"name", "level", "class_id", "health", "speed"}) record->Set(key, i);
        items->Set(IntKey(40000 + i), record);
    }
    // All four sections hold the same dictionary, so the 20,000 records are built once and shared.
    for (const char* section : {"units", "items", "maps", "texts"}) configs->Set(section, items);
    root->Set("configs", configs);
    return root;
}

// A lookup as the game makes it: from the root to one field of a record.
void FindPathOfARecord(benchmark::State& state) {
    auto root = Configuration();
    int64_t code = 0, sum = 0;
    for (auto _ : state) {
        // 7919 has no factor in common with 20,000, so the walk meets each record once before it
        // repeats, in jumps: 7919, 15838, 3757.
        code = (code + 7919) % records;
        // The key is made inside the loop, as in the yardstick, so both times include turning the
        // number into text.
        sum += FindPath(root.get(), {"configs", "items", IntKey(40000 + code), "class_id"})->AsInt().value();
    }
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(FindPathOfARecord);

// The yardstick: the same four lookups in nested standard maps.
void FindPathOfARecord_StandardMaps(benchmark::State& state) {
    using Record = std::unordered_map<std::string, int32_t>;
    using Section = std::unordered_map<std::string, Record>;
    std::unordered_map<std::string, std::unordered_map<std::string, Section>> root;
    for (int32_t i = 0; i < records; ++i) {
        Record& record = root["configs"]["items"][std::to_string(40000 + i)];
        for (const char* key : {"name", "level", "class_id", "health", "speed"}) record[key] = i;
    }
    // Naming a section is enough to create it empty; the lookups go through items alone.
    for (const char* section : {"units", "maps", "texts"}) root["configs"][section];
    int64_t code = 0, sum = 0;
    for (auto _ : state) {
        code = (code + 7919) % records;
        sum += root.find("configs")
                   ->second.find("items")
                   ->second.find(std::to_string(40000 + code))
                   ->second.find("class_id")
                   ->second;
    }
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(FindPathOfARecord_StandardMaps);

const std::string& World() { // 5 MB, made as the server's worlds are
    // Built on the first call and kept, so both readers get the same bytes.
    static const std::string world = [] {
        auto root = New<Dictionary>();
        for (const char* section : {"buildings", "units", "walls", "quests", "counters"}) {
            auto objects = New<Dictionary>();
            for (int32_t i = 0; i < 8300; ++i) {
                auto object = New<Dictionary>();
                object->Set("code", 40000 + i);
                // A grid 80 wide: object 8299 stands at 59, 103.
                object->Set("position", New<List>(std::initializer_list<Value>{i % 80, i / 80}));
                object->Set("state", i % 3 ? "ready" : "under_construction");
                object->Set("finish_time", int64_t(1'766'000'000'000) + i);
                object->Set("health", i * 0.37);
                object->Set("is_active", i % 2 == 0);
                objects->Set(IntKey(i), object);
            }
            root->Set(section, objects);
        }
        return Json::Write(root);
    }();
    return world;
}

void ReadAWorld(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Json::Read(World()));
    state.SetBytesProcessed(static_cast<int64_t>(World().size()) * state.iterations());
}
BENCHMARK(ReadAWorld)->Unit(benchmark::kMillisecond);

void ReadAWorld_LibraryDocument(benchmark::State& state) { // the yardstick
    for (auto _ : state) {
        rapidjson::Document document;
        document.Parse(World().data(), World().size());
        benchmark::DoNotOptimize(document.IsObject());
    }
    state.SetBytesProcessed(static_cast<int64_t>(World().size()) * state.iterations());
}
BENCHMARK(ReadAWorld_LibraryDocument)->Unit(benchmark::kMillisecond);

} // namespace

} // namespace orvanta
