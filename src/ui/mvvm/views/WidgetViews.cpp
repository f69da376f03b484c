/*
 * Draws a bound value on a widget: grey or colour, a sprite out of an atlas, or a sprite from the
 * view's own table. The statics register the view classes, and each Show gets the element with the
 * value to draw on it.
 */
#include "ui/mvvm/views/WidgetViews.h"

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "ui/controls/UIExtentions.h"
#include "ui/forms/FormUtility.h"

namespace orvanta {

static const Registered<ImageFillAmountView> imageFillAmountView;
static const Registered<GrayScaledView> grayScaledView;
static const Registered<HVLayoutSpacingView> layoutSpacingView;
static const Registered<ImageFromAtlasView> imageFromAtlasView;
static const Registered<ImageView> imageView;
static const Registered<BattleResultModernAnimationView> battleResultModernAnimationView;

void GrayScaledView::Show(Transform& element, const bool& value) {
    // Acts as an exclusive or: true turns grey when Invert is false, and false turns grey when
    // Invert is true.
    const bool isGray = value != Invert;
    // Listed targets replace the element itself, so hierarchically has no effect with them.
    if (!targets.empty()) {
        for (const Handle<UiBehaviour>& target : targets) UIExtentions::SetGrayScale(target.Get(), isGray);
        return;
    }
    SceneObject& object = element.GetSceneObject();
    if (hierarchically) UIExtentions::SetGrayScaleOfAll(object, isGray);
    if (UiBehaviour* own = object.GetComponent<UiBehaviour>()) UIExtentions::SetGrayScale(own, isGray);
}

void ImageFromAtlasView::Show(Image& image, const std::string& value) {
    if (!value.empty()) FormUtility::SetImageFromAtlas(&image, value);
}

void ImageView::Show(Image& image, const std::string& value) {
    // Searches from the back, which is how the last row of a repeated key is found.
    const auto latest =
        std::find_if(Sprites.rbegin(), Sprites.rend(), [&](const auto& row) { return row.Key == value; });
    // An unknown key keeps the sprite that is already there.
    if (!value.empty() && latest != Sprites.rend()) image.SetSprite(latest->Sprite);
}

} // namespace orvanta
