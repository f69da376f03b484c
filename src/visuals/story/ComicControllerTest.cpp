/*
 * Walks a comic of four steps forward, back and forward again, and compares the events told after
 * each move with those expected.
 */
#include "visuals/story/ComicController.h"

#include "engine/motion/ComicPlayer.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/scene/SceneObject.h"

namespace orvanta {

TEST(ComicController, TellsOfTheLastStepWhenItIsReachedAndWhenItIsLeft) {
    FrameOfTest frames;
    SceneObject& strip = SceneObject::Create("Strip");
    auto& player = strip.AddComponent<ComicPlayer>();
    auto& controller = strip.AddComponent<ComicController>();
    std::string told;
    controller.LastStepEvent.Add([&] { told += "last "; });
    controller.PenultimateStepEvent.Add([&] { told += "back "; });
    player.SetStepCount(4);
    // The controller subscribes to the player in OnStart, so frames run before the first GoTo.
    frames.Run(0.1f);
    for (const auto& [step, news] :
         {std::pair(1, ""), {2, ""}, {3, "last "}, {2, "back "}, {1, ""}, {2, ""}, {3, "last "}}) {
        // Each move is judged alone: 3 to 2 tells "back", but going on to 1 must not tell it
        // again.
        told.clear();
        player.GoTo(step);
        frames.Run(0.5f);
        EXPECT_EQ(told, step == 1 ? news : "") << "still on its way";
        frames.Run(0.5f, 3);
        EXPECT_EQ(told, news) << step;
    }
}

} // namespace orvanta
