/*
 * Meters heavy work against a time allowance per frame. AskForBudget compares a kind's fixed cost
 * with the time left but takes nothing; the two BudgetUsed calls subtract it afterwards, even
 * below zero. NewFrame averages the use, then refills the allowance, so overspending is not
 * carried over.
 */
#include "render/FrameBudgetManager.h"

#include "app/StaticDependenciesHolder.h"
#include "core/PlatformHelper.h"
#include "core/zoLog.h"
#include "engine/base/Enums.h"
#include "engine/base/Format.h"
#include "render/PerformanceMonitor.h"

namespace orvanta {

constexpr float longWork = 10; // milliseconds

float FrameBudgetManager::GetStaticCostMS(BudgetType type) {
    // Indexed by BudgetType, so a new kind needs an entry here and in skipInRow.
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
    // With maxSkip 2, two refusals in a row are followed by a grant however little time is left; 0
    // never refuses.
    if (timeInFrameLeft > GetStaticCostMS(type) || refusals >= maxSkip) {
        refusals = 0;
        return true;
    }
    ++refusals;
    ++skips;
    return false;
}

bool FrameBudgetManager::BudgetUsed(BudgetType type, std::string_view) {
    timeInFrameLeft -= GetStaticCostMS(type);
    return timeInFrameLeft > 0;
}

bool FrameBudgetManager::BudgetUsedInMS(BudgetType type, std::string_view code, float milliseconds) {
    timeInFrameLeft -= milliseconds;
    if (milliseconds > longWork) {
        zoLog::Debug("FrameBudgetManager", Format("{0} {1} took {2} ms in frame {3}, {4} % are used on average",
                                                  NameOf(type), code, milliseconds, frame, avgUsedPct * 100));
    }
    return timeInFrameLeft > 0;
}

bool FrameBudgetManager::NewFrame() {
    const float budget = getBudget();
    // Must precede the refill, which wipes what the frame left. An average of 5 ms and a frame of
    // 15 give 5.1.
    avgUsed = (budget - timeInFrameLeft + avgUsed * 99) / 100;
    avgUsedPct = avgUsed / budget;
    timeInFrameLeft = budget;
    ++frame;
    return true;
}

} // namespace orvanta
