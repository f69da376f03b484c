#pragma once

#include "engine/ui/Text.h"

namespace orvanta {

class ZoText : public Text { // the game's text: its countdowns are computed anew at every rendering
public:
    void UpdateText(bool calledFromSpriteTimeManager);
};

} // namespace orvanta
