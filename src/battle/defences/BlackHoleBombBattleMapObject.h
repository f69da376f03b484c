#pragma once

#include "battle/defences/BombBattleMapObject.h"

namespace orvanta {

// This bomb opens a black hole, which spares the classes that the bomb spares.
class BlackHoleBombBattleMapObject : public BombBattleMapObject {
public:
    ~BlackHoleBombBattleMapObject() override;
    void DealDamage(int64_t time, MapObjectType favouriteTarget) override;
};

} // namespace orvanta
