/*
 * Draws a progress bar by stretching two images to a share of the object's own width, and scrolls
 * the pattern of one of them. SetValue keeps each value but passes on only changes that are big
 * enough; SetValueIgnoreTreshold does the resizing. OnFrame makes a private copy of the material
 * when it first needs one, resizes the bar when the layout has changed, and moves the pattern.
 * OnDisable gives the copy back.
 */
#include "ui/motion/UIProgressTileMotionHelper.h"

#include "engine/base/tasks/Time.h"
#include "engine/draw/Material.h"
#include "engine/draw/shaders/Shader.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIProgressTileMotionHelper> registered;

UIProgressTileMotionHelper::UIProgressTileMotionHelper() = default;
UIProgressTileMotionHelper::~UIProgressTileMotionHelper() = default;

void UIProgressTileMotionHelper::OnFrame() {
    if (!m_tileMaterial && TileMaterial && TileImage) {
        // The offset is written into a copy, so other users of TileMaterial don't scroll along.
        m_tileMaterial = TileMaterial->Copy();
        m_tileMaterial->SetName(TileMaterial->Name() + "(instance)");
        TileImage->SetMaterial(m_tileMaterial);
        SetValueIgnoreTreshold(m_value);
    }
    // Its first value may have come before a layout gave it its size.
    const auto* own = GetSceneObject().GetComponent<RectTransform>();
    if (own && TileImage && m_lastUpdatedOnValue > 0 &&
        !Maths::Nearly(TileImage->Rectangle().SizeDelta().x, own->LocalRect().width * m_lastUpdatedOnValue))
        SetValueIgnoreTreshold(m_value);
    if (!m_isAnimationEnable || !m_tileMaterial) return;
    m_tileAnimationValue += Time::UnscaledDelta() * TileMoveSpeed;
    // Whole turns are dropped, so 1.02 becomes 0.02 and the offset stays from 0 to 1.
    m_tileAnimationValue -= std::floor(m_tileAnimationValue);
    static const int32_t place = Shader::PropertyId("_ImageTransform_ST");
    m_tileMaterial->SetVector(place, {1, 1, -m_tileAnimationValue, 0});
}

void UIProgressTileMotionHelper::OnDisable() {
    if (!m_tileMaterial) return;
    // The image has to let go of the copy before it is destroyed. With the handle empty, the next
    // OnFrame makes a new one.
    if (TileImage) TileImage->SetMaterial(nullptr);
    DestroyObject(std::exchange(m_tileMaterial, nullptr));
}

void UIProgressTileMotionHelper::SetValue(float value) {
    m_value = value;
    // The comparison is with the value last drawn, so small steps add up: after 0.5, 0.505 is only
    // stored, but 0.511 is drawn.
    if (std::abs(value - m_lastUpdatedOnValue) >= UpdateValueTreshold) SetValueIgnoreTreshold(value);
}

void UIProgressTileMotionHelper::SetValueIgnoreTreshold(float value) {
    m_value = m_lastUpdatedOnValue = value;
    GetSceneObject().SetActive(value >= 0);
    const auto* own = GetSceneObject().GetComponent<RectTransform>();
    const float width = own ? own->LocalRect().width : 0;
    for (const Handle<Image>& image : {TileImage, BorderImage})
        if (image) image->Rectangle().SetSizeDelta({width * value, 0});
}

} // namespace orvanta
