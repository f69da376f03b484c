/*
 * Puts the opponent's world in place of the own one in LibModel and later swaps it back. The
 * constructor takes the pending changes out through Commit before the swap, and ComeBack applies
 * them again only after the own world has returned. A null _ownWorld marks a finished turn, so the
 * destructor then does nothing.
 */
#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "model/modifiers/BattleResult.h"
#include "model/world/LibModel.h"

namespace orvanta {

DefendersTurn::DefendersTurn() : _model(*StaticDependenciesHolder::LibModel) {
    _ownChanges = _model.Commit(true, true);
    if (!_model.world) {
        throw Error("Our world is null! This is unrecoverable!");
    }
    if (!_model.opponent) {
        throw Error("Opponent world is null! This is unrecoverable!");
    }
    _ownWorld = std::exchange(_model.world, _model.opponent);
}

DefendersTurn::~DefendersTurn() {
    if (!_ownWorld) {
        return;
    }
    if (_model.DryMode) {
        EndDry();
        return;
    }
    try {
        _model.Rollback();
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
    // In a try of its own, so that the world comes back even when the rollback has thrown.
    try {
        ComeBack();
    } catch (...) {
        zoLog::Error(std::current_exception());
    }
}

void DefendersTurn::End(bool announceChanges) {
    _model.Commit(true, announceChanges);
    ComeBack();
}

void DefendersTurn::EndDry() {
    _model.world = std::exchange(_ownWorld, nullptr);
}

void DefendersTurn::ComeBack() {
    EndDry();
    _model.ApplyChangesToLog(_ownChanges);
}

} // namespace orvanta
