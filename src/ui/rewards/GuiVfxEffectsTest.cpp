#include "engine/scene/Resources.h"
#include "engine/ui/Image.h"
#include "ui/forms/UiFormsTest.h"
#include "ui/rewards/DisplayNumberDigits.h"
#include "ui/rewards/GuiVfxEffectController.h"
#include "ui/rewards/UIReceiveCurrencyEffect.h"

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
    EXPECT_EQ(effect.Number->Number, 1250);
    EXPECT_EQ(arrivals, 0);
    Frames(250);
    EXPECT_EQ(std::pair(arrivals, ends), std::pair(1, 1));
}

TEST_F(GuiVfxEffectsTest, AStoppedEffectLetsTheCounterRiseAndLeavesTheNextRunAlone) {
    auto& effect = Make<UIReceiveCurrencyEffect>("Effects/ZoCoinsReceived");
    Gain(effect, 5);
    Frames(40);
    effect.StopEffect();
    EXPECT_EQ(std::pair(arrivals, ends), std::pair(1, 1));
    Gain(effect, 1000);
    Frames(60);
    EXPECT_FALSE(effect.IsTriggerTapped);
    effect.StopEffect();
}

TEST_F(GuiVfxEffectsTest, DigitsStandInTheMiddleAndShowNoMoreThanTheyCan) {
    auto& number = Make<DisplayNumberDigits>("Rewards/Number");
    number.SetNumber(305);
    EXPECT_FLOAT_EQ(number.Digits[1]->Position().x, number.GetTransform().Position().x);
    EXPECT_FALSE(number.Digits[3]->GetSceneObject().ActiveSelf());
    number.SetNumber(123456789);
    EXPECT_EQ(number.Number, 9999999);
}

} // namespace

} // namespace orvanta
