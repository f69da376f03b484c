/*
 * Sets its text once, on creation, so opening the form again does not fetch the text anew.
 */
#include "ui/hud/UIFormWait.h"

#include "engine/scene/Fields.h"
#include "localisation/L10N.h"
#include "ui/text/ZoText.h"

namespace orvanta {

static const Registered<UIFormWait> registered;

void UIFormWait::OnCreate() {
    UIForm::OnCreate();
    label->SetText(L10N::GetLocalizedL10NInfo("ds_too_many_mssage_pls_wait"));
}

} // namespace orvanta
