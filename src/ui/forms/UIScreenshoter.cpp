/*
 * Takes a still picture of the screen, lays it behind all else on a canvas and turns the scene
 * camera away while the picture stands in for it. SaveParentCanvas has to come before the first
 * OnLateFrame, which takes the picture; a following OnFrame turns the camera and calls those who
 * wait. ScreenshotCounter counts the pictures that stand: the first turns the camera away, and the
 * last to go turns it back. Clear ends the fade, gives up the textures and lets the camera return.
 */
#include "ui/forms/UIScreenshoter.h"

#include "app/managers/PauseManager.h"
#include "config/texts/DialogStrings.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "core/tasks/Job.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Screen.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "ui/forms/UICanvas.h"
#include "ui/text/ZoText.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<UIScreenshoter> registered;

UIScreenshoter::UIScreenshoter() = default;
UIScreenshoter::~UIScreenshoter() = default;

void UIScreenshoter::OnCreate() {
    // Clear takes this off again, so that a pause cannot reach an object that has gone.
    PauseManager::Paused.Add(this, &UIScreenshoter::OnPause);
    if (!LoadingMessage) return;
    LoadingMessage->SetText(GlobalConstants::DialogStrings::Loading);
    if (PlatformHelper::IsStandaloneDefineOrWsaStandalone()) LoadingMessage->GetSceneObject().SetActive(false);
}

void UIScreenshoter::OnFrame() {
    // TakePicture runs late in a frame and only leaves the request; the camera turns here.
    if (std::exchange(_rotateCamera, false)) SetActiveForSceneCameras(false);
    if (!std::exchange(_invokeAfterScreenshot, false)) return;
    // The list is taken out first, so a callback that adds another does not change the list being
    // walked.
    const auto callbacks = std::exchange(_afterScreenshotCallback, {});
    for (const Callback<void()>& callback : callbacks) callback();
}

void UIScreenshoter::OnLateFrame() {
    // Without a canvas the picture has nowhere to go, so the object removes itself.
    if (!_parentCanvas) return DestroyObject(&GetSceneObject());
    // One picture for each object, and none after Clear.
    if (_cleared || std::exchange(_makeScreenshotCalled, true)) return;
    MakeScreenshot();
}

void UIScreenshoter::OnRemoved() {
    Clear();
}

void UIScreenshoter::SaveParentCanvas(UICanvas* canvas) {
    _parentCanvas = canvas;
}

void UIScreenshoter::AddAfterScreenshotCallback(Callback<void()> callback) {
    if (callback) _afterScreenshotCallback.push_back(std::move(callback));
}

Handle<RenderTexture> UIScreenshoter::CreateRenderTexture(int32_t width, int32_t height) {
    RenderTextureSettings settings{.Width = width, .Height = height};
    // Without a UICamera the texture keeps the default depth and format of the settings.
    if (const UICamera* uiCamera = StaticDependenciesHolder::UICamera.Get()) {
        const bool isStorePhone = PlatformHelper::IsWsaMobilePlatform();
        settings.DepthBits = isStorePhone ? uiCamera->WsaDepthBuffer : uiCamera->DepthBuffer;
        settings.Format = isStorePhone ? uiCamera->WsaScreenshotTextureFormat : uiCamera->ScreenshotTextureFormat;
    }
    return RenderTexture::Make(settings);
}

void UIScreenshoter::RenderToTargetTexture(const Handle<RenderTexture>& texture, const Cameras& cameras) {
    for (Camera* camera : cameras) {
        if (!camera) continue;
        // The cameras draw one after another into the same texture. The target is set for this one
        // render only, so that each goes back to drawing where it did.
        camera->SetTarget(texture);
        RenderTexture::SetActive(texture);
        camera->Render();
        camera->SetTarget(nullptr);
    }
}

// The screen as the player sees it. A picture over a picture needs the interface alone: the scene looks away by now.
UIScreenshoter::Cameras UIScreenshoter::CamerasToCapture(UICamera& uiCamera) {
    Cameras cameras;
    if (ScreenshotCounter > 0) {
        cameras.push_back(uiCamera.CameraComponent.Get());
    } else {
        const int32_t splashScreen = Layers::Index("SplashScreenLayer");
        for (Camera* camera : Camera::AllEnabled()) {
            const SceneObject& object = camera->GetSceneObject();
            // A camera that has a target draws into a texture and not to the screen, so it adds
            // nothing to what the player sees.
            if (object.Tag() != "TopCamera" && object.Layer() != splashScreen && !camera->Target())
                cameras.push_back(camera);
        }
    }
    // The callback gets the chosen cameras and has the last word; if it returns none, no picture
    // is taken.
    return OverrideScreenshotCamerasCallback ? OverrideScreenshotCamerasCallback(cameras) : cameras;
}

void UIScreenshoter::MakeScreenshot() {
    // Whoever waits goes on, also without a picture.
    _invokeAfterScreenshot = ScreenshotReady = true;
    UICamera* uiCamera = StaticDependenciesHolder::UICamera.Get();
    if (PlatformHelper::IsReplayChecker || !uiCamera || !uiCamera->ScreenshotHolder) return;
    Cameras cameras = CamerasToCapture(*uiCamera);
    if (cameras.empty()) return;
    if (GameCamera* rig = StaticDependenciesHolder::GameCamera.Get(); rig && rig->ViewControl())
        rig->ViewControl()->ForceMoveCameraToVirtualCamera();
    TakePicture(*uiCamera, std::move(cameras));
}

void UIScreenshoter::TakePicture(UICamera& uiCamera, Cameras cameras) {
    _screenshotCreated = true;
    // The count goes up after CamerasToCapture, which takes anything above 0 for an earlier
    // picture, and before the camera turns, which needs exactly 1.
    ++ScreenshotCounter;
    _picture.AlphaFillShader = AlphaFillShader;
    _picture.BlurShader = BlurShader;
    _screenshotRenderTexture = _picture.Take(uiCamera, std::move(cameras), _blur && _allowBlur);
    ShowPicture(_screenshotRenderTexture);
    // The picture goes behind all else on the canvas.
    if (_parentCanvas) {
        GetTransform().SetParent(&_parentCanvas->GetTransform(), false);
        GetTransform().SetFirstSibling();
    }
    _rotateCamera = true;
    // Here the copy is made at once; elsewhere it waits until the game is paused.
    if (PlatformHelper::IsStandaloneDefineOrWsaStandalone()) SaveScreenshotData();
}

void UIScreenshoter::ShowPicture(const Handle<Texture>& texture) {
    if (BackImage) BackImage->SetTexture(texture);
    if (FrontImage) FrontImage->SetTexture(texture);
}

// A phone may take away what only the device holds.
void UIScreenshoter::SaveScreenshotData() {
    // The copy is made only if BackImage still shows this very picture. The render texture is
    // given up below either way.
    if (_screenshotRenderTexture && BackImage && BackImage->GetTexture() == _screenshotRenderTexture) {
        const int32_t width = _screenshotRenderTexture->Width(), height = _screenshotRenderTexture->Height();
        // ReadPixels reads from the active texture, so this has to come first.
        RenderTexture::SetActive(_screenshotRenderTexture);
        const Handle<Texture2D> saved = Texture2D::Make(width, height, TextureFormat::Rgb24);
        saved->ReadPixels({0, 0, float(width), float(height)}, 0, 0);
        saved->Apply(false);
        RenderTexture::SetActive(nullptr);
        // The images must change over to the copy before the render texture is destroyed below.
        ShowPicture(saved);
        _screenshotSaved = true;
    }
    DestroyObject(_screenshotRenderTexture);
    _screenshotRenderTexture = nullptr;
}

void UIScreenshoter::OnPause(bool paused) {
    if (paused && !_screenshotSaved) SaveScreenshotData();
}

void UIScreenshoter::SetActiveForSceneCameras(bool active) {
    GameCamera* rig = StaticDependenciesHolder::GameCamera.Get();
    Camera* camera = rig ? rig->MainCamera() : nullptr;
    // Turning away needs a count of 1, turning back a count of 0. With two pictures standing, the
    // first to go leaves 1 and the camera stays as it is.
    if (!camera || ScreenshotCounter != (active ? 0 : 1)) return;
    // Set before the early returns below, so the lock follows active even where the rotation needs
    // no change.
    if (CameraViewControl* control = rig->ViewControl()) control->LockSetTransformOnLateUpdate = !active;
    Transform& transform = camera->GetTransform();
    if (active) {
        // Nobody has turned the camera away.
        if (!_localRotation) return;
        transform.SetLocalRotation(*std::exchange(_localRotation, std::nullopt));
    } else {
        // The camera looks away already, for a picture that has gone since.
        if (_localRotation) return;
        // The rotation is kept relative to the parent, so the camera comes back rightly even if
        // its rig has turned meanwhile.
        _localRotation = transform.LocalRotation();
        transform.SetRotation(AngleAxis(90, {-1, 0, 0}));
    }
    // Reached only if the rotation has really changed.
    OnSceneCameraRotated(active);
}

void UIScreenshoter::StartAlphaAndColorJobs(bool opening) {
    // Only one job may drive the alpha, or two would write to FrontImage in turn.
    if (JobHelper::is_running(_alphaJob)) {
        AlphaCompleted(opening);
        JobHelper::kill_job(_alphaJob);
    }
    _alphaJob = Job::make(AlphaRoutine(opening));
    if (LoadingMessage) LoadingMessage->GetSceneObject().SetActive(false);
}

void UIScreenshoter::SetFrontAlpha(float alpha) {
    if (!FrontImage || !BackImage) return;
    // The tint comes from BackImage, so the two pictures differ in alpha alone.
    Color color = BackImage->GetColor();
    color.a = alpha;
    FrontImage->SetColor(color);
}

// Puts the front picture at the exact end of the fade. With a curve 0.3 long, opening ends at its
// value for 0.3 and closing at its value for 0; without a curve these are 1 and 0. It no longer
// catches clicks, and after opening it is switched off.
void UIScreenshoter::AlphaCompleted(bool opening) {
    if (!FrontImage || !BackImage) return;
    SetFrontAlpha(AlphaCurve.IsEmpty() ? (opening ? 1.0f : 0.0f)
                                       : AlphaCurve.Evaluate(opening ? AlphaCurve.Length() : 0));
    FrontImage->SetRaycastTarget(false);
    if (opening) FrontImage->GetSceneObject().SetActive(false);
}

// Plays the curve forwards to open and backwards to close. It goes by real time and unscaled
// steps, so a game whose time is slowed or stopped still fades.
Routine UIScreenshoter::AlphaRoutine(bool opening) {
    const Ref self(this);
    if (!FrontImage) co_return;
    if (AlphaCurve.IsEmpty()) {
        AlphaCompleted(opening);
        co_return;
    }
    // An earlier opening may have switched it off.
    FrontImage->GetSceneObject().SetActive(true);
    FrontImage->SetRaycastTarget(true);
    const float length = AlphaCurve.Length(), end = Time::Real() + length;
    for (float elapsed = 0; Time::Real() < end;) {
        elapsed = std::clamp(elapsed + Time::UnscaledDelta(), 0.0f, length);
        SetFrontAlpha(AlphaCurve.Evaluate(opening ? elapsed : length - elapsed));
        co_yield Step();
        // The image may have been destroyed while the routine waited.
        if (!FrontImage) co_return;
    }
    // The loop ends by the clock while elapsed adds up frame steps, so the last value drawn may
    // fall short of the end.
    AlphaCompleted(opening);
}

void UIScreenshoter::Clear() {
    // A second call does nothing, so clearing by hand before OnRemoved does no harm.
    if (std::exchange(_cleared, true)) return;
    PauseManager::Paused.Remove(this, &UIScreenshoter::OnPause);
    if (JobHelper::is_running(_alphaJob)) {
        AlphaCompleted(false);
        JobHelper::kill_job(_alphaJob);
    }
    _alphaJob = nullptr;
    ClearScreenshot();
    _picture.Clear();
}

void UIScreenshoter::ClearScreenshot() {
    // Only a picture that was counted is taken off, and only once. This must precede the next
    // call, which turns the camera back only at 0.
    if (std::exchange(_screenshotCreated, false)) --ScreenshotCounter;
    SetActiveForSceneCameras(true);
    DestroyObject(_screenshotRenderTexture);
    _screenshotRenderTexture = nullptr;
    // The saved copy is held by the images alone, so it has to be destroyed before they let go of
    // it.
    if (BackImage && _screenshotSaved) DestroyObject(BackImage->GetTexture());
    ShowPicture(nullptr);
}

} // namespace orvanta
