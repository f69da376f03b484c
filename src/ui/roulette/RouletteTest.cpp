/*
 * Runs the wheel on simulated frames and checks where it stops, whom it tells and what is left
 * visible. The fixture builds a wheel with all its slots but without animators, which Tell skips.
 * The tests that spin let more time pass than the phases need, so their frame counts depend on the
 * default durations in Roulette.
 */
#include "ui/roulette/Roulette.h"

#include <gtest/gtest.h>

#include "engine/motion/FrameOfTest.h"
#include "engine/scene/Transform.h"

namespace orvanta {
namespace {

class RouletteTest : public testing::Test {
protected:
    RouletteTest() {
        wheel = &SceneObject::Create("Wheel").AddComponent<Roulette>();
        wheel->TrHighlightedCenter = &Child("Pointer");
        wheel->GoSelected = &Child("Selected").GetSceneObject();
        wheel->TrSelected = &wheel->GoSelected->GetTransform();
        wheel->TrFlyingReward = &Child("Flying");
        wheel->SrFlyingReward = &wheel->TrFlyingReward->GetSceneObject().AddComponent<SpriteRenderer>();
        // A straight fall from 16 slots to 0: two rounds, with no jump at the end.
        wheel->SpinningSlotNumberCurveA = AnimationCurve({{0, 16, -16, -16}, {1, 0, -16, -16}});
        for (int32_t i = 0; i < Roulette::NUM_SLOTS; ++i) {
            Roulette::Slot& slot = wheel->Slots.emplace_back();
            slot.Reward = &Child("Reward");
            // The flight starts at height 2; with a FlyingRewardHeight of 1 it ends at 3, as
            // checked below.
            slot.Reward->SetPosition({float(i), 2, 0});
        }
        allSlots.fill(true);
    }
    void TearDown() override { frames.End(); }
    Transform& Child(std::string_view name) { return SceneObject::Create(name, &wheel->GetTransform()).GetTransform(); }
    void Note(int32_t slot) { told.push_back(slot); }

    FrameOfTest frames;
    Roulette* wheel = nullptr;
    Roulette::SlotFlags allSlots;
    std::vector<int32_t> told;
};

TEST_F(RouletteTest, APlaceOnTheWheelIsTheNearestSlot) {
    // 6.5 and 7.5 lie halfway and go to the even number: 6, and 8, which is slot 0.
    for (const auto& [place, slot] : {std::pair{7.6f, 0}, {-0.6f, 7}, {7.5f, 0}, {6.5f, 6}, {17.2f, 1}, {0.0f, 0}})
        EXPECT_EQ(Roulette::SlotFloatToInt(place), slot) << place;
}

TEST_F(RouletteTest, ItStopsOnItsTargetWhileTheGameStandsStill) {
    Time::SetScale(0);
    wheel->StartSpin(3, allSlots, [this](int32_t slot) { Note(slot); }, false, {});
    // At most 2 of the 5 seconds are over, so at least 9.6 slots are still to go and the pointer
    // is at 12.6 or more.
    frames.Run(0.5f, 4);
    EXPECT_EQ(wheel->State, Roulette::RouletteState::SPINNING);
    EXPECT_GT(wheel->HighlightedSlot, 3);
    // Together 8 seconds, beyond the 5 of the spin.
    frames.Run(0.5f, 12);
    EXPECT_EQ(wheel->State, Roulette::RouletteState::STOPPED);
    EXPECT_EQ(told, std::vector{3});
    // Slot 3 times 45 degrees.
    EXPECT_NEAR(wheel->TrHighlightedCenter->LocalEuler().y, 135, 0.01f);
    EXPECT_TRUE(wheel->GoSelected->ActiveSelf());
}

TEST_F(RouletteTest, ItClaimsByItselfAndThePrizeFliesAway) {
    wheel->StartSpin(1, allSlots, {}, true, [this](int32_t slot) { Note(slot); });
    frames.Run(0.5f, 16);
    // Short frames, to look at the prize before its flight of one second is over.
    frames.Run(0.2f, 2);
    EXPECT_TRUE(wheel->TrFlyingReward->GetSceneObject().ActiveSelf());
    EXPECT_GT(wheel->TrFlyingReward->Position().y, 2);
    frames.Run(0.5f, 6);
    EXPECT_EQ(told, std::vector{1});
    EXPECT_EQ(wheel->State, Roulette::RouletteState::READY);
    EXPECT_FALSE(wheel->TrFlyingReward->GetSceneObject().ActiveSelf());
    EXPECT_NEAR(wheel->TrFlyingReward->Position().y, 3, 0.01f);
}

TEST_F(RouletteTest, AResetForgetsTheSpin) {
    wheel->StartSpin(5, allSlots, [this](int32_t slot) { Note(slot); }, false, {});
    frames.Run(1);
    // Comes while the spin is running; the 8 seconds after it would be enough for the spin to end
    // and call Note.
    wheel->Reset(allSlots);
    frames.Run(0.5f, 16);
    EXPECT_EQ(wheel->State, Roulette::RouletteState::READY);
    EXPECT_TRUE(told.empty());
}

} // namespace
} // namespace orvanta
