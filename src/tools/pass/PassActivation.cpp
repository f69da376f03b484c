/*
 * Donates a pass token to the player on behalf of a window, and finds out whether a set of changes
 * touches a premium line.
 */
#include "tools/pass/PassActivation.h"

#include "core/services/StaticDependenciesHolder.h"
#include "model/rules/LibProcessor.h"
#include "sync/commands/DonationActions.h"
#include "tools/chain/ToolBase.h"

namespace orvanta {

bool PassActivation::WithTokens(ToolBase& tool) {
    // A refused action returns here, so requests are processed only after an accepted one.
    if (!tool.ExecuteAction(New<DonatePassTokenToSelf>(), /*showMessage=*/true)) return false;
    StaticDependenciesHolder::LibProcessor->ProcessRequests(true);
    return true;
}

bool PassActivation::IsAmong(const ApplyChangesSignal& signal) {
    const auto change = signal.Changes.FindChange([](const ChangeValue& each) { return each.Object == "season"; });
    return change && (change->Name == "golden" || change->Name == "diamond");
}

} // namespace orvanta
