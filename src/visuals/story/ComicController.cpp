/*
 * Turns the step changes of a comic player into two events, one for reaching the last step and one
 * for leaving it. TargetStepChanged merely notes the move; OnFrame waits until the player has come
 * near enough.
 */
#include "visuals/story/ComicController.h"

#include "core/log/zoLog.h"
#include "engine/motion/ComicPlayer.h"
#include "engine/scene/Fields.h"

namespace orvanta {

ComicController::~ComicController() = default;

void ComicController::OnStart() {
    _player = GetComponent<ComicPlayer>();
    if (_player) _player->StepChanged.Add(this, &ComicController::TargetStepChanged);
}

void ComicController::TargetStepChanged(int32_t oldStep, int32_t newStep) {
    _oldStep = oldStep;
    _newStep = newStep;
}

void ComicController::OnFrame() {
    if (!_player) return;
    const int32_t last = _player->StepCount() - 1;
    const auto isAt = [this](int32_t step) { return std::abs(float(step) - _player->Step()) < 0.1f; };
    // With four steps, a move from 2 to 3 counts once Step() is above 2.9.
    const bool ends = _oldStep < _newStep && _oldStep == last - 1 && isAt(last) && !_lastStepHandled;
    // A move back from the last but one step needs no waiting.
    const bool goesBack = _newStep < _oldStep && !_penultimateStepHandled &&
                          (_oldStep == last - 1 || (_oldStep == last && isAt(last - 1)));
    if (!ends && !goesBack) return;
    if (ends || _oldStep == last) zoLog::Info(this, ends ? "Last step" : "Penultimate step");
    // Each event blocks its own repetition and makes the other possible again.
    _lastStepHandled = ends;
    _penultimateStepHandled = goesBack;
    if (ends)
        LastStepEvent();
    else
        PenultimateStepEvent();
}

static const Registered<ComicController> registered;

} // namespace orvanta
