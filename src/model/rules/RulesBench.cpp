/*
 * Measures what a command of twelve records costs, dry and with its request, and what single reads
 * and section copies of the world cost. The commands run on a TestGame filled by Configs and
 * WorldText, with the game built and the world loaded before the timed loop. Benchmarks on plain
 * standard maps do comparable work and give the numbers something to be held against.
 */
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"
#include "sync/queue/ActionBase.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

// A command as the configuration has them: checks, then a price, then what it buys.
const std::string& Configs() {
    // Built once, at the first call. Each of the four rounds adds a check, a subtraction and an
    // addition for its own resource, r0 to r3, which makes the twelve records.
    static const std::string configs = [] {
        std::string records;
        for (int32_t i = 0; i < 4; ++i) {
            const std::string name = "\"r" + std::to_string(i) + "\"";
            const std::string path = R"("class": "user", "object": "resources", "name": )" + name;
            records += R"({"modifier": "above_equal", )" + path + R"(, "value": "$price"},)";
            records += R"({"modifier": "subtract", )" + path + R"(, "value": "$price"},)";
            records +=
                R"({"modifier": "add", "class": "user", "object": "stats", "name": )" + name + R"(, "value": 1},)";
        }
        // Every record ends with a comma, and the last one has to go before the array is closed.
        records.pop_back();
        return R"({"items": {"1": {"code": 1, "classes": ["a", "b", "c"], "price": 5}}, "actions": {"b": {"-1": {"buy": [)" +
               records + "]}}}}";
    }();
    return configs;
}

std::string WorldText(int32_t objects) {
    std::string world =
        R"({"user": {"resources": {"r0": 100, "r1": 100, "r2": 100, "r3": 100}, "stats": {"level": 1}}, "map": {)";
    // At least one object is needed: the pop_back below takes off the comma after the last one,
    // and with none it would take the opening brace of the map instead.
    for (int32_t id = 1; id <= objects; ++id) {
        world +=
            "\"" + std::to_string(id) +
            R"(": {"code": 40101, "state": 2, "at": 1700000000, "x": 10, "y": 12, "health": 500, "direction": 1},)";
    }
    world.pop_back();
    return world + "}}";
}

void CommandOfTwelveRecords_Dry(benchmark::State& state) {
    TestGame game(Configs());
    game.LoadWorld(WorldText(300));
    game.model.DryMode = true;
    for (auto _ : state) {
        const auto parameters = New<Dictionary>();
        parameters->Set("at", 5);
        benchmark::DoNotOptimize(
            game.processor.Exec(game.modifiers, 1, "buy", -1, parameters, false, nullptr, nullptr));
        // A run takes 5 of each resource, so the 100 in the world would last for only 20 runs if
        // the changes were carried over from one to the next.
        game.model.Commit(true, true);
    }
}
BENCHMARK(CommandOfTwelveRecords_Dry);

// With the request to the server, which nobody sends.
void CommandOfTwelveRecords_Real(benchmark::State& state) {
    TestGame game(Configs());
    game.LoadWorld(WorldText(300));
    // Enough for 400 million runs at a price of 5, so the above_equal checks don't start to fail
    // midway, and still within an int32_t.
    for (const char* name : {"r0", "r1", "r2", "r3"}) game.model.Set("user", "resources", name, 2'000'000'000);
    // Replaces the handler of TestGame, which keeps each request in a vector that would grow for
    // as long as the benchmark runs.
    game.processor.SendRequest = [](Ref<SystemRequest>, ActionType) {};
    for (auto _ : state) {
        const auto parameters = New<Dictionary>();
        parameters->Set("at", 5);
        benchmark::DoNotOptimize(game.processor.Exec(game.modifiers, 1, "buy", -1, parameters, true, nullptr, nullptr));
        // Inside the loop, so its cost is part of the measured time.
        game.processor.ProcessRequests(true);
    }
}
BENCHMARK(CommandOfTwelveRecords_Real);

// The yardstick: the same twelve steps on a bare table.
void CommandOfTwelveRecords_BareTable(benchmark::State& state) {
    std::unordered_map<std::string, int32_t> world;
    for (const char* name : {"r0", "r1", "r2", "r3"}) {
        world[std::string("user/resources/") + name] = 100;
        world[std::string("user/stats/") + name] = 0;
    }
    const int32_t price = 5;
    for (auto _ : state) {
        // A fresh overlay for each run: the writes land here, world keeps its 100, and every run
        // computes the same 95.
        std::unordered_map<std::string, int32_t> dry;
        const auto get = [&](const std::string& key) {
            const auto found = dry.find(key);
            // The operator would insert a zero for an unknown key, but all eight keys were put in
            // above.
            return found != dry.end() ? found->second : world[key];
        };
        bool enough = true;
        for (const char* name : {"r0", "r1", "r2", "r3"}) {
            const std::string resource = std::string("user/resources/") + name,
                              stat = std::string("user/stats/") + name;
            // Collected with &= and no early exit, so all twelve steps are done whatever the check
            // says.
            enough &= get(resource) >= price;
            dry[resource] = get(resource) - price;
            dry[stat] = get(stat) + 1;
        }
        benchmark::DoNotOptimize(enough);
    }
}
BENCHMARK(CommandOfTwelveRecords_BareTable);

void ReadAWorldValue(benchmark::State& state) {
    TestGame game("{}");
    game.LoadWorld(WorldText(300));
    int32_t sum = 0;
    // Object 217 is among the 300 loaded, so this reads a value that exists, a state of 2.
    for (auto _ : state) sum += game.model.Get("map", "217", "state");
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(ReadAWorldValue);

void ReadAWorldValue_JoinedKey(benchmark::State& state) {
    std::unordered_map<std::string, int32_t> world;
    for (int32_t id = 1; id <= 300; ++id) {
        // Seven keys for each of 300 objects make 2100 entries in one flat table.
        for (const char* key : {"code", "state", "at", "x", "y", "health", "direction"}) {
            world["map/" + std::to_string(id) + "/" + key] = 2;
        }
    }
    int32_t sum = 0;
    const std::string_view object = "217", key = "state";
    // The key is joined inside the loop on purpose, as building the string is part of what such a
    // table costs. The result of find is used unchecked, which holds because object 217 was filled
    // in above.
    for (auto _ : state) sum += world.find(std::string("map/").append(object).append("/").append(key))->second;
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(ReadAWorldValue_JoinedKey);

// What a rule sees of a section after a dry write: a copy
void CopyOfASectionForADryRun(benchmark::State& state) {
    TestGame game("{}");
    game.LoadWorld(WorldText(300));
    game.model.DryMode = true;
    // The loaded state is 2, so writing 3 leaves a real difference between the dry view and the
    // world.
    game.model.Set("map", "217", "state", 3);
    for (auto _ : state) benchmark::DoNotOptimize(game.model.GetPartWorld("map"));
}
BENCHMARK(CopyOfASectionForADryRun);

// The yardstick: the same numbers copied as one nested standard map.
void CopyOfASectionForADryRun_StandardMaps(benchmark::State& state) {
    std::unordered_map<std::string, std::unordered_map<std::string, int32_t>> map;
    for (int32_t id = 1; id <= 300; ++id) {
        for (const char* key : {"code", "state", "at", "x", "y", "health", "direction"})
            map[std::to_string(id)][key] = 2;
    }
    for (auto _ : state) {
        // A deep copy: 300 inner maps of seven entries each, freed again within the same measured
        // step.
        auto copy = map;
        benchmark::DoNotOptimize(copy);
    }
}
BENCHMARK(CopyOfASectionForADryRun_StandardMaps);

} // namespace
} // namespace orvanta
