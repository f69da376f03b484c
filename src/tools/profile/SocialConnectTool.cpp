/*
 * Opens one modal window whose content and buttons depend on the form type given at creation. The
 * right button starts, opens or allows what the type is about, the left one turns it down, and
 * both close the window.
 */
#include "tools/profile/SocialConnectTool.h"

#include "core/services/StaticDependenciesHolder.h"
#include "tools/chain/ToolForms.h"
#include "ui/profile/UIFormSocialConnect.h"

namespace orvanta {

using enum SocialConnectFormType;

Ref<SocialConnectTool> SocialConnectTool::Create(MapView* view, FormType formType) {
    return FactorySlot<SocialConnectTool>().Create(view, formType);
}

SocialConnectTool::SocialConnectTool(MapView* view, FormType formType, SocialConnectionHelper& socialConnectionHelper)
    : ToolBase(view)
    , _formType(formType)
    , _socialConnectionHelper(socialConnectionHelper) {}

void SocialConnectTool::AddAllForms() {
    ShowFormModal<UIFormSocialConnect>([this](UIFormSocialConnect& form) { SetupFormSocialConnect(form); });
}

void SocialConnectTool::SetupFormSocialConnect(UIFormSocialConnect& form) {
    form.Setup(_formType);
    Subscribe(form.LeftButtonClickEvent, &SocialConnectTool::OnLeftButton);
    Subscribe(form.RightButtonClickEvent, &SocialConnectTool::OnRightButton);
}

void SocialConnectTool::OnLeftButton() {
    // Only these two types tell the helper about a refusal. With FBLogin, for example, the left
    // button just closes the window.
    if (_formType == FBPermissions) _socialConnectionHelper.DenyFbPermissions();
    if (_formType == GPInvite) _socialConnectionHelper.SetGpShowed(); // He was asked once.
    Destroy(false);
}

void SocialConnectTool::OnRightButton() {
    // A failed type shares the branch of its login, so the right button tries again: FBFailed
    // calls InitializeFacebook just as FBLogin does. A type without a branch only closes the
    // window.
    if (_formType == FBLogin || _formType == FBInvite || _formType == FBFailed)
        _socialConnectionHelper.InitializeFacebook();
    else if (_formType == GPLogin || _formType == GPInvite || _formType == GPFailed || _formType == GCFailed)
        _socialConnectionHelper.InitializeGC();
    else if (_formType == GameCenter)
        _socialConnectionHelper.OpenGC();
    else if (_formType == FBPermissions)
        _socialConnectionHelper.GiveFbPermissions();
    Destroy(false);
}

} // namespace orvanta
