#pragma once
#include "engine/base/Event.h"
#include "engine/base/TypeName.h"

namespace orvanta {

// Calls every handler of exactly the fired type before Fire returns, by the rules of Event.
class SignalBus {
public:
    template <class S> void Declare(bool needsSubscriber = false) { // once for each type, before its first use
        Add(Key<S>(), TypeName<S>(), std::make_shared<Event<const S&>>(), needsSubscriber);
    }
    template <class S> void Fire(const S& signal) {
        Channel& channel = Find(Key<S>(), TypeName<S>());
        // A handler may end the program's services, this bus among them.
        std::shared_ptr<void> event = channel.event;
        auto& handlers = *static_cast<Event<const S&>*>(event.get());
        if (channel.needsSubscriber && !handlers.HasHandlers()) WarnOfSilence(channel);
        handlers(signal);
    }
    template <class S> void Fire() { Fire(S{}); } // a default one

    template <class S, class T, class Base> void Subscribe(T* receiver, void (Base::*method)(const S&)) {
        Handlers<S>().Add(receiver, method);
    }
    template <class S, class T, class Base> void Subscribe(T* receiver, void (Base::*method)()) {
        Handlers<S>().Add(Callback<void(const S&)>::WithoutArguments(receiver, method));
    }
    template <class S> void Subscribe(Callback<void(const S&)> handler) { Handlers<S>().Add(std::move(handler)); }

    template <class S, class T, class Base> void TryUnsubscribe(T* receiver, void (Base::*method)(const S&)) {
        // It does no harm when there is none.
        Handlers<S>().Remove(receiver, method);
    }
    template <class S, class T, class Base> void TryUnsubscribe(T* receiver, void (Base::*method)()) {
        Handlers<S>().Remove(Callback<void(const S&)>::WithoutArguments(receiver, method));
    }

private:
    struct Channel {
        std::string_view name;
        std::shared_ptr<void> event;
        bool needsSubscriber;
    };

    template <class S> static const void* Key() {
        static char key;
        return &key;
    }
    template <class S> Event<const S&>& Handlers() {
        return *static_cast<Event<const S&>*>(Find(Key<S>(), TypeName<S>()).event.get());
    }
    void Add(const void* key, std::string_view name, std::shared_ptr<void> event, bool needsSubscriber);
    Channel& Find(const void* key, std::string_view name); // InvalidOperationError when it was not declared
    static void WarnOfSilence(const Channel& channel);

    std::unordered_map<const void*, Channel> _channels;
};

} // namespace orvanta
