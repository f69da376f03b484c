/*
 * Declares two forms that decide nothing themselves: they pass the player's clicks on as actions
 * to whoever opened them. The login form only reports which way was chosen, while the terms form
 * also remembers its ticks.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZoText;

class UIFormKakaoLogin : public UIForm { // It offers to sign in, or to play as a guest.
public:
    ~UIFormKakaoLogin() override;
    void OnStart() override;
    UIAction<> LoginEvent, GuestLoginEvent;
    Handle<ZoText> loginText;

private:
    void OnLoginClick() { InvokeUIAction(LoginEvent); }
    void OnGuestLoginClick() { InvokeUIAction(GuestLoginEvent); }
    // The click handlers are private but described here, so they can be found by name.
    BOOST_DESCRIBE_CLASS(UIFormKakaoLogin, (UIForm), (loginText), (), (OnLoginClick, OnGuestLoginClick))
};

class UIFormKakaoPrivacyTerms : public UIForm { // two boxes to tick
public:
    UIAction<> PrivacyEvent, TermsEvent; // with the new state
    Handle<SceneObject> privacyOn, privacyOff, termsOn, termsOff;

private:
    void OnPrivacyClick() { Tick(_privacyChecked, privacyOn, privacyOff, PrivacyEvent); }
    void OnTermsClick() { Tick(_termsChecked, termsOn, termsOff, TermsEvent); }
    // Serves both boxes. The state comes by reference, so the form's own field is changed.
    void Tick(bool& state, const Handle<SceneObject>& on, const Handle<SceneObject>& off, const UIAction<>& action);

    bool _privacyChecked = false, _termsChecked = false;
    BOOST_DESCRIBE_CLASS(UIFormKakaoPrivacyTerms, (UIForm), (privacyOn, privacyOff, termsOn, termsOff), (),
                         (OnPrivacyClick, OnTermsClick))
};

} // namespace orvanta
