#pragma once

#include "engine/base/Error.h"

namespace orvanta {

struct NoValue {}; // of a call that has no answer

// How a realtime call ended: the very error that stopped it, or its answer.
template <class T> class HalvexSafeHubResult {
public:
    HalvexSafeHubResult(std::exception_ptr error) : _result(std::move(error)) {}
    HalvexSafeHubResult(T value) : _result(std::move(value)) {}

    bool IsError() const { return _result.index() == 0; }
    bool IsValue() const { return !IsError(); }
    const std::exception_ptr& GetError() const { return std::get<0>(_result); } // raises when there is none, as below
    const T& GetValue() const { return std::get<1>(_result); }

    // One of the two functions is called, at once.
    template <class OnError, class OnValue> void Visit(const OnError& onError, const OnValue& onValue) const {
        if (IsError())
            onError(GetError());
        else
            onValue(GetValue());
    }
    template <class OnError, class OnValue> auto Fold(const OnError& onError, const OnValue& onValue) const {
        return IsError() ? onError(GetError()) : onValue(GetValue());
    }

    // Fills the one that there is.
    bool TryGetError(std::exception_ptr& error, std::optional<T>& value) const {
        if (IsError()) error = GetError();
        if (IsValue()) value = GetValue();
        return IsError();
    }
    bool TryGetValue(std::optional<T>& value, std::exception_ptr& error) const { return !TryGetError(error, value); }

private:
    std::variant<std::exception_ptr, T> _result;
};

} // namespace orvanta
