/*
 * Carries an effect from ShowEffect to its single report of completion. Whether it ends by Stop,
 * by a delay or by deactivation of its object, the path leads through Complete, which cancels the
 * timer, resets the effect and then calls the callback.
 */
#include "ui/rewards/GuiVfxEffectBase.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/tasks/Frame.h"
#include "engine/base/tasks/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Canvas.h"
#include "visuals/camera/UICamera.h"

namespace orvanta {

static const Registered<GuiVfxEffectBase> registered;

GuiVfxEffectBase::~GuiVfxEffectBase() = default;

void GuiVfxEffectBase::OnCreate() {
    for (Canvas* canvas : GetSceneObject().GetComponentsBelow<Canvas>(Search::WithInactive))
        if (canvas->Space() == CanvasSpace::Camera) canvas->SetWorldCamera(Holder::UICamera->CameraComponent);
}

void GuiVfxEffectBase::ShowEffect(Ref<RefCounted> parameters, Callback<void(IGuiVfxEffect&)> completed) {
    // A refused second call does not touch the first one's callback, and its own is dropped
    // without being called.
    if (_isRunning) return zoLog::Warn(this, "ShowEffect -> already running");
    _completedCallback = std::move(completed);
    if (!Accept(parameters)) {
        zoLog::Error(this, "ShowEffect -> parameters not set");
        return Complete();
    }
    _isRunning = true;
    GetSceneObject().SetActive(true);
    Play();
}

void GuiVfxEffectBase::Stop() {
    const Ref self(this);
    // The flag falls before the object is deactivated; otherwise OnDisable would see a running
    // effect and complete it a second time.
    if (!std::exchange(_isRunning, false)) return;
    GetSceneObject().SetActive(false);
    Complete();
}

void GuiVfxEffectBase::OnDisable() {
    if (std::exchange(_isRunning, false)) Complete();
}

void GuiVfxEffectBase::Complete() {
    const Ref self(this);
    _run.Cancel();
    ResetEffect();
    // The callback is moved out before it is called, so it cannot be reported twice, and one
    // stored by a new ShowEffect from inside it is not lost.
    std::exchange(_completedCallback, {})(*this);
    OnCompleted();
}

Task<> GuiVfxEffectBase::StopAfter(float seconds) {
    // Restarting the slot cancels an earlier delay, so the latest call sets the time of the end.
    co_await Frame::Delay(seconds, TimeKind::Unscaled, RestartRun());
    Stop();
}

bool GuiVfxEffectBase::AnimatorIsOk() const {
    return Animator && Animator->IsActiveAndEnabled();
}

bool GuiVfxEffectBase::PlayState(int32_t state) {
    if (!AnimatorIsOk()) return false;
    Animator->SetInt("Switch", state);
    Animator->SetTrigger("DO");
    return true;
}

} // namespace orvanta
