/*
 * Declares a small form whose handlers act at once on sound, camera and screen instead of raising
 * events for others. Its position depends on the game's state and on the upper mode, one y value
 * being configured for each case.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UINestedButtons;

class UIFormWebSettingsButtons : public UIForm { // Desktops and browsers get this column: sound, zoom, full screen.
public:
    void OnEnable() override;

    Handle<RectTransform> RootObject;
    Handle<SceneObject> soundOnButton, soundOffButton;
    Handle<UINestedButtons> nestedButtons;
    float RootObjectBuilderStateY = 0, RootObjectBattleStateY = 0, RootObjectBattleStateYUp = 0,
          RootObjectReplayStateY = 0;

    bool BattleStateUpperMode() const { return _battleStateUpperMode; }
    // The column is placed again at once, but the change is visible only in battle.
    void SetBattleStateUpperMode(bool value); // The column makes room for a higher deploy bar.
    bool SoundOn() const { return _soundOn; }
    void SetSoundOn(bool value);
    void OnSoundClick();
    // Zooming in lowers the camera, hence the negative step.
    void ZoomIn() { Zoom(-ZoomStep); }
    void ZoomOut() { Zoom(ZoomStep); }
    void FullscreenClick();
    void ResetZoomButtons();
    void LockUnlockNestedButtons(bool locked);

private:
    static constexpr float ZoomStep = 0.1f; // of the camera's range of heights
    static void Zoom(float step);
    void ControlFormY();

    // True is just a start value; OnEnable replaces it with the controller's state.
    bool _battleStateUpperMode = false, _soundOn = true;
    BOOST_DESCRIBE_CLASS(UIFormWebSettingsButtons, (UIForm),
                         (RootObject, soundOnButton, soundOffButton, nestedButtons, RootObjectBuilderStateY,
                          RootObjectBattleStateY, RootObjectBattleStateYUp, RootObjectReplayStateY, OnSoundClick,
                          ZoomIn, ZoomOut, FullscreenClick),
                         (), ())
};

} // namespace orvanta
