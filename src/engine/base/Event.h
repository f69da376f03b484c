#pragma once
#include "engine/base/Callback.h"

namespace orvanta {

// Handlers run inside the raise, in order of adding, over the list as it stood when the raise began; one whose receiver
// was destroyed meanwhile is skipped. A handler may clear the event, raise it again or destroy whoever owns it.
template <class... Args> class Event {
public:
    using Handler = Callback<void(Args...)>;

    void Add(Handler handler) {
        if (!handler) return;
        List& list = Own();
        // Events of a whole class outlive every screen: forget receivers that are gone before the list grows.
        if (list.size() == list.capacity()) std::erase_if(list, [](const Handler& old) { return !old; });
        list.push_back(std::move(handler));
    }
    template <class T, class Base> void Add(T* receiver, void (Base::*method)(Args...)) {
        Add(Handler(receiver, method));
    }

    void Remove(const Handler& handler) { // the newest equal one; none is fine
        if (!_handlers) return;
        auto found = std::find(_handlers->rbegin(), _handlers->rend(), handler);
        if (found == _handlers->rend()) return;
        if (_handlers->size() == 1) return Clear();
        auto index = _handlers->rend() - found - 1;
        List& list = Own();
        list.erase(list.begin() + index);
    }
    template <class T, class Base> void Remove(T* receiver, void (Base::*method)(Args...)) {
        Remove(Handler(receiver, method));
    }

    void Set(Handler handler) { // the only one from now on
        Clear();
        Add(std::move(handler));
    }
    void Clear() { _handlers.reset(); }
    bool HasHandlers() const {
        return _handlers && std::any_of(_handlers->begin(), _handlers->end(), [](const Handler& one) { return !!one; });
    }

    void operator()(Args... args) const { // raises it
        if (!_handlers) return;
        // From here on, `this` may be gone.
        std::shared_ptr<const List> handlers = _handlers;
        for (const Handler& handler : *handlers) handler(args...);
    }

private:
    using List = std::vector<Handler>;

    List& Own() { // a list that no running raise walks
        if (!_handlers)
            _handlers = std::make_shared<List>();
        else if (_handlers.use_count() > 1)
            _handlers = std::make_shared<List>(*_handlers);
        return *_handlers;
    }

    std::shared_ptr<List> _handlers;
};

} // namespace orvanta
