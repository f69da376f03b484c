/*
 * Checks the states, opacity and noise scale that a glitching image takes on as frames of chosen
 * length pass. The fixture builds settings whose random ranges have equal ends, so that the waits
 * have known lengths, and a sprite of 1024 by 512. A test then shows or hides the image, runs
 * frames and reads the state and the material back.
 */
#include "ui/graphics/CockpitUIGlitchImage.h"

#include "core/scene/ShaderPropertyIDHolder.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/ui/UiTest.h"

namespace orvanta {
namespace {

using State = CockpitUIGlitchImage::FADE_STATE_ENUM;

class CockpitUIGlitchImageTest : public UiTest {
protected:
    CockpitUIGlitchImageTest() {
        // The ids come first, because Opacity() looks its property up through this holder.
        ShaderPropertyIDHolder::InitPropertyID();
        auto& settings = NewObject<CockpitUIGlitchImagePropHolder>();
        settings.GlitchBlinkTime = {0.1f, 0.1f};
        settings.ShortGlitchTimelenght = {0.2f, 0.2f};
        settings.BetweenShortGlitchTimelenght = {2, 2};
        settings.ColorChanelOffset = {0.4f, 0, 0, 0};
        settings.GlitchMaterialReference = Material::Make({});
        holder = &settings;
        image = &Make<CockpitUIGlitchImage>("Display");
        image->PropHolder = holder;
        image->SetSprite(Sprite::Make(Texture2D::Make(1024, 512), {.Pixels = {0, 0, 1024, 512}}));
    }
    float Opacity() const { return image->GetMaterial()->GetFloat(ShaderPropertyIDHolder::Opacity()); }

    Handle<CockpitUIGlitchImagePropHolder> holder;
    CockpitUIGlitchImage* image = nullptr;
};

TEST_F(CockpitUIGlitchImageTest, ItFadesOutAndInAndTurnsRoundOnTheWay) {
    image->UseIdleGlitch = false;
    UiFrame();
    EXPECT_EQ(image->CurrentState(), State::SHOWN);
    image->Hide(false);
    // This is 0.4 of the way.
    UiFrame(0.1f);
    EXPECT_EQ(image->CurrentState(), State::FADEOUT);
    // The share 0..1 maps to an opacity of -0.2..1, here 0.52.
    EXPECT_NEAR(Opacity(), 0.6f * 1.2f - 0.2f, 1e-4f);
    image->Show(false);
    // The image goes on from where it is.
    EXPECT_NEAR(image->CurrentStateTime(), 0.6f, 1e-4f);
    image->Show(false);
    EXPECT_NEAR(image->CurrentStateTime(), 0.6f, 1e-4f);
    // A fade in takes 0.5 s by default, so 0.25 s adds 0.5 to the 0.6 and passes the end.
    UiFrame(0.25f);
    EXPECT_EQ(image->CurrentState(), State::SHOWN);
    image->Hide(true);
    EXPECT_EQ(image->CurrentState(), State::HIDEN);
    EXPECT_NEAR(Opacity(), -0.2f, 1e-4f);
}

TEST_F(CockpitUIGlitchImageTest, TheNoiseHasSquareCellsOfOneSize) {
    UiFrame();
    image->Hide(true);
    const Vector4 noise = image->GetMaterial()->GetVector(Shader::PropertyId("_NoiseTex_ST"));
    EXPECT_EQ(noise.x, 2);
    EXPECT_EQ(noise.y, 1);
    EXPECT_NEAR(image->GetMaterial()->GetVector(Shader::PropertyId("_OffsetChanel")).x, 0.2f, 1e-5f);
}

TEST_F(CockpitUIGlitchImageTest, ItFlickersNowAndThen) {
    UiFrame();
    image->Hide(true);
    image->Show(true);
    // A flicker is due after 2 s: 1.5 s is short of that, 2.1 s is past it, and 0.25 s outlasts
    // the flicker's 0.2 s.
    UiFrame(1.5f);
    EXPECT_EQ(image->CurrentState(), State::SHOWN);
    UiFrame(0.6f);
    EXPECT_EQ(image->CurrentState(), State::SHOWN_GLITCH);
    UiFrame(0.25f);
    EXPECT_EQ(image->CurrentState(), State::SHOWN);
}

} // namespace
} // namespace orvanta
