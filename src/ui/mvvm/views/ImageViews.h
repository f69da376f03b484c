#pragma once
// Views that put pictures on elements: from the game's atlases by their names, or from the web by their addresses.

#include "config/ColorsValues.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/layout/AspectFitter.h"
#include "ui/graphics/ImageFocusData.h"
#include "ui/mvvm/ValueViewBase.h"
#include "ui/mvvm/views/MotionViews.h"

namespace orvanta {

class Animator;
class UIResourceSprite;
class ZoText;

// The answer tells whether the picture is shown.
using PictureByUrl = Ref<MvvmParam<std::string, bool>>;

class LoadTexture2dView : public PartView<PictureByUrl, RawImage> {
public:
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void Show(RawImage& icon, const PictureByUrl& value) override;
    // It shows before and instead of the picture.
    Handle<Texture> defaultRawImageIcon;
    bool controlRawImageEnableByResult = true;
    std::string _currentUrl;

private:
    Task<> Load(PictureByUrl value, CancellationToken token);
    void ShowLoaded(const Handle<Texture>& picture);
    bool isOriginalSize = false, controlWidthByHeight = false, resetImageOnStartLoad = false;
    Handle<AspectFitter> ratioFitter;
    Handle<SceneObject> loader;
    int32_t urlLoadOnErrorRetriesCount = 3;
    Vector2 _targetSize;
    BOOST_DESCRIBE_CLASS(LoadTexture2dView, (ValueView), (), (defaultRawImageIcon, controlRawImageEnableByResult),
                         (isOriginalSize, controlWidthByHeight, resetImageOnStartLoad, ratioFitter, loader,
                          urlLoadOnErrorRetriesCount))
};

// Fits the picture into the icon's first size.
class AdjustablLoadTexture2dView : public LoadTexture2dView {
public:
    void OnCreate() override;

private:
    void Show(RawImage& icon, const PictureByUrl& value) override;
    Task<> Load(PictureByUrl value, CancellationToken token);
    Vector2 _defaultLogoSizeDelta;
    BOOST_DESCRIBE_CLASS(AdjustablLoadTexture2dView, (LoadTexture2dView), (), (), ())
};

class BoolToImageSpriteAtlasView : public PartView<bool, Image, Heeds::Always> {
    void Show(Image& image, const bool& value) override;
    std::string trueValueAtlasSpriteId, falseValueAtlasSpriteId;
    BOOST_DESCRIBE_CLASS(BoolToImageSpriteAtlasView, (ValueView), (), (),
                         (trueValueAtlasSpriteId, falseValueAtlasSpriteId))
};

struct ImageFromAtlasParams : RefCounted {
    std::string IconId;
    bool SetNativeSize = false;
    // It tells whether there is such a sprite.
    Callback<void(bool)> Result;
};

class ImageFromAtlasWithParamsView : public PartView<Ref<ImageFromAtlasParams>, Image> {
public:
    using Params = ImageFromAtlasParams;

private:
    void Show(Image& icon, const Ref<Params>& value) override;
    // The first value finds it.
    std::optional<Vector2> _defaultSize;
    BOOST_DESCRIBE_CLASS(ImageFromAtlasWithParamsView, (ValueView), (), (), ())
};

struct FillAmountParams : RefCounted {
    float Progress01 = 0;
    // It gives the text for a share of the way.
    Callback<std::string(float)> SetProgressCallback;
    // Without a duration the value shows at once, and nobody is told.
    std::optional<float> Duration;
    float Delay = 0;
    // It is also called when the move was stopped on the way.
    Callback<void()> CompletedCallback;
};

class ImageAnimatedFillAmountView : public AnimatedView<Ref<FillAmountParams>, Transform> {
public:
    using Params = FillAmountParams;

private:
    void Show(Transform& element, const Ref<Params>& value) override;
    Handle<Image> targetGraphics;
    Handle<ZoText> targetCouner;
    BOOST_DESCRIBE_CLASS(ImageAnimatedFillAmountView, (ValueView), (), (), (targetGraphics, targetCouner))
};

class IndicatorView : public PartView<ColorsValues, Image> {
    void Show(Image& image, const ColorsValues& value) override;
    std::string redIconId, yellowIconId, greenIconId;
    BOOST_DESCRIBE_CLASS(IndicatorView, (ValueView), (), (), (redIconId, yellowIconId, greenIconId))
};

// The first range that holds the value counts.
class ColorRangeView : public PartView<float, Image, Heeds::Always> {
public:
    struct ColorRange {
        // The range ends before its upper value.
        float MinValue = 0, MaxValue = 0;
        orvanta::Color Color;
        BOOST_DESCRIBE_CLASS(ColorRange, (), (MinValue, MaxValue, Color), (), ())
    };
    std::vector<ColorRange> ColorRanges;

private:
    void Show(Image& image, const float& value) override;
    BOOST_DESCRIBE_CLASS(ColorRangeView, (ValueView), (ColorRanges), (), ())
};

// The element is shown for 0.
class DisableToolView : public PartView<int32_t, Image, Heeds::Always> {
    void Show(Image& image, const int32_t& value) override { image.SetEnabled(value == 0); }
    BOOST_DESCRIBE_CLASS(DisableToolView, (ValueView), (), (), ())
};

class SelectToolView : public PartView<bool, Image, Heeds::Always> {
    void Show(Image& image, const bool& value) override { image.SetEnabled(value); }
    BOOST_DESCRIBE_CLASS(SelectToolView, (ValueView), (), (), ())
};

class ColorByBoolView : public PartView<bool, Image, Heeds::Always> {
public:
    Color TrueColor, FalseColor;

private:
    void Show(Image& image, const bool& value) override { image.SetColor(value ? TrueColor : FalseColor); }
    BOOST_DESCRIBE_CLASS(ColorByBoolView, (ValueView), (TrueColor, FalseColor), (), ())
};

// The view sets all images below it.
class ImageListFromAtlasView : public PartView<std::vector<std::string>, Transform, Heeds::Always> {
public:
    void OnCreate() override;

private:
    void Show(Transform& element, const std::vector<std::string>& value) override;
    std::vector<Handle<Image>> _images;
    BOOST_DESCRIBE_CLASS(ImageListFromAtlasView, (ValueView), (), (), ())
};

// The sprite covers its frame in its own proportions.
class SpriteImageView : public ValueViewBase<Handle<Sprite>> {
    void OnValueChanged(const Handle<Sprite>& value) override;
    Handle<Image> _image;
    BOOST_DESCRIBE_CLASS(SpriteImageView, (ValueView), (), (), (_image))
};

// The value is a path, and an empty one changes nothing.
class ResourceSpriteView : public PartView<std::string, UIResourceSprite> {
    void Show(UIResourceSprite& sprite, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(ResourceSpriteView, (ValueView), (), (), ())
};

class SpriteRendererView : public PartView<std::string, SpriteRenderer> {
    void Show(SpriteRenderer& renderer, const std::string& value) override;
    BOOST_DESCRIBE_CLASS(SpriteRendererView, (ValueView), (), (), ())
};

class ImageFocusView : public PartView<std::optional<ImageFocusData>, Transform> {
    void Show(Transform& element, const std::optional<ImageFocusData>& value) override;
    Handle<Image> target;
    BOOST_DESCRIBE_CLASS(ImageFocusView, (ValueView), (), (), (target))
};

// Tells how an icon lies on its place, in hundredths of a unit.
struct IconSettings : RefCounted {
    std::string Id;
    Vector3 Scale{100, 100, 100}, Position;
    BOOST_DESCRIBE_CLASS(IconSettings, (), (Id, Scale, Position), (), ())
};

// Without settings the sprite lies as it was laid out.
class SpriteRendererSettingsView : public ValueViewBase<Ref<IconSettings>> {
public:
    void OnCreate() override;

private:
    void OnValueChanged(const Ref<IconSettings>& value) override;
    bool controlIcon = false;
    // It is the unit of the parent, as a canvas counts pixels.
    float unit = 1;
    Vector3 _defaultPosition, _defaultScale;
    BOOST_DESCRIBE_CLASS(SpriteRendererSettingsView, (ValueView), (), (), (controlIcon, unit))
};

// A new object plays its state anew, also when the state is the same.
struct AnimatorData : RefCounted {
    std::string AnimationName;
};

class AnimatorView : public PartView<Ref<AnimatorData>, Transform> {
    void Show(Transform& element, const Ref<AnimatorData>& value) override;
    Handle<Animator> animator;
    BOOST_DESCRIBE_CLASS(AnimatorView, (ValueView), (), (), (animator))
};

// Is a logo that covers all of its parent.
class AspectRatioFilterController : public Component {
public:
    ~AspectRatioFilterController() override;
    void OnStart() override { AdaptToParentSize(); }
    void AdaptToParentSize();

private:
    Handle<Image> logoImage;
    Handle<AspectFitter> aspectRatioFitter;
    BOOST_DESCRIBE_CLASS(AspectRatioFilterController, (Component), (AdaptToParentSize), (),
                         (logoImage, aspectRatioFitter))
};

class ImageFromAtlasAdaptiveView : public PartView<std::string, Transform, Heeds::Always> {
    void Show(Transform& element, const std::string& value) override;
    Handle<Image> icon;
    Handle<RectTransform> iconRectTransform;
    // A ratio of 0 leaves the size alone.
    float scaleRatio = 0;
    std::optional<Vector2> _defaultImageSize;
    BOOST_DESCRIBE_CLASS(ImageFromAtlasAdaptiveView, (ValueView), (), (), (icon, iconRectTransform, scaleRatio))
};

} // namespace orvanta
