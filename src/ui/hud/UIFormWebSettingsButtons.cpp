/*
 * Runs the column of sound, zoom and full screen buttons and sets its height by the state of the
 * game. Sound state is mirrored here for the two buttons, while the real switch sits in
 * WebSoundController.
 */
#include "ui/hud/UIFormWebSettingsButtons.h"

#include "app/managers/FullScreenManager.h"
#include "app/root/AppGlobalState.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/tasks/Job.h"
#include "engine/scene/Fields.h"
#include "engine/ui/RectTransform.h"
#include "ui/controls/UIResourceSprite.h"
#include "visuals/audio/WebSoundController.h"
#include "visuals/camera/CameraHeightControl.h"
#include "visuals/camera/GameCamera.h"

namespace orvanta {

static const Registered<UIFormWebSettingsButtons> registered;

void UIFormWebSettingsButtons::OnEnable() {
    UIForm::OnEnable();
    // The mirror is taken from the controller at each enabling, as the sound may have been
    // switched elsewhere.
    SetSoundOn(WebSoundController::SoundOn());
    ControlFormY();
}

void UIFormWebSettingsButtons::SetBattleStateUpperMode(bool value) {
    _battleStateUpperMode = value;
    ControlFormY();
}

// It runs on enabling and on a change of the upper mode, so a new game state alone does not move
// the column. The upper mode counts in battle only, and x is kept.
void UIFormWebSettingsButtons::ControlFormY() {
    const AppState state = Holder::AppGlobalState->AppState;
    const float inBattle = _battleStateUpperMode ? RootObjectBattleStateYUp : RootObjectBattleStateY;
    const float y = state == AppState::Replay   ? RootObjectReplayStateY
                    : state == AppState::Battle ? inBattle
                                                : RootObjectBuilderStateY;
    RootObject->SetAnchoredPosition({RootObject->AnchoredPosition().x, y});
}

void UIFormWebSettingsButtons::SetSoundOn(bool value) {
    // This changes the buttons alone; OnSoundClick also tells the controller.
    _soundOn = value;
    SetShown(soundOnButton, value);
    SetShown(soundOffButton, !value);
}

void UIFormWebSettingsButtons::OnSoundClick() {
    SetSoundOn(!_soundOn);
    WebSoundController::SetSoundOn(_soundOn);
}

void UIFormWebSettingsButtons::Zoom(float step) {
    // Without a height control the click does nothing. From 0.5, zooming in aims at 0.4.
    if (CameraHeightControl* height = Holder::GameCamera->HeightControl())
        height->SetTargetPercent(height->Percent() + step);
}

void UIFormWebSettingsButtons::FullscreenClick() {
    FullScreenManager::instance()->ToggleFullscreen();
}

void UIFormWebSettingsButtons::ResetZoomButtons() {
    nestedButtons->ResetButtons();
}

void UIFormWebSettingsButtons::LockUnlockNestedButtons(bool locked) {
    nestedButtons->Locked = locked;
}

} // namespace orvanta
