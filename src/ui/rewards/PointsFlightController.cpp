/*
 * Flies copies of a star to a fixed place and plays a pulse there as they land. A static event
 * reaches StartFlight, which launches a star and at once queues a pulse for it; OnArrived destroys
 * the star and plays the pulse at the front of the queue. Release, on its event or on disable,
 * destroys whatever is still listed.
 */
#include "ui/rewards/PointsFlightController.h"

#include "core/collections/Extentions.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/motion/CounterSpriteAnimation.h"
#include "ui/rewards/StarFlightController.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<PointsFlightController> registered;

PointsFlightController::~PointsFlightController() = default;

void PointsFlightController::OnCreate() {
    _needToStartAnimationEvent.Add(this, &PointsFlightController::StartFlight);
    _releaseAnimationsEvent.Add(this, &PointsFlightController::Release);
}

void PointsFlightController::OnStart() {
    _flyToViewportPoint = Holder::UICamera->CameraComponent->WorldToViewport(StarGroup->GetTransform().Position());
}

void PointsFlightController::StartFlight(Transform& from, bool uiCamera) {
    Canvas* canvas = RectTransform::CanvasAbove(&from);
    if (!canvas) return;
    Transform& target = StarGroup->GetTransform();
    // Empty until OnStart has run; the target then stays where it is.
    if (_flyToViewportPoint)
        target.SetPosition(Holder::UICamera->CameraComponent->ViewportToWorld(*_flyToViewportPoint));
    const Ref<StarFlightController> star = StarGroup->CopyTo(*canvas, from.Position(), uiCamera);
    if (!star) return;
    star->StartFlightAnimation(RectTransform::Of(&star->GetTransform()), RectTransform::Of(&target), uiCamera,
                               MaxYDeviation);
    // A star that is already ending gets no listener and queues no pulse.
    if (star->IsEnding()) return;
    star->AnimationCompleted.Add(this, &PointsFlightController::OnArrived);
    _starsList.emplace_back(star);

    CounterSpriteAnimation* pulse = SceneObject::Instantiate(*TargetInAnimation, canvas->GetTransform());
    pulse->GetTransform().SetPosition(target.Position());
    _targetAnimations.emplace_back(pulse);
}

void PointsFlightController::OnArrived(StarFlightController& star) {
    std::erase(_starsList, &star);
    DestroyObject(&star.GetSceneObject());
    if (_targetAnimations.empty()) return;
    // The oldest pulse is taken, whichever star landed. It leaves the queue here, so from now on
    // Release doesn't touch it and it is destroyed when its animation ends.
    const Handle<CounterSpriteAnimation> pulse = _targetAnimations.front();
    _targetAnimations.pop_front();
    if (!pulse) return;
    pulse->GetSceneObject().SetActive(true);
    pulse->StartAnimation([](CounterSpriteAnimation& ended, bool) { Extentions::DestroySceneObject(&ended); });
}

void PointsFlightController::Release() {
    // The lists are emptied before anything is destroyed, so a call back into this controller
    // meanwhile finds nothing to handle twice.
    for (const auto& star : std::exchange(_starsList, {})) Extentions::DestroySceneObject(star.Get());
    for (const auto& pulse : std::exchange(_targetAnimations, {})) Extentions::DestroySceneObject(pulse.Get());
}

} // namespace orvanta
