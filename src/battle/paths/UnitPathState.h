/*
 * Holds the state, budget and time of the last step for one path map. The start calls of the two
 * setups need budget, their done calls spend it, and the wave ends the chain.
 */
#pragma once

namespace orvanta {

// The values must stay consecutive and in build order, because a step goes to the current value
// plus one.
enum class UnitPathStateType : int32_t {
    Dirty = 0,
    UnitPathSetupStarted,
    UnitPathSetupDone,
    PathFinderSetupStarted,
    PathFinderSetupDone,
    WaveStarted,
    WaveDone
};
// Boost.Describe knows only the enumerators listed here, so a new one must be added in both
// places.
BOOST_DESCRIBE_ENUM(UnitPathStateType, Dirty, UnitPathSetupStarted, UnitPathSetupDone, PathFinderSetupStarted,
                    PathFinderSetupDone, WaveStarted, WaveDone)

// How far the build of a path map has come. Each step answers whether it was taken.
class UnitPathState {
public:
    // -1 is a marker and not an amount, so a limit should be 0 or more.
    static constexpr int32_t UNLIMITED_BUDGET = -1, DEFAULT_BUDGET = 2048;
    static constexpr bool EnableDebug = false;
    static constexpr std::string_view LogFormat = "PF {0} {1} ({2}):{3}/{4}";

    explicit UnitPathState(int32_t pathId) : unitCode(pathId) {}
    const int32_t unitCode;

    UnitPathStateType State() const { return _state; }
    bool IsReady() const { return _state == UnitPathStateType::WaveDone; }
    bool Reset();
    bool UnitPathSetupStart();
    bool UnitPathSetupDone(int32_t budgetUsed);
    bool PathFinderSetupStart();
    bool PathFinderSetupDone(int32_t budgetUsed);
    bool WaveStart();
    bool WaveDone();
    bool SetState(UnitPathStateType state);

    bool UseBudget(int32_t amount);
    // It compares with 0 and not with "greater than 0", so that the unlimited -1 passes too.
    bool AnyBudgetLeft() const { return _budgetLeft != 0; }
    bool IsUnlimtedBudget() const { return _budgetLeft == UNLIMITED_BUDGET; }
    void SetUnlimtedBudget() { _budgetLeft = UNLIMITED_BUDGET; }
    // It replaces what is left but keeps the count of what was used.
    void SetBudgetLimit(int32_t limit) { _budgetLeft = limit; }

    std::string Status() const;
    void Log(std::string_view text) const;

private:
    bool StepFrom(UnitPathStateType state);

    UnitPathStateType _state = UnitPathStateType::Dirty;
    int32_t _budgetLeft = UNLIMITED_BUDGET, _budgetUsed = 0;
    float _lastStateAt = -1; // real seconds
};

} // namespace orvanta
