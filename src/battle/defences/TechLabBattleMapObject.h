#pragma once

#include "battle/combat/BattleMapObject.h"

namespace orvanta {

enum class StatueType : int32_t;

// The tech lab keeps its projector off in a battle.
class TechLabBattleMapObject : public BattleMapObject {
public:
    ~TechLabBattleMapObject() override;
    void EnableCurrentStateEffects() override;
    void DisableCurrentStateEffects() override;
    void SetTechLabControllerState(StatueType type);
};

} // namespace orvanta
