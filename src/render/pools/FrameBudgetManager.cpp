/*
 * Keeps the account of milliseconds left in the current frame. AskForBudget only compares and
 * charges nothing, so a caller that was granted work has to report it through BudgetUsed, at the
 * fixed cost, or BudgetUsedInMS, at the measured one. NewFrame averages what was spent and fills
 * the account again; without it the time left would only sink.
 */
#include "render/pools/FrameBudgetManager.h"

#include "core/log/zoLog.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/PlatformHelper.h"
#include "engine/base/Enums.h"
#include "engine/base/text/Format.h"
#include "render/quality/PerformanceMonitor.h"

namespace orvanta {

constexpr float longWork = 10; // milliseconds

float FrameBudgetManager::GetStaticCostMS(BudgetType type) {
    // Indexed by the value of BudgetType, so the order and the number of entries must follow that
    // enum.
    static constexpr std::array<float, 12> costs{0,     0.41f, 0.39f, 2.64f, 0.43f, 0.51f,
                                                 2.23f, 2.69f, 0.25f, 0.15f, 1.52f, 0};
    return costs[static_cast<size_t>(type)];
}

float FrameBudgetManager::getBudget() {
    return StaticDependenciesHolder::PerformanceMonitor->FrameDefaultBudget();
}

bool FrameBudgetManager::AskForBudget(BudgetType type, std::string_view, int32_t maxSkip) {
    if (PlatformHelper::IsReplayChecker) return true;
    int32_t& refusals = skipInRow[static_cast<size_t>(type)];
    // With 1.0 left, FXNew at 1.52 and a maxSkip of 2 is refused twice and granted the third time,
    // which sets its count back to 0.
    if (timeInFrameLeft > GetStaticCostMS(type) || refusals >= maxSkip) {
        refusals = 0;
        return true;
    }
    ++refusals;
    ++skips;
    return false;
}

bool FrameBudgetManager::BudgetUsed(BudgetType type, std::string_view) {
    // This may go below zero. The debt enters the average but not the next frame, since NewFrame
    // overwrites the rest.
    timeInFrameLeft -= GetStaticCostMS(type);
    return timeInFrameLeft > 0;
}

bool FrameBudgetManager::BudgetUsedInMS(BudgetType type, std::string_view code, float milliseconds) {
    timeInFrameLeft -= milliseconds;
    if (milliseconds > longWork) Log(Format("BudgetUsedInMS {0} / {1} : {2}", NameOf(type), code, milliseconds));
    return timeInFrameLeft > 0;
}

bool FrameBudgetManager::NewFrame() {
    const float budget = getBudget();
    // The newest frame weighs one hundredth: a budget of 10 with 4 left and an average of 2 gives
    // (6 + 198) / 100 = 2.04.
    avgUsed = (budget - timeInFrameLeft + avgUsed * 99) / 100;
    avgUsedPct = avgUsed / budget;
    timeInFrameLeft = budget;
    ++frame;
    return true;
}

void FrameBudgetManager::Log(std::string_view text) {
    zoLog::Debug(Format("FrameBudgetManager ({0}) avg used {1}% counters: {2} skips:{3} :: ", frame,
                        int32_t(std::nearbyint(avgUsedPct * 100)), _counters.size(), skips),
                 text);
}

BudgetCounter& FrameBudgetManager::GetCounter(BudgetType type, std::string_view code) {
    const auto own = _counters.find({type, std::string(code)});
    if (own != _counters.end()) return own->second;
    BudgetCounter& counter = _counters[{type, ""}];
    // The map's key has the type already, but ToString and ToCode read the counter's own id.
    counter.id.type = type;
    return counter;
}

// Under the default rounding mode 0.125 becomes 12.5, then 12, and so 0.12.
static double ToHundredths(float value) { // halves to even
    return std::nearbyint(double(value) * 100) / 100;
}

std::string BudgetCounter::ToString() const {
    return Format("> {0}/{1}\t estimations: {2}\t pointCostEstimated: {3}\t ({4} - {5}) skips: {6}/{7} // {8}",
                  NameOf(id.type), id.code, estimations, ToHundredths(pointCostEstimated()), min, max, skips,
                  skipsInRow, skipsForced);
}

std::string BudgetCounter::ToCode() const {
    return Format("case BudgetType.{0}: return {1}f;", NameOf(id.type), ToHundredths(pointCostEstimated()));
}

} // namespace orvanta
