/*
 * Creates the PVE defence command, but only if the current battle in LibModel is PVE and its
 * defence type is Default.
 */
#include "battle/results/DefenceBattleActionFactory.h"

#include "core/log/zoLog.h"
#include "model/world/LibModel.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

Ref<PVEDefenceBattleAction>
DefenceBattleActionFactory::CreateAction(const PVEDefenceBattleAction::Params& actionParams) const {
    if (_libModel.BattleType != EBattleType::PVE) {
        zoLog::Error("BattleActionFactory",
                     Format("Wrong battle type, must be PVE (current value {0})", _libModel.BattleType));
        return nullptr;
    }
    // Another defence type gives null without a log entry, so callers must check the result.
    return _libModel.DefenceBattleType == EDefenceBattleType::Default ? New<PVEDefenceBattleAction>(actionParams)
                                                                      : nullptr;
}

static const RegisteredService<DefenceBattleActionFactory> service;

} // namespace orvanta
