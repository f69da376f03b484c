#pragma once

namespace orvanta {

class VuzovaveAnimationControllerHelper { // It reaches the ship of the present battle.
public:
    static void ClearAllAnimationsOnBattleEnd();
};

} // namespace orvanta
