/*
 * Draws a card as cut segments and lets a light sweep over the highlighted ones. Setup puts the
 * icon on the missing and present layers, sorts the segments into the layers through SetSegment,
 * and ends in OptimizeVisuals, which turns empty layers off and decides whether to blink. OnFrame
 * then alternates between waiting and blinking and moves the light in the widget's own copy of the
 * material. A caller that uses SetSegment directly has to call OptimizeVisuals afterwards.
 */
#include "ui/skins/UISegmentedCardWidget.h"

#include "core/collections/EnumUtils.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "ui/forms/FormUtility.h"
#include "ui/graphics/UICutByMeshMeshEffect.h"

namespace orvanta {

static const Registered<UISegmentedCardWidgetPropHolder> propHolder;
static const Registered<UISegmentedCardWidget> widget;

UISegmentedCardWidgetPropHolder::~UISegmentedCardWidgetPropHolder() = default;
UISegmentedCardWidget::UISegmentedCardWidget() = default;
UISegmentedCardWidget::~UISegmentedCardWidget() = default;

static int32_t ImageTransform() {
    static const int32_t id = Shader::PropertyId("_ImageTransform_ST");
    return id;
}

void UISegmentedCardWidget::Layer::Put(int32_t index, bool isIn) const {
    if (!Cut) return;
    if (isIn)
        Cut->UsedSegmentSet.insert(index);
    else
        Cut->UsedSegmentSet.erase(index);
}

void UISegmentedCardWidget::Layer::Refresh() const {
    if (Cut) Cut->Refresh_FromEditor();
}

// A layer without a cutting effect counts as empty, so OptimizeVisuals turns its image off.
bool UISegmentedCardWidget::Layer::IsEmpty() const {
    return !Cut || Cut->UsedSegmentSet.empty();
}

void UISegmentedCardWidget::FindLayers() {
    if (_missing.Cut) return;
    const auto find = [](const Handle<Image>& image) -> Layer {
        return {image, image ? image->GetComponent<UICutByMeshMeshEffect>() : nullptr};
    };
    _missing = find(UnavaliblePartsImage);
    _present = find(AvaliblePartsImage);
    _highlighted = find(HiglightPartsImage);
    _blinking = find(BlinkPartsImage);
}

void UISegmentedCardWidget::Setup(std::string_view iconId, std::span<const FragmentModel> segments) {
    FindLayers();
    if (UnavaliblePartsImage) FormUtility::SetImageFromAtlas(UnavaliblePartsImage.Get(), iconId);
    if (AvaliblePartsImage) FormUtility::SetImageFromAtlas(AvaliblePartsImage.Get(), iconId);
    for (size_t i = 0; i < segments.size(); ++i) SetSegment(int32_t(i), segments[i]);
    OptimizeVisuals();
}

// Puts the segment in either the present or the missing layer and takes it out of the other; a
// highlight can go with either.
void UISegmentedCardWidget::SetSegment(int32_t index, const FragmentModel& segment) {
    FindLayers();
    _present.Put(index, segment.Avalible);
    _missing.Put(index, !segment.Avalible);
    _highlighted.Put(index, segment.Highlight);
    _blinking.Put(index, segment.Highlight);
    for (const Layer* layer : {&_missing, &_present, &_highlighted, &_blinking}) layer->Refresh();
}

void UISegmentedCardWidget::OptimizeVisuals() {
    for (const Layer* layer : {&_missing, &_present, &_highlighted})
        if (layer->Picture) layer->Picture->SetEnabled(!layer->IsEmpty());
    const bool blinks = !_highlighted.IsEmpty();
    // Starts the clock anew only when blinking turns on or off, so repeated set-ups do not restart
    // a running sweep.
    if (std::exchange(_blinkEnable, blinks) != blinks) m_currentBlinkTime = 0;
    if (!blinks || m_currentBlinkTime == 0) SetBlinkStateVisuals(false);
}

void UISegmentedCardWidget::SetBorderImageByCardRarity(RarityType rarity) {
    if (BorderImage) FormUtility::SetImageFromAtlas(BorderImage.Get(), EnumUtils::GetBorderSpriteId(rarity));
}

void UISegmentedCardWidget::SetBlinkStateVisuals(bool isBlinking) {
    _isBlinking = isBlinking;
    if (BlinkPartsImage) BlinkPartsImage->SetEnabled(isBlinking);
}

void UISegmentedCardWidget::OnFrame() {
    if (!_blinkEnable || !BlinkHolder) return;
    const float duration = _isBlinking ? BlinkHolder->BlinkTime : BlinkHolder->WaitTime;
    m_currentBlinkTime += Time::UnscaledDelta();
    if (m_currentBlinkTime >= duration) {
        // The rest is carried over: 0.95 plus a frame of 0.1 against a duration of 1 leaves 0.05
        // for the next phase. A duration of 0 has no remainder to take, and its phase ends on the
        // next frame.
        m_currentBlinkTime = duration > 0 ? std::fmod(m_currentBlinkTime, duration) : 0;
        SetBlinkStateVisuals(!_isBlinking);
    }
    if (_isBlinking)
        SetBlinkMaterialOffset(BlinkHolder->BlinkTime > 0 ? m_currentBlinkTime / BlinkHolder->BlinkTime : 1);
}

void UISegmentedCardWidget::SetBlinkMaterialOffset(float share) {
    if (!_blinkMaterial) {
        if (!BlinkHolder->RefBlinkMaterial || !BlinkPartsImage) return;
        // Copied once, on first use, since an offset written into the shared asset would move the
        // light on other widgets that use it.
        _blinkMaterial = BlinkHolder->RefBlinkMaterial->Copy();
        _blinkMaterial->SetName(BlinkHolder->RefBlinkMaterial->Name() + "(Clone)");
        _blinkTextureTransform = _blinkMaterial->GetVector(ImageTransform());
        BlinkPartsImage->SetMaterial(_blinkMaterial);
    }
    const Vector2 range = BlinkHolder->BlinkOffsetRange;
    Vector4 place = _blinkTextureTransform;
    // Only z moves, and the rest stays as read from the material: a range of -1 to 1 at a share of
    // 0.25 gives -0.5.
    place.z = range.x + std::clamp(share, 0.0f, 1.0f) * (range.y - range.x);
    _blinkMaterial->SetVector(ImageTransform(), place);
}

void UISegmentedCardWidget::OnRemoved() {
    if (!_blinkMaterial) return;
    // The image lets go of the copy before it is destroyed, and the exchange empties the handle so
    // that a second call does nothing.
    if (BlinkPartsImage) BlinkPartsImage->SetMaterial({});
    DestroyObject(std::exchange(_blinkMaterial, {}));
}

} // namespace orvanta
