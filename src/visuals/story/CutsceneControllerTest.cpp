/*
 * Plays, pauses and destroys a cutscene under a controller and checks which states a subscriber of
 * the signal bus hears.
 */
#include "visuals/story/CutsceneController.h"

#include "app/signals/ScreenSignals.h"
#include "engine/base/SignalBus.h"
#include "engine/motion/Cutscene.h"
#include "ui/forms/UiFormsTest.h"

namespace orvanta {
namespace {

struct Heard {
    void OnCutsceneChanged(const OnCutsceneChangedSignal& signal) { States.push_back(signal.Enabled); }
    std::vector<bool> States;
};

using CutsceneControllerTest = UiFormsTest;

TEST_F(CutsceneControllerTest, TheGameHearsWhenACutscenePlaysAndWhenItIsGone) {
    auto& signals = Service<SignalBus>();
    StaticDependenciesHolder::Signals = signals;
    Heard heard;
    signals.Subscribe<OnCutsceneChangedSignal>(&heard, &Heard::OnCutsceneChanged);

    SceneObject& root = SceneObject::Create("scene");
    auto& scene = SceneObject::Create("timeline", &root.GetTransform()).AddComponent<Cutscene>();
    auto& controller = root.AddComponent<CutsceneController>();
    // Leaves the first start to the test, so that nothing is heard before scene.Play() below.
    controller.playOnStart = false;
    ASSERT_TRUE(FramesUntil([&] { return controller.Initialized(); }));
    // Going on after a pause is no new start, so the two calls of Play yield a single true.
    scene.Play();
    scene.Pause();
    scene.Play();
    EXPECT_EQ(heard.States, std::vector{true});
    DestroyObject(&root);
    Frames(2);
    EXPECT_EQ(heard.States, (std::vector{true, false}));
    // The subscriber is a local object and must be off the bus before it goes out of scope.
    signals.TryUnsubscribe<OnCutsceneChangedSignal>(&heard, &Heard::OnCutsceneChanged);
    StaticDependenciesHolder::Signals.Clear();
}

} // namespace
} // namespace orvanta
