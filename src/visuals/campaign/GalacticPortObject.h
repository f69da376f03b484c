/*
 * Puts a bubble on the space map whose click raises OpenEvent with the object itself, using the
 * base class's default layers and selection type.
 */
#pragma once

#include "visuals/campaign/CustomAsteroidMapObject.h"

namespace orvanta {

class GalacticPortObject : public CustomAsteroidMapObject { // Its bubble opens the port.
public:
    Event<GalacticPortObject&> OpenEvent;
    void UpdateBubble();

protected:
    std::string BubbleName() const override { return "galactic_port_bubble"; }
    void CustomSetupOnInstantiateBubble(AsteroidBubbleBase& bubble) override;

private:
    void OnOpenedClicked() { OpenEvent(*this); }
};

} // namespace orvanta
