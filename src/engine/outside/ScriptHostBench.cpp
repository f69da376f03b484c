// A configuration asked from the scripts, as every object does at the start of a battle. The yardstick: the same two
// dictionaries copied through JSON text.
#include "engine/base/text/Json.h"
#include "engine/outside/ScriptHost.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

Ref<Dictionary> Question() {
    const Ref<Dictionary> question = New<Dictionary>();
    // Each value is the count before its key is added, times 1000: 0 for "at", 1000 for "code", up
    // to 8000 for the ninth.
    for (const char* key : {"at", "code", "raw", "isOpponent", "disableWorldBuffs", "mapId", "configSection",
                            "modulesCodes", "activeCardsCodes"})
        question->Set(key, question->Count() * 1000);
    return question;
}

// Holds the same 60 entries that the script in ScriptCall returns, from value_1 = 7 to value_60 =
// 420, so both benchmarks move equal data.
Ref<Dictionary> Answer() {
    const Ref<Dictionary> answer = New<Dictionary>();
    for (int32_t index = 1; index <= 60; ++index) answer->Set("value_" + std::to_string(index), int64_t{index} * 7);
    return answer;
}

// The script is loaded and the function looked up before the loop. Each round pays for a new
// table, nine writes, the call with its copy in Lua, and the conversion of the answer.
void ScriptCall(benchmark::State& state) {
    ScriptHost host;
    host.Run(R"(
        values = {}
        for i = 1, 60 do values["value_" .. i] = i * 7 end
        _G["zo.getMapObjectConfig"] = function(question)
            local result = {}
            for key, value in pairs(values) do result[key] = value end
            return result
        end)",
             "main");
    const Value function = host.Global("zo.getMapObjectConfig");
    const Ref<Dictionary> question = Question();
    for (auto _ : state) {
        const Ref<ScriptTable> table = host.NewTable();
        for (const auto& [key, value] : *question) table->Set(key, value);
        const std::vector<Value> results = function.AsObject<ScriptFunction>()->Call(std::array{Value(table)});
        const Ref<Dictionary> answer = PlainDictionary(*results.front().AsObject<ScriptTable>());
        // A short answer would make the call look cheaper than it is, so it ends the measurement
        // with an error.
        if (answer->Count() != 60) state.SkipWithError("an incomplete answer");
    }
}
BENCHMARK(ScriptCall)->Unit(benchmark::kMicrosecond);

void ScriptCallYardstick(benchmark::State& state) {
    const Value question = Question(), answer = Answer();
    // Both directions are written and read back, and DoNotOptimize keeps the compiler from
    // dropping the unused results.
    for (auto _ : state) {
        benchmark::DoNotOptimize(Json::Read(Json::Write(question)));
        benchmark::DoNotOptimize(Json::Read(Json::Write(answer)));
    }
}
BENCHMARK(ScriptCallYardstick)->Unit(benchmark::kMicrosecond);

// What equal results cost: a walk over a thousand texts in a fixed order, beside Lua's own.
void ScriptPairs(benchmark::State& state) {
    ScriptHost host;
    host.Run(R"(
        t = {}
        for i = 1, 1000 do t["key" .. i] = i end
        function ordered() for key, value in pairs(t) do end end
        function plain() for key, value in next, t do end end)",
             "main");
    // Argument 1 picks the walk through pairs, 0 the one that hands next to the loop directly.
    // Both bodies are empty, so the difference is the cost of the order.
    const Value function = host.Global(state.range(0) ? "ordered" : "plain");
    for (auto _ : state) function.AsObject<ScriptFunction>()->Call({});
}
BENCHMARK(ScriptPairs)->ArgName("ordered")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace orvanta
