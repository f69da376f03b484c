/*
 * Declares the tool that asks for consent; its owner reads the result from Accepted().
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class BrowserManager;
class BuildSettingsAsset;
class UIFormPrivacyPolicy;

class PrivacyPolicyTool : public ToolBase { // shows the privacy policy until the player accepts it
public:
    PrivacyPolicyTool(BrowserManager& browserManager, BuildSettingsAsset& buildSettings);
    // Stays false if the tool ends in any way other than through Accept.
    bool Accepted() const { return _accepted; }

protected:
    void AddAllForms() override;

private:
    void SetupForm(UIFormPrivacyPolicy& form);
    void Accept();
    void GoToPrivacyPolicy();
    void GoToEULA();

    BrowserManager& _browserManager;
    BuildSettingsAsset& _buildSettings;
    bool _accepted = false;
};

} // namespace orvanta
