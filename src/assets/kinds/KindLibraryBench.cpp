#include "assets/kinds/KindLibrary.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

void ListingAllKinds(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(KindLibrary::Read(AssetStore::Folder())->FilesOf(""));
}
BENCHMARK(ListingAllKinds)->Unit(benchmark::kMillisecond);

// The template and both meshes of the last look of everything that can stand in a base.
void MakingTheModelsOfAFullBase(benchmark::State& state) {
    const std::shared_ptr<KindLibrary> library = KindLibrary::Read(AssetStore::Folder());
    for (auto _ : state) {
        // The store forgets what was made.
        AssetStore::SetFolder(std::string(AssetStore::Folder()));
        AssetStore::Add(library->FilesOf("economy"));
        int32_t count = 0;
        for (const Kind& kind : library->Kinds())
            if (kind.File == "Economy" || kind.File == "Army" || kind.File == "Defence")
                count += Resources::Load<SceneObject>(kind.Templates().back().Path) != nullptr;
        state.counters["models"] = count;
    }
}
BENCHMARK(MakingTheModelsOfAFullBase)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace orvanta
