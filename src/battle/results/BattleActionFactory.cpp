/*
 * Chooses the command, the save command and the intermediate results that fit the current kind of
 * battle. The battle type is read from the shared model at each call, so one factory serves
 * battles of different kinds in turn, and the model must be set up before a call. Two template
 * helpers gather the extra arguments that player battles and squad wars need. The name checks at
 * the end recognise the same commands by their text.
 */
#include "battle/results/BattleActionFactory.h"

#include "battle/results/IntermediateBattleResults.h"
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"
#include "platform/account/UserInfo.h"
#include "sync/queue/SyncQueue.h"
#include "sync/records/SystemResponse.h"

namespace orvanta {

// A test battle has no scan to date it from, so the present server time stands in for the scan's
// start.
template <class Action>
Ref<BattleActionBase> BattleActionFactory::AgainstPlayer(const BattleActionBase::Params& actionParams) const {
    const int32_t scanStartedAt = _libModel.TestBattle ? _syncQueue.ServerTimeSec() : _libModel.ScanStartedAt;
    return New<Action>(actionParams, scanStartedAt, _libModel.LastTopPlace, _libModel.OpponentLastTopPlace);
}

// The check is for presence, not value, so a war id of 0 would still count. A test battle takes id
// 1 and cannot fail here; otherwise a missing id gives null, which callers must expect.
template <class Action>
Ref<BattleActionBase> BattleActionFactory::InSquadWar(const BattleActionBase::Params& actionParams) const {
    const std::optional<int32_t> war = _libModel.TestBattle ? 1 : _libModel.SquadWarId;
    if (war) return New<Action>(actionParams, *war);
    zoLog::Error("BattleActionFactory", "Current SquadWar is NULL");
    return nullptr;
}

Ref<BattleActionBase> BattleActionFactory::CreateAction(const BattleActionBase::Params& actionParams) const {
    switch (_libModel.BattleType) {
    case EBattleType::SquadWar:
        return InSquadWar<SquadWarBattleAction>(actionParams);
    case EBattleType::PVP:
        return AgainstPlayer<PVPBattleAction>(actionParams);
    case EBattleType::PVE:
        return New<PVEBattleAction>(actionParams);
    case EBattleType::Bot:
        return AgainstPlayer<BotBattleAction>(actionParams);
    default:
        return New<BattleAction>(actionParams);
    }
}

// Follows CreateAction case by case except for bot battles, which have no save command and give
// null.
Ref<BattleActionBase> BattleActionFactory::CreateSaveAction(const BattleActionBase::Params& actionParams) const {
    switch (_libModel.BattleType) {
    case EBattleType::SquadWar:
        return InSquadWar<SquadWarSaveBattleAction>(actionParams);
    case EBattleType::PVP:
        return AgainstPlayer<PVPSaveBattleAction>(actionParams);
    case EBattleType::PVE:
        return New<PVESaveBattleAction>(actionParams);
    case EBattleType::Bot:
        zoLog::Error("BattleActionFactory", "This is Bot Battle! Bot Battle has not Save Battle Action!");
        return nullptr;
    default:
        return New<SaveBattleAction>(actionParams);
    }
}

// The match is exact and case-sensitive, and save commands are not among the names: "PVPBattle"
// gives true, "PVPSaveBattle" false. A new kind of battle command needs its name added here.
bool BattleActionFactory::IsBattleAction(std::string_view cmd) const {
    static constexpr std::string_view names[] = {"battle", "SquadWarBattle", "PVPBattle", "PVEBattle", "BotBattle"};
    return std::ranges::find(names, cmd) != std::end(names);
}

// Searches the queue passed in, not the one the factory holds.
bool BattleActionFactory::SaveBattleActionExist(const SyncQueue& syncQueue) const {
    static constexpr std::string_view names[] = {"PVPSaveBattle", "SquadWarSaveBattle", "PVESaveBattle", "save_battle"};
    return std::ranges::any_of(names, [&](std::string_view name) { return syncQueue.HasActionWithNameInQueue(name); });
}

Ref<IntermediateBattleResultsBase> BattleActionFactory::CreateIntermediateBattleResults(Ref<Dictionary> cmd) const {
    const UserInfo& user = *StaticDependenciesHolder::UserInfo;
    IntermediateBattleResultsBase::Loot has{user.minerals, user.uranium, user.gold_ore};
    const auto& lua = StaticDependenciesHolder::LuaHelper;
    switch (_libModel.BattleType) {
    case EBattleType::SquadWar:
        return New<SquadWarIntermediateBattleResults>(cmd, has, *lua, _libModel);
    case EBattleType::PVP:
    case EBattleType::Bot:
        return New<PVPIntermediateBattleResults>(cmd, has, *lua, _libModel);
    case EBattleType::PVE:
        return New<PVEIntermediateBattleResults>(cmd, has, *lua, _libModel);
    default:
        // Only this kind of battle takes the scan debt off the minerals, and never below zero:
        // 1000 minerals with a debt of 300 leave 700, with a debt of 1200 they leave 0.
        has[IntermediateBattleResults::MINERALS_INDEX] = std::max(user.minerals - _libModel.GetScanDebt(), 0);
        return New<IntermediateBattleResults>(cmd, has);
    }
}

static const RegisteredService<BattleActionFactory> service;

} // namespace orvanta
