#pragma once

#include "visuals/controllers/EffectsControllerBase.h"

namespace orvanta {

// It shows the shield, and how it breaks.
class HerculesViewController : public EffectsControllerBase {
public:
    void StartPlaySwitchAnimation();
    void SetDamagePointToChest();
    void SetDamagePointToShield();
    void Reset();
    void ShowNormalState_UI();
    void ShowDamagedState_UI();
};

} // namespace orvanta
