#pragma once
// Views of the kit's own widgets: fills, grey scale, spacing, pictures by name.

#include "engine/ui/Image.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class Animator;

// The value runs from 0 to 1. The image is empty without a view model.
class ImageFillAmountView : public PartView<float, Image, Heeds::Always> {
public:
    // This fill stands for 1.
    float maxValue = 1;

private:
    void Show(Image& image, const float& value) override { image.SetFillAmount(Maths::Clamp01(value) * maxValue); }
    BOOST_DESCRIBE_CLASS(ImageFillAmountView, (ValueView), (maxValue), (), ())
};

class GrayScaledView : public PartView<bool, Transform> {
public:
    bool Invert = false;
    // Without targets the view acts on its own element.
    std::vector<Handle<UiBehaviour>> targets;
    bool hierarchically = false;

private:
    void Show(Transform& element, const bool& value) override;
    BOOST_DESCRIBE_CLASS(GrayScaledView, (ValueView), (Invert, targets, hierarchically), (), ())
};

class HVLayoutSpacingView : public PartView<float, LineLayoutGroup> {
    void Show(LineLayoutGroup& layout, const float& value) override { layout.SetSpacing(value); }
    BOOST_DESCRIBE_CLASS(HVLayoutSpacingView, (ValueView), (), (), ())
};

class ImageFromAtlasView : public PartView<std::string, Image, Heeds::Always> {
    void Show(Image& image, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(ImageFromAtlasView, (ValueView), (), (), ())
};

// Finds the picture by a key of its own table.
class ImageView : public PartView<std::string, Image, Heeds::Always> {
public:
    struct KeyToSprite {
        std::string Key;
        Handle<orvanta::Sprite> Sprite;
        BOOST_DESCRIBE_CLASS(KeyToSprite, (), (Key, Sprite), (), ())
    };
    // Later entries win.
    std::vector<KeyToSprite> Sprites;

private:
    void Show(Image& image, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(ImageView, (ValueView), (Sprites), (), ())
};

// Holds the parts for an animation to come.
class BattleResultModernAnimationView : public ValueViewBase<std::string> {
    void OnValueChanged(const std::string&) override {}
    Handle<Animator> _victoryAnimator;
    std::vector<Handle<SceneObject>> _stars;
    BOOST_DESCRIBE_CLASS(BattleResultModernAnimationView, (ValueView), (), (), (_victoryAnimator, _stars))
};

} // namespace orvanta
