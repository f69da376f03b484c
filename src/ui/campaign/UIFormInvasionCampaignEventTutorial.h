#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;

class UIFormInvasionCampaignEventTutorial : public UIForm { // what can be pressed while the invasion is explained
public:
    ~UIFormInvasionCampaignEventTutorial() override;
    UIAction<> LoseLayoutClick, HelpLayoutClick;
    Handle<CanvasGroup> HelpLayout;

    void OnLoseLayoutClick() { InvokeUIAction(LoseLayoutClick); }
    void OnHelpLayoutClick() { InvokeUIAction(HelpLayoutClick); }

    BOOST_DESCRIBE_CLASS(UIFormInvasionCampaignEventTutorial, (UIForm),
                         (HelpLayout, OnLoseLayoutClick, OnHelpLayoutClick), (), ())
};

} // namespace orvanta
