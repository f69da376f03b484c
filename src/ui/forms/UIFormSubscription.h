/*
 * Pairs an event with the handler put on it, behind an interface that hides the argument types, so
 * that subscriptions to different events fit in one list. Construction subscribes, RemoveHandler
 * takes the same handler off again, and CheckExist tells whether an entry belongs to a given
 * event.
 */
#pragma once

#include "ui/forms/UIActions.h"

namespace orvanta {

// What a tool remembers of each subscription that it made, so that it can end them all.
class IFormSubscription {
public:
    virtual ~IFormSubscription();
    virtual void RemoveHandler() = 0;
    virtual bool CheckExist(const IAction& action) const = 0; // it is this very action
};
class IFormAsyncSubscription {
public:
    virtual ~IFormAsyncSubscription();
    virtual void RemoveHandler() = 0;
    virtual bool CheckExist(const IUniTaskAction& action) const = 0;
};

template <class T = UIEventArgs> class UIFormSubscription final : public IFormSubscription {
public:
    using Handler = typename UIAction<T>::Handler;
    // The stored handler is subscribed, not the parameter, which has been moved from by the time
    // the body runs.
    UIFormSubscription(const UIAction<T>& event, Handler handler) : _event(event), _handler(std::move(handler)) {
        _event.Subscribe(_handler);
    }
    // No destructor here calls this, so call it before the subscription is dropped.
    void RemoveHandler() override { _event.Unsubscribe(_handler); }
    bool CheckExist(const IAction& action) const override { return action == _event; }

private:
    UIAction<T> _event;
    Handler _handler;
};

// The counterpart for task actions, with any number of argument types.
template <class... Args> class UIFormAsyncSubscription final : public IFormAsyncSubscription {
public:
    using Handler = typename UIUniTaskAction<Args...>::Handler;
    UIFormAsyncSubscription(const UIUniTaskAction<Args...>& event, Handler handler)
        : _event(event)
        , _asyncHandler(std::move(handler)) {
        _event.Subscribe(_asyncHandler);
    }
    void RemoveHandler() override { _event.Unsubscribe(_asyncHandler); }
    bool CheckExist(const IUniTaskAction& action) const override { return action == _event; }

private:
    UIUniTaskAction<Args...> _event;
    Handler _asyncHandler;
};

} // namespace orvanta
