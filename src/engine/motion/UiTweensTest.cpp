/*
 * Two tests run frames by hand and compare what the components hold with values worked out
 * beforehand. The first starts tweens on a rectangle, a group, an image and a sprite, and looks at
 * them halfway and at the end. The second drives a comic player through its steps, with a
 * localizer and a text in its tree, and collects the reported step changes in a string.
 */
#include "engine/draw/Renderer.h"
#include "engine/motion/ComicPlayer.h"
#include "engine/motion/FrameOfTest.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/text/Text.h"

namespace orvanta {

class ShoutingLocalizer : public ComicLocalizer {
public:
    // The added mark proves that a shown text went through the localizer and is not the bare key.
    std::string GetLocalizedText(std::string_view key) override { return std::string(key) + "!"; }

private:
    BOOST_DESCRIBE_CLASS(ShoutingLocalizer, (ComicLocalizer), (), (), ())
};

TEST(UiTweens, MoveAndColourWhatIsDrawn) {
    FrameOfTest frames;
    SceneObject& object = SceneObject::Create("Card");
    RectTransform& rectangle = RectTransform::AddTo(object);
    Image& image = object.AddComponent<Image>();
    CanvasGroup& group = object.AddComponent<CanvasGroup>();
    SpriteRenderer& sprite = SceneObject::Create("Sprite").AddComponent<SpriteRenderer>();
    rectangle.SetAnchoredPosition({10, 5});
    sprite.SetTint({0.5f, 0.5f, 0.5f, 1});

    // Linear easing makes the halfway value predictable: from 10 to 30 it is 20. The other tweens
    // set no ease here, so only their end values are checked.
    Tweens::AnchoredMoveX(rectangle, 30, 0.2f)->SetEase(Ease::Linear);
    Tweens::Resize(rectangle, {100, 60}, 0.2f);
    Tweens::Fade(group, 0.5f, 0.2f);
    Tweens::Tint(image, {1, 0, 0, 1}, 0.2f);
    // Fading touches alpha alone, so the grey of 0.5 has to survive it.
    Tweens::Fade(sprite, 0, 0.2f);
    frames.Run(0.1f, 2);
    EXPECT_EQ(rectangle.AnchoredPosition(), (Vector2{20, 5}));
    frames.Run(0.1f, 2);
    EXPECT_EQ(rectangle.AnchoredPosition(), (Vector2{30, 5}));
    EXPECT_EQ(rectangle.SizeDelta(), (Vector2{100, 60}));
    EXPECT_EQ(group.Alpha(), 0.5f);
    EXPECT_EQ(image.GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_EQ(sprite.Tint(), (Color{0.5f, 0.5f, 0.5f, 0}));

    Tweens::Fade(image, 0.25f, 10);
    // The fade is killed before a frame has run, so alpha keeps the 1 that the tint left.
    Tweens::KillAll(image);
    frames.Run(0.3f, 3);
    EXPECT_EQ(image.GetColor().a, 1);
}

TEST(UiTweens, AComicGlidesBetweenItsStepsAndAsksForItsTexts) {
    FrameOfTest frames;
    SceneObject& strip = SceneObject::Create("Strip");
    ComicPlayer& player = strip.AddComponent<ComicPlayer>();
    player.SetStepCount(3);
    player.SetStepTime(0.5f);
    player.SetLocalizer(&strip.AddComponent<ShoutingLocalizer>());
    Text& text = SceneObject::Create("Text", &strip.GetTransform()).AddComponent<Text>();
    text.SetText("intro_1");
    std::string steps;
    player.StepChanged.Add([&](int32_t from, int32_t to) { steps += std::to_string(from) + std::to_string(to) + " "; });
    frames.Run(0.1f);
    EXPECT_EQ(text.GetText(), "intro_1!");
    player.GoTo(1);
    // No frame has run since GoTo, so the change must be reported at once and not when the glide
    // arrives.
    EXPECT_EQ(steps, "01 ");
    frames.Run(0.25f);
    EXPECT_FLOAT_EQ(player.Step(), 0.5f);
    // Step 9 is past the end of three steps, so the player must stop at 2. The report says "12"
    // because it starts from the step last asked for, not from the 0.5 where the glide stands.
    player.GoTo(9);
    frames.Run(0.25f, 8);
    EXPECT_EQ(player.Step(), 2);
    EXPECT_EQ(steps, "01 12 ");
}

} // namespace orvanta
