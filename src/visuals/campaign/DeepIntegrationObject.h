/*
 * Puts a bubble with two buttons on the space map and turns each click into its own event: the
 * first raises OnTasksEvent, the second OnGoToEvent. Listeners get the object itself and can read
 * game_recipient and go_url from it.
 */
#pragma once

#include "visuals/campaign/CustomAsteroidMapObject.h"

namespace orvanta {

class DeepIntegrationObject : public CustomAsteroidMapObject { // It stands for a partner's game.
public:
    Event<DeepIntegrationObject&> OnTasksEvent, OnGoToEvent;
    std::string game_recipient, go_url;
    void UpdateBubble(bool tasksButtonGray, bool goToButtonGray);
    std::string GetBubbleHintValue() const;

protected:
    std::string BubbleName() const override { return "deep_integration_bubble"; }
    void CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) override;

private:
    void OnButton1ClickedClicked() { OnTasksEvent(*this); }
    void OnButton2ClickedClicked() { OnGoToEvent(*this); }
};

} // namespace orvanta
