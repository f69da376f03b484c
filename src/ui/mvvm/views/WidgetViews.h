#pragma once
// Views of the kit's own widgets: fills, grey scale, spacing, pictures by name.

#include "engine/ui/Image.h"
#include "engine/ui/layout/LineLayoutGroup.h"
#include "ui/mvvm/ValueViewBase.h"

namespace orvanta {

class Animator;

class ImageFillAmountView : public PartView<float, Image, Heeds::Always> { // 0 to 1; empty without a view model
public:
    float maxValue = 1; // the fill that stands for 1

private:
    void Show(Image& image, const float& value) override { image.SetFillAmount(Maths::Clamp01(value) * maxValue); }
    BOOST_DESCRIBE_CLASS(ImageFillAmountView, (ValueView), (maxValue), (), ())
};

class GrayScaledView : public PartView<bool, Transform> {
public:
    bool Invert = false;
    std::vector<Handle<UiBehaviour>> targets; // none: its own element
    bool hierarchically = false;              // and all that is shown below

private:
    void Show(Transform& element, const bool& value) override;
    BOOST_DESCRIBE_CLASS(GrayScaledView, (ValueView), (Invert, targets, hierarchically), (), ())
};

class HVLayoutSpacingView : public PartView<float, LineLayoutGroup> {
    void Show(LineLayoutGroup& layout, const float& value) override { layout.SetSpacing(value); }
    BOOST_DESCRIBE_CLASS(HVLayoutSpacingView, (ValueView), (), (), ())
};

class ImageFromAtlasView : public PartView<std::string, Image, Heeds::Always> { // by the sprite's name
    void Show(Image& image, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(ImageFromAtlasView, (ValueView), (), (), ())
};

class ImageView : public PartView<std::string, Image, Heeds::Always> { // by a key of its own table
public:
    struct KeyToSprite {
        std::string Key;
        Handle<orvanta::Sprite> Sprite;
        BOOST_DESCRIBE_CLASS(KeyToSprite, (), (Key, Sprite), (), ())
    };
    std::vector<KeyToSprite> Sprites; // later ones win

private:
    void Show(Image& image, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(ImageView, (ValueView), (Sprites), (), ())
};

class BattleResultModernAnimationView : public ValueViewBase<std::string> { // holds the parts for an animation to come
    void OnValueChanged(const std::string&) override {}
    Handle<Animator> _victoryAnimator;
    std::vector<Handle<SceneObject>> _stars;
    BOOST_DESCRIBE_CLASS(BattleResultModernAnimationView, (ValueView), (), (), (_victoryAnimator, _stars))
};

} // namespace orvanta
