/*
 * Moves a path map build through its steps in one fixed order and charges the work to a budget. A
 * step is taken only from the state just before it; otherwise it answers false and the state
 * stays. Reset returns to Dirty from anywhere.
 */
#include "battle/paths/UnitPathState.h"

#include "core/log/zoLog.h"

namespace orvanta {

using Type = UnitPathStateType;

// This also lifts a budget limit, so a limit has to be set after the reset.
bool UnitPathState::Reset() {
    SetUnlimtedBudget();
    _budgetUsed = 0;
    return SetState(Type::Dirty);
}

bool UnitPathState::UnitPathSetupStart() {
    return AnyBudgetLeft() && StepFrom(Type::Dirty);
}

// The work is charged even if the step is then refused. With 2048 left and 3000 used, 0 is left
// and the next setup cannot start.
bool UnitPathState::UnitPathSetupDone(int32_t budgetUsed) {
    UseBudget(budgetUsed);
    return StepFrom(Type::UnitPathSetupStarted);
}

bool UnitPathState::PathFinderSetupStart() {
    return AnyBudgetLeft() && StepFrom(Type::UnitPathSetupDone);
}

bool UnitPathState::PathFinderSetupDone(int32_t budgetUsed) {
    UseBudget(budgetUsed);
    return StepFrom(Type::PathFinderSetupStarted);
}

// The wave steps do not ask for budget, so a finished setup can go on with 0 left.
bool UnitPathState::WaveStart() {
    return StepFrom(Type::PathFinderSetupDone);
}

bool UnitPathState::WaveDone() {
    return StepFrom(Type::WaveStarted);
}

bool UnitPathState::StepFrom(Type state) {
    return _state == state && SetState(static_cast<Type>(static_cast<int32_t>(state) + 1));
}

bool UnitPathState::SetState(Type state) {
    const bool isNext = static_cast<int32_t>(state) == static_cast<int32_t>(_state) + 1;
    if (state != Type::Dirty && !isNext) return false;
    _state = state;
    _lastStateAt = Time::Real();
    return true;
}

bool UnitPathState::UseBudget(int32_t amount) {
    _budgetUsed += amount;
    if (IsUnlimtedBudget()) return true;
    if (!AnyBudgetLeft()) return false;
    // Without the stop at 0, taking 6 from 5 would give -1, which means unlimited.
    _budgetLeft = std::max(_budgetLeft - amount, 0);
    return true;
}

std::string UnitPathState::Status() const {
    return NameOf(_state);
}

void UnitPathState::Log(std::string_view text) const {
    const double seconds = Maths::RoundToInt((Time::Real() - _lastStateAt) * 100.0) / 100.0;
    zoLog::Debug(Format(LogFormat, unitCode, _state, seconds, _budgetUsed, _budgetLeft), text);
}

} // namespace orvanta
