/*
 * Writes the title, the body and the three button captions of the consent form from the constants
 * each time the form is enabled, once the base class has done its own part.
 */
#include "ui/loading/UIFormPrivacyPolicy.h"

#include "config/GlobalConstants.h"
#include "config/texts/FormPrivacyPolicyConstants.h"
#include "engine/scene/Fields.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormPrivacyPolicy> registered;

void UIFormPrivacyPolicy::OnEnable() {
    using Texts = GlobalConstants::FormPrivacyPolicyConstants;
    UIForm::OnEnable();
    Title->SetText(Texts::Title);
    Text->SetText(Texts::Text);
    AcceptBtnText->SetText(Texts::AcceptButtonText);
    PrivacyPolicyBtnText->SetText(Texts::PrivacyPolicyButtonText);
    EULABtnText->SetText(Texts::EULAButtonText);
}

} // namespace orvanta
