/*
 * Measures how long an update takes with many bubbles in view. Objects are laid out before a fixed
 * camera, each with a held bubble, and only the update is timed, not the drawing.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/Camera.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Transform.h"
#include "visuals/bubbles/ProgressBblMgr.h"

namespace orvanta {
namespace {

void ManyBars(benchmark::State& state) { // one frame of a large battle
    SceneObject& eye = SceneObject::Create("Camera");
    eye.GetTransform().SetPosition({0, 0, -50});
    Camera& camera = eye.AddComponent<Camera>();
    ProgressBblMgr::Init().Forget();
    ProgressBblMgr& manager = ProgressBblMgr::instance();
    for (int32_t i = 0; i < state.range(0); ++i) {
        Transform& unit = SceneObject::Create("Unit").GetTransform();
        // Rows of 20: object 45 stands at -5, -8. The 400 of the larger run fill the grid exactly.
        unit.SetPosition({float(i % 20) - 10, float(i / 20 % 20) - 10, 0});
        const auto bubble = manager.CreateAndRegistryProgressBarBubble(unit, ProgressBblMgr::PROGRESS_TYPE_ENUM::HERO,
                                                                       i % 2 == 0, 0, 0.7f);
        // The loop passes far more time than a bubble stays, so without the hold the later rounds
        // would measure nothing.
        bubble->NeedResetStartHideTimer = bubble->HoldStartHideTimer = true;
        bubble->Lvl = 12;
    }
    for (auto _ : state) manager.UpdateProgressBarBubbles(camera, 0.016f);
    // Shows how much work was really done; 0 would mean that no sprites were found.
    state.counters["quads"] = double(manager.Rectangles().size());
    // The instance outlives this run, and the next one must start with an empty list.
    manager.ClearAll();
    Lifecycle::EndAll();
}
BENCHMARK(ManyBars)->Arg(100)->Arg(400)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace orvanta
