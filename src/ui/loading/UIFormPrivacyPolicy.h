/*
 * Declares the consent form, which turns each of its three clicks into an event of its own. The
 * handlers do nothing else, so what follows an answer is up to the subscribers.
 */
#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class ZoText;

class UIFormPrivacyPolicy : public UIForm { // It asks for the player's consent.
public:
    void OnEnable() override;
    UIAction<> AcceptEvent, PrivacyPolicyEvent, EULAEvent;
    Handle<ZoText> Title, Text, AcceptBtnText, PrivacyPolicyBtnText, EULABtnText;

    void AcceptClickHandler() { InvokeUIAction(AcceptEvent); }
    void PrivacyPolicyClickHandler() { InvokeUIAction(PrivacyPolicyEvent); }
    void EULAClickHandler() { InvokeUIAction(EULAEvent); }

private:
    // Handlers are described next to the text fields, so renaming either means changing this list
    // too.
    BOOST_DESCRIBE_CLASS(UIFormPrivacyPolicy, (UIForm),
                         (Title, Text, AcceptBtnText, PrivacyPolicyBtnText, EULABtnText, AcceptClickHandler,
                          PrivacyPolicyClickHandler, EULAClickHandler),
                         (), ())
};

} // namespace orvanta
