#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class CanvasGroup;
class RectTransform;

class UIFormInvasionCampaignEventTutorial : public UIForm { // what can be pressed while the invasion is explained
public:
    ~UIFormInvasionCampaignEventTutorial() override;
    UIAction<> LoseLayoutClick, HelpLayoutClick;
    Handle<CanvasGroup> HelpLayout;
    Handle<RectTransform> Losses; // a frame that lies over those of the window

    void OnLoseLayoutClick() { InvokeUIAction(LoseLayoutClick); }
    void OnHelpLayoutClick() { InvokeUIAction(HelpLayoutClick); }
    void OnCoverClick() { // beside what the arrow points at, which goes on all the same
        OnLoseLayoutClick();
        OnHelpLayoutClick();
    }

    BOOST_DESCRIBE_CLASS(UIFormInvasionCampaignEventTutorial, (UIForm),
                         (HelpLayout, Losses, OnLoseLayoutClick, OnHelpLayoutClick, OnCoverClick), (), ())
};

} // namespace orvanta
