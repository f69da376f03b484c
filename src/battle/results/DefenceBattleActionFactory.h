#pragma once

#include "sync/commands/BattleActions.h"

namespace orvanta {

class DefenceBattleActionFactory { // makes the command that saves a defence
public:
    Ref<PVEDefenceBattleAction> CreateAction(const PVEDefenceBattleAction::Params& actionParams) const;
};

} // namespace orvanta
