#pragma once
#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"

namespace orvanta {

// A value to watch, for instance a connection state. "Read, then wait for the next" misses nothing.
template <class T> class Observable {
public:
    explicit Observable(T value = {}) : _value(std::move(value)) {}
    const T& Get() const { return _value; }

    void Set(T value) { // announces equal values too
        _value = std::move(value);
        if (_next) std::exchange(_next, std::nullopt)->TrySetResult(_value);
        // The value is copied, since a handler may set the next one.
        _changed(T(_value));
    }
    void Subscribe(Callback<void(const T&)> handler) { // called at once with the present value
        _changed.Add(handler);
        handler(T(_value));
    }
    void Unsubscribe(const Callback<void(const T&)>& handler) { _changed.Remove(handler); }

    Task<T> Next(CancellationToken token = {}) const { // the next Set after this call
        if (!_next) _next.emplace();
        return _next->Awaited().With(std::move(token));
    }

private:
    T _value;
    Event<const T&> _changed;
    mutable std::optional<CompletionSource<T>> _next;
};

} // namespace orvanta
