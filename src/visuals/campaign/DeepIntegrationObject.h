#pragma once

#include "visuals/campaign/CustomAsteroidMapObject.h"

namespace orvanta {

class DeepIntegrationObject : public CustomAsteroidMapObject { // a partner's object on the asteroid map
public:
    std::string game_recipient, go_url;
    void UpdateBubble(bool tasksButtonGray, bool goToButtonGray);
};

} // namespace orvanta
