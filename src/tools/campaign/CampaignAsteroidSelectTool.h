/*
 * Takes one asteroid and a list of bubble actions, offers them in a form and receives the clicks
 * in ActionClicked.
 */
#pragma once

#include "tools/chain/ToolBase.h"
#include "visuals/campaign/AsteroidBubble.h"

namespace orvanta {

class Asteroid;
class UIFormSelectedObject;

class CampaignAsteroidSelectTool : public ToolBase { // shows the actions of an asteroid's bubble as a bar
public:
    CampaignAsteroidSelectTool(MapView* view, Ref<Asteroid> asteroid,
                               std::vector<AsteroidBubble::BubbleAction> actions);
    ~CampaignAsteroidSelectTool() override;

protected:
    void AddAllForms() override;

private:
    void Listen(bool listen) override;
    void RefreshFormSetup(UIFormSelectedObject& form);
    void ActionClicked(const UIEventArgs& args);
    void AsteroidOnClickHandler(MapObject& obj);
    Task<> ClickAsteroid(Ref<Asteroid> asteroid);
    void AsteroidOnButton2ClickHandler();
    void ChangeBaseHandler();

    Ref<Asteroid> _asteroid;
    // The tool's own list, passed in by value, so a later change to the caller's list doesn't
    // alter the bar.
    std::vector<AsteroidBubble::BubbleAction> _actions;
};

} // namespace orvanta
