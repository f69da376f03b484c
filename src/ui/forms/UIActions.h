#pragma once

#include "engine/base/Event.h"
#include "engine/base/tasks/Task.h"
#include "ui/forms/UIEventArgs.h"

namespace orvanta {

class IAction { // what a form or widget offers to subscribe to; a copy is the same action, also after its form's end
public:
    bool operator==(const IAction& other) const { return _handlers == other._handlers; }

protected:
    explicit IAction(std::shared_ptr<void> handlers) : _handlers(std::move(handlers)) {}
    std::shared_ptr<void> _handlers;
};
class IUniTaskAction : public IAction { // its handlers are asynchronous
protected:
    using IAction::IAction;
};

namespace actions {
template <class T> struct Argument {
    using Type = T;
};
template <> struct Argument<UIEventArgs> {
    using Type = const UIEventArgs&;
};
} // namespace actions

// UIAction<> tells UIEventArgs; UIAction<Kind> tells a value of the widget's own type. Handlers run as Event runs them,
// and one that fails stops the raise.
template <class T = UIEventArgs> class UIAction : public IAction {
public:
    using Argument = typename actions::Argument<T>::Type;
    using Handler = Callback<void(Argument)>;

    UIAction() : IAction(std::make_shared<Event<Argument>>()) {}
    void Subscribe(Handler handler) const { ActionReference().Add(std::move(handler)); }
    void Unsubscribe(const Handler& handler) const { ActionReference().Remove(handler); }
    template <class R, class Base> void Subscribe(R* receiver, void (Base::*method)(Argument)) const {
        Subscribe(Handler(receiver, method));
    }
    template <class R, class Base> void Unsubscribe(R* receiver, void (Base::*method)(Argument)) const {
        Unsubscribe(Handler(receiver, method));
    }
    Event<Argument>& ActionReference() const { return *static_cast<Event<Argument>*>(_handlers.get()); }
};

// The same with handlers that return a task: UIUniTaskAction<> or UIUniTaskAction<Kind>.
template <class... Args> class UIUniTaskAction : public IUniTaskAction {
public:
    using Handler = Callback<Task<>(Args...)>;

    UIUniTaskAction() : IUniTaskAction(std::make_shared<std::vector<Handler>>()) {}
    void Subscribe(Handler handler) const {
        if (handler) UniTaskReference().push_back(std::move(handler));
    }
    void Unsubscribe(const Handler& handler) const { // the newest equal one
        auto& handlers = UniTaskReference();
        const auto found = std::find(handlers.rbegin(), handlers.rend(), handler);
        if (found != handlers.rend()) handlers.erase(std::next(found).base());
    }
    std::vector<Handler>& UniTaskReference() const { return *static_cast<std::vector<Handler>*>(_handlers.get()); }
    void Start(Args... args) const { // whoever raises it never waits, and errors go to the log
        const std::vector<Handler> handlers = UniTaskReference();
        for (const Handler& handler : handlers) handler(args...).Forget();
    }
};

} // namespace orvanta
