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

using PictureByUrl = Ref<MvvmParam<std::string, bool>>; // the answer: whether it is shown

class LoadTexture2dView : public PartView<PictureByUrl, RawImage> {
public:
    void OnCreate() override;
    void OnRemoved() override;

protected:
    void Show(RawImage& icon, const PictureByUrl& value) override;
    Handle<Texture> defaultRawImageIcon; // before and instead of the picture
    bool controlRawImageEnableByResult = true;
    std::string _currentUrl;

private:
    Task<> Load(PictureByUrl value, CancellationToken token);
    void ShowLoaded(const Handle<Texture>& picture);
    bool isOriginalSize = false, controlWidthByHeight = false, resetImageOnStartLoad = false;
    Handle<AspectFitter> ratioFitter;
    Handle<SceneObject> loader; // shown meanwhile
    int32_t urlLoadOnErrorRetriesCount = 3;
    Vector2 _targetSize;
    BOOST_DESCRIBE_CLASS(LoadTexture2dView, (ValueView), (), (defaultRawImageIcon, controlRawImageEnableByResult),
                         (isOriginalSize, controlWidthByHeight, resetImageOnStartLoad, ratioFitter, loader,
                          urlLoadOnErrorRetriesCount))
};

class AdjustablLoadTexture2dView : public LoadTexture2dView { // fits the picture into the icon's first size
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
    Callback<void(bool)> Result; // whether there is such a sprite
};

class ImageFromAtlasWithParamsView : public PartView<Ref<ImageFromAtlasParams>, Image> {
public:
    using Params = ImageFromAtlasParams;

private:
    void Show(Image& icon, const Ref<Params>& value) override;
    std::optional<Vector2> _defaultSize; // the first value finds it
    BOOST_DESCRIBE_CLASS(ImageFromAtlasWithParamsView, (ValueView), (), (), ())
};

struct FillAmountParams : RefCounted {
    float Progress01 = 0;
    Callback<std::string(float)> SetProgressCallback; // the text for a share of the way
    std::optional<float> Duration;                    // none: at once, and nobody is told
    float Delay = 0;
    Callback<void()> CompletedCallback; // also when it was stopped on the way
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

class ColorRangeView : public PartView<float, Image, Heeds::Always> { // the first range that holds the value
public:
    struct ColorRange {
        float MinValue = 0, MaxValue = 0; // without the upper one
        orvanta::Color Color;
        BOOST_DESCRIBE_CLASS(ColorRange, (), (MinValue, MaxValue, Color), (), ())
    };
    std::vector<ColorRange> ColorRanges;

private:
    void Show(Image& image, const float& value) override;
    BOOST_DESCRIBE_CLASS(ColorRangeView, (ValueView), (ColorRanges), (), ())
};

class DisableToolView : public PartView<int32_t, Image, Heeds::Always> { // shown for 0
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

class ImageListFromAtlasView : public PartView<std::vector<std::string>, Transform, Heeds::Always> { // all images below
public:
    void OnCreate() override;

private:
    void Show(Transform& element, const std::vector<std::string>& value) override;
    std::vector<Handle<Image>> _images;
    BOOST_DESCRIBE_CLASS(ImageListFromAtlasView, (ValueView), (), (), ())
};

class SpriteImageView : public ValueViewBase<Handle<Sprite>> { // covers its frame, in its own proportions
    void OnValueChanged(const Handle<Sprite>& value) override;
    Handle<Image> _image;
    BOOST_DESCRIBE_CLASS(SpriteImageView, (ValueView), (), (), (_image))
};

class ResourceSpriteView : public PartView<std::string, UIResourceSprite> { // a path; "" changes nothing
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

// How an icon lies on its place, in hundredths of a unit.
struct IconSettings : RefCounted {
    std::string Id; // "" keeps the picture
    Vector3 Scale{100, 100, 100}, Position;
    BOOST_DESCRIBE_CLASS(IconSettings, (), (Id, Scale, Position), (), ())
};

class SpriteRendererSettingsView : public ValueViewBase<Ref<IconSettings>> { // none: as it was laid out
public:
    void OnCreate() override;

private:
    void OnValueChanged(const Ref<IconSettings>& value) override;
    bool controlIcon = false;
    float unit = 1; // of its parent's: a canvas counts pixels
    Vector3 _defaultPosition, _defaultScale;
    BOOST_DESCRIBE_CLASS(SpriteRendererSettingsView, (ValueView), (), (), (controlIcon, unit))
};

struct AnimatorData : RefCounted { // a new one plays its state anew, also the same state
    std::string AnimationName;
};

class AnimatorView : public PartView<Ref<AnimatorData>, Transform> {
    void Show(Transform& element, const Ref<AnimatorData>& value) override;
    Handle<Animator> animator;
    BOOST_DESCRIBE_CLASS(AnimatorView, (ValueView), (), (), (animator))
};

class AspectRatioFilterController : public Component { // a logo that covers all of its parent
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
    float scaleRatio = 0; // 0 leaves the size alone
    std::optional<Vector2> _defaultImageSize;
    BOOST_DESCRIBE_CLASS(ImageFromAtlasAdaptiveView, (ValueView), (), (), (icon, iconRectTransform, scaleRatio))
};

} // namespace orvanta
