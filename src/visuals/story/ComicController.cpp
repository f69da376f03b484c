#include "visuals/story/ComicController.h"

#include "core/scene/TransformHelper.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ComicPlayer.h"
#include "engine/motion/VirtualCamera.h"
#include "engine/ui/input/Input.h"
#include "visuals/camera/CameraDragControl.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/CameraRotationControl.h"
#include "visuals/camera/CameraViewControl.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"
#include "visuals/controllers/ViewTools.h"

namespace orvanta {

ComicController::~ComicController() = default;

void ComicController::OnStart() {
    _player = GetComponent<ComicPlayer>();
    if (_player) _player->StepChanged.Add(this, &ComicController::TargetStepChanged);
}

void ComicController::TargetStepChanged(int32_t oldStep, int32_t newStep) {
    _oldStep = oldStep;
    _newStep = newStep;
}

void ComicController::OnFrame() {
    if (!_player) return;
    const int32_t last = _player->StepCount() - 1;
    const auto isAt = [this](int32_t step) { return std::abs(float(step) - _player->Step()) < 0.1f; };
    const bool ends = _oldStep < _newStep && _oldStep == last - 1 && isAt(last) && !_lastStepHandled;
    const bool goesBack = _newStep < _oldStep && !_penultimateStepHandled &&
                          (_oldStep == last - 1 || (_oldStep == last && isAt(last - 1)));
    if (!ends && !goesBack) return;
    _lastStepHandled = ends;
    _penultimateStepHandled = goesBack;
    ends ? LastStepEvent() : PenultimateStepEvent();
}

class CameraTargeter : public Component { // It takes the game's camera over, for filming.
public:
    static constexpr float FarClip = 500, SpeedStep = 1.1f;

    Handle<Texture> cursor;

    void OnStart() override {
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

    void OnFrame() override {
        GameCamera& rig = *StaticDependenciesHolder::GameCamera;
        if (rig.FlyingObjectsLayerCamera) rig.FlyingObjectsLayerCamera->SetFarClip(FarClip);
        if (PlatformHelper::IsMobilePlatform()) return;
        if (Input::KeyDown(KeyCode::RightBracket)) return Hasten(rig, SpeedStep);
        if (Input::KeyDown(KeyCode::LeftBracket)) return Hasten(rig, 1 / SpeedStep);
        if (Input::KeyDown(_hidesGui ? KeyCode::G : KeyCode::H)) {
            _hidesGui = !_hidesGui;
            return StaticDependenciesHolder::UICamera->ShowHideGUI();
        }
        for (int32_t i = 0; i < 6; ++i)
            if (Input::KeyDown(KeyCode(int32_t(KeyCode::F1) + i))) return Time::SetScale(1 / float(i + 1));
    }

private:
    static void Hasten(GameCamera& rig, float factor) {
        rig.RotationControl()->lerpSpeed *= factor;
        rig.RotationControl()->rotationSpeed *= factor;
        rig.DragControl()->DragLerpSpeed *= factor;
        rig.HeightControl()->comebackLerpSpeed *= factor;
    }

    bool _hidesGui = false;

    BOOST_DESCRIBE_CLASS(CameraTargeter, (Component), (cursor), (), ())
};

static const AllRegistered<ComicController, CameraTargeter> registered;

} // namespace orvanta
