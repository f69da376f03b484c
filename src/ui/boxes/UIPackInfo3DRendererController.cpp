/*
 * Flies the picture of a model from a point on the screen to its place in the form while it fades
 * in. MoveFromTo starts the model's own animation, puts the picture at the start point and hands
 * over to Fly; without a model or a usable start point the picture goes straight to its end state.
 * One run slot holds the flight, so a new flight or Stop cancels the running one.
 */
#include "ui/boxes/UIPackInfo3DRendererController.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "ui/boxes/HarvesterModelRendererController.h"
#include "ui/graphics/UIRenderer3D.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

using Controller = UIPackInfo3DRendererController;
static const Registered<Controller> registered;

UIPackInfo3DRendererController::~UIPackInfo3DRendererController() = default;

RectTransform& UIPackInfo3DRendererController::Place() const {
    return *GetComponent<RectTransform>();
}

Vector2 UIPackInfo3DRendererController::GetTargetAnchoredPosition() const {
    return _contentMode ? TargetContentModeAnchoredPosition : TargetAnchoredPosition;
}

void UIPackInfo3DRendererController::SetToTargetPositionAndAlpha() {
    Place().SetAnchoredPosition(GetTargetAnchoredPosition());
    AlphaGroup->SetAlpha(1);
}

void UIPackInfo3DRendererController::Stop(bool setToTargetPosition) {
    // The flight is cancelled first so that it can't move the picture on after it has been put in
    // place. With false the picture stays where the flight left it.
    _flight.Cancel();
    if (setToTargetPosition) SetToTargetPositionAndAlpha();
}

HarvesterModelRendererController* UIPackInfo3DRendererController::GetHarvesterModelController() {
    SceneObject* model = Renderer ? Renderer->ObjectToRender() : nullptr;
    // The search runs only while the handle is empty, and it also finds a controller on an
    // inactive object.
    if (!_modelController && model)
        _modelController = model->GetComponentBelow<HarvesterModelRendererController>(Search::WithInactive);
    return _modelController.Get();
}

bool UIPackInfo3DRendererController::StartModelHelloAnimation(int32_t harvester) {
    HarvesterModelRendererController* model = GetHarvesterModelController();
    if (model) model->StartModelJob(harvester, {}, 0);
    return model != nullptr;
}

Task<> UIPackInfo3DRendererController::MoveFromTo(int32_t harvester, Vector2 fromScreenPosition, bool contentMode) {
    const CancellationToken token = _flight.Restart({DestroyToken()});
    // This must be set before Fly and the final placing, as both read their target through it.
    _contentMode = contentMode;
    Vector3 start;
    if (StartModelHelloAnimation(harvester) &&
        Place().ScreenToWorld(fromScreenPosition, StaticDependenciesHolder::UICamera->CameraComponent.Get(), start)) {
        GetTransform().SetPosition(start);
        // Three entries make last 2, so harvester 5 uses entry 2 and -1 uses entry 0. An empty
        // list gives 0 seconds, and Fly's loop is skipped.
        const int32_t last = int32_t(MoveTime.size()) - 1;
        co_await Fly(last < 0 ? 0 : MoveTime[size_t(std::clamp(harvester, 0, last))], token);
    }
    // Fly may stop up to StopMoveEpsilon short of the target or before the fade is over, so the
    // exact end state is set here.
    SetToTargetPositionAndAlpha();
}

// Each frame closes in on the target from where the picture is now.
Task<> UIPackInfo3DRendererController::Fly(float seconds, CancellationToken token) {
    const Vector2 target = GetTargetAnchoredPosition();
    AlphaGroup->SetAlpha(0);
    for (float time = 0; time < seconds && Length(Place().AnchoredPosition() - target) > StopMoveEpsilon;) {
        // Time runs at the local speed: a flight of 0.5 seconds at speed 2 lasts 0.25 real
        // seconds.
        time += Time::UnscaledDelta() * _localAnimationsSpeed;
        Place().SetAnchoredPosition(
            Lerp(Place().AnchoredPosition(), target, Eased(Ease::OutSine, std::min(time / seconds, 1.0f))));
        co_await Frame::Next(token);
        // Dividing by the speed takes it out of time again, so the fade keeps its real length: at
        // speed 2, after 0.1 real seconds, 0.2 / 0.1 / 2 gives 1.
        AlphaGroup->SetAlpha(std::min(time / BecameVisibleByAlphaTime / _localAnimationsSpeed, 1.0f));
    }
}

void UIPackInfo3DRendererController::ChangeSpeed(float speed) {
    _localAnimationsSpeed = speed;
    HarvesterModelRendererController* model = GetHarvesterModelController();
    if (!model) return;
    model->AnimationsSpeed = speed;
    model->ControlAnimationSpeed();
}

} // namespace orvanta
