#pragma once

#include "engine/base/Event.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

// One list of subscriptions serves to make them and to end them, so none is forgotten:
//
//     void MyTool::Listen(bool listen) {
//         const Wiring wire(this, listen);
//         wire(View()->ResourcesChanged, &MyTool::Refresh);
//     }
//
// A handler may leave out all arguments of its event.
template <class Receiver> class Wiring {
public:
    Wiring(Receiver* receiver, bool listen) : _receiver(receiver), _listen(listen) {}

    template <class... Args, class Base, class... Params>
    void operator()(Event<Args...>& event, void (Base::*method)(Params...)) const {
        using Handler = Callback<void(Args...)>;
        Handler handler;
        if constexpr (sizeof...(Params) == sizeof...(Args))
            handler = Handler(_receiver, method);
        else
            handler = Handler::WithoutArguments(_receiver, method);
        if (_listen)
            event.Add(std::move(handler));
        else
            event.Remove(handler);
    }

    template <class S, class Method> void Signal(SignalBus& bus, Method method) const {
        if (_listen)
            bus.Subscribe<S>(_receiver, method);
        else
            bus.TryUnsubscribe<S>(_receiver, method);
    }

private:
    Receiver* _receiver;
    bool _listen;
};

// What is pressed on a widget is told to every window of its kind, and the same window may lie over itself. This hears
// it only while the tool has nothing above it, and ends with the tool.
template <class Tool, class... Args, class Base>
void HearOnTop(Tool* tool, Event<Args...>& event, void (Base::*method)(Args...)) {
    event.Add(Owned(tool, [tool, method](Args... args) {
        if (!tool->IsDestroying() && !tool->ChildTool()) (tool->*method)(args...);
    }));
}

} // namespace orvanta
