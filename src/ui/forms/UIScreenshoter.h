#pragma once

#include "engine/base/Event.h"
#include "engine/base/Maths.h"
#include "engine/draw/Texture.h"
#include "engine/motion/AnimationCurve.h"
#include "engine/scene/Component.h"
#include "ui/forms/ScreenPicture.h"

namespace orvanta {

class Camera;
class Job;
class RawImage;
class Routine;
class UICamera;
class UICanvas;
class ZoText;

// Freezes what lies behind a modal form into a picture, blurred where the device can, and fades it. While any picture
// is shown, the scene's camera looks at the sky: the world is not drawn behind it.
class UIScreenshoter : public Component {
public:
    static constexpr std::string_view BASE_TEXTURE_BLURSHADER_PARAM_NAME = "_MainTex",
                                      RADIUS_BLURSHADER_PARAM_NAME = "_Radius";
    using Cameras = ScreenPicture::Cameras;
    static inline Callback<Cameras(Cameras)> OverrideScreenshotCamerasCallback;
    inline static Event<bool> OnSceneCameraRotated; // whether it looks at the land
    inline static int32_t ScreenshotCounter = 0;    // pictures alive
    inline static bool _allowBlur = true;
    static bool AllowBlur() { return _allowBlur; }
    static void SetAllowBlur(bool allow) { _allowBlur = allow; }
    static Handle<RenderTexture> CreateRenderTexture(int32_t width, int32_t height);
    static void RenderToTargetTexture(const Handle<RenderTexture>& texture, const Cameras& cameras);
    static Cameras CamerasToCapture(UICamera& uiCamera);

    UIScreenshoter();
    ~UIScreenshoter() override;
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnRemoved() override;

    Handle<RawImage> BackImage, FrontImage; // the front one fades, and catches touches meanwhile
    AnimationCurve AlphaCurve;              // of the front image over time
    Handle<ZoText> LoadingMessage;          // until the fade begins
    std::string AlphaFillShader = "Plain/AlphaFill", BlurShader = "Plain/Blur";
    bool ScreenshotReady = false;

    void SetBlur(bool blur) { _blur = blur; }
    void SaveParentCanvas(UICanvas* canvas);
    void AddAfterScreenshotCallback(Callback<void()> callback);
    void StartAlphaAndColorJobs(bool opening);
    void Clear();
    void ClearScreenshot();

private:
    void MakeScreenshot();
    void TakePicture(UICamera& uiCamera, Cameras cameras);
    void ShowPicture(const Handle<Texture>& texture);
    void SaveScreenshotData();
    void OnPause(bool paused);
    static void SetActiveForSceneCameras(bool active);
    Routine AlphaRoutine(bool opening);
    void AlphaCompleted(bool opening);
    void SetFrontAlpha(float alpha);

    // Of the scene's camera, which all pictures share: the first turns it away, the last one gives it back.
    static inline std::optional<Quaternion> _localRotation;
    Ref<Job> _alphaJob;
    Handle<RenderTexture> _screenshotRenderTexture;
    ScreenPicture _picture;
    Handle<UICanvas> _parentCanvas;
    std::vector<Callback<void()>> _afterScreenshotCallback;
    bool _blur = false, _screenshotSaved = false, _screenshotCreated = false, _makeScreenshotCalled = false;
    bool _cleared = false, _rotateCamera = false, _invokeAfterScreenshot = false;
    BOOST_DESCRIBE_CLASS(UIScreenshoter, (),
                         (BackImage, FrontImage, AlphaCurve, LoadingMessage, AlphaFillShader, BlurShader), (), ())
};

} // namespace orvanta
