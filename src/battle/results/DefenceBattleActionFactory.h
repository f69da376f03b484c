#pragma once

#include "sync/commands/BattleActions.h"

namespace orvanta {

class LibModel;

class DefenceBattleActionFactory { // makes the command that saves a defence
public:
    explicit DefenceBattleActionFactory(LibModel& libModel) : _libModel(libModel) {}
    Ref<PVEDefenceBattleAction> CreateAction(const PVEDefenceBattleAction::Params& actionParams) const;

private:
    LibModel& _libModel;
};

} // namespace orvanta
