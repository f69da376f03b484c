/*
 * Brings the connection up ahead of a hub call and turns what stops it into a result.
 * ImplicitConnect is the first step of InvokeHubMethodSafe in the header; the two public calls
 * here only pack separate arguments into the request that SafeCall sends.
 */
#include "net/hub/HalvexSafeHub.h"

#include "engine/base/Log.h"
#include "net/hub/HalvexGame.h"
#include "net/messages/SquadWarMessages.h"
#include "net/messages/TopMessages.h"

namespace orvanta {

using namespace Halvex;

HalvexSafeHub::Result<Ref<IHalvexConnection>> HalvexSafeHub::ImplicitConnect(CancellationToken token) {
    // Holds the game through the waits below, when this task is suspended.
    const Ref game(&_halvexGame);
    try {
        const Ref<IHalvexConnection> present(game->Connection());
        // An attempt under way is waited for, not doubled. Whatever state comes next, the check at
        // the end decides.
        if (present && present->State.Get() == ConnectionState::Connecting) {
            co_await present->State.Next(token);
        } else if (!present || !present->Hub() || present->State.Get() != ConnectionState::Connected) {
            co_await game->ConnectAsync(token, false);
        }
    } catch (...) {
        _logger.Write(LogLevel::Error, std::current_exception(), "Error in {0}", "ImplicitConnect");
        co_return std::current_exception();
    }
    // Asked for anew, since the connection read above may no longer be the current one.
    const Ref<IHalvexConnection> connection(game->Connection());
    if (connection && connection->Hub() && connection->State.Get() == ConnectionState::Connected) co_return connection;
    co_return std::make_exception_ptr(Error("Failed to connect"));
}

HalvexSafeHub::Result<SquadWarResponse> HalvexSafeHub::GetSquadWarInfo(SquadWarId squadWarId, SquadId squadId,
                                                                       CancellationToken token) {
    return SafeCall<&Calls::GetSquadWarInfoData>(*this)({squadWarId, squadId}, std::move(token));
}

HalvexSafeHub::Result<TopSquadsForMicropassResponse>
HalvexSafeHub::TopSquadsForMicropass(MicroPassId passId, SquadId targetSquadId, CancellationToken token) {
    return SafeCall<&Calls::TopSquadsForMicropass>(*this)({std::move(passId), targetSquadId}, std::move(token));
}

} // namespace orvanta
