/*
 * Gives a unit its model and position, then reports through a callback. Without the debug switch
 * the callback runs before the call returns; with it, a task that nobody awaits does the work, so
 * callers must cope with both orders.
 */
#include "views/map/UnitViews.h"

#include "battle/units/Unit.h"
#include "debug/console/DebugTool.h"

namespace orvanta {

// The unit is held by Ref, which keeps it alive while the coroutine waits. After a cancellation
// shown is not called.
static Task<> ShowLater(Ref<Unit> unit, Int2 cell, CancellationToken token, Callback<void(bool)> shown) {
    co_await unit->SetupUnitView(cell, token);
    if (!token.IsCancelled()) shown(/*late=*/true);
}

bool UnitViews::ComeLater() {
    return DebugTool::EnableAsyncInstantiateUnits;
}

void UnitViews::Show(Unit& unit, const Int2& cell, CancellationToken token, Callback<void(bool)> shown) {
    if (!ComeLater()) unit.InstantiateUnit(cell, /*instantiateInPosition=*/true);
    unit.SetPosition(cell);
    if (ComeLater())
        ShowLater(&unit, cell, std::move(token), std::move(shown)).Forget();
    else
        shown(/*late=*/false);
}

void UnitViews::Rebuild(Unit& unit, CancellationToken token, Callback<void()> shown) {
    if (ComeLater()) return unit.InstantiateUnitInSamePositionAndRotationAsync(std::move(shown), token).Forget();
    unit.InstantiateUnitInSamePositionAndRotation();
    shown();
}

} // namespace orvanta
