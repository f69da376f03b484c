/*
 * Checks the emblem from three sides: the widget's sprites, colours and scale, the picture drawn
 * from it into a texture, and the generator that makes badges and converts their colours. The
 * first two tests build badges with MakeBadge and share a fixture that clears the drawn textures
 * afterwards. The generator test needs no drawing, but sets up its own constants.
 */
#include "ui/squad/UIBadgeWidget.h"

#include "config/ConfigConstants.h"
#include "engine/draw/DrawTest.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "features/squad/BadgeGenerator.h"
#include "model/rules/TestGame.h"
#include "ui/squad/BadgeWidgetHelper.h"

namespace orvanta {
namespace {

class UIBadgeWidgetTest : public PixelTest {
protected:
    // Drawn badges outlive the call that made them, so they are dropped here lest one test find
    // the pictures of another.
    ~UIBadgeWidgetTest() override { BadgeWidgetHelper::ClearRTTTextures(); }
    static Ref<Badge> MakeBadge(std::string back, std::string image) {
        SquadBadge badge;
        // A colour is a decimal number with three digits for each of red, green and blue: 255 000
        // 000 is pure red.
        badge.BackColor = 255000000;
        // The leading zeros are not written: 000 255 255 has no red, and full green and blue.
        badge.ImageColor = 255255;
        badge.Back = std::move(back);
        badge.Image = std::move(image);
        return New<Badge>(badge);
    }
};

} // namespace

TEST_F(UIBadgeWidgetTest, ShowsThePartsThatThereAre) {
    UIBadgeWidget& widget = SceneObject::Create("Badge").AddComponent<UIBadgeWidget>();
    widget.BackSprite = &SceneObject::Create("Back", &widget.GetTransform()).AddComponent<Image>();
    widget.FrontSprite = &SceneObject::Create("Front", &widget.GetTransform()).AddComponent<Image>();
    BadgeWidgetHelper::SetupBadge(MakeBadge("back_1", "image_1"), 50, widget);
    EXPECT_TRUE(widget.BackSprite->GetSceneObject().ActiveSelf());
    EXPECT_EQ(widget.BackSprite->GetSprite()->Name(), "back_1");
    EXPECT_EQ(widget.BackSprite->GetColor(), Color(1, 0, 0, 1));
    EXPECT_EQ(widget.BackSprite->GetTransform().LocalScale(), Vector3(0.5f, 0.5f, 0.5f));
    widget.SetGrayscalesValueForStates(true);
    // Pure red had no green at all; its grey has 0.3 in that channel.
    EXPECT_NEAR(widget.BackSprite->GetColor().g, 0.3f, 0.001f);

    // The name "null" is not empty, yet it yields no sprite, so the back must be hidden.
    widget.InitWithBadge(MakeBadge("null", "image_2"));
    EXPECT_FALSE(widget.BackSprite->GetSceneObject().ActiveSelf());
    widget.SetScale(40, 60);
    // The back is hidden by now, so the second number, 60, applies.
    EXPECT_EQ(widget.FrontSprite->GetTransform().LocalScale().x, 0.6f);
}

TEST_F(UIBadgeWidgetTest, ABadgeIsDrawnOnce) {
    // The two badges are separate objects with equal contents, so sharing a texture shows that the
    // lookup goes by content.
    const RawImage* first = BadgeWidgetHelper::GetRTTUIBageWidgetWithPlate(MakeBadge("back_1", "image_1"));
    const RawImage* second = BadgeWidgetHelper::GetRTTUIBageWidgetWithPlate(MakeBadge("back_1", "image_1"));
    ASSERT_TRUE(first && second);
    EXPECT_TRUE(first->GetTexture() == second->GetTexture());
    const auto picture = As<RenderTexture>(first->GetTexture().Get());
    bool hasRed = false, hasFront = false;
    // Every third pixel in each direction is enough to find areas of colour, and the loose limits
    // leave room for blending at the edges.
    for (int32_t y = 0; y < picture->Height(); y += 3) {
        for (int32_t x = 0; x < picture->Width(); x += 3) {
            const Color32 pixel = PixelAt(picture, x, y);
            hasRed = hasRed || (pixel.r > 100 && pixel.g < 40 && pixel.a > 200);
            hasFront = hasFront || (pixel.r < 40 && pixel.g > 100 && pixel.a > 200);
        }
    }
    EXPECT_TRUE(hasRed);
    EXPECT_TRUE(hasFront);
    EXPECT_EQ(BadgeWidgetHelper::GetRTTUIBageWidgetWithPlate(nullptr), nullptr);
}

TEST(BadgeGeneratorTest, EachPlaceHasItsOwnBadge) {
    TestGame game(
        R"({"constants": {"color1": {"value": ["253", "255", "67"]}, "color2": {"value": ["131", "131", "131"]}}})");
    // The generator draws on these static lists, so they are filled before it is built.
    ConfigConstants::squad_badge_colors = {"color1", "color2"}; // Other tests may have emptied these.
    ConfigConstants::squad_badge_images = {"image_1", "image_2", "image_3"};
    BadgeGenerator generator(1000);
    const Ref<Badge> first = generator.GetBadge(), next = generator.GetNextBadge();
    EXPECT_FALSE(next->Equals(first.get()));
    // Stepping forward and then back must return to the badge it began with.
    EXPECT_TRUE(generator.GetPreviousBadge()->Equals(first.get()));

    // The numbers of this generator are known everywhere.
    SubtractiveRandom random(1);
    // Seed 1 must give these two numbers in this order, so no other draw may come before them.
    EXPECT_EQ(random.Next(0, 1000000), 248668);
    EXPECT_EQ(random.Next(0, 1000000), 110743);

    // The number has single precision.
    EXPECT_EQ(BadgeGenerator::GetRandomColorFromConst({"color1"}, random), 253255072);
    // Here floats lie 8 apart, so 131131131 becomes 131131128.
    EXPECT_EQ(BadgeGenerator::GetRandomColorFromConst({"color2"}, random), 131131128);
    EXPECT_EQ(BadgeGenerator::GetRandomColorFromConst({"missing"}, random), 0);
    // Rounding has made blue 128 beside 131 and 131, so the number no longer counts as grey.
    EXPECT_FALSE(BadgeGenerator::IsShadesOfGrey(131131128));
    const Color color = BadgeGenerator::GetColorFromInt(255255264);
    // The last three digits may exceed 255 after rounding, and the channel then goes above 1
    // without being clamped.
    EXPECT_EQ(color, Color(1, 1, 264 / 255.0f, 1));
    EXPECT_EQ(BadgeGenerator::GetIntFromColor({1, 0, 0, 1}), 255000000);
}

} // namespace orvanta
