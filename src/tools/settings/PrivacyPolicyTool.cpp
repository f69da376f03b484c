/*
 * Shows the privacy form as a modal window and remembers whether the player accepted it. Accepting
 * ends the tool, while the two links open their pages and leave the form up.
 */
#include "tools/settings/PrivacyPolicyTool.h"

#include "app/managers/BrowserManager.h"
#include "core/settings/BuildSettingsAsset.h"
#include "tools/chain/ToolForms.h"
#include "ui/loading/UIFormPrivacyPolicy.h"

namespace orvanta {

// No view is handed to ToolBase, so the tool can be made without a map.
PrivacyPolicyTool::PrivacyPolicyTool(BrowserManager& browserManager, BuildSettingsAsset& buildSettings)
    : _browserManager(browserManager)
    , _buildSettings(buildSettings) {
    IgnoreAndroidBackButton = true; // Going back is no consent.
}

void PrivacyPolicyTool::AddAllForms() {
    ShowFormModal<UIFormPrivacyPolicy>([this](UIFormPrivacyPolicy& form) { SetupForm(form); });
}

void PrivacyPolicyTool::SetupForm(UIFormPrivacyPolicy& form) {
    Subscribe(form.AcceptEvent, &PrivacyPolicyTool::Accept);
    Subscribe(form.PrivacyPolicyEvent, &PrivacyPolicyTool::GoToPrivacyPolicy);
    Subscribe(form.EULAEvent, &PrivacyPolicyTool::GoToEULA);
}

void PrivacyPolicyTool::Accept() {
    // Set before Destroy, so that code reacting to the tool's end already finds Accepted() true.
    _accepted = true;
    Destroy(false);
}

void PrivacyPolicyTool::GoToPrivacyPolicy() {
    _browserManager.OpenUrlFromSettings("privacy", _buildSettings.privacyPolicyUrl);
}

void PrivacyPolicyTool::GoToEULA() {
    _browserManager.OpenUrlFromSettings("tos", _buildSettings.termsOfServiceUrl);
}

} // namespace orvanta
