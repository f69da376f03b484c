#pragma once

#include "ui/graphics/CustomRectRawImage.h"

namespace orvanta {

class UIVignetteWidget : public CustomRectRawImage { // darkens the edges with one corner, mirrored into all four
public:
    ~UIVignetteWidget() override;
    void OnEnable() override;
    void OnFrame() override;

    bool NeedFadeIn = false; // at each activation
    float FadeInTime = 0;    // seconds
    float UV_multiplier() const { return _uvMultiplier; }
    void SetUV_multiplier(float factor);
    bool IsRaycastLocationValid(Vector2, const Camera*) const override { return false; }

protected:
    void SetupRects(std::vector<Rect>& positions, std::vector<Rect>& uvs) override;

private:
    float _uvMultiplier = 1;
    std::optional<float> m_currentFadeTime; // while it fades in
    BOOST_DESCRIBE_CLASS(UIVignetteWidget, (CustomRectRawImage),
                         (NeedFadeIn, FadeInTime, UV_multiplier, SetUV_multiplier), (), ())
};

} // namespace orvanta
