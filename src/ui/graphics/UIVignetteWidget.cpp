/*
 * Lays out four mirrored quarters of one picture and fades them in through the widget's colour.
 * OnEnable starts the fade's clock, and OnFrame advances it until the fade is over and the clock
 * is dropped.
 */
#include "ui/graphics/UIVignetteWidget.h"

#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"

namespace orvanta {

static const Registered<UIVignetteWidget> registered;

UIVignetteWidget::~UIVignetteWidget() = default;

void UIVignetteWidget::SetUV_multiplier(float factor) {
    _uvMultiplier = factor;
    SetVerticesDirty();
}

// With an area of 200 by 100 around 0 and m = 1, the first pair runs from x -100 to 0 while u runs
// from 1 to 0, so u = 0 meets the centre line.
void UIVignetteWidget::SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) {
    const Rect area = Rectangle().LocalRect();
    const float left = area.x, bottom = area.y, top = area.y + area.height;
    const float centreX = area.x + area.width / 2, centreY = area.y + area.height / 2, half = area.width / 2;
    const float m = _uvMultiplier;
    // The heights run downwards.
    positions.insert(positions.end(), {{left, centreY, half, bottom - centreY},
                                       {left, top, half, centreY - top},
                                       {centreX, top, half, centreY - top},
                                       {centreX, centreY, half, bottom - centreY}});
    // The picture's bottom left corner is the middle. These stay inside it: textures cannot mirror themselves here.
    uvs.insert(uvs.end(), {{m, 0, -m, m}, {m, m, -m, -m}, {0, m, m, -m}, {0, 0, m, m}});
}

void UIVignetteWidget::OnEnable() {
    if (NeedFadeIn) m_currentFadeTime = 0;
}

void UIVignetteWidget::OnFrame() {
    if (!m_currentFadeTime) return;
    *m_currentFadeTime += Time::UnscaledDelta();
    // With FadeInTime at 0 the first frame is already over, so the division is not reached.
    const bool isOver = *m_currentFadeTime >= FadeInTime;
    SetColor({1, 1, 1, isOver ? 1 : *m_currentFadeTime / FadeInTime});
    if (isOver) m_currentFadeTime.reset();
}

} // namespace orvanta
