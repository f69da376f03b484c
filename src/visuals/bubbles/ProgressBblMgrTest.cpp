/*
 * Checks the rectangles the manager computes, without looking at a picture. The fixture sets up a
 * camera, one target and sprites of known sizes; tests add a bubble, step the time by hand and
 * compare positions, sizes and colours. A new fixture for each test keeps bubbles from carrying
 * over.
 */
#include "visuals/bubbles/ProgressBblMgr.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/ContentTest.h"
#include "engine/scene/Screen.h"
#include "engine/scene/Transform.h"
#include "visuals/bubbles/ProgressBblPropHolder.h"

namespace orvanta {
namespace {

using Bubble = ProgressBblMgr::ProgressBarBubble;
using Type = ProgressBblMgr::PROGRESS_TYPE_ENUM;

// Sprites of one picture, told apart by their sizes.
class ProgressBblMgrTest : public ContentTest {
protected:
    ProgressBblMgrTest() {
        Write("settings/Other/ProgressBblPropHolder_720.json", R"({"Class": "ProgressBblPropHolder"})");
        Write("settings/Other/ProgressBblPropHolder_1080.json", R"({"Class": "ProgressBblPropHolder"})");
        Open();
        picture = Texture2D::Make(64, 64);
        look = &NewObject<ProgressBblParams>();
        look->BubbleSettings.MainOffset = {-20, 0};
        // The 1.9 shows that offsets are cut: the bar lies 1 to the right of the background, not
        // 2.
        look->BubbleSettings.ProgressOffset = {1.9f, 2};
        // The heights tell the parts apart: 8 is the background, 4 the fill, 5 the trail and 6 the
        // blink.
        look->ColorSchemeAlly = {MakeSprite(42, 8), MakeSprite(40, 4), MakeSprite(40, 5), MakeSprite(40, 6), {}};
        Screen::SetResolution(1200, 800, false);
        SceneObject& eye = SceneObject::Create("Camera");
        eye.GetTransform().SetPosition({0, 0, -10});
        camera = &eye.AddComponent<Camera>();
        target = &SceneObject::Create("Unit").GetTransform();
        // Makes the manager load its set. The loop below then fills the loaded holders, which
        // works only if Load hands out the same object again.
        manager.UpdateProgressBarBubbles(*camera, 0);
        for (const char* name : {"Other/ProgressBblPropHolder_720", "Other/ProgressBblPropHolder_1080"}) {
            auto* holder = Resources::Load<ProgressBblPropHolder>(name);
            holder->ProgressBubbles = {{Type::MAP_LITE, look}};
            holder->WaitBeforeStartHide = 2;
            // The height of a sprite names its digit: 27 is a 7.
            for (int32_t digit = 0; digit < 10; ++digit)
                holder->LvlDigitalDescList.push_back({10, MakeSprite(9, 20 + digit)});
        }
    }
    Handle<Sprite> MakeSprite(int32_t width, int32_t height) const {
        return Sprite::Make(picture, {.Pixels = {0, 0, float(width), float(height)}});
    }
    Ref<Bubble> Add(float value) {
        const Ref<Bubble> bubble = manager.CreateAndRegistryProgressBarBubble(*target, Type::MAP_LITE, false, 0, value);
        // Without this the timer stays at 0 and nothing is drawn.
        bubble->NeedResetStartHideTimer = true;
        return bubble;
    }
    std::vector<Rect> Update(float seconds) {
        manager.UpdateProgressBarBubbles(*camera, seconds);
        std::vector<Rect> drawn;
        for (const auto& one : manager.Rectangles()) drawn.push_back({one.x, one.y, one.width, one.height});
        return drawn;
    }

    Handle<Texture2D> picture;
    Handle<ProgressBblParams> look;
    Camera* camera = nullptr;
    Transform* target = nullptr;
    ProgressBblMgr manager;
};

TEST_F(ProgressBblMgrTest, ABarStandsOverItsObjectInWholePixels) {
    Add(0.5f);
    // The target is at 600, 400 and the main offset takes 20 off. Half of the fill's 40 is 20.
    EXPECT_EQ(Update(0), (std::vector<Rect>{{580, 400, 42, 8}, {581, 402, 20, 4}}));
    // The target is behind the camera.
    target->SetPosition({0, 0, -20});
    EXPECT_TRUE(Update(0).empty());
}

TEST_F(ProgressBblMgrTest, ABarShrinksWithASmallWindow) {
    Screen::SetResolution(480, 270, false);
    Add(0.5f);
    // The scale is 270 / 540 = 0.5 around 240, 135, so the background moves from 220 to 230 and
    // the fill from 221 to 230.5.
    EXPECT_EQ(Update(0), (std::vector<Rect>{{230, 135, 21, 4}, {230.5f, 136, 10, 2}}));
}

TEST_F(ProgressBblMgrTest, AnOwnColorTintsTheWhiteFill) {
    Add(0.5f)->OwnColor = Color32{255, 128, 0, 255};
    // The height of 6 shows that the blink sprite serves as the fill here.
    EXPECT_EQ(Update(0), (std::vector<Rect>{{580, 400, 42, 8}, {581, 402, 20, 6}}));
    EXPECT_EQ(manager.Rectangles()[1].color, (Color32{255, 128, 0, 255}));
}

TEST_F(ProgressBblMgrTest, DamageTrailsBehindAndBlinks) {
    const Ref<Bubble> bubble = Add(1);
    Update(0);
    bubble->CurrentValue = 0.25f;
    bubble->NeedStartBlink = true;
    // After 0.25 seconds the trail is at 0.75. It covers the 0.5 above the value, 20 pixels from
    // where the fill ends.
    EXPECT_EQ(Update(0.25f),
              (std::vector<Rect>{{580, 400, 42, 8}, {581, 402, 10, 4}, {591, 402, 20, 5}, {581, 402, 10, 6}}));
    // Trail and blink have both run out; background and fill remain.
    EXPECT_EQ(Update(0.9f).size(), 2u);
}

TEST_F(ProgressBblMgrTest, ItHidesAfterAWhileAndAtOnceWhenNothingIsLeft) {
    const Ref<Bubble> bubble = Add(1);
    Update(0);
    // Of the timer 1 - 1.9 / 2 = 0.05 is left, so the bubble is still at full strength.
    EXPECT_FALSE(Update(1.9f).empty());
    // The bubble fades.
    EXPECT_FALSE(Update(0.5f).empty());
    // The time ran out in this step, which also took the first 0.5 off the fading.
    EXPECT_EQ(manager.Rectangles()[0].color.a, 127);
    EXPECT_TRUE(Update(0.6f).empty());
    bubble->NeedResetStartHideTimer = bubble->HoldStartHideTimer = true;
    // Five seconds are well past the wait of 2, so only the hold keeps it.
    for (int32_t i = 0; i < 5; ++i) EXPECT_FALSE(Update(1).empty());
    bubble->CurrentValue = 0;
    Update(0.5f);
    EXPECT_TRUE(Update(0.6f).empty());
    manager.UnregistryProgressBarBubble(bubble.get());
    // With its timer still held at 1 the bubble would show again if it were on the list.
    bubble->CurrentValue = 1;
    EXPECT_TRUE(Update(0).empty());
}

TEST_F(ProgressBblMgrTest, LevelsAreCentred) {
    look->BubbleSettings.LvlCounterExist = true;
    const Ref<Bubble> bubble = Add(1);
    bubble->Lvl = 7;
    std::vector<Rect> drawn = Update(0);
    // Half of 9, rounded to even, is 4.
    EXPECT_EQ(drawn.back(), (Rect{576, 400, 9, 27}));
    bubble->Lvl = 12;
    drawn = Update(0);
    ASSERT_GE(drawn.size(), 2u);
    // The sum of 10 and 9 is halved to 10, as 9.5 rounds to even.
    EXPECT_EQ(drawn[drawn.size() - 2], (Rect{570, 400, 9, 21}));
    // The second digit stands one advance of 10 after the first, though the sprite is only 9 wide.
    EXPECT_EQ(drawn.back(), (Rect{580, 400, 9, 22}));
}

} // namespace
} // namespace orvanta
