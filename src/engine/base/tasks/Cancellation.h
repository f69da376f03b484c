#pragma once
#include "engine/base/Callback.h"
#include "engine/base/Link.h"
#include "engine/base/tasks/Time.h"

namespace orvanta {

class CancellationState;
void intrusive_ptr_add_ref(CancellationState* state);
void intrusive_ptr_release(CancellationState* state);

// What the engine itself hangs on a token, without memory of its own: waits, linked sources.
class CancellationListener : public Link {
public:
    // It no longer listens by then.
    virtual void OnCancelled() = 0;

protected:
    ~CancellationListener() = default;
};

// A cheap copy; outlives its source. Copies, their end and IsCancelled are safe on any thread.
class CancellationToken {
public:
    // A default token never fires.
    CancellationToken() = default;
    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    // The handler runs inside Cancel(), or at once when it is too late.
    void Add(Callback<void()> handler) const;
    void Remove(const Callback<void()>& handler) const;
    bool operator==(const CancellationToken& other) const = default;

    // May be called only while nothing is cancelled.
    void Listen(CancellationListener& listener) const;

private:
    friend class CancellationSource;
    boost::intrusive_ptr<CancellationState> _state;
};

// This is a shared handle. A default one is none, and every call on none is harmless.
class CancellationSource {
public:
    CancellationSource() = default;
    static CancellationSource Create(std::initializer_list<CancellationToken> parents = {});
    explicit operator bool() const { return _state != nullptr; }
    CancellationToken Token() const;
    bool IsCancelled() const;
    void Cancel() const;
    // Replaces an earlier such order.
    void CancelAfter(float seconds, TimeKind time = TimeKind::Game) const;
    // Lets go of parents and timer, while the token keeps its answer.
    void Dispose();

private:
    boost::intrusive_ptr<CancellationState> _state;
};

// Each start cancels the run before, with one field instead of a source kept by hand.
class RunSlot {
public:
    CancellationToken Restart(std::initializer_list<CancellationToken> parents = {});
    // Clears the slot only when it is still this run's.
    void End(const CancellationToken& run);
    void Cancel();
    bool IsRunning() const;

private:
    CancellationSource _run;
};

} // namespace orvanta
