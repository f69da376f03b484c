/*
 * Puts pictures, colours, sizes and fills on scene elements when their bound values change. Web
 * pictures are loaded by tasks during whose wait a newer value may arrive, so _currentUrl decides
 * afterwards whether a result is still wanted. Atlas sprites are set at once by name, and some
 * views then size the element by the sprite, with the size found at the first value as the limit.
 * The animated fill keeps one running tween, which the next value stops before it starts from the
 * fill then shown.
 */
#include "ui/mvvm/views/ImageViews.h"

#include "assets/remote/TextureDownloadHelper.h"
#include "assets/remote/TextureDownloadManager.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/RectTransformExtensions.h"
#include "ui/controls/UIResourceSprite.h"
#include "ui/forms/FormUtility.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<LoadTexture2dView> loadTexture2dView;
static const Registered<AdjustablLoadTexture2dView> adjustablLoadTexture2dView;
static const Registered<BoolToImageSpriteAtlasView> boolToImageSpriteAtlasView;
static const Registered<ImageFromAtlasWithParamsView> imageFromAtlasWithParamsView;
static const Registered<ImageAnimatedFillAmountView> imageAnimatedFillAmountView;
static const Registered<IndicatorView> indicatorView;
static const Registered<ColorRangeView> colorRangeView;
static const Registered<DisableToolView> disableToolView;
static const Registered<SelectToolView> selectToolView;
static const Registered<ColorByBoolView> colorByBoolView;
static const Registered<ImageListFromAtlasView> imageListFromAtlasView;
static const Registered<SpriteImageView> spriteImageView;
static const Registered<ResourceSpriteView> resourceSpriteView;
static const Registered<SpriteRendererView> spriteRendererView;
static const Registered<ImageFromAtlasAdaptiveView> imageFromAtlasAdaptiveView;

static const Registered<ImageFocusView> imageFocusView;
static const Registered<SpriteRendererSettingsView> spriteRendererSettingsView;
static const Registered<AnimatorView> animatorView;
static const Registered<AspectRatioFilterController> aspectRatioFilterController;

// Measures the rectangle as laid out; SizeDelta would give a size relative to the anchors, which
// is no real size for a stretched element.
static Vector2 SizeOf(const RectTransform& rectangle) {
    const Rect rect = rectangle.LocalRect();
    return {rect.width, rect.height};
}

static Vector2 SizeOf(const Texture& picture) {
    return {float(picture.Width()), float(picture.Height())};
}

static void Resize(RectTransform& rectangle, Vector2 size) {
    rectangle.SetSize(Axis::Horizontal, size.x);
    rectangle.SetSize(Axis::Vertical, size.y);
}

// ---- Pictures by address

void LoadTexture2dView::OnCreate() {
    RawImage& icon = Beside<RawImage>();
    // The size to ask for is fixed here, before a picture can change the icon; -1 stands for the
    // picture's own size.
    _targetSize = isOriginalSize ? Vector2{-1, -1} : SizeOf(icon.Rectangle());
    if (defaultRawImageIcon) icon.SetTexture(defaultRawImageIcon);
    PartView::OnCreate();
}

void LoadTexture2dView::OnRemoved() {
    PartView::OnRemoved();
    // Takes back what Show registered under the same InstanceId. The helper is looked up anew and
    // may be absent.
    if (TextureDownloadHelper* helper = StaticDependenciesHolder::TextureDownloadHelper.Get())
        helper->DeregisterInstanceId(InstanceId());
}

void LoadTexture2dView::Show(RawImage&, const PictureByUrl& value) {
    // Must be set before Load starts, because Load compares its own address with this one after
    // the wait. An older load is not cancelled by a new value; its picture is dropped when it
    // arrives.
    _currentUrl = value->Value;
    if (TextureDownloadHelper* helper = StaticDependenciesHolder::TextureDownloadHelper.Get())
        helper->RegisterTextureIsUsing(InstanceId(), _currentUrl);
    Load(value, DestroyToken()).Forget();
}

// The value is a copy, since a reference could dangle once the coroutine is suspended. With an
// empty address, no icon or no helper it ends before it touches the icon, and without an answer.
Task<> LoadTexture2dView::Load(PictureByUrl value, CancellationToken token) {
    const std::string url = value->Value;
    TextureDownloadHelper* helper = StaticDependenciesHolder::TextureDownloadHelper.Get();
    if (!GetPart() || url.empty() || !helper) co_return;
    if (resetImageOnStartLoad) {
        GetPart()->SetEnabled(false);
        GetPart()->SetTexture({});
        if (loader) loader->SetActive(true);
    }
    const Handle<Texture> picture = co_await helper->LoadTexture2D(url, _targetSize, token, urlLoadOnErrorRetriesCount);
    // The view or its icon can go during the download, so nothing of either may be used before
    // this check.
    if (IsDestroyed() || token.IsCancelled() || !GetPart()) co_return;
    if (loader) loader->SetActive(false);
    // The address was emptied during the download: the default picture comes back, or the icon is
    // switched off if there is none, and nobody is answered.
    if (_currentUrl.empty()) {
        GetPart()->SetEnabled(bool(defaultRawImageIcon));
        GetPart()->SetTexture(defaultRawImageIcon);
        co_return;
    }
    // A newer value shows its own picture.
    if (_currentUrl != url) co_return;
    ShowLoaded(picture);
    value->Callback(bool(picture));
}

void LoadTexture2dView::ShowLoaded(const Handle<Texture>& picture) {
    RawImage& icon = *GetPart();
    // The default replaces a failed download only if controlRawImageEnableByResult is set;
    // otherwise the icon is switched off. Load still answers false, as it goes by the download and
    // not by what is shown.
    const bool usesDefault = !picture && controlRawImageEnableByResult && defaultRawImageIcon;
    const Handle<Texture> shown = usesDefault ? defaultRawImageIcon : picture;
    icon.SetEnabled(bool(shown));
    icon.SetTexture(shown);
    if (!shown) return;
    const Vector2 size = SizeOf(*shown);
    // Keeps the height and derives the width: a 200 by 100 picture on an icon 50 high makes it 100
    // wide. The check on the height avoids a division by zero.
    if (controlWidthByHeight && size.y > 0) {
        const float height = SizeOf(icon.Rectangle()).y;
        Resize(icon.Rectangle(), {size.x / size.y * height, height});
    }
    if (ratioFitter) ratioFitter->SetAspectRatio(size.y < 1 ? 1 : size.x / size.y);
}

void AdjustablLoadTexture2dView::OnCreate() {
    RawImage& icon = Beside<RawImage>();
    // Read once, before a picture resizes the icon, so each picture is fitted to the first size
    // and not to that of the one before.
    _defaultLogoSizeDelta = icon.Rectangle().SizeDelta();
    if (controlRawImageEnableByResult) icon.SetEnabled(false);
    LoadTexture2dView::OnCreate();
}

void AdjustablLoadTexture2dView::Show(RawImage&, const PictureByUrl& value) {
    // Set before the empty case returns, so that a load still under way finds its address outdated
    // and drops its picture.
    _currentUrl = value->Value;
    if (_currentUrl.empty()) return value->Callback(false);
    Load(value, DestroyToken()).Forget();
}

// Answers true for a shown picture and false for a failure. A load overtaken by a newer address or
// by the end of the view stops without an answer.
Task<> AdjustablLoadTexture2dView::Load(PictureByUrl value, CancellationToken token) {
    const std::string url = value->Value;
    TextureDownloadManager* manager = StaticDependenciesHolder::TextureDownloadManager.Get();
    if (!manager) co_return value->Callback(false);
    // The manager is not given the token, so a cancelled load still comes back here and must be
    // checked.
    const Handle<Texture> picture = co_await manager->Load(url, -1, -1, true);
    // A newer value shows its own picture.
    if (IsDestroyed() || token.IsCancelled() || _currentUrl != url) co_return;
    // A picture counts as the right one only if it bears the address as its name; another one is
    // treated as a failure.
    if (!picture || picture->Name() != url) {
        zoLog::Warn(this, "Failed to download season texture " + url);
        co_return value->Callback(false);
    }
    if (!GetPart()) {
        zoLog::Warn(this, "AdjustableLoadTexture2dView: Icon is null");
        co_return value->Callback(false);
    }
    if (controlRawImageEnableByResult) GetPart()->SetEnabled(true);
    GetPart()->SetTexture(picture);
    GetPart()->Rectangle().SetSizeDelta(FormUtility::Adjust(_defaultLogoSizeDelta, SizeOf(*picture)));
    value->Callback(true);
}

// ---- Pictures of the atlases

void BoolToImageSpriteAtlasView::Show(Image& image, const bool& value) {
    FormUtility::SetImageFromAtlas(&image, value ? trueValueAtlasSpriteId : falseValueAtlasSpriteId);
}

void ImageFromAtlasWithParamsView::Show(Image& icon, const Ref<Params>& value) {
    // An empty name leaves the icon as it is, and Result is not called.
    if (value->IconId.empty()) return;
    RectTransform& frame = icon.Rectangle();
    // Taken once, before the first sprite can change the size. For a stretched frame SizeDelta is
    // only the difference from its anchors, so the laid-out size is used instead.
    if (!_defaultSize) _defaultSize = RectTransformExtensions::IsExpanded(frame) ? SizeOf(frame) : frame.SizeDelta();
    const bool found = FormUtility::SetImageFromAtlas(&icon, value->IconId);
    const Handle<Sprite> sprite = icon.GetSprite();
    const Rect pixels = sprite ? sprite->Settings().Pixels : Rect{};
    // The sprite's own size is used only if it fits the default in both directions. With a default
    // of 100 by 100, a sprite of 80 by 60 keeps its size, while one of 120 by 60 gets the full 100
    // by 100. The other branch also undoes the native size of an earlier sprite.
    if (found && value->SetNativeSize && sprite && pixels.width <= _defaultSize->x && pixels.height <= _defaultSize->y)
        icon.SetNativeSize();
    else
        Resize(frame, *_defaultSize);
    value->Result(found);
}

void IndicatorView::Show(Image& image, const ColorsValues& value) {
    // Green stands for each value other than red and yellow.
    FormUtility::SetImageFromAtlas(&image, value == ColorsValues::Red      ? redIconId
                                           : value == ColorsValues::Yellow ? yellowIconId
                                                                           : greenIconId);
}

void ImageListFromAtlasView::OnCreate() {
    // Inactive images are collected too, as Show switches them on and off by their index in this
    // list.
    for (Image* image : GetSceneObject().GetComponentsBelow<Image>(Search::WithInactive)) _images.emplace_back(image);
    PartView::OnCreate();
}

void ImageListFromAtlasView::Show(Transform&, const std::vector<std::string>& value) {
    for (size_t i = 0; i < _images.size(); ++i) {
        if (!_images[i]) continue;
        // With three images and two names, the first two are shown and the third is hidden; names
        // beyond the last image are ignored.
        if (i < value.size()) FormUtility::SetImageFromAtlas(_images[i].Get(), value[i]);
        _images[i]->GetSceneObject().SetActive(i < value.size());
    }
}

void SpriteRendererView::Show(SpriteRenderer& renderer, const std::string& value) {
    if (!value.empty()) renderer.SetSprite(FormUtility::GetSpriteFromAtlas(value));
}

void SpriteImageView::OnValueChanged(const Handle<Sprite>& value) {
    if (!_image) return;
    _image->SetSprite(value);
    // No sprite clears the image but leaves its size.
    if (!value) return;
    const Vector2 frame = SizeOf(Beside<RectTransform>());
    const Rect sprite = value->Settings().Pixels;
    if (sprite.width <= 0 || sprite.height <= 0) return;
    // The larger scale covers the frame, and the other direction hangs over: a 50 by 200 sprite in
    // a 100 by 100 frame is scaled by 2 to 100 by 400. The smaller scale would leave a gap.
    const float scale = std::max(frame.x / sprite.width, frame.y / sprite.height);
    Resize(_image->Rectangle(), {sprite.width * scale, sprite.height * scale});
}

void ResourceSpriteView::Show(UIResourceSprite& sprite, const std::string& value) {
    if (!value.empty()) sprite.SetUri(value);
}

void ImageFromAtlasAdaptiveView::Show(Transform&, const std::string& value) {
    if (value.empty()) return;
    FormUtility::SetImageFromAtlas(icon.Get(), value);
    if (scaleRatio <= 0 || !icon || !icon->GetSprite() || !iconRectTransform) return;
    // Kept from before the first resize, or the limit would shrink with each small sprite.
    if (!_defaultImageSize) _defaultImageSize = SizeOf(*iconRectTransform);
    const Rect sprite = icon->GetSprite()->Settings().Pixels;
    // Each direction is capped by itself, so the proportions can change: with a limit of 100 by
    // 100 and a ratio of 0.5, a 300 by 120 sprite gives 100 by 60.
    Resize(*iconRectTransform, {std::min(_defaultImageSize->x, sprite.width * scaleRatio),
                                std::min(_defaultImageSize->y, sprite.height * scaleRatio)});
}

void ImageFocusView::Show(Transform&, const std::optional<ImageFocusData>& value) {
    RectTransform& place = target->Rectangle();
    // The pivot becomes the point of interest and is then put on the anchor. Scaling works around
    // the pivot, so that point stays in place at each scale.
    place.SetPivot(value->PivotPosition);
    place.SetAnchoredPosition({0, 0});
    place.SetLocalScale({value->Scale, value->Scale, value->Scale});
}

void SpriteRendererSettingsView::OnCreate() {
    // Read before a value can move the object; these are what it returns to when there is none.
    _defaultPosition = GetTransform().LocalPosition();
    _defaultScale = GetTransform().LocalScale();
    ValueViewBase::OnCreate();
}

void SpriteRendererSettingsView::OnValueChanged(const Ref<IconSettings>& value) {
    if (!HasViewModel()) return;
    // With a unit of 1, a position of 50 becomes 0.5, and a scale of 100 becomes 1.
    GetTransform().SetLocalPosition(value ? value->Position * (unit / 100) : _defaultPosition);
    GetTransform().SetLocalScale(value ? value->Scale / 100 : _defaultScale);
    // With controlIcon set, the object must have a SpriteRenderer of its own.
    if (value && controlIcon && !value->Id.empty())
        GetComponent<SpriteRenderer>()->SetSprite(FormUtility::GetSpriteFromAtlas(value->Id));
}

void AnimatorView::Show(Transform&, const Ref<AnimatorData>& value) {
    if (animator) animator->Play(value->AnimationName);
}

AspectRatioFilterController::~AspectRatioFilterController() = default;

void AspectRatioFilterController::AdaptToParentSize() {
    const Handle<Sprite> logo = logoImage ? logoImage->GetSprite() : Handle<Sprite>();
    const Handle<Texture2D> picture = logo ? logo->GetTexture() : Handle<Texture2D>();
    // Needs a parent to cover and a picture with a height, as the ratio divides by it; otherwise
    // the fitter is left alone.
    if (!GetTransform().Parent() || !aspectRatioFitter || !picture || picture->Height() <= 0) return;
    aspectRatioFitter->SetMode(AspectMode::EnvelopeParent);
    aspectRatioFitter->SetAspectRatio(float(picture->Width()) / float(picture->Height()));
}

// ---- Fills and colours

void ColorRangeView::Show(Image& image, const float& value) {
    // The lower bound belongs to a range and the upper one does not: with ranges 0 to 0.5 and 0.5
    // to 1, the value 0.5 takes the second. A value outside them all, here 1, keeps the present
    // colour.
    for (const ColorRange& range : ColorRanges)
        if (range.MinValue <= value && value < range.MaxValue) return image.SetColor(range.Color);
}

void ImageAnimatedFillAmountView::Show(Transform&, const Ref<Params>& value) {
    // Stopped before the fill is read, so the new way begins exactly where the old one was left.
    _sequence.Kill();
    const float target = std::clamp(value->Progress01, 0.0f, 1.0f), start = targetGraphics->FillAmount();
    // Without a duration the fill jumps to its target, and CompletedCallback is not called.
    if (!value->Duration) {
        targetGraphics->SetFillAmount(target);
        if (targetCouner) targetCouner->SetText(value->SetProgressCallback(target));
        return;
    }
    const auto step = [this, value, target](float fill) {
        targetGraphics->SetFillAmount(fill);
        // The text gets the share of the way to the target and not the fill itself: a fill of 0.25
        // on the way to 0.5 gives 0.5. A target of 0 counts as done, which also avoids dividing by
        // it.
        if (targetCouner && value->SetProgressCallback)
            targetCouner->SetText(value->SetProgressCallback(target > 0 ? fill / target : 1));
    };
    if (targetCouner && value->SetProgressCallback) targetCouner->SetText(value->SetProgressCallback(start));
    // The given time is that of the whole way from nothing; a shrinking fill takes its share of it as well.
    const float way = std::abs(target - start) / std::max({target, start, 0.0001f});
    // From 0.2 to 0.8 the way is 0.6 / 0.8, so the tween takes 0.75 of Duration, and the same on
    // the way back. The 0.0001 keeps the division valid when both ends are 0.
    _sequence.Run(Tweens::Run(start, target, *value->Duration * way, Owned(this, step)), *this)
        ->SetDelay(value->Delay)
        ->OnEnd(value->CompletedCallback);
}

} // namespace orvanta
