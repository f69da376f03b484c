#pragma once

#include "sync/commands/BattleActions.h"

namespace orvanta {

class LibModel;

// Makes the command that saves a defence.
class DefenceBattleActionFactory {
public:
    explicit DefenceBattleActionFactory(LibModel& libModel) : _libModel(libModel) {}
    Ref<PVEDefenceBattleAction> CreateAction(const PVEDefenceBattleAction::Params& actionParams) const;

private:
    LibModel& _libModel;
};

} // namespace orvanta
