/*
 * Puts the object's own camera in the place of the game's main camera and lets keys change speeds,
 * the GUI and the time scale while a scene is filmed. OnStart rewires the shared camera rig once
 * and sets the starting speeds; OnFrame then reads the keys and changes those same speeds through
 * Hasten. The rig must already be in StaticDependenciesHolder when this component starts.
 */
#include "visuals/story/CameraTargeter.h"

#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Camera.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/input/Input.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<CameraTargeter> registered;

CameraTargeter::~CameraTargeter() = default;

void CameraTargeter::OnStart() {
    GameCamera& rig = *StaticDependenciesHolder::GameCamera;
    if (auto* virtualCamera = GetComponent<VirtualCamera>()) {
        virtualCamera->SetFollow(&rig.ViewControl()->mainCameraTransform());
        virtualCamera->SetLookAt(&rig.GetTransform());
    }
    rig.MainCamera()->SetEnabled(false);
    rig.ViewControl()->mainCamera = GetComponent<Camera>();
    rig.RotationControl()->lerpSpeed = rig.DragControl()->DragLerpSpeed = 1;
    rig.RotationControl()->rotationSpeed = 0.5f;
    rig.HeightControl()->comebackLerpSpeed = 0.1f;
    for (Camera* camera : {rig.EnvironmentBackgroundLayerCamera.Get(), rig.FlyingObjectsLayerCamera.Get(),
                           rig.NoZOrderCamera.Get(), rig.BubblesCamera()})
        if (camera) TransformHelper::LinkAndResetTransform(&GetTransform(), &camera->GetTransform());
    Input::SetCursor(cursor, {50, 50});
}

void CameraTargeter::OnFrame() {
    GameCamera& rig = *StaticDependenciesHolder::GameCamera;
    // This stands before the platform check, so it holds on mobile too, where the keys below are
    // not read.
    if (rig.FlyingObjectsLayerCamera) rig.FlyingObjectsLayerCamera->SetFarClip(FarClip);
    if (PlatformHelper::IsMobilePlatform()) return;
    if (Input::KeyDown(KeyCode::RightBracket)) return Hasten(rig, SpeedStep);
    if (Input::KeyDown(KeyCode::LeftBracket)) return Hasten(rig, 1 / SpeedStep);
    // ShowHideGUI is told no state, so the flag decides which key counts next: first H, then G,
    // then H again.
    if (Input::KeyDown(_hidesGui ? KeyCode::G : KeyCode::H)) {
        _hidesGui = !_hidesGui;
        return StaticDependenciesHolder::UICamera->ShowHideGUI();
    }
    // F1 gives the normal speed, F2 a half, F3 a third and F6 a sixth. The codes of F1 to F6 must
    // follow one another.
    for (int32_t i = 0; i < 6; ++i)
        if (Input::KeyDown(KeyCode(int32_t(KeyCode::F1) + i))) return Time::SetScale(1 / float(i + 1));
}

// One factor for all four keeps their proportions: two steps up from 1, 1, 0.5 and 0.1 give 1.21,
// 1.21, 0.605 and 0.121.
void CameraTargeter::Hasten(GameCamera& rig, float factor) {
    rig.RotationControl()->lerpSpeed *= factor;
    rig.RotationControl()->rotationSpeed *= factor;
    rig.DragControl()->DragLerpSpeed *= factor;
    rig.HeightControl()->comebackLerpSpeed *= factor;
}

} // namespace orvanta
