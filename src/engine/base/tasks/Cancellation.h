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
    virtual void OnCancelled() = 0; // no longer listening by then

protected:
    ~CancellationListener() = default;
};

// A cheap copy; outlives its source. Copies, their end and IsCancelled are safe on any thread.
class CancellationToken {
public:
    CancellationToken() = default; // never fires
    bool IsCancelled() const;
    void ThrowIfCancelled() const;
    void Add(Callback<void()> handler) const; // runs inside Cancel(); at once when it is too late
    void Remove(const Callback<void()>& handler) const;
    bool operator==(const CancellationToken& other) const = default;

    void Listen(CancellationListener& listener) const; // only while not cancelled

private:
    friend class CancellationSource;
    boost::intrusive_ptr<CancellationState> _state;
};

class CancellationSource { // a shared handle; default: none, and every call on none is harmless
public:
    CancellationSource() = default;
    static CancellationSource Create(std::initializer_list<CancellationToken> parents = {});
    explicit operator bool() const { return _state != nullptr; }
    CancellationToken Token() const;
    bool IsCancelled() const;
    void Cancel() const;
    void CancelAfter(float seconds, TimeKind time = TimeKind::Game) const; // replaces an earlier such order
    void Dispose(); // lets go of parents and timer; the token keeps its answer

private:
    boost::intrusive_ptr<CancellationState> _state;
};

class RunSlot { // "start = cancel the run before": one field instead of a source by hand
public:
    CancellationToken Restart(std::initializer_list<CancellationToken> parents = {});
    void End(const CancellationToken& run); // clears the slot only when it is still this run's
    void Cancel();
    bool IsRunning() const;

private:
    CancellationSource _run;
};

} // namespace orvanta
