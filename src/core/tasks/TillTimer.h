#pragma once

#include "core/services/StaticDependenciesHolder.h"
#include "engine/base/Ref.h"
#include "engine/base/SignalBus.h"

namespace orvanta {

class ITimer : public RefCounted { // an entry of the timers service
public:
    virtual int32_t FinishAtSeconds() const = 0; // server time
    virtual void FinishAction() = 0;
    virtual bool Equals(const ITimer& other) const { return this == &other; } // for RemoveTimer
};

// Fires a signal once the server's clock has reached the given second.
template <class T> class TillTimer : public ITimer {
public:
    explicit TillTimer(int32_t activeTill) : ActiveTill(activeTill) {}
    const int32_t ActiveTill; // server time, in seconds
    int32_t FinishAtSeconds() const override { return ActiveTill; }
    void FinishAction() override { StaticDependenciesHolder::Signals->template Fire<T>(); }
};

// The same, for a signal that carries a value.
template <class TSignal, class TParam> class TillTimerWithParam : public ITimer {
public:
    TillTimerWithParam(int32_t activeTill, TParam param) : Param(std::move(param)), ActiveTill(activeTill) {}
    TParam Param;
    const int32_t ActiveTill;
    int32_t FinishAtSeconds() const override { return ActiveTill; }
    void FinishAction() override { StaticDependenciesHolder::Signals->Fire(TSignal(Param)); }
    bool Equals(const ITimer& other) const override {
        const auto* same = dynamic_cast<const TillTimerWithParam*>(&other);
        return same != nullptr && Param == same->Param && ActiveTill == same->ActiveTill;
    }
};

} // namespace orvanta
