/*
 * Keeps the connection up in two ways. A loop that Start begins looks at it every 5 s, pings it
 * while it stands and tries again, ever more rarely, once it is lost. ConnectAsync makes a limited
 * number of tries on request and shares them among callers. The end of the object's life cancels
 * the waits of both, and ConnectionHelper supplies the questions and actions by asking the game.
 */
#include "net/hub/ConnectionHelper.h"

#include "config/ConfigConstants.h"
#include "engine/base/Container.h"
#include "engine/base/tasks/Frame.h"
#include "net/hub/HalvexGame.h"
#include "net/hub/IHalvexConnection.h"

namespace orvanta {

static constexpr float checkInterval = 5, pauseBetweenTries = 5; // seconds
static constexpr int32_t mostChecksBetweenTries = 12;            // of a lost connection

ConnectionKeeper::~ConnectionKeeper() {
    // What still waits touches this object no more.
    _life.Cancel();
}

void ConnectionKeeper::Start() {
    CheckConnection(_life.Token()).Forget();
}

Task<> ConnectionKeeper::CheckConnection(CancellationToken life) {
    _logger.Write(LogLevel::Information, nullptr, "Starting to check connection every {0} s", checkInterval);
    // A loss is tried at the first check. The pause then doubles to 2, 4 and 8 checks and stops at
    // 12, which is 10, 20, 40 and then 60 s.
    int32_t pause = 1, left = 1; // checks between two tries, and until the next one
    // Quietly gives true when the wait was cancelled, so the loop ends without touching the
    // object.
    while (!co_await Frame::Delay(checkInterval, TimeKind::Unscaled, life).Quietly()) {
        try {
            if (IsConnected()) Ping();
            // Also true for a connection closed on purpose. The reset makes the next loss be tried
            // at once again.
            if (!IsLost()) {
                pause = left = 1;
            } else if (--left == 0) {
                pause = left = std::min(pause * 2, mostChecksBetweenTries);
                co_await Connect(life, /*force=*/false);
            }
        } catch (...) {
            // Asks the token it was handed, not the member, as the object may be gone by now.
            if (life.IsCancelled()) co_return;
            _logger.Write(LogLevel::Error, ErrorMessage(std::current_exception()));
        }
    }
}

Task<> ConnectionKeeper::ConnectAsync(CancellationToken cancellationToken, bool force, float pause) {
    // While an attempt runs, the force and pause of later callers have no effect.
    if (!_connectionTask.IsPending()) {
        _connectionTask = ConnectAsyncInternal(cancellationToken, force, pause, _life.Token());
    }
    co_await _connectionTask.With(cancellationToken).Quietly();
}

Task<> ConnectionKeeper::ConnectAsyncInternal(CancellationToken cancellationToken, bool force, float pause,
                                              CancellationToken life) {
    const CancellationSource either = CancellationSource::Create({cancellationToken, life});
    const CancellationToken token = either.Token();
    if (co_await Frame::Delay(pause, TimeKind::Unscaled, token).Quietly()) co_return;
    // A setting of 0 or less still allows one try.
    const int32_t tries = std::max(1, Tries());
    for (int32_t left = tries; left > 0; --left) {
        bool isConnected = false;
        try {
            isConnected = co_await Connect(cancellationToken, force);
        } catch (...) {
            // A failure that raises counts as a used try, like one that returns false.
            if (life.IsCancelled()) co_return;
            _logger.Write(LogLevel::Error, "Connecting has failed", std::current_exception());
        }
        if (isConnected || left == 1) co_return;
        if (co_await Frame::Delay(pauseBetweenTries, TimeKind::Unscaled, token).Quietly()) co_return;
        // From the second try on, connecting is forced, whatever the caller asked for.
        force = true;
    }
}

bool ConnectionHelper::IsConnected() const {
    const IHalvexConnection* connection = _halvexGame.Connection();
    return connection && connection->State.Get() == ConnectionState::Connected;
}

bool ConnectionHelper::IsLost() const {
    return _halvexGame.IsLost();
}

void ConnectionHelper::Ping() {
    _halvexGame.Ping();
}

Task<bool> ConnectionHelper::Connect(CancellationToken token, bool force) {
    co_return co_await _halvexGame.ConnectAsync(token, force) == ConnectionState::Connected;
}

int32_t ConnectionHelper::Tries() const {
    return static_cast<int32_t>(ConfigConstants::halvex_connect_max_retries_count);
}

static const RegisteredService<ConnectionHelper> service;

} // namespace orvanta
