/*
 * Runs cutscenes and camera zooms. LoadCutscene instantiates a template and waits until its
 * controller is ready; PlayAsync starts it, waits for its Finished event and destroys it; the
 * static intro events tell listeners when there is no scene to wait for. The zoom methods put the
 * camera at a point and leave the change of height to MoveRoutine, to which they pass their own
 * duration, start and token. Construct must come first, as it supplies the game camera that the
 * zooms and the recorded path use.
 */
#include "visuals/camera/FlyBy.h"

#include "config/ConfigConstants.h"
#include "config/Feature.h"
#include "core/log/zoLog.h"
#include "engine/motion/Cutscene.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Transform.h"
#include "ui/motion/Easing.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/story/IMovieController.h"

namespace orvanta {

static const Registered<FlyBy> registered;

FlyBy::~FlyBy() = default;

void FlyBy::Construct(GameCamera& gameCamera) {
    _gameCamera = &gameCamera;
    CreateCameraAnimationCurves();
}

// ---- Cutscenes

void FlyBy::Init(const std::string& sceneName) {
    // A scene that is still loaded blocks the next one, so Clear has to come before another
    // template can be loaded.
    if (!Feature::EnableCinemaDirector() || _scene) return;
    const SceneObject* source = Resources::Load<SceneObject>(Format("Cutscenes/{0}", sceneName));
    // A missing template counts as initialized, or LoadCutscene would wait until it was cancelled.
    _skipScene = !source;
    if (!source) {
        zoLog::Warn(this, Format("Scene {0} is null", sceneName));
        if (sceneName == "Intro") IntroCompleted();
        return;
    }
    _scene = SceneObject::Instantiate(*source);
    _controller = _scene->GetComponent<IMovieController>();
    _flyByScene = _scene->GetComponentBelow<Cutscene>(Search::ActiveOnly);
    zoLog::Warn(this, "Scene Inited");
}

bool FlyBy::Initialized() const {
    return !Feature::EnableCinemaDirector() || (_controller && _controller->Initialized()) || _skipScene;
}

Task<> FlyBy::LoadCutscene(std::string sceneName, CancellationToken token) {
    Init(sceneName);
    if (co_await Frame::Until({this, &FlyBy::Initialized}, token).Quietly()) co_return;
    if (_scene && _flyByScene) co_await _flyByScene->Prepare();
    zoLog::Info(this, "FlyBy Initialized");
}

bool FlyBy::StartScene() {
    if (!Feature::EnableCinemaDirector() || _skipScene) {
        zoLog::Debug(this, "Intro skipped");
        IntroSkipped();
        return false;
    }
    if (!_scene || !_flyByScene) {
        zoLog::Warn(this, "No flyby scene to play!");
        return false;
    }
    zoLog::Warn(this, "Scene play");
    _flyByScene->Play();
    return true;
}

void FlyBy::Play() {
    StartScene();
}

Task<> FlyBy::PlayAsync(CancellationToken token) {
    if (!StartScene()) co_return;
    _playFinished = false;
    // Clear empties _flyByScene, so the wait holds its own handle to the cutscene that it started.
    const Handle<Cutscene> cutscene = _flyByScene;
    cutscene->Finished.Add(this, &FlyBy::OnCutsceneFinished);
    // Cancellation ends the wait quietly as well, and the scene is then unsubscribed and destroyed
    // just as after its end.
    co_await Frame::Until([this, cutscene] { return _playFinished || !cutscene; }, token).Quietly();
    // The cutscene was cleared meanwhile, and another one may have come.
    if (!cutscene) co_return;
    cutscene->Finished.Remove(this, &FlyBy::OnCutsceneFinished);
    Clear();
}

void FlyBy::Stop() {
    if (_scene && _flyByScene) _flyByScene->Skip();
}

void FlyBy::Clear() {
    DestroyObject(std::exchange(_scene, {}));
    _flyByScene = {};
    _controller = {};
}

bool FlyBy::CutsceneIsPlaying() const {
    return _flyByScene && _flyByScene->State() == CutsceneState::Playing;
}

// ---- Zooms

static int32_t EndOrDefault(int32_t endPercent) {
    return endPercent != 0 ? endPercent : ConfigConstants::height_end_percent;
}

void FlyBy::ResetToDefaultCameraControls() {
    _gameCamera->RotationControl()->CameraToDefaultRotation();
    _gameCamera->HeightControl()->CameraToDefaultHeight();
    _gameCamera->ViewControl()->CameraToDefaultAngle();
}

Task<> FlyBy::CameraZoomIn(Vector3 from, int32_t endPercent, bool useStartPoint, int32_t startPoint,
                           bool resetToDefault) {
    // This is no coroutine, so the controls are reset and the camera is moved at the call, before
    // the returned task is awaited.
    if (resetToDefault) ResetToDefaultCameraControls();
    _gameCamera->DragControl()->SetPosition(from);
    return MoveRoutine(EndOrDefault(endPercent), float(ConfigConstants::flyby_time),
                       useStartPoint ? startPoint : ConfigConstants::height_start_percent,
                       _zoom.Restart({DestroyToken()}));
}

Task<> FlyBy::CameraZoomInAsync(Vector3 from, int32_t endPercent, CancellationToken token) {
    ResetToDefaultCameraControls();
    _gameCamera->DragControl()->SetPosition(from);
    return MoveRoutine(endPercent, float(ConfigConstants::flyby_time), ConfigConstants::height_start_percent, token);
}

void FlyBy::CameraZoomInInstantly(const Vector3& from, int32_t endPercent) {
    ResetToDefaultCameraControls();
    _gameCamera->DragControl()->SetPosition(from);
    // With no duration the loop in MoveRoutine is skipped and the end height is set directly, so
    // the start of 0 has no effect.
    MoveRoutine(EndOrDefault(endPercent), /*duration=*/0, 0, {}).Forget();
}

Task<> FlyBy::MoveRoutine(int32_t endPercent, float duration, int32_t startPercent, CancellationToken token) {
    const Handle<CameraHeightControl> height = _gameCamera->HeightControl();
    // Whole percents become fractions, divided by the scale: 80 with a scaleFactor of 2 gives 0.4.
    const float start = float(startPercent) / height->scaleFactor / 100,
                end = float(endPercent) / height->scaleFactor / 100;
    for (float elapsed = 0; elapsed < duration && !token.IsCancelled() && height; elapsed += Time::Delta()) {
        height->SetPercent(Maths::Lerp(start, end, Easing::Power::EaseInOut(elapsed / duration, 2)));
        co_await Frame::Next(token).Quietly();
    }
    // The last step in the loop falls short of the end: with a duration of 1 and frames of 0.3 it
    // is taken at 0.9. A cancelled zoom leaves the height as it is, so that it does not override
    // whatever came after it.
    if (!token.IsCancelled() && height) height->SetPercent(end);
}

} // namespace orvanta
