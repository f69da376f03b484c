#pragma once

#include "engine/base/Callback.h"
#include "engine/base/tasks/Cancellation.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

class ITimer;
class SyncQueue;

// Watches the deadlines of the home base, in server time, once a second. A timer is due after its second has passed.
class Timers : public RefCounted {
public:
    using Predicate = std::function<bool(const ITimer&)>;
    explicit Timers(SyncQueue& syncQueue);
    ~Timers() override;

    void AddTimer(Ref<ITimer> timer);
    void RemoveTimer(const ITimer& timer);                           // the first equal one
    void RemoveTimers(std::span<const std::type_index> timersTypes); // derived classes do not match
    std::vector<Ref<ITimer>> FindAll(const Predicate& predicate) const;
    bool HasTimer(const Predicate& predicate) const;

    void Start(); // the first tick runs inside the call
    void Dispose();

private:
    static Task<> Run(Handle<Timers> timers, CancellationToken token);
    void Tick(const CancellationToken& token);

    SyncQueue& _syncQueue;
    RunSlot _run;
    std::vector<Ref<ITimer>> _timers;
};

} // namespace orvanta
