/*
 * Plays a named clip after a delay and finishes when the clip has ended, or at once if it can't be
 * started. Each run first stops what is playing and takes over the run slot.
 */
#include "ui/boxes/UIPackInfoAnimationController.h"

#include "engine/base/tasks/Frame.h"
#include "engine/motion/Animation.h"
#include "engine/scene/Fields.h"

namespace orvanta {

static const Registered<UIPackInfoAnimationController> registered;

UIPackInfoAnimationController::~UIPackInfoAnimationController() = default;

Task<> UIPackInfoAnimationController::GoToState(std::string clipName, float delay) {
    const CancellationToken token = _play.Restart({DestroyToken()});
    Controller->Stop();
    co_await Frame::Next(token);
    // At speed 2 a delay of 1 second takes 0.5 real seconds.
    co_await Frame::Delay(delay / _localAnimationsSpeed, TimeKind::Real, token);
    if (!Controller->Play(clipName)) co_return;
    co_await Frame::Until([this] { return !Controller->IsPlaying(); }, token);
}

void UIPackInfoAnimationController::ChangeSpeed(float speed) {
    _localAnimationsSpeed = speed;
    for (AnimationState* clip : Controller->States()) clip->SetSpeed(speed);
}

} // namespace orvanta
