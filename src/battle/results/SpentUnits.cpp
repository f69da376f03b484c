/*
 * Counts the log entries of one unit code whose deploy action has an `lx` and no `ignore`.
 */
#include "battle/results/SpentUnits.h"

#include "battle/results/BattleLogBuilder.h"
#include "sync/commands/BattleActions.h"

namespace orvanta {

int32_t SpentUnits(int32_t code) {
    // The letter ends the number, so code 12 does not match a key beginning with 123i.
    const std::string own = std::to_string(code) + 'i';
    int32_t spent = 0, deployed = 0;
    for (const auto& [key, entries] : BattleLogBuilder::Instance().UnitsLog) {
        if (!key.starts_with(own) || key.find_first_of("gp") != std::string::npos) continue; // These are not sent.
        const Ref<Dictionary> unit = BattleActionBase::GetDeployAction(entries, /*minAt=*/-1, false, deployed);
        spent += unit && unit->Contains("lx") && !unit->Contains("ignore");
    }
    return spent;
}

} // namespace orvanta
