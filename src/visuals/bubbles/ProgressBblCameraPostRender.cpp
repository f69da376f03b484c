/*
 * Ties the bubble manager to a camera: the late frame computes the bars, and the camera's
 * Rendering event then draws them. A second component registers one bubble of its own and changes
 * it by buttons, to try it out.
 */
#include "visuals/bubbles/ProgressBblCameraPostRender.h"

#include "engine/base/Random.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Transform.h"

namespace orvanta {

static const Registered<ProgressBblCameraPostRender> registered;
static const Registered<ProgressBblUser> registeredUser;

ProgressBblCameraPostRender::~ProgressBblCameraPostRender() = default;
ProgressBblUser::~ProgressBblUser() = default;

void ProgressBblCameraPostRender::OnStart() {
    ProgressBblMgr::Init().Forget();
    if (Camera) Camera->Rendering.Add(this, &ProgressBblCameraPostRender::BeforeRender);
}

void ProgressBblCameraPostRender::OnRemoved() {
    if (Camera) Camera->Rendering.Remove(this, &ProgressBblCameraPostRender::BeforeRender);
}

void ProgressBblCameraPostRender::OnLateFrame() {
    if (Camera) ProgressBblMgr::instance().UpdateProgressBarBubbles(*Camera, Time::Delta());
}

// The subscription lasts until removal, so a disabled component is still called and has to check
// for itself.
void ProgressBblCameraPostRender::BeforeRender(orvanta::Camera& camera) {
    // The overlay queue puts the bubbles over all else.
    if (IsActiveAndEnabled()) ProgressBblMgr::instance().Draw(camera);
}

void ProgressBblUser::OnStart() {
    _bubble = ProgressBblMgr::instance().CreateAndRegistryProgressBarBubble(GetTransform(), Type, IsEnemy, 0, 1);
    // Holding only stops the countdown, and the timer starts at 0; without this request the bubble
    // would never appear.
    _bubble->NeedResetStartHideTimer = true;
    _bubble->HoldStartHideTimer = true;
}

void ProgressBblUser::OnRemoved() {
    ProgressBblMgr::instance().UnregistryProgressBarBubble(_bubble.get());
}

// Copied each frame, so changed fields show at once.
void ProgressBblUser::OnFrame() {
    _bubble->Lvl = Lvl;
    _bubble->IconExist = IconExist;
    _bubble->IconIndex = IconIndex;
    _bubble->IconColor = IconColor;
}

void ProgressBblUser::OnGui() {
    // Empty until OnStart has made it.
    if (!_bubble) return;
    if (Gui::Button({10, 10, 200, 40}, "Set damage")) {
        _bubble->CurrentValue = std::max(0.0f, _bubble->CurrentValue - Random::Range(DamagePower.x, DamagePower.y));
        _bubble->NeedStartBlink = true;
    }
    // The held timer is still at 1, so even a bar that has faded out at 0 comes back.
    if (Gui::Button({10, 60, 200, 40}, "Reset")) _bubble->CurrentValue = 1;
}

} // namespace orvanta
