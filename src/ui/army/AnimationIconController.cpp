/*
 * Flies an icon along a parabola from one image to another, with opacity and scale taken from
 * curves over the progress. StartAnimation restarts the flight slot and launches the coroutine,
 * which waits for both images, measures the ends, moves the icon each frame and calls back.
 * Release cancels the flight and parks the icon, idle, at its hidden position.
 */
#include "ui/army/AnimationIconController.h"

#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "ui/rewards/AnimationCurvePathHelper.h"

namespace orvanta {

static const Registered<AnimationIconController> registered;

AnimationIconController::~AnimationIconController() = default;

Image* AnimationIconController::Image() const {
    return GetComponent<orvanta::Image>();
}

void AnimationIconController::StartAnimation(orvanta::Image& from, orvanta::Image& to, Completed completed) {
    Fly(&from, &to, std::move(completed), _flight.Restart({DestroyToken()})).Forget();
}

Task<> AnimationIconController::Fly(Handle<orvanta::Image> from, Handle<orvanta::Image> to, Completed completed,
                                    CancellationToken token) {
    constexpr float steps = 200;
    // Also ends when either image is destroyed; otherwise the flight could wait for ever.
    co_await Frame::Until(
        [from, to] { return !from || !to || (from->IsActiveAndEnabled() && to->IsActiveAndEnabled()); }, token);
    Canvas::LayOutAll(); // The target may be a new slot of a queue.
    co_await Frame::Next(token);
    if (from && to) {
        GetSceneObject().SetActive(true);
        // The end is measured first because PlaceOn moves the icon itself; measured last, the
        // start is where it then stands.
        const Vector2 end = PlaceOn(*to), start = PlaceOn(*from);
        const Parabola path =
            AnimationCurvePathHelper::CulcParabolaCoefs(start, end, {.MaxYpercent = 0.01f, .MaxYAddition = 10});
        // At 300 steps a second, progress grows by 300 / 200 = 1.5 a second, so a flight takes
        // about 0.67 seconds whatever the distance. The height is a function of x, so with equal x
        // there is no path and the icon goes straight to the end.
        for (float progress = 0; progress < 1 && start.x != end.x;
             progress += AmiationSpeed * Time::UnscaledDelta() / steps) {
            const float x = Maths::Lerp(start.x, end.x, progress);
            Rectangle().SetAnchoredPosition({x, path.Evaluate(x)});
            Show(progress);
            co_await Frame::Next(token);
        }
        // Measured anew, since the target may have moved or vanished during the flight.
        if (to) PlaceOn(*to);
        Show(1);
    }
    // Called even when an image was gone and nothing flew, so the caller still gets its icon back.
    completed(*this);
}

// Puts the icon at the image's position and reads it back as an anchored position, which turns one
// coordinate system into the other.
Vector2 AnimationIconController::PlaceOn(const orvanta::Image& image) {
    Rectangle().SetPosition(image.GetTransform().Position());
    return Rectangle().AnchoredPosition();
}

void AnimationIconController::Show(float progress) {
    AlphaGroup->SetAlpha(AlphaCurve.Evaluate(progress));
    ScaleGroup->SetLocalScale(Vector3{1, 1, 1} * ScaleCurve.Evaluate(progress));
}

void AnimationIconController::Release() {
    // Comes before the check for destruction, so the flight is stopped in either case.
    _flight.Cancel();
    if (IsDestroyed()) return;
    ClassId = -1;
    AlphaGroup->SetAlpha(0);
    ScaleGroup->SetLocalScale({1, 1, 1});
    Rectangle().SetAnchoredPosition(HiddenPosition);
}

} // namespace orvanta
