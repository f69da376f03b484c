#pragma once

#include "engine/base/Log.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class HalvexGame;

// Keeps a connection useful: a ping every 5 s while it stands, and connecting with a few tries. One that is lost comes
// back within seconds, or is tried again every minute at last.
class ConnectionKeeper {
public:
    explicit ConnectionKeeper(Logger& logger) : _logger(logger) {}
    virtual ~ConnectionKeeper();
    void Start(); // once

    // Raises nothing: the caller learns from the connection whether it stands. Callers at the same time share one
    // attempt; only the token of the first one ends it, the others merely stop waiting.
    Task<> ConnectAsync(CancellationToken cancellationToken, bool force, float pause = 0.5f); // seconds before it

protected:
    virtual bool IsConnected() const = 0;
    virtual bool IsLost() const = 0; // not when it was closed on purpose
    virtual void Ping() = 0;
    virtual Task<bool> Connect(CancellationToken token, bool force) = 0;
    virtual int32_t Tries() const = 0;

private:
    Task<> CheckConnection(CancellationToken life);
    Task<> ConnectAsyncInternal(CancellationToken cancellationToken, bool force, float pause, CancellationToken life);

    Logger& _logger;
    Task<> _connectionTask;
    CancellationSource _life = CancellationSource::Create();
};

class ConnectionHelper : public ConnectionKeeper { // of the realtime server
public:
    ConnectionHelper(HalvexGame& halvexGame, LoggerOf<ConnectionHelper>& logger)
        : ConnectionKeeper(logger)
        , _halvexGame(halvexGame) {}

protected:
    bool IsConnected() const override;
    bool IsLost() const override;
    void Ping() override;
    Task<bool> Connect(CancellationToken token, bool force) override;
    int32_t Tries() const override;

private:
    HalvexGame& _halvexGame;
};

} // namespace orvanta
