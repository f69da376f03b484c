/*
 * Measures how long a path map takes to build, once from nothing and once after the loss of a
 * single wall. Both benchmarks set up the same base before the timed loop, so placing the objects
 * is not counted.
 */
#include "battle/paths/TestPathGround.h"

#include <benchmark/benchmark.h>

namespace orvanta {
namespace {

// It puts 64 buildings inside two rings of 240 walls, and gives the walls.
std::vector<MapObject*> BuildWalledBase(TestPathGround& ground) {
    // The rings lie at distance 17, with 35 * 35 - 33 * 33 = 136 cells, and 13, with 104. Inside,
    // x and y each take the 8 values -11, -8 ... 10.
    std::vector<MapObject*> walls;
    for (int32_t x = -17; x <= 17; ++x) {
        for (int32_t y = -17; y <= 17; ++y) {
            const int32_t ring = std::max(std::abs(x), std::abs(y));
            if (ring == 17 || ring == 13) {
                walls.push_back(&ground.Put(MapObjectType::Wall, {x, y}, 1, 300));
            } else if (ring <= 11 && (x + 11) % 3 == 0 && (y + 11) % 3 == 0) {
                ground.Put(MapObjectType::Resource, {x, y}, 3, 500);
            }
        }
    }
    return walls;
}

void PathMapOfAWalledBase(benchmark::State& state) {
    TestPathGround ground;
    BuildWalledBase(ground);
    for (auto _ : state) {
        UnitPath::Reset();
        ground.Paths();
    }
}
BENCHMARK(PathMapOfAWalledBase)->Unit(benchmark::kMicrosecond);

void PathMapAfterAWallHasFallen(benchmark::State& state) {
    TestPathGround ground;
    std::vector<MapObject*> walls = BuildWalledBase(ground);
    // The first full map is made here, outside the measured time.
    ground.Paths();
    for (auto _ : state) {
        ground.Destroy(*walls.back());
        walls.pop_back();
        ground.Paths();
    }
}
// The count is fixed because each pass uses up one of the 240 walls. A count chosen by the library
// could empty the vector, and back() must not be called then.
BENCHMARK(PathMapAfterAWallHasFallen)->Unit(benchmark::kMicrosecond)->Iterations(100);

} // namespace
} // namespace orvanta
