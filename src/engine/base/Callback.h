#pragma once
#include "engine/base/Ref.h"

namespace orvanta {

// What a callback calls, without its signature: a method of a receiver, a function, or a closure shared by all copies.
struct CallbackTarget {
    void* receiver = nullptr;
    Handle<RefCounted> life;         // of the receiver, when it is counted
    std::array<uintptr_t, 2> code{}; // the bits of the method or function pointer
    std::shared_ptr<void> closure;
    bool operator==(const CallbackTarget&) const = default;

    template <class Pointer> void SetCode(Pointer pointer) {
        static_assert(sizeof(pointer) <= sizeof(code));
        std::memcpy(code.data(), &pointer, sizeof(pointer));
    }
    template <class Pointer> Pointer Code() const {
        Pointer pointer;
        std::memcpy(&pointer, code.data(), sizeof(pointer));
        return pointer;
    }
};

// A closure that acts on its owner, for a callback: Owned(this, [this] { … }). He is held while it runs, and it does
// nothing when he is gone.
template <class F> struct Owned {
    template <class T>
        requires std::is_convertible_v<const T*, const RefCounted*>
    Owned(T* owner, F closure) : Owner(CountedPart(owner))
                               , Closure(std::move(closure)) {}
    Handle<RefCounted> Owner;
    F Closure;
};

template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default; // none: calling it does nothing
    Callback(std::nullptr_t) {}
    template <class T, class Base> Callback(T* receiver, R (Base::*method)(Args...)) {
        Bind<Base, R (Base::*)(Args...), Args...>(receiver, method);
    }
    template <class T, class Base> Callback(T* receiver, R (Base::*method)(Args...) const) {
        Bind<const Base, R (Base::*)(Args...) const, Args...>(receiver, method);
    }
    Callback(R (*function)(Args...)) {
        if (!function) return;
        _target.SetCode(function);
        static constexpr Kind kind{[](const CallbackTarget& target, Args... args) -> R {
                                       return target.Code<R (*)(Args...)>()(std::forward<Args>(args)...);
                                   },
                                   nullptr};
        _kind = &kind;
    }
    template <class F>
        requires(!std::is_same_v<F, Callback> && std::is_invocable_r_v<R, F&, Args...>)
    Callback(F closure) {
        Keep(std::move(closure));
    }
    template <class F>
        requires std::is_invocable_r_v<R, F&, Args...>
    Callback(Owned<F> owned) {
        if (!owned.Owner) return;
        Keep(std::move(owned.Closure));
        _target.life = std::move(owned.Owner);
    }
    // A method that does not want to know the arguments.
    template <class T, class Base> static Callback WithoutArguments(T* receiver, R (Base::*method)()) {
        Callback made;
        made.template Bind<Base, R (Base::*)()>(receiver, method);
        return made;
    }

    explicit operator bool() const { return _kind && !_target.life.IsLost(); } // set, and its receiver lives

    R operator()(Args... args) const { // R{} when the receiver is gone
        if (!*this) return R();
        const Kind* kind = _kind;
        // The callee may replace this callback.
        CallbackTarget target = _target;
        Ref<RefCounted> alive = target.life.Lock();
        return kind->call(target, std::forward<Args>(args)...);
    }

    bool operator==(const Callback& other) const { return _target == other._target; }
    RefCounted* Receiver() const { return _target.life.Get(); }

    // The same virtual method of another object; a function or closure stays as it is.
    Callback WithReceiver(RefCounted* other) const {
        if (!_kind || !_kind->receive) return *this;
        void* receiver = _kind->receive(other);
        if (!receiver) return {};
        Callback moved = *this;
        moved._target.receiver = receiver;
        moved._target.life = other;
        return moved;
    }

private:
    struct Kind {
        R (*call)(const CallbackTarget& target, Args... args);
        void* (*receive)(RefCounted* object);
    };

    template <class F> void Keep(F closure) {
        if constexpr (requires { closure == nullptr; }) {
            if (closure == nullptr) return;
        }
        _target.closure = std::make_shared<F>(std::move(closure));
        static constexpr Kind kind{[](const CallbackTarget& target, Args... args) -> R {
                                       F& called = *static_cast<F*>(target.closure.get());
                                       if constexpr (std::is_void_v<R>)
                                           called(std::forward<Args>(args)...);
                                       else
                                           return called(std::forward<Args>(args)...);
                                   },
                                   nullptr};
        _kind = &kind;
    }

    template <class Base, class Method, class... Passed, class T> void Bind(T* receiver, Method method) {
        if (!receiver || !method) return;
        _target.receiver = const_cast<std::remove_const_t<Base>*>(static_cast<Base*>(receiver));
        _target.life = CountedPart(receiver);
        _target.SetCode(method);
        static constexpr Kind kind{[](const CallbackTarget& target, Args... args) -> R {
                                       Base* object = static_cast<Base*>(target.receiver);
                                       if constexpr (sizeof...(Passed) == sizeof...(Args))
                                           return (object->*target.Code<Method>())(std::forward<Args>(args)...);
                                       else
                                           return (object->*target.Code<Method>())();
                                   },
                                   [](RefCounted* object) -> void* {
                                       using Plain = std::remove_const_t<Base>;
                                       if constexpr (std::is_polymorphic_v<Plain>)
                                           return dynamic_cast<Plain*>(object);
                                       else
                                           return nullptr;
                                   }};
        _kind = &kind;
    }

    CallbackTarget _target;
    const Kind* _kind = nullptr;
};

} // namespace orvanta
