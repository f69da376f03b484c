#pragma once

#include "ui/graphics/CustomRectRawImage.h"

namespace orvanta {

// Darkens the edges with one corner, mirrored into all four.
class UIVignetteWidget : public CustomRectRawImage {
public:
    ~UIVignetteWidget() override;
    void OnEnable() override;
    void OnFrame() override;

    bool NeedFadeIn = false;
    // Counts seconds.
    float FadeInTime = 0;
    float UV_multiplier() const { return _uvMultiplier; }
    void SetUV_multiplier(float factor);
    bool IsRaycastLocationValid(Vector2, const Camera*) const override { return false; }

protected:
    void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) override;

private:
    float _uvMultiplier = 1;
    // It has a value only while the widget fades in.
    std::optional<float> m_currentFadeTime;
    BOOST_DESCRIBE_CLASS(UIVignetteWidget, (CustomRectRawImage),
                         (NeedFadeIn, FadeInTime, UV_multiplier, SetUV_multiplier), (), ())
};

} // namespace orvanta
