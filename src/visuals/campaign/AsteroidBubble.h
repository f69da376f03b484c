#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace orvanta {

class Dictionary;

class AsteroidBubble : public Component { // the name, hint and buttons above an asteroid
public:
    Event<> AvatarButtonClicked, Button2Clicked;
    void ApplyParams(const Dictionary& parameters);
    void SetSelected(bool selected);
};

} // namespace orvanta
