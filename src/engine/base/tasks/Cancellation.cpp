/*
 * Carries one cancel call to whatever hangs on it: handlers, waits and linked child states. Tokens
 * and sources are counted handles to one shared state, which keeps its listeners in a list without
 * a lock; changes to that list belong on the main thread, while the flag and the count are atomic.
 * A source, a parent and the timer all cancel through the same Cancel(), which does its work once.
 */
#include "engine/base/tasks/Cancellation.h"

#include "engine/base/Error.h"
#include "engine/base/tasks/Frame.h"

namespace orvanta {

class CancellationState {
public:
    explicit CancellationState(std::initializer_list<CancellationToken> tokens);
    ~CancellationState();

    bool IsCancelled() const { return _cancelled; }
    void Cancel();
    void CancelAfter(float seconds, TimeKind time);
    void Detach();
    void Listen(CancellationListener& listener) { _listeners.Append(listener); }
    void Remove(const Callback<void()>& handler);

private:
    friend void intrusive_ptr_add_ref(CancellationState* state);
    friend void intrusive_ptr_release(CancellationState* state);

    struct Parent final : CancellationListener {
        void OnCancelled() override { child->Cancel(); }
        CancellationState* child = nullptr;
    };
    struct Timer final : FrameEntry {
        explicit Timer(CancellationState& state) : state(state) {}
        bool IsOver() override {
            if (!deadline->IsReached()) return false;
            // A handler may drop the last handle, and the state then goes, with this timer, as
            // Cancel() returns; nothing of either may be touched after it.
            state.Cancel();
            return true;
        }
        CancellationState& state;
        std::optional<Deadline> deadline;
    };

    std::atomic<int32_t> _users = 0;
    std::atomic<bool> _cancelled = false;
    Link _listeners;
    std::vector<Parent> _parents;
    Timer _timer{*this};
};

namespace {

struct Handler final : CancellationListener { // belongs to the state that it listens to
    explicit Handler(Callback<void()> callback) : callback(std::move(callback)) {}
    void OnCancelled() override {
        // The callback leaves the handler first, so the handler can be deleted before the call and
        // an error in it leaks nothing.
        Callback<void()> called = std::move(callback);
        delete this;
        called();
    }
    Callback<void()> callback;
};

} // namespace

void intrusive_ptr_add_ref(CancellationState* state) {
    state->_users.fetch_add(1, std::memory_order_relaxed);
}
void intrusive_ptr_release(CancellationState* state) {
    // A former count of 1 means that this was the last handle. The listener list has no lock, so
    // another thread hands the deletion to the main thread.
    if (state->_users.fetch_sub(1, std::memory_order_acq_rel) != 1) return;
    if (Frame::IsMainThread())
        delete state;
    else
        Frame::Post([state] { delete state; });
}

CancellationState::CancellationState(std::initializer_list<CancellationToken> tokens) : _parents(tokens.size()) {
    size_t place = 0;
    for (const CancellationToken& token : tokens) {
        if (token.IsCancelled()) {
            // The tokens before this one are already being listened to, so they are let go. Nobody
            // can be listening to a state under construction, so there is nobody to tell.
            _cancelled = true;
            Detach();
            return;
        }
        _parents[place].child = this;
        token.Listen(_parents[place++]);
    }
}

CancellationState::~CancellationState() {
    while (_listeners.IsLinked()) { // waits hold a token: only handlers are left
        Link* listener = _listeners.Next();
        listener->Unlink();
        // The cast gives null for anything but a Handler, so memory that belongs to others is not
        // freed.
        delete dynamic_cast<Handler*>(static_cast<CancellationListener*>(listener));
    }
}

void CancellationState::Cancel() {
    // The flag is set before anyone is told: handlers see it, and a second call, even from a
    // handler, returns here.
    if (_cancelled.exchange(true)) return;
    boost::intrusive_ptr<CancellationState> alive(this);
    Detach();
    // One bad handler must not keep the others from running.
    std::exception_ptr firstError;
    // The first listener is looked up anew each time, as a handler may remove others.
    while (_listeners.IsLinked()) {
        auto& listener = static_cast<CancellationListener&>(*_listeners.Next());
        listener.Unlink();
        try {
            listener.OnCancelled();
        } catch (...) {
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

void CancellationState::CancelAfter(float seconds, TimeKind time) {
    if (_cancelled) return;
    _timer.deadline.emplace(seconds, time);
    Frame::Watch(FramePhase::Update, _timer);
}

void CancellationState::Detach() {
    for (Parent& parent : _parents) parent.Unlink();
    _timer.Unlink();
}

void CancellationState::Remove(const Callback<void()>& callback) {
    Handler* newest = nullptr;
    for (Link* link = _listeners.Next(); link != &_listeners; link = link->Next()) {
        auto* handler = dynamic_cast<Handler*>(static_cast<CancellationListener*>(link));
        if (handler && handler->callback == callback) newest = handler;
    }
    // New listeners are appended, so the last match is the newest; equal older ones stay, and
    // without a match this deletes null.
    delete newest;
}

bool CancellationToken::IsCancelled() const {
    return _state && _state->IsCancelled();
}
void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw CancelledError();
}
void CancellationToken::Add(Callback<void()> handler) const {
    if (!_state || !handler) return;
    if (_state->IsCancelled()) return handler();
    _state->Listen(*new Handler(std::move(handler)));
}
void CancellationToken::Remove(const Callback<void()>& handler) const {
    if (_state) _state->Remove(handler);
}
void CancellationToken::Listen(CancellationListener& listener) const {
    if (_state) _state->Listen(listener);
}

CancellationSource CancellationSource::Create(std::initializer_list<CancellationToken> parents) {
    CancellationSource source;
    source._state = new CancellationState(parents);
    return source;
}
CancellationToken CancellationSource::Token() const {
    CancellationToken token;
    token._state = _state;
    return token;
}
bool CancellationSource::IsCancelled() const {
    return _state && _state->IsCancelled();
}
void CancellationSource::Cancel() const {
    // A handler may drop this source.
    if (boost::intrusive_ptr<CancellationState> state = _state) state->Cancel();
}
void CancellationSource::CancelAfter(float seconds, TimeKind time) const {
    if (_state) _state->CancelAfter(seconds, time);
}
void CancellationSource::Dispose() {
    if (_state) _state->Detach();
}

CancellationToken RunSlot::Restart(std::initializer_list<CancellationToken> parents) {
    CancellationSource former = std::exchange(_run, CancellationSource::Create(parents));
    // Taken before the old run is cancelled, as one of its handlers may restart the slot, and this
    // caller must still get its own run.
    CancellationToken token = _run.Token();
    former.Cancel();
    return token;
}
void RunSlot::End(const CancellationToken& run) {
    if (!_run || _run.Token() != run) return;
    _run.Dispose();
    _run = {};
}
void RunSlot::Cancel() {
    // The slot is empty before the handlers run, so a new run that one of them starts is not
    // undone here.
    std::exchange(_run, {}).Cancel();
}
bool RunSlot::IsRunning() const {
    return _run && !_run.IsCancelled();
}

} // namespace orvanta
