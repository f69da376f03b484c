/*
 * Runs the waiting cover. Enabling it places the form beneath the popups and starts loading a
 * ship, which arrives later in KeepShip; disabling it releases the ship. Only one ship is held at
 * a time, in m_shipObj, and it is given up through ReleaseShip alone. The hint and the button may
 * be absent, so each use checks for them.
 */
#include "ui/dialogs/UIFormBlurScreen.h"

#include "config/texts/FormPlayingReplayConstants.h"
#include "engine/base/tasks/Time.h"
#include "engine/scene/Fields.h"
#include "ui/controls/ZO_Btn.h"
#include "ui/dialogs/SplashScreenUtilities.h"
#include "ui/dialogs/UIFormHouston.h"
#include "ui/dialogs/UIFormPopup.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormBlurScreen> registered;

UIFormBlurScreen::UIFormBlurScreen() = default;
UIFormBlurScreen::~UIFormBlurScreen() = default;

void UIFormBlurScreen::OnEnable() {
    UIForm::OnEnable();
    GoBelowPopups();
    constexpr SplashScreenUtilities::ShipPlace place{{-0.5f, 1, 14}, {24, 140, 340}};
    SplashScreenUtilities::SetupShip(false, true, true, -1, "", place, DestroyToken(),
                                     Callback<void(SceneObject*)>(this, &UIFormBlurScreen::KeepShip))
        .Forget();
    if (returnHomeButtonText)
        returnHomeButtonText->SetText(GlobalConstants::FormPlayingReplayConstants::ReturnHomeButtonText);
}

// One that came while this was loading must not lose its button.
void UIFormBlurScreen::GoBelowPopups() {
    const Transform* forms = GetTransform().Parent();
    // Only siblings before this form matter. In the order A, popup, B, this form, it moves to
    // index 1, which gives A, this form, popup, B.
    for (int32_t place = 0; forms && place < GetTransform().SiblingIndex(); ++place) {
        const SceneObject& form = forms->Child(place).GetSceneObject();
        if (form.GetComponent<UIFormPopup>() || form.GetComponent<UIFormHouston>())
            return GetTransform().SetSiblingIndex(place);
    }
}

void UIFormBlurScreen::OnDisable() {
    UIForm::OnDisable();
    ReleaseShip();
}

void UIFormBlurScreen::KeepShip(SceneObject* ship) { // the form may have been hidden, or shown again, while it loaded
    // Each enabling starts a load of its own, so a second ship can arrive while one is held; the
    // earlier one goes first.
    ReleaseShip();
    m_shipObj = ship;
    // OnDisable has already run by then and would not release this late ship.
    if (!IsActiveAndEnabled()) ReleaseShip();
}

void UIFormBlurScreen::ReleaseShip() {
    SplashScreenUtilities::ReleaseShip(m_shipObj.Get(), true);
    m_shipObj = nullptr;
}

void UIFormBlurScreen::SetText(std::string_view text) {
    if (hintText) hintText->SetText(text);
    if (hint) hint->SetActive(!text.empty());
}

void UIFormBlurScreen::ShowText() {
    if (hint) hint->SetActive(true);
}

void UIFormBlurScreen::HideText() {
    if (hint) hint->SetActive(false);
}

void UIFormBlurScreen::ShowButton() {
    _buttonShownAt = Time::Real();
    if (returnHomeButton) returnHomeButton->GetSceneObject().SetActive(true);
}

// The second tap of two on what has brought the cover is no wish to go home.
void UIFormBlurScreen::OnButtonClick() {
    constexpr float secondsOfDoubleTap = 0.5f;
    // With the button shown at 10.0, a tap at 10.3 is dropped and one at 10.6 goes home.
    if (Time::Real() - _buttonShownAt > secondsOfDoubleTap) InvokeUIAction(HomeEvent);
}

void UIFormBlurScreen::HideButton() {
    if (returnHomeButton) returnHomeButton->GetSceneObject().SetActive(false);
}

bool UIFormBlurScreen::ReturnHomeButtonIsActive() const {
    return returnHomeButton && returnHomeButton->IsActiveAndEnabled();
}

} // namespace orvanta
