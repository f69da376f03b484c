#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

class PerkStimpackViewController : public EffectsControllerBase {
public:
    bool UnscaledDeltaTime = false;
    void StartPerk(float seconds, float relativeSize);
};

} // namespace orvanta
