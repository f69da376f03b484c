/*
 * Declares a modal tool that turns a few links into list items and opens the tapped one through
 * the browser manager.
 */
#pragma once

#include "tools/chain/ToolBase.h"

namespace orvanta {

class BrowserManager;
class FormSocialItem;
class LocaleManager;
class UIFormSocial;

class SocialTool : public ToolBase { // lists the pages of the game's community
public:
    SocialTool(MapView* view, BrowserManager& browserManager, LocaleManager& localeManager);

protected:
    // Whatever this subscribes to must be undone in UnsubscribeToEvents.
    void Initialize() override;
    void UnsubscribeToEvents() override;
    void AddAllForms() override;

private:
    void SetupFormSocial(UIFormSocial& form);
    std::vector<Ref<FormSocialItem>> AddSocialItems() const;
    void OnVisitSocial(const std::string& url);
    void OnCloseEventHandler() { Destroy(false); }

    // Neither manager is owned here, so both must outlive the tool.
    BrowserManager& _browserManager;
    LocaleManager& _localeManager;
};

} // namespace orvanta
