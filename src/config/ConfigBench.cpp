/*
 * Measures how long the configuration takes to parse and merge and how long one record takes to
 * find, each beside a plainer baseline. The two parse benchmarks share the text that Parts builds
 * once; LookUpARecord loads only its first part, while its counterpart fills nested hash tables by
 * itself.
 */
#include "config/ConfigDownloader.h"
#include "config/ConfigQueryHelpers.h"
#include "model/rules/TestGame.h"
#include "model/world/DialogData.h"
#include "sync/records/SystemResponse.h"

#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

namespace orvanta {
namespace {

// 20 MB of records in two parts, as the server delivers them
const std::vector<std::string>& Parts() {
    static const std::vector<std::string> parts = [] {
        std::vector<std::string> made;
        for (int32_t part = 0; part < 2; ++part) {
            std::string text = R"({"configs": {"items": {)";
            // A record takes about 240 bytes, so a part holds some 42,000 of them: codes from
            // 40,000 in part 0 and from 140,000 in part 1, which do not collide in the merge.
            for (int32_t code = 0; text.size() < 10'000'000; ++code) {
                text += "\"" + std::to_string(part * 100'000 + 40'000 + code) +
                        R"(": {"code": 40101, "class_id": 40100, "level": 7, "classes": ["building", "upgradeable"],)"
                        R"( "Hitpoints": 1250, "BuildTime": 86400, "BuildCost": 450000, "UpgradeTo": 40102,)"
                        R"( "Speed": 1.5, "Name": "command_center", "AssetVersion": "3"},)";
            }
            // Turns the comma after the last record into the brace that closes items; the two
            // added next close configs and the root.
            text.back() = '}';
            made.push_back(text + "}}");
        }
        return made;
    }();
    return parts;
}

void ParseAndMergeConfiguration(benchmark::State& state) {
    TestGame game("{}");
    // Builds the text ahead of the timed loop.
    Parts();
    for (auto _ : state) {
        // A new downloader starts with an empty tree; a kept one would merge into records it
        // already holds.
        const auto loading = New<MainConfigDownloader>(game.gzip, game.crypt, game.files, New<Configs>());
        for (const std::string& part : Parts()) loading->ApplyConfig(part, "");
    }
}
BENCHMARK(ParseAndMergeConfiguration)->Unit(benchmark::kMillisecond);

void ParseConfiguration_RapidJsonDocument(benchmark::State& state) {
    for (auto _ : state) {
        for (const std::string& part : Parts()) {
            rapidjson::Document document;
            document.Parse(part.data(), part.size());
            benchmark::DoNotOptimize(document.HasParseError());
        }
    }
}
BENCHMARK(ParseConfiguration_RapidJsonDocument)->Unit(benchmark::kMillisecond);

void LookUpARecord(benchmark::State& state) {
    TestGame game("{}");
    game.config.__DangerouslyResetConfigFromJson(Parts()[0]);
    int32_t code = 0;
    for (auto _ : state) {
        // 7919 shares no factor with 10,000, so the steps 7919, 5838, 3757 and so on visit all
        // 10,000 codes before one repeats.
        code = (code + 7919) % 10'000;
        benchmark::DoNotOptimize(game.queries.GetConfigItemByCode(40'000 + code));
    }
}
BENCHMARK(LookUpARecord);

void LookUpARecord_ThreeBareTables(benchmark::State& state) {
    std::unordered_map<std::string, std::unordered_map<std::string, std::unordered_map<std::string, void*>>> tree;
    for (const char* section : {"units", "heroes", "cards", "quests"}) tree["configs"][section];
    for (int32_t code = 0; code < 40'000; ++code) tree["configs"]["items"][std::to_string(40'000 + code)] = nullptr;
    int32_t code = 0;
    for (auto _ : state) {
        code = (code + 7919) % 10'000;
        benchmark::DoNotOptimize(
            tree.find("configs")->second.find("items")->second.find(std::to_string(40'000 + code)));
    }
}
BENCHMARK(LookUpARecord_ThreeBareTables);

} // namespace
} // namespace orvanta
