#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZO_Btn;
class ZoText;

// The cover while the game waits for the server: the player's ship in space, what is going on, and a way home.
class UIFormBlurScreen : public UIForm {
public:
    UIFormBlurScreen();
    ~UIFormBlurScreen() override;
    void OnEnable() override;
    void OnDisable() override;

    UIAction<> HomeEvent;

    void SetText(std::string_view text); // without one there is no hint
    void ShowText();
    void HideText();
    void ShowButton();
    void HideButton();
    bool ReturnHomeButtonIsActive() const;
    void OnButtonClick();

    // The ship has no switch of its own: it comes and goes with the form.
    void Hide3DModel() {}
    void Switch3DModel(bool) {}
    void Disable3dRenderer() {}

    Handle<ZO_Btn> returnHomeButton;
    Handle<ZoText> returnHomeButtonText, hintText;
    Handle<SceneObject> hint;

private:
    void GoBelowPopups();
    void KeepShip(SceneObject* ship);
    void ReleaseShip();

    Handle<SceneObject> m_shipObj;
    float _buttonShownAt = 0;
    BOOST_DESCRIBE_CLASS(UIFormBlurScreen, (UIForm),
                         (returnHomeButton, returnHomeButtonText, hintText, hint, OnButtonClick), (), ())
};

} // namespace orvanta
