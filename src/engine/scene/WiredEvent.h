#pragma once

#include "engine/base/Event.h"
#include "engine/base/Value.h"
#include "engine/scene/Object.h"

namespace orvanta {

struct WiredCall { // one listener set on an asset
    Handle<Object> To;
    std::string Method;
    std::optional<Value> With; // a constant; else the method gets the event's argument, or none if it takes none

    void Run(std::span<const Value> arguments) const;
};

// A field: listeners set on the asset, then those added in code.
template <class... Args> class WiredEvent : public Event<Args...> {
public:
    int32_t WiredCount() const { return int32_t(Wired.size()); } // those set on the asset

    void operator()(Args... args) const {
        if (!Wired.empty()) {
            const std::array<Value, sizeof...(Args)> arguments{ToArgument(args)...};
            // A listener may change or end this event's owner.
            const std::vector<WiredCall> calls = Wired;
            const Event<Args...> rest = *this;
            for (const WiredCall& call : calls) call.Run(arguments);
            rest(args...);
        } else {
            Event<Args...>::operator()(args...);
        }
    }

    std::vector<WiredCall> Wired; // filled by templates

private:
    template <class T> static Value ToArgument(const T& argument) {
        if constexpr (std::is_constructible_v<Value, T>)
            return Value(argument);
        else
            return Value::Box(argument);
    }
};

} // namespace orvanta
