#include "ui/rewards/StarFlightController.h"

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/rewards/AnimationCurvePathHelper.h"
#include "visuals/camera/GameCamera.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<StarFlightController> registered;

static std::optional<Vector2> OnCanvas(const Canvas& canvas, const Vector3& worldPosition, bool uiCamera) {
    const Camera* camera = uiCamera ? Holder::UICamera->CameraComponent.Get() : Holder::GameCamera->MainCamera();
    if (!camera) return {};
    const Vector3 pixel = camera->WorldToScreen(worldPosition);
    Vector2 local;
    return canvas.Rectangle().ScreenToLocal({pixel.x, pixel.y}, nullptr, local) ? std::optional(local) : std::nullopt;
}

StarFlightController::~StarFlightController() = default;

StarFlightController* StarFlightController::CopyTo(Canvas& canvas, const Vector3& worldPosition, bool uiCamera) const {
    const std::optional<Vector2> place = OnCanvas(canvas, worldPosition, uiCamera);
    if (!place || !RectTransform::Of(&GetTransform())) return nullptr;
    StarFlightController* star = SceneObject::Instantiate(*this, canvas.GetTransform());
    RectTransform& rectangle = *RectTransform::Of(&star->GetTransform());
    constexpr Vector2 middle{0.5f, 0.5f};
    rectangle.SetAnchorMin(middle);
    rectangle.SetAnchorMax(middle);
    rectangle.SetPivot(middle);
    rectangle.SetAnchoredPosition(*place);
    rectangle.SetLocalScale({1, 1, 1});
    star->GetSceneObject().SetActive(true);
    return star;
}

void StarFlightController::StartFlightAnimation(RectTransform* star, RectTransform* targetRect, bool uiCamera,
                                                std::optional<float> MaxYAdditionOverride) {
    const Canvas* canvas = star && targetRect ? RectTransform::CanvasAbove(star) : nullptr;
    if (!canvas) return;
    // The target is an element, and so is seen by the interface's camera wherever the star has come from.
    const bool isOnCanvas = RectTransform::CanvasAbove(targetRect) != nullptr;
    const std::optional<Vector2> target = OnCanvas(*canvas, targetRect->Position(), uiCamera || isOnCanvas);
    if (!target) return DestroyObject(&GetSceneObject());
    Fly(star, *target, MaxYAdditionOverride.value_or(_maxYAddition), _flight.Restart({DestroyToken()})).Forget();
}

Task<> StarFlightController::Fly(Handle<RectTransform> star, Vector2 target, float maxRise, CancellationToken token) {
    const Vector2 start = star->AnchoredPosition();
    const Parabola path =
        AnimationCurvePathHelper::CulcParabolaCoefs(start, target, {_maxXpercent, _maxYpercent, maxRise});
    // A steep start moves slowly along x, so that every star sets out at about the same speed.
    const float speed = EtalonDifferential /
                        AnimationCurvePathHelper::GetCurveDifferential(path, EtalonDX, StarMoveSpeed) * StarMoveSpeed;
    const float width = std::abs(target.x - start.x);
    Show(0);
    if (StarGlow) StarGlow->GetSceneObject().SetActive(true);
    for (float travelled = 0;;) {
        co_await Frame::Next(token);
        travelled += speed * (Time::Scale() != 0 ? Time::SmoothDelta() : Time::UnscaledDelta());
        if (!(travelled < width)) break;
        const float x = Maths::Lerp(start.x, target.x, travelled / width);
        star->SetAnchoredPosition({x, path.Evaluate(x)});
        Show(travelled / width);
    }
    star->SetAnchoredPosition(target);
    Show(1);
    if (StarGlow) StarGlow->GetSceneObject().SetActive(false);
    co_await Frame::Next(token);
    AnimationCompleted(*this);
}

void StarFlightController::Show(float progress) {
    if (CanvasGroup) CanvasGroup->SetAlpha(AlphaCurve.Evaluate(progress));
    if (StarScaleGroup) StarScaleGroup->SetLocalScale(Vector3{1, 1, 1} * ScaleCurve.Evaluate(progress));
}

} // namespace orvanta
