#pragma once

#include "sync/commands/BattleActions.h"

namespace orvanta {

class IntermediateBattleResultsBase;

class LibModel;
class SyncQueue;

// The command that tells the server how a battle ended, and the one that saves it on the way: each kind of battle has
// its own. None when there can be no such command, which is logged.
class BattleActionFactory {
public:
    BattleActionFactory(LibModel& libModel, SyncQueue& syncQueue) : _libModel(libModel), _syncQueue(syncQueue) {}

    Ref<BattleActionBase> CreateAction(const BattleActionBase::Params& actionParams) const;
    Ref<BattleActionBase> CreateSaveAction(const BattleActionBase::Params& actionParams) const;
    bool IsBattleAction(std::string_view cmd) const;
    bool SaveBattleActionExist(const SyncQueue& syncQueue) const; // waits to be sent
    Ref<IntermediateBattleResultsBase> CreateIntermediateBattleResults(Ref<Dictionary> cmd) const;

private:
    template <class Action> Ref<BattleActionBase> AgainstPlayer(const BattleActionBase::Params& actionParams) const;
    template <class Action> Ref<BattleActionBase> InSquadWar(const BattleActionBase::Params& actionParams) const;

    LibModel& _libModel;
    SyncQueue& _syncQueue;
};

} // namespace orvanta
