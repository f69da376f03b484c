#pragma once

#include "ui/forms/UIForm.h"

namespace orvanta {

class UIFormPlayer : public UIForm { // the player's name, level and fame, over the map
public:
    Handle<RectTransform> FameIconMarker; // where flying fame goes
};

} // namespace orvanta
