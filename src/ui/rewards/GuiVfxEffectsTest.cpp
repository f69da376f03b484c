/*
 * Runs the reward effects and the digit display on their real templates, frame by frame, and
 * checks what they show and how often they report back. Gain starts a currency effect whose
 * callbacks add to arrivals and ends, and the war test counts in the same two fields. Since the
 * framework builds a new fixture for each test, both start at 0, but within a test they add up
 * over the runs.
 */
#include "engine/scene/Resources.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "sync/records/Badge.h"
#include "sync/records/SquadInfo.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/rewards/UIReceiveCurrencyEffect.h"
#include "ui/squadwar/SquadWarsVictoryDefeatScreenEffect.h"
#include "ui/text/ZoText.h"

namespace orvanta {

namespace {

class GuiVfxEffectsTest : public UiFormsTest {
protected:
    template <class T> T& Make(std::string_view path) {
        return *SceneObject::Instantiate(*Resources::Load<SceneObject>(path))->GetComponent<T>();
    }
    void Gain(UIReceiveCurrencyEffect& effect, int32_t count) {
        const auto gain = New<GuiVfxEffectController::ParametersReceiveCurrencyEffect>();
        gain->Count = count;
        gain->OnTargetReachedCallback = [this] { ++arrivals; };
        effect.ShowEffect(gain, [this](IGuiVfxEffect&) { ++ends; });
    }
    int32_t arrivals = 0, ends = 0;
};

TEST_F(GuiVfxEffectsTest, AnAmountIsCountedUpAndFliesByItself) {
    auto& effect = Make<UIReceiveCurrencyEffect>("Effects/DeduvaReceivedEffect");
    Gain(effect, 1250);
    Frames(60);
    // By frame 60 the count has reached its full amount while the flight hasn't arrived yet.
    EXPECT_EQ(effect.Number->Number, 1250);
    EXPECT_EQ(arrivals, 0);
    // Nobody taps, so by frame 310 the effect must have arrived and ended on its own, once each.
    Frames(250);
    EXPECT_EQ(std::pair(arrivals, ends), std::pair(1, 1));
}

TEST_F(GuiVfxEffectsTest, AStoppedEffectLetsTheCounterRiseAndLeavesTheNextRunAlone) {
    auto& effect = Make<UIReceiveCurrencyEffect>("Effects/ZoCoinsReceived");
    Gain(effect, 5);
    Frames(40);
    effect.StopEffect();
    // No frames pass after StopEffect, so both callbacks must have run inside it.
    EXPECT_EQ(std::pair(arrivals, ends), std::pair(1, 1));
    Gain(effect, 1000);
    // Time enough for something left over from the stopped run to show up as a tap in this one.
    Frames(60);
    EXPECT_FALSE(effect.IsTriggerTapped);
    effect.StopEffect();
}

TEST_F(GuiVfxEffectsTest, DigitsStandInTheMiddleAndShowNoMoreThanTheyCan) {
    auto& number = Make<DisplayNumberDigits>("Rewards/Number");
    number.SetNumber(305);
    // 305 takes three digits, so index 1 is the middle one and stands at the number's own x, and
    // index 3 is left over.
    EXPECT_FLOAT_EQ(number.Digits[1]->Position().x, number.GetTransform().Position().x);
    EXPECT_FALSE(number.Digits[3]->GetSceneObject().ActiveSelf());
    number.SetNumber(123456789);
    // Nine digits don't fit, so the value is held at seven nines.
    EXPECT_EQ(number.Number, 9999999);
}

// A defeat is the mirrored stage, on which the player still stands on his side and reads everything.
TEST_F(GuiVfxEffectsTest, AWarsEndIsMirroredForTheLoserAndOpensOnTheResults) {
    auto& effect = Make<SquadWarsVictoryDefeatScreenEffect>("Effects/SquadWarResultEffect");
    const RenderSettings before = RenderSettings::Current();
    const auto squad = [](std::string name, std::string picture) {
        const auto made = New<SquadInfo>();
        made->name = std::move(name);
        made->badge = New<Badge>(SquadBadge{.Image = std::move(picture)});
        return made;
    };
    // PlayerVictory keeps its default of false, which makes this a defeat.
    const auto war = New<GuiVfxEffectController::ParametersSquadWarsResultEffectData>();
    war->PlayerSquad = squad("Ours", "image_2");
    war->EnemySquad = squad("Others", "image_14");
    war->BeforeDoorsOpenedCallback = [this] { ++arrivals; };
    effect.ShowEffect(war, [this](IGuiVfxEffect&) { ++ends; });
    Frames(30);
    EXPECT_EQ(effect.TxtPlayerSquadNameDefeat->GetText(), "Ours");
    EXPECT_TRUE(effect.LabelEnemySquadVictory->ActiveInHierarchy());
    EXPECT_FALSE(effect.LabelEnemySquadDefeat->ActiveInHierarchy());
    // Badge pictures count from 1 and the arrays from 0: image_14 lights index 13 and image_2
    // index 1.
    EXPECT_TRUE(effect.BadgesVictory[13]->GetSceneObject().ActiveSelf());
    EXPECT_TRUE(effect.BadgesDefeat[1]->GetSceneObject().ActiveSelf());
    EXPECT_LT(effect.LabelPlayerSquadDefeat->GetTransform().Position().x, 0);
    EXPECT_GT(effect.TxtDefeat->GetTransform().WorldMatrix().m[0], 0);
    EXPECT_NE(RenderSettings::Current().AmbientColor, before.AmbientColor);
    EXPECT_TRUE(
        FramesUntil([&] { return effect.BadgesVictory[0]->Parent()->LocalEuler().y > 90; })); // The badge stirs.
    effect.StopEffect();
    Frames(90);
    EXPECT_EQ(std::pair(arrivals, ends), std::pair(1, 1));
    EXPECT_EQ(RenderSettings::Current().AmbientColor, before.AmbientColor);
}

} // namespace

} // namespace orvanta
