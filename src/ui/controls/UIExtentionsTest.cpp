/*
 * Greys elements and restores them, and reads the outcome from material names, holder counts and
 * the texts' own flag. One test covers single elements and repeated calls, the other a button with
 * its children.
 */
#include "ui/controls/UIExtentions.h"

#include "engine/draw/Material.h"
#include "engine/ui/UiTest.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/text/ZoText.h"

namespace orvanta {
namespace {

// Adds nothing to Image but a type of its own, which is enough for SetGrayScale to pass it by.
class OddImage final : public Image {
    BOOST_DESCRIBE_CLASS(OddImage, (Image), (), (), ())
};
const Registered<OddImage> registered;

class UIExtentionsTest : public UiTest {
protected:
    // The holder appends the postfix to the name of its copy, so the name tells the grey material
    // from the graphic's own.
    static bool IsGray(const Graphic& graphic) {
        const Handle<Material> look = graphic.GetMaterial();
        return look && look->Name().ends_with(UIMaterialHolder::GRAYSCALE_MATERIAL_POSTFIX);
    }
};

} // namespace

TEST_F(UIExtentionsTest, ElementsTurnGrayAndBack) {
    auto& image = Make<Image>("Icon");
    const Handle<Material> own = image.GetMaterial();
    // The second call must find the first holder and not stack another one.
    for (int32_t i = 0; i < 2; ++i) UIExtentions::SetGrayScale(&image, true);
    EXPECT_TRUE(IsGray(image));
    EXPECT_EQ(image.GetSceneObject().GetComponents<UIMaterialHolder>().size(), 1u);
    for (int32_t i = 0; i < 2; ++i) UIExtentions::SetGrayScale(&image, false);
    EXPECT_EQ(image.GetMaterial(), own);
    UIExtentions::SetGrayScale(&image, true);
    EXPECT_TRUE(IsGray(image)) << "once more, with a new holder";

    auto& odd = Make<OddImage>("Odd");
    UIExtentions::SetGrayScale(&odd, true);
    EXPECT_FALSE(IsGray(odd));
    UIExtentions::SetGrayScale(nullptr, true);
}

TEST_F(UIExtentionsTest, AButtonTurnsGrayWithAllThatLiesOnIt) {
    auto& button = Make<ZO_Btn>("Button");
    auto& icon = Make<Image>("Icon", &button.GetTransform());
    auto& text = Make<ZoText>("Text", &button.GetTransform());
    // An inactive icon has to follow the button as well.
    icon.GetSceneObject().SetActive(false);
    UIExtentions::SetGrayScale(&button, true);
    EXPECT_TRUE(IsGray(icon));
    EXPECT_TRUE(text.GrayScale());
    UIExtentions::SetGrayScale(&button, false);
    EXPECT_FALSE(IsGray(icon));
    EXPECT_FALSE(text.GrayScale());
}

} // namespace orvanta
