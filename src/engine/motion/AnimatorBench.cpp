// A battle's worth of models on a typical clip, and its yardstick: a plain loop that evaluates the same curves and
// writes the same transforms. The animators should stay within a small factor; a jump means that nodes or members are
// looked up in every frame again.
#include "engine/motion/AnimationClip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/AnimatorController.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"

#include <benchmark/benchmark.h>

namespace orvanta {

namespace {

// Comes to 3600 parts, and with six curves each to 21600 curve evaluations in an iteration.
constexpr int32_t modelCount = 300, partCount = 12;

AnimationCurve Swing(float reach) {
    std::vector<CurveKey> keys;
    // Nine keys at eighths of a second. The even ones are at -reach, the first and the last among
    // them, so the loop closes without a jump.
    for (int32_t i = 0; i <= 8; ++i) keys.push_back({float(i) / 8, i % 2 ? reach : -reach});
    return AnimationCurve(keys);
}

struct Battle {
    FrameOfTest Frames;
    std::vector<Animator*> Animators;
    std::vector<Transform*> Parts;
    // Has to stay below Frames, which must exist when this initializer runs.
    AnimationClip& Clip = Frames.Make<AnimationClip>();

    Battle() {
        std::vector<ClipCurve> curves;
        for (int32_t part = 0; part < partCount; ++part) {
            // The plain loop relies on this order: offsets 0 to 2 are the position, 3 to 5 the
            // angles.
            for (const char* member : {"LocalPosition.x", "LocalPosition.y", "LocalPosition.z", "LocalEuler.x",
                                       "LocalEuler.y", "LocalEuler.z"}) {
                curves.push_back({"Part" + std::to_string(part), "Transform", member, Swing(float(part + 1))});
            }
        }
        // One second and looping, the same as the wrap of the time in the plain loop.
        Clip.SetLength(1);
        Clip.SetLoop(true);
        Clip.SetCurves(std::move(curves));
        AnimatorController& controller = Frames.Make<AnimatorController>();
        controller.SetStates({{"Walk", &Clip}});
        for (int32_t i = 0; i < modelCount; ++i) {
            SceneObject& model = SceneObject::Create("Model");
            for (int32_t part = 0; part < partCount; ++part) {
                // Stored model by model, so the index modulo partCount tells which part it is.
                Parts.push_back(
                    &SceneObject::Create("Part" + std::to_string(part), &model.GetTransform()).GetTransform());
            }
            Animators.push_back(&model.AddComponent<Animator>());
            Animators.back()->SetController(&controller);
        }
    }
};

} // namespace

static void AnimatorsOfABattle(benchmark::State& state) {
    // Built outside the measured loop; the runs and their poses, however, are made in the first
    // pass.
    Battle battle;
    for (auto _ : state) {
        for (Animator* animator : battle.Animators) animator->Evaluate(0.016f);
    }
    // Counts models, as the yardstick does, so the two rates can be compared directly.
    state.SetItemsProcessed(state.iterations() * modelCount);
}
BENCHMARK(AnimatorsOfABattle)->Unit(benchmark::kMicrosecond);

static void AnimatorsYardstickPlainLoop(benchmark::State& state) {
    Battle battle;
    float time = 0;
    for (auto _ : state) {
        time = std::fmod(time + 0.016f, 1.0f);
        for (size_t i = 0; i < battle.Parts.size(); ++i) {
            // Part 15 is Part3 of the second model: 15 % 12 * 6 = 18, the first of its six curves.
            const ClipCurve* curve = &battle.Clip.Curves()[i % partCount * 6];
            auto at = [&](int32_t offset) { return curve[offset].Curve.Evaluate(time); };
            battle.Parts[i]->SetLocalPosition({at(0), at(1), at(2)});
            battle.Parts[i]->SetLocalRotation(FromEuler({at(3), at(4), at(5)}));
        }
    }
    state.SetItemsProcessed(state.iterations() * modelCount);
}
BENCHMARK(AnimatorsYardstickPlainLoop)->Unit(benchmark::kMicrosecond);

} // namespace orvanta
