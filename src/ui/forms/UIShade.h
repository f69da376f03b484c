#pragma once

#include "engine/scene/Component.h"
#include "ui/forms/ScreenPicture.h"

namespace orvanta {

class RawImage;

// Darkens what lies behind a window. Pictures of the screen are taken without any shade, or the screen would get darker
// with each window that opens over another one.
class UIShade : public Component {
public:
    ~UIShade() override;
    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;
    static void LiftAll(bool lifted);
    static bool IsAnyShown() { return !_shown.empty(); }

    // It shows what lies behind, blurred, unless the canvas brings such a picture along. None leaves that as it is.
    Handle<RawImage> Behind;

private:
    Handle<RenderTexture> TakePicture();
    void ShowPicture(const Handle<RenderTexture>& picture);

    static inline std::vector<UIShade*> _shown;
    ScreenPicture _maker;
    Handle<RenderTexture> _taken;
    int32_t _width = 0, _height = 0; // of the screen when the picture was taken
    BOOST_DESCRIBE_CLASS(UIShade, (), (Behind), (), ())
};

} // namespace orvanta
